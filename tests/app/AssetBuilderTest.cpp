/*
 * Runs the asset builder as a separate program on small source trees and checks what it leaves
 * behind. A test writes its sources below art/, build() turns them into out/ and keeps the
 * program's error output in `messages`, and the test then reads the pictures, the JSON beside them
 * or the sounds. Since the folders stay between two builds of one test, some tests build again
 * after a change to see what is remade, removed or refused.
 */
#include "engine/base/Color.h"
#include "engine/render/Image.h"
#include "tests/support/TemporaryFiles.h"

#include <SDL_mixer.h>
#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

#include <algorithm>
#include <map>
#include <set>

namespace fs = std::filesystem;

namespace {

std::string contentOf(const fs::path& path)
{
    std::ifstream file(path, std::ios::binary);
    return std::string(std::istreambuf_iterator<char>(file), {});
}

// Pixels outside the texture count as transparent, so a test can look one pixel beyond a frame
// that lies at the very edge of its sheet.
Color at(const Image& texture, int x, int y)
{
    if (x < 0 || y < 0 || x >= texture.width || y >= texture.height)
        return {0, 0, 0, 0};
    const uint8_t* pixel = texture.at(x, y);
    return {pixel[0], pixel[1], pixel[2], pixel[3]};
}

class AssetBuilderTest : public testing::Test {
protected:
    void write(const std::string& name, const std::string& content) { files.write("art/" + name, content); }
    void writeSvg(const std::string& name, const std::string& content, const std::string& attributes = "")
    {
        write(name, "<svg xmlns=\"http://www.w3.org/2000/svg\" " + attributes + ">\n" + content + "\n</svg>");
    }
    // ASSET_BUILDER is a string literal that the compiler joins with the blank after it. Success
    // means exit status 0. Each call replaces `messages`, so a test must read them before it
    // builds again.
    bool build()
    {
        const std::string command = ASSET_BUILDER " " + folder + "art " + folder + "out 2> " + folder + "log";
        const bool succeeded = std::system(command.c_str()) == 0;
        messages = contentOf(folder + "log");
        return succeeded;
    }
    std::string made(const std::string& name) const { return folder + "out/" + name; }
    nlohmann::json frame(const std::string& sheet, const std::string& name) const
    {
        return nlohmann::json::parse(contentOf(made(sheet))).at("frames").at(name);
    }
    // last_write_time throws if a file is missing, so asking for the times also demands that each
    // named output was made.
    std::map<std::string, fs::file_time_type> times(const std::vector<std::string>& names) const
    {
        std::map<std::string, fs::file_time_type> all;
        for (const std::string& name : names)
            all[name] = fs::last_write_time(made(name));
        return all;
    }

    TemporaryFiles files;
    // Names are appended to this without a separator, so it has to end with a slash. It is
    // declared after `files` and therefore initialised after it.
    const std::string folder = Files::writableFolder();
    std::string messages;
};

const char* const kSquare = R"(<svg id="a.png" width="10" height="10"><rect width="10" height="10" fill="red"/></svg>)";

TEST_F(AssetBuilderTest, ASheetThatWouldHoldTheClientUpIsRefused)
{
    const auto writeSquare = [this](int side) {
        const std::string size = std::to_string(side);
        writeSvg("sheet.svg", "<svg id=\"a.png\" width=\"" + size + "\" height=\"" + size + "\"><rect width=\"" + size +
                                  "\" height=\"" + size + "\"/></svg>");
    };
    // One frame of 2040 pixels a side still passes and one of 2050 does not, so the limit for a
    // sheet lies between them.
    writeSquare(2040);
    EXPECT_TRUE(build()) << messages;
    writeSquare(2050);
    EXPECT_FALSE(build());
    EXPECT_NE(messages.find("sheet.svg"), std::string::npos) << messages;
}

TEST_F(AssetBuilderTest, FramesLoseTheirTransparentBorderAndStayApart)
{
    // The visible part is 20 by 8 units, which at density 2 makes an area of 40 by 16 pixels. Size
    // and offset stay in units: the offset is 10 from the left and 30 - 4 - 8 = 18 from the
    // bottom.
    const std::string dotFrame = R"(<svg id="dot.png" x="5" y="5" width="40" height="30">
        <rect x="10" y="4" width="20" height="8" fill="#00f"/></svg>)";
    // Corners of 5 and 6 leave a middle that starts at 5, 6 and measures 16 - 2 * 5 = 6 by 16 - 2
    // * 6 = 4.
    const std::string tileFrame = R"(<svg id="tile.png" width="16" height="16" data-corners="5 6">
        <rect width="16" height="16" fill="#f00"/></svg>)";
    writeSvg("x/sheet.svg", dotFrame + tileFrame, "data-density=\"2\"");
    ASSERT_TRUE(build()) << messages;

    const nlohmann::json dot = frame("x/sheet.json", "dot.png"), tile = frame("x/sheet.json", "tile.png");
    EXPECT_EQ(dot["size"], (nlohmann::json{40, 30}));
    EXPECT_EQ(dot["offset"], (nlohmann::json{10, 18})) << "from the lower left";
    EXPECT_EQ(tile["middle"], (nlohmann::json{5, 6, 6, 4}));

    const Image texture = Image::load(made("x/sheet.png"));
    const int x = dot["area"][0], y = dot["area"][1], width = dot["area"][2], height = dot["area"][3];
    EXPECT_EQ(width, 40);
    EXPECT_EQ(height, 16);
    // Runs from -1 to the size itself, so the ring of pixels around the frame is checked too: it
    // must be transparent, or the neighbour would show at the edge.
    for (int row = -1; row <= height; ++row)
        for (int column = -1; column <= width; ++column) {
            const bool inside = row >= 0 && column >= 0 && row < height && column < width;
            ASSERT_EQ(at(texture, x + column, y + row), inside ? Color(0, 0, 255) : Color(0, 0, 0, 0))
                << column << ", " << row;
        }
    // The tile fills its frame up to the border, and the pixel left of its area must repeat the
    // red of its edge instead of being transparent.
    EXPECT_EQ(at(texture, int(tile["area"][0]) - 1, tile["area"][1]), Color(255, 0, 0))
        << "tiles go on beyond their edge";
}

TEST_F(AssetBuilderTest, PiecesOfOtherFilesTakeTheColourAndSizeOfTheirPlace)
{
    write("kit/kit.css", ".go { --face: #00ff00 } .stop { --face: #ff0000 }");
    // The percentages refer to the place where the piece is used. At a width of 40 the rectangle
    // gets 40 - 5 = 35, at a width of 20 it gets 15, and those are the trimmed widths expected
    // below.
    writeSvg("kit/kit.svg", R"svg(<defs>
        <linearGradient id="paint"><stop stop-color="var(--face)"/></linearGradient>
        <symbol id="button"><rect x="2" width="calc(100% - 5px)" height="100%" fill="url(#paint)"/></symbol></defs>)svg");
    // The class that sets --face is on the surrounding frame in one case and on the <use> itself
    // in the other. Both must reach the gradient inside the other file.
    write("x.svg", R"(<?xml-stylesheet href="kit/kit.css"?><svg xmlns="http://www.w3.org/2000/svg">
        <svg id="go.png" width="40" height="10" class="go"><use href="kit/kit.svg#button"/></svg>
        <svg id="stop.png" width="40" height="10"><use href="kit/kit.svg#button" class="stop" width="20"/></svg></svg>)");
    ASSERT_TRUE(build()) << messages;

    const Image texture = Image::load(made("x.png"));
    const nlohmann::json go = frame("x.json", "go.png")["area"], stop = frame("x.json", "stop.png")["area"];
    EXPECT_EQ(go[2], 35);
    EXPECT_EQ(stop[2], 15);
    EXPECT_EQ(at(texture, go[0], go[1]), Color(0, 255, 0));
    EXPECT_EQ(at(texture, stop[0], stop[1]), Color(255, 0, 0));
    EXPECT_FALSE(fs::exists(made("kit/kit.png"))) << "a file of pieces is no picture";
}

TEST_F(AssetBuilderTest, EmojisAreInColour)
{
    writeSvg("rose.svg", R"(<image href="emoji:🌹" width="25" height="25"/>)",
             "width=\"25\" height=\"25\" data-density=\"2\"");
    ASSERT_TRUE(build()) << messages;
    const Image rose = Image::load(made("rose.png"));
    ASSERT_EQ(rose.width, 50);
    EXPECT_EQ(contentOf(made("rose.json")), R"({"density":2.0})") << "a single picture says only this";
    // Counts the clearly red pixels among 2500. A glyph drawn in one dark colour would leave the
    // count at 0.
    int red = 0;
    for (int y = 0; y < 50; ++y)
        for (int x = 0; x < 50; ++x)
            red += at(rose, x, y).r > 150 && at(rose, x, y).b < 80;
    EXPECT_GT(red, 200);
}

TEST_F(AssetBuilderTest, OneSheetWithItsTextsMakesOneForEveryLanguage)
{
    // A line without indent is a text, and the indented lines below it are its translations. OK
    // has none and is accepted as it is, whereas SHOP needs one for each of the four other
    // languages.
    write("hall/texts.txt", "OK\nSHOP\n  ar المتجر\n  cn 商店\n  in TOKO SERBA ADA\n  tw 商店\n");
    writeSvg("hall/big/titles.svg", R"(<svg id="shop.png" width="300" height="60"><text x="150" y="40" font-size="40"
        text-anchor="middle" data-fit="120">SHOP</text></svg><svg id="ok.png" width="90" height="60"><text y="40">OK</text></svg>)");
    ASSERT_TRUE(build()) << messages;
    std::set<std::string> pictures;
    for (const char* language : {"en", "ar", "cn", "in", "tw"}) {
        const std::string sheet = std::string("hall/") + language + "/big/titles";
        // The text is to fit 120 pixels, and the check leaves two more for its edges.
        EXPECT_LE(frame(sheet + ".json", "shop.png")["area"][2], 122) << language;
        pictures.insert(contentOf(made(sheet + ".png")));
    }
    EXPECT_EQ(pictures.size(), 5u) << "also the two Chinese scripts have their own shapes";

    // No text is involved here. Rules for the language classes are enough to get one picture per
    // language: lime gives a full green channel for `in`, blue a full blue one for `tw`.
    writeSvg("hall/lamp.svg", R"svg(<style>.en, .ar, .in { --light: lime } .cn, .tw { --light: blue }</style>
        <svg id="lamp.png" width="8" height="8"><rect width="8" height="8" style="fill: var(--light)"/></svg>)svg");
    ASSERT_TRUE(build()) << messages;
    EXPECT_EQ(at(Image::load(made("hall/in/lamp.png")), 4, 4).g, 255);
    EXPECT_EQ(at(Image::load(made("hall/tw/lamp.png")), 4, 4).b, 255);

    write("hall/texts.txt", "OK\nSHOP\n  ar المتجر\n  cn 商店\n");
    EXPECT_FALSE(build());
    EXPECT_NE(messages.find("hall/texts.txt:2: \"SHOP\" has no text for in"), std::string::npos) << messages;
}

TEST_F(AssetBuilderTest, FaultsNameTheirPlaceAndLeaveTheOthersAlone)
{
    const std::vector<std::pair<std::string, std::string>> faults{
        {"<g>\n<rect></g>", "3: "},
        {"\n<use href=\"#none\"/>", "3: there is no #none"},
        {"\n\n<rect fill=\"var(--none)\"/>", "4: nothing sets --none"},
        {"<image href=\"emoji:no\"/>", "2: there is no emoji"},
        {"<svg id=\"b.png\" width=\"9\" height=\"9\"/>", "2: b.png shows nothing"},
        {"<svg id=\"b.png\"/>", "2: this needs a width"},
        {"<g id=\"a\"><use href=\"#a\"/></g>", "2: this piece is made of itself"},
        {std::string(kSquare) + "\n" + kSquare, "3: there are two frames a.png"},
    };
    for (size_t i = 0; i < faults.size(); ++i)
        writeSvg("bad" + std::to_string(i) + ".svg", faults[i].first, "width=\"10\" height=\"10\"");
    // A correct sheet among the faulty ones: the build as a whole fails, yet this picture must be
    // made.
    writeSvg("good.svg", kSquare);
    EXPECT_FALSE(build());
    for (size_t i = 0; i < faults.size(); ++i) {
        const std::string expected = "art/bad" + std::to_string(i) + ".svg:" + faults[i].second;
        EXPECT_NE(messages.find(expected), std::string::npos) << expected << "\nin\n" << messages;
    }
    EXPECT_TRUE(fs::exists(made("good.png")));
}

TEST_F(AssetBuilderTest, ASoundBeginsAtOnceAndIsAsLongAsItsRecipeSays)
{
    write("sound/game.txt", "a: synth .1 sine A5\n");
    ASSERT_TRUE(build()) << messages;
    // The device has to be open before the sound is loaded, because SDL_mixer converts samples to
    // the format of the open device. With that, .1 seconds at 44100 Hz are 4410 samples of four
    // bytes.
    ASSERT_EQ(Mix_OpenAudio(44100, AUDIO_S16SYS, 2, 1024), 0);
    Mix_Chunk* sound = Mix_LoadWAV(made("sound/game/a.mp3").c_str());
    ASSERT_TRUE(sound);
    constexpr size_t kBytes = 4; // per sample: two bytes for each of the two channels
    EXPECT_EQ(sound->alen / kBytes, 4410u);
    const auto* samples = reinterpret_cast<const int16_t*>(sound->abuf);
    // 100 values are 50 samples of two channels, a little over one millisecond. Silence put in
    // front of the sound by the encoding would fail here.
    EXPECT_GT(*std::max_element(samples, samples + 100), 1000) << "in its first millisecond";
    Mix_FreeChunk(sound);
    Mix_CloseAudio();
}

TEST_F(AssetBuilderTest, ASoundThatAPhoneCannotPlayIsRefused)
{
    write("sound/game.txt", "high: synth .2 sine A5\nlow: synth .2 sine A3\n");
    EXPECT_FALSE(build());
    EXPECT_NE(messages.find("game.txt:2"), std::string::npos) << messages;
}

TEST_F(AssetBuilderTest, OnlyWhatHasChangedIsMadeAgain)
{
    // A file of pieces that user.svg draws from. It matters below that user.png depends on a file
    // other than its own source.
    writeSvg("kit.svg", R"(<defs><g id="piece"><rect width="5" height="5"/></g></defs>)");
    writeSvg("user.svg", R"(<use href="kit.svg#piece"/>)", "width=\"10\" height=\"10\"");
    writeSvg("other.svg", kSquare);
    write("sound/game.txt", "a: synth .1 sine A5\nb: synth .1 sine B5\n");
    const std::vector<std::string> names{"user.png", "other.png", "sound/game/a.mp3", "sound/game/b.mp3"};
    ASSERT_TRUE(build()) << messages;
    auto before = times(names);
    ASSERT_TRUE(build());
    EXPECT_EQ(times(names), before);

    // user.svg itself stays as it was, so only its reference to the kit can cause the new picture.
    // In the recipes just the line of b changes, and a must be left alone although both share a
    // file.
    writeSvg("kit.svg", R"(<defs><g id="piece"><rect width="6" height="6"/></g></defs>)");
    write("sound/game.txt", "a: synth .1 sine A5\nb: synth .1 sine C6\n");
    ASSERT_TRUE(build()) << messages;
    auto after = times(names);
    for (const std::string name : {"user.png", "sound/game/b.mp3"}) {
        EXPECT_NE(after[name], before[name]) << name;
        // Once a remade file is checked, its old time is put back, so that comparing the whole
        // maps afterwards shows that the remaining files were not touched.
        after[name] = before[name];
    }
    EXPECT_EQ(after, before);

    // Outputs whose source or recipe is gone must disappear as well, or they would go on being
    // shipped.
    fs::remove(folder + "art/other.svg");
    write("sound/game.txt", "b: synth .1 sine C6\n");
    ASSERT_TRUE(build());
    EXPECT_FALSE(fs::exists(made("other.png")) || fs::exists(made("other.json")) ||
                 fs::exists(made("sound/game/a.mp3")));
    EXPECT_TRUE(fs::exists(made("user.png")));
}

TEST_F(AssetBuilderTest, ASoundWithAFaultNamesItsLine)
{
    write("sound/game.txt", "# remark\ngood -3: synth .1\n    sine A5\nbad: synthesize\nrude: synth .1; rm -rf x\n");
    EXPECT_FALSE(build());
    EXPECT_NE(messages.find("art/sound/game.txt:4: bad: "), std::string::npos) << messages;
    EXPECT_NE(messages.find("art/sound/game.txt:5: a recipe cannot hold ;"), std::string::npos) << messages;
    EXPECT_TRUE(fs::exists(made("sound/game/good.mp3")));
}

} // namespace
