#include "app/utils/network/FrameReader.h"
#include "app/utils/network/TrafficLog.h"
#include "engine/io/Deflate.h"
#include "tests/support/Fuzz.h"

namespace {

using Lines = std::vector<std::string>;

Lines read(std::string_view bytes, size_t size)
{
    FrameReader reader;
    Lines lines;
    for (; !bytes.empty(); bytes.remove_prefix(std::min(size, bytes.size()))) {
        reader.append(bytes.substr(0, size));
        while (std::optional<TcpFrame> frame = reader.next())
            lines.push_back(std::to_string(frame->command) + " " + TrafficLog::textOf(*frame));
    }
    lines.push_back(reader.damage());
    return lines;
}

TEST(FrameFuzzTest, AnyBytesReadTheSameHoweverTheyAreCut)
{
    const std::string texts[] = {"[]",    "{}", "[[2,{}],[4,[1,2]]]", R"({"a":[1,-2.5e3,"\u0644"],"b":null})",
                                 "\"x\"", "7"};
    Fuzz fuzz;
    const auto stream = [&] {
        std::string bytes;
        for (size_t frames = 1 + fuzz.below(4); frames; --frames) {
            const std::string text = fuzz.oneOf(texts);
            const std::string payload = Deflate::pack(fuzz.below(2) ? text : fuzz.damaged(text));
            ByteArray body;
            body.writeInt(int(fuzz.below(120))).writeStringUShort(payload);
            ByteArray frame;
            frame.writeInt(int(body.getLen())).appendData(body.getBytes());
            bytes += frame.getBytes();
        }
        return fuzz.below(2) ? bytes : fuzz.damaged(bytes);
    };
    fuzz.run(stream, [](const std::string& bytes) {
        const Lines whole = read(bytes, std::string::npos);
        EXPECT_EQ(read(bytes, 1), whole);
        EXPECT_EQ(read(bytes, 7), whole);
    });
}

} // namespace
