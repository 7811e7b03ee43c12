#include "app/utils/common/Formats.h"
#include "app/utils/common/Markup.h"
#include "app/utils/common/Placeholders.h"
#include "app/utils/common/Speech.h"
#include "app/utils/common/TextTools.h"
#include "engine/io/Json.h"

#include <gtest/gtest.h>

namespace {

using Strings = std::vector<std::string>;

constexpr const char* kCut = "\xF0\x9F"; // the first half of an emoji

TEST(TextTools, ShortenByTheByteThatACharacterBeginsAt)
{
    struct Case {
        std::string text;
        int n;
        std::string shortened;
    };
    const Case cases[] = {
        {"", 8, ""},
        {"sevenUp", 8, "sevenUp"},
        {"eightish", 8, "eightis..."},
        {"一二三四五", 10, "一二三..."},
        {"abcdef一二", 8, "abcdef一..."}, // 一 begins before the eighth byte, so it is kept whole
        {"Layla🌹", 6, "Layla..."},
        {"Layla🌹", 7, "Layla🌹"},
        {"abc", 0, "..."},
        {"abc", -5, "..."},
        {std::string("ab") + kCut, 10, std::string("ab") + kCut},
        {"\xED\xA0\x80"
         "abc",
         4, "\xED\xA0\x80..."}, // a lone surrogate
        {"\x80\xBF\xFF", 3, "\x80\xBF..."},
    };
    for (const Case& c : cases)
        EXPECT_EQ(tab_cutText(c.text, c.n), c.shortened) << c.text << " at " << c.n;
}

TEST(TextTools, CountCharacters)
{
    const std::pair<std::string, int> cases[] = {
        {"", 0}, {"🌹a", 2}, {"一二三四五", 5}, {"سلمان", 5}, {std::string("ab") + kCut, 3}, {"\xFE", 1},
    };
    for (const auto& [text, count] : cases)
        EXPECT_EQ(utfstrlen(text), count) << text;
    EXPECT_EQ(tab_cutTextNumNormal("一二三四五", "/100"), "5/100");
}

TEST(Speech, SaysAWordAloneOrAmongOthers)
{
    enum Says { Nothing, Within, Alone };
    const struct {
        const char *text, *word;
        Says says;
    } cases[] = {
        {"Cat!", "cat", Alone},
        {" ice   cream ", "Ice Cream", Alone},
        {"It hunts mice", "Cat", Nothing},
        {"Two CATS!", "Cat", Within},
        {"A category of its own", "Cat", Nothing},
        {"I want  ice cream.", "Ice cream", Within},
        {"Kucingnya lucu", "kucing", Within},
        {"المظلة، طبعًا", "مظلة", Within},
        {"هذا فقط", "قط", Nothing},
        {"مظله", "مِظلّة", Alone},
        {"هذا الارنب", "أرنب", Within},
        {"下雨用的伞", "伞", Within},
        {"anything", "", Nothing},
        {"", "cat", Nothing},
        {"icecream", "ice cream", Alone},
        {"ايسكريم", "آيس كريم", Alone},
        {"قيتار", "جيتار", Alone},
        {"أظنه الغيتار", "جيتار", Within},
    };
    for (const auto& [text, word, says] : cases) {
        EXPECT_EQ(isWord(text, word), says == Alone) << text;
        EXPECT_EQ(isWordIn(text, word), says != Nothing) << text;
    }
}

TEST(Formats, Amounts)
{
    const std::pair<double, std::string> cases[] = {
        {0, "0"},           {9'999, "9999"},      {10'000, "10 K"},     {12'345, "12.3 K"},
        {10'050, "10.0 K"}, {999'999, "999.9 K"}, {1'234'567, "1.2 M"}, {-25'000, "-25 K"},
        {-9'999, "-9999"},  {1'000'000, "1 M"},   {12.5, "12.5"},       {5e12, "5000000 M"},
    };
    for (const auto& [amount, text] : cases)
        EXPECT_EQ(NumberFormatInternational(amount), text);
    EXPECT_EQ(NumberFormatRounding(2.345), "2.35");
    EXPECT_EQ(NumberFormatRounding(-1.999), "-2");
    EXPECT_EQ(NumberFormatRounding(2.5, 2), "2.50");
}

TEST(Formats, Clocks)
{
    const std::pair<long long, std::string> cases[] = {
        {0, "00:00:00"},    {59, "00:00:59"},       {725, "00:12:05"},
        {3600, "01:00:00"}, {360'000, "100:00:00"}, {-1, "00:00:00"},
    };
    for (const auto& [seconds, text] : cases)
        EXPECT_EQ(serverFormatNumber1(seconds), text);
    EXPECT_EQ(serverFormatNumber(6005), "100:05");
}

TEST(Placeholders, AreFilledWhereverTheyStandAndWithWhateverIsGiven)
{
    const std::map<std::string, std::string> values{{"NAME", "@AGE@"}, {"AGE", "5%"}, {"value", "سلام"}};
    const std::pair<const char*, const char*> cases[] = {
        {"@NAME@ is @AGE@. @NAME@!", "@AGE@ is 5%. @AGE@!"},
        {"me@home.net@NAME@", "me@home.net@AGE@"},
        {"@value@个字", "سلام个字"},
        {"@name@ @", "@name@ @"},
        {"@@AGE@@", "@5%@"},
        {"", ""},
    };
    for (const auto& [text, filled] : cases)
        EXPECT_EQ(fillMarkers(text, values), filled);
    EXPECT_EQ(fillFormat("Welcome %s.", "100%d"), "Welcome 100%d.");
    EXPECT_EQ(fillFormat("Reach %d points", 50), "Reach 50 points");
}

TEST(Formats, Dates)
{
    std::tm day{};
    day.tm_year = 124, day.tm_mon = 3, day.tm_mday = 3, day.tm_hour = 9, day.tm_min = 5, day.tm_sec = 7;
    day.tm_isdst = -1;
    const std::time_t stamp = std::mktime(&day);
    const std::pair<int, std::string> cases[] = {
        {1, "2024-4-3 9:05:07"}, {2, "4月3日 9:05"}, {3, "9:05:07"}, {10, "2024年4月3日"}, {7, "2024-4-3 9:05"},
    };
    for (const auto& [mode, text] : cases)
        EXPECT_EQ(timeFormat(stamp, mode), text);
}

TEST(Formats, ListsFromAServer)
{
    using nlohmann::json;
    EXPECT_EQ(table::min(json::array()), 0);
    EXPECT_EQ(table::min("no list"), 0);
    EXPECT_EQ(table::min({3, "2", 5}), 2);
}

TEST(Formats, Colours)
{
    const std::pair<std::string, Color> cases[] = {
        {"FF8000", {255, 128, 0}}, {"255,128,0", {255, 128, 0}},
        {"008404", {0, 132, 4}},   {"0,0,0", {0, 0, 0}},
        {"ffzzde", {255, 0, 222}}, {"7", {7, 0, 0}},
        {"x,999,-3", {0, 255, 0}}, {"", {0, 0, 0}},
    };
    for (const auto& [text, color] : cases)
        EXPECT_TRUE(Color16ToC4b(text) == color) << text;
}

TEST(Markup, RunsAndTheirColours)
{
    const std::pair<std::string, Strings> cases[] = {
        {"", {}},
        {"plain", {"plain:brown"}},
        {"[color=FFFFFF]ab[/color][color=FFDE00]12[/color]", {"ab:255,255,255", "12:255,222,0"}},
        {"[color=5AB3FF]a[/color] b", {"a:90,179,255", " b:brown"}},
        {"[color=0,0,0 size=90]a.%s[^[/]]$[/color]", {"a.%s[^[/]]$:0,0,0"}},
        {"[size=90]a[/size]", {"a:brown"}},
        {"[color=1,2,3]a[b=4]c[/b][/color]", {"a[b=4]c[/b]:1,2,3"}},
        // Players may type brackets themselves, in any order.
        {"hi [color=1,2,3]a[/color]", {"hi :brown", "a:1,2,3"}},
        {"[hello] [color=FFFFFF]you", {"[hello] [color=FFFFFF]you:brown"}},
        {"[/color][", {"[/color][:brown"}},
        {"[=]x[/]", {"[=]x[/]:brown"}},
    };
    const Color brown(139, 69, 19);
    for (const auto& [text, expected] : cases) {
        Strings runs;
        for (const auto& [part, color] : Markup::parseString(text, brown))
            runs.push_back(part + ":" +
                           (color == brown ? "brown"
                                           : std::to_string(color.r) + "," + std::to_string(color.g) + "," +
                                                 std::to_string(color.b)));
        EXPECT_EQ(runs, expected) << text;
    }
}

} // namespace
