#include "app/utils/network/Protocol.h"

#include <gtest/gtest.h>

namespace {

using nlohmann::json;

TEST(ProtocolTest, GivesBackWhatWasWrittenAndNothingThatIsCutShort)
{
    const json types = json::parse(R"(["Byte", "Short", "Int", "Long", "Boolean", "Float", "Double", "Json",
                                       ["String", ["Int"]], "String"])");
    const json values = json::parse(R"([-128, -32768, -2147483648, -9223372036854775808, true, 0.25, 0.1, "{\"a\":1}",
                                        [["ليلى", [[1], [2]]], ["", []]], "the end"])");
    const std::string whole = Protocol::synthesize(values, types).getBytes();
    for (size_t length = 0; length <= whole.size(); ++length) {
        ByteArray bytes;
        bytes.appendData(whole.substr(0, length));
        const std::optional<json> read = Protocol::analyze(bytes, types);
        EXPECT_EQ(read, length == whole.size() ? std::optional(values) : std::nullopt) << length;
        EXPECT_EQ(bytes.getPos(), length == whole.size() ? length + 1 : 1);
    }
}

} // namespace
