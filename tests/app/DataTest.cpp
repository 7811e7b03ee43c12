#include "engine/base/Random.h"
#include "engine/io/BytePacker.h"
#include "engine/io/Deflate.h"
#include "engine/io/Json.h"
#include "engine/io/Url.h"

#include <gtest/gtest.h>

#include <set>

namespace {

TEST(DeflateTest, GivesBackWhatTheStreamHolds)
{
    std::string text = R"({"parameter":{"protocolNo":1000}})" + std::string(100000, ' ') + "end";
    const std::string packed = Deflate::pack(text);
    EXPECT_EQ(packed[0], 0x78);
    EXPECT_LT(packed.size(), 1000u);
    for (size_t missing = 0; missing <= 4; ++missing)
        EXPECT_TRUE(Deflate::unpack(packed.substr(0, packed.size() - missing)) == text) << missing;
    for (size_t cut = 0; cut < packed.size(); ++cut)
        EXPECT_EQ(text.rfind(Deflate::unpack(packed.substr(0, cut)).value_or("no beginning"), 0), 0u) << cut;
    EXPECT_EQ(Deflate::unpack(Deflate::pack("")), "");
}

TEST(DeflateTest, RefusesDamageAndBombs)
{
    std::string text(1000000, 'x'), packed = Deflate::pack(text), wrong = packed;
    wrong.back() ^= 1;
    EXPECT_EQ(Deflate::unpack(wrong), std::nullopt);
    EXPECT_EQ(Deflate::unpack("<html>"), std::nullopt);
    EXPECT_EQ(Deflate::unpack(packed, text.size() - 1), std::nullopt);
    EXPECT_TRUE(Deflate::unpack(packed, text.size()) == text);
}

TEST(JsonTest, DecodesOrGivesNothing)
{
    const std::string many(1000, '[');
    for (const std::string& text :
         {std::string("{}"), std::string("[[]]"), std::string("[[2,{}],[4,[1,2]]]"), std::string("5"),
          std::string(R"({"a":{},"b":[],"c":null,"d":"\n😀"})"), "[\"\\\"" + many + "\"]"}) {
        std::optional<json> value = Json::decode(text);
        ASSERT_TRUE(value) << text;
        EXPECT_EQ(Json::encode(*value), text);
    }
    for (const std::string& text :
         {std::string(""), std::string("{"), std::string("{} x"), std::string("nothing"), std::string("1e999"),
          std::string("\"\xC3\x28\""), std::string("\"\xF0\x9F\""), many, many + std::string(1000, ']')})
        EXPECT_FALSE(Json::decode(text)) << text.substr(0, 20);
}

TEST(JsonTest, EncodesOddBytes)
{
    std::string text = Json::encode({{"name", "cut \xF0\x9F"}, {"empty", json::object()}});
    EXPECT_EQ(text, "{\"empty\":{},\"name\":\"cut \xEF\xBF\xBD\"}");
}

TEST(BytePackerTest, PutsTheHighestByteFirstAndReadsNoFurtherThanTheEnd)
{
    std::string bytes;
    BytePacker::write(bytes, int32_t(-2));
    BytePacker::write(bytes, uint16_t(0xABCD));
    BytePacker::writeText(bytes, "hi");
    EXPECT_EQ(bytes, std::string("\xFF\xFF\xFF\xFE\xAB\xCD\x00\x02hi", 10));
    EXPECT_THROW(BytePacker::writeText(bytes, std::string(65536, 'x')), std::length_error);

    for (size_t length = 0; length <= bytes.size(); ++length) {
        std::string_view part = std::string_view(bytes).substr(0, length);
        size_t position = 0;
        EXPECT_EQ(BytePacker::read<int32_t>(part, position), length >= 4 ? std::optional(-2) : std::nullopt);
        EXPECT_EQ(position, length >= 4 ? 4u : 0u);
        position = 4;
        EXPECT_EQ(BytePacker::read<uint16_t>(part, position), length >= 6 ? std::optional(0xABCD) : std::nullopt);
        position = 6;
        EXPECT_EQ(BytePacker::readText(part, position).has_value(), length == 10) << length;
        EXPECT_EQ(position, length == 10 ? 10u : 6u);
    }
}

TEST(UrlTest, EncodesTextsAsFormsDo)
{
    std::string text = "a b+c%&=ü\n😀-_.", encoded = "a+b%2Bc%25%26%3D%C3%BC%0A%F0%9F%98%80-_.";
    EXPECT_EQ(Url::encode(text), encoded);
    EXPECT_EQ(Url::decode(encoded), text);
    EXPECT_EQ(Url::decode("100% %4 %zz %+1 %41%6a"), "100% %4 %zz % 1 Aj");
}

TEST(RandomTest, DrawsAllOfTheRangeAndRepeatsItselfFromASeed)
{
    auto draw = [] {
        std::vector<int> drawn(200);
        for (int& value : drawn)
            value = Random::whole(-1, 4);
        return drawn;
    };
    Random::seed(7);
    std::vector<int> first = draw();
    EXPECT_EQ(std::set<int>(first.begin(), first.end()), (std::set<int>{-1, 0, 1, 2, 3, 4}));
    EXPECT_NE(draw(), first);
    Random::seed(7);
    EXPECT_EQ(draw(), first);
}

} // namespace
