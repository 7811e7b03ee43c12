/*
 * Writes small pictures and sheet descriptions to temporary files, shows them in nodes and
 * compares single pixels of the drawn scene with what sizes, offsets and scales predict. A test
 * writes its files first, because a node looks for its picture when it is made or given a new one.
 * It then keeps one drawn image for several checks or draws anew for a single point. Points count
 * from the lower left, while the rows of letters in a drawn file run from the top down.
 */
#include "engine/nodes/Clip.h"
#include "engine/nodes/ColorLayer.h"
#include "engine/nodes/Drawing.h"
#include "engine/nodes/NineSlice.h"
#include "engine/nodes/Progress.h"
#include "engine/nodes/RoundSprite.h"
#include "tests/support/PictureTest.h"
#include "tests/support/TemporaryFiles.h"

namespace {

class NodesTest : public PictureTest {
protected:
    // Pictures are found again by name in a cache that outlives a test, so one left by an earlier
    // test could stand in for a file written here.
    NodesTest() { Pictures::releaseAll(); }

    // The scene owns the node, and the pointer holds as long as it stays there. A picture node has
    // its centre at the position.
    template <class T, class... Args> T* put(Vec2 position, Args&&... args)
    {
        T* node = scene->add<T>(std::forward<Args>(args)...);
        node->setPosition(position);
        return node;
    }

    TemporaryFiles files;
};

TEST_F(NodesTest, ASheetsFramesShowAtTheirSizeWithTheBorderThatWasCutOff)
{
    draw("ui/sheet.png", {"rrgg", "rrgg", "bbbb", "bbbb"}, 10);
    // A picture of 30 x 20 points. The sheet holds only 20 x 10 points of it, at two texels to a point.
    files.write(
        "ui/sheet.json",
        R"({"density": 2, "frames": {"a.png": {"area": [0, 0, 40, 20], "size": [30, 20], "offset": [10, 5]}}})");
    EXPECT_EQ(Pictures::find("#a.png"), nullptr);
    ASSERT_TRUE(Pictures::loadSheet("res/ui/sheet.plist"));
    EXPECT_TRUE(Pictures::sheetLoaded("ui/sheet.pvr.ccz"));

    auto* sprite = put<Sprite>({50, 50}, "#a.png");
    EXPECT_EQ(sprite->size(), (Size{30, 20}));
    Image image = picture();
    // The sprite covers x 35 to 65 and y 40 to 60. The offset moves its texels 10 points in and 5
    // up, so they begin at (45, 45): 44 is still border and 46 is red.
    EXPECT_EQ(at(image, 44, 50), kBlack);
    EXPECT_EQ(at(image, 46, 50), kRed);
    EXPECT_EQ(at(image, 64, 50), kGreen);
    EXPECT_EQ(at(image, 50, 43), kBlack);
    EXPECT_EQ(at(image, 50, 56), kBlack);

    // The border is mirrored with the texels, which now lie in x 35 to 55 with green on the left.
    sprite->setFlip(true, true);
    image = picture();
    EXPECT_EQ(at(image, 36, 50), kGreen);
    EXPECT_EQ(at(image, 54, 50), kRed);
    EXPECT_EQ(at(image, 50, 43), kBlack);
    EXPECT_EQ(at(image, 50, 46), kRed);
}

TEST_F(NodesTest, ARoundPictureHasASmoothEdge)
{
    draw("face.png", {"rg", "bb"}, 16);
    auto* face = put<RoundSprite>({50, 50}, "face.png");
    face->setScale(2.5f); // 80 points wide
    const Image image = picture();
    EXPECT_EQ(at(image, 30, 70), kRed);
    EXPECT_EQ(at(image, 70, 70), kGreen);
    EXPECT_EQ(at(image, 50, 12), kBlue);
    EXPECT_EQ(at(image, 13, 13), kBlack) << "the corner is cut off";
    // Blue fills just the lower half, so its strength tells how far a pixel at the lower edge is
    // covered. Rows from 40 up are left out to stay clear of the seam at y = 50, where colours may
    // mix.
    int between = 0;
    for (int x = 0; x < 100; ++x)
        for (int y = 0; y < 40; ++y)
            if (const int blue = at(image, x, y).b; blue > 30 && blue < 225)
                ++between;
    EXPECT_GT(between, 60);
}

TEST_F(NodesTest, WhatShowsKeepsItsPictureWhenTheSheetGoes)
{
    for (const char* language : {"en", "ar"}) {
        draw(std::string(language) + "/text.png", {*language == 'e' ? "r" : "g"}, 10);
        files.write(std::string(language) + "/text.json", R"({"frames": {"title.png": {"area": [0, 0, 10, 10]}}})");
    }
    Pictures::loadSheet("en/text.plist");
    auto* title = put<Sprite>({50, 50}, "#title.png");
    // Releasing a sheet takes away its names, not the frame a sprite already holds. The failed
    // lookup leaves the red picture in place.
    Pictures::releaseSheet("en/text.plist");
    EXPECT_FALSE(title->setPicture("#title.png"));
    EXPECT_EQ(shown(50, 50), kRed);

    Pictures::loadSheet("en/text.plist");
    Pictures::loadSheet("ar/text.plist");
    // Loading a sheet that is already there does not make it the latest, so "ar" still wins the
    // name both sheets share.
    Pictures::loadSheet("en/text.plist");
    EXPECT_TRUE(title->setPicture("#title.png")) << "the one that came last";
    EXPECT_EQ(shown(50, 50), kGreen);
}

TEST_F(NodesTest, AFileThatIsWrittenAgainShowsItsNewPicture)
{
    const std::string full = Files::writableFolder() + "7.png";
    draw("7.png", {"r"}, 20);
    auto* avatar = put<Sprite>({50, 50}, "7.png");
    EXPECT_TRUE(Pictures::fileLoaded(full));
    EXPECT_EQ(Pictures::find(full), avatar->frame()) << "read only once";

    // Writing the file changes nothing on screen. The sprite keeps its old picture until
    // setPicture looks at the file again.
    draw("7.png", {"g"}, 20);
    EXPECT_EQ(shown(50, 50), kRed);
    EXPECT_TRUE(avatar->setPicture(full));
    EXPECT_EQ(shown(50, 50), kGreen);

    files.write("7.png", "half a pict");
    EXPECT_FALSE(avatar->setPicture("7.png"));
    EXPECT_FALSE(avatar->setPicture("8.png"));
    EXPECT_EQ(shown(50, 50), kGreen);
    files.write("bad.json", "{");
    draw("bad.png", {"r"});
    EXPECT_FALSE(Pictures::loadSheet("bad"));
    EXPECT_FALSE(Pictures::loadSheet("none"));
}

TEST_F(NodesTest, AFileMayBeFinerThanItsPoints)
{
    draw("title.png", {"rg"}, 40);
    files.write("title.json", R"({"density": 2})");
    auto* title = put<Sprite>({50, 50}, "res/title.png");
    EXPECT_EQ(title->size(), (Size{40, 20}));
    EXPECT_EQ(shown(31, 50), kRed);
    EXPECT_EQ(shown(69, 50), kGreen);
    EXPECT_EQ(shown(71, 50), kBlack);
}

TEST_F(NodesTest, ANineSliceKeepsItsCornersAndShrinksThemWhereThereIsNoRoom)
{
    draw("panel.png", {"rgr", "gbg", "rgr"}, 10);
    auto* panel = put<NineSlice>({50, 50}, "panel.png", Rect{10, 10, 10, 10});
    EXPECT_EQ(panel->size(), (Size{30, 30}));
    struct Case {
        Size size;
        int corner;
    };
    // One factor shrinks the corners in both directions, and the tighter side sets it. At 80 x 10
    // two corners of 10 need 20 points of height and have 10, so they are halved, and they become
    // 5 wide too although the width has room.
    for (Case c : {Case{{80, 60}, 10}, {{10, 60}, 5}, {{80, 10}, 5}, {{4, 4}, 2}}) {
        panel->setSize(c.size);
        const Image image = picture();
        const int left = int(50 - c.size.width / 2), bottom = int(50 - c.size.height / 2);
        // Where the corners use up the width, as two of 5 do at 10 x 60, the pixel after the left
        // corner belongs to the right one and is red instead of green.
        const bool wide = c.size.width > 2 * c.corner;
        EXPECT_EQ(at(image, left, bottom), kRed) << c.size.width;
        EXPECT_GT(at(image, left + c.corner - 1, bottom).r, 127) << c.size.width;
        EXPECT_EQ(at(image, left + c.corner, bottom).r > 127, !wide) << c.size.width;
        EXPECT_EQ(at(image, left - 1, bottom), kBlack) << c.size.width;
    }
    panel->setSize({0, 44});
    EXPECT_EQ(shown(50, 50), kBlack);
}

TEST_F(NodesTest, ANineSliceStretchesWhatItsSheetSays)
{
    draw("sheet.png", {"rgr", "gbg", "rgr"}, 10);
    files.write("sheet.json", R"({"frames": {"panel.png": {"area": [0, 0, 30, 30], "middle": [10, 10, 10, 10]}}})");
    Pictures::loadSheet("sheet");
    auto* panel = put<NineSlice>({50, 50}, "#panel.png");
    panel->setSize({80, 80});
    EXPECT_EQ(shown(30, 50), kBlue);
    // With the whole picture as its middle the panel has no corners. Each column is about 27 wide,
    // so the left one, green at this height, reaches to x = 37.
    panel->setMiddle({0, 0, 30, 30});
    EXPECT_EQ(shown(30, 50), kGreen) << "unless it is told otherwise";
}

TEST_F(NodesTest, ClipsCutByTheirStencilAlsoInsideOneAnother)
{
    draw("mask.png", {"r ", " r"}, 10);
    auto* outer = put<Clip>({50, 50}, std::make_unique<Sprite>("mask.png"));
    outer->setCascadesOpacity(true);
    outer->setOpacity(100); // fades the content, but does not change the shape
    auto hole = std::make_unique<ColorLayer>(kRed, 255, Size{4, 20});
    hole->setPosition(-10, -10);
    // The last argument turns the clip round, so that it shows what lies outside its stencil. The
    // hole covers x 40 to 44 on the stage and cuts out (42, 55), which the outer mask lets
    // through.
    auto* inner = outer->add<Clip>(std::move(hole), 0.5f, true);
    inner->add<ColorLayer>(Color::white(), 255, Size{100, 100})->setPosition(-50, -50);

    Image image = picture();
    EXPECT_EQ(at(image, 48, 55), Color(100, 100, 100));
    EXPECT_EQ(at(image, 42, 55), kBlack) << "in the hole";
    EXPECT_EQ(at(image, 55, 55), kBlack);
    EXPECT_EQ(at(image, 55, 45), Color(100, 100, 100));
    EXPECT_EQ(at(image, 65, 45), kBlack);

    inner->stencil()->remove();
    EXPECT_EQ(shown(42, 55), Color(100, 100, 100)) << "a hole that goes is closed";

    outer->removeChildren(); // the stencil stays
    outer->add<ColorLayer>(kRed, 255, Size{100, 100})->setPosition(-50, -50);
    image = picture();
    EXPECT_EQ(at(image, 45, 55), Color(100, 0, 0));
    EXPECT_EQ(at(image, 55, 55), kBlack);
}

TEST_F(NodesTest, ProgressShowsItsShareOfThePicture)
{
    draw("ring.png", {"r"}, 20);
    auto* ring = put<Progress>({50, 50}, "ring.png", Progress::Kind::Clockwise);
    using Kind = Progress::Kind;
    struct Case {
        Kind kind;
        float percent;
        const char* shows; // each quarter: upper right, lower right, lower left, upper left
    };
    // Shares are held between 0 and 100, so 120 fills the ring and -5 empties it. The last case is
    // not a number and fails every ordered comparison, yet it has to count as nothing.
    for (Case c : {Case{Kind::Clockwise, 25, "x---"},
                   {Kind::Clockwise, 50, "xx--"},
                   {Kind::CounterClockwise, 75, "-xxx"},
                   {Kind::CounterClockwise, 120, "xxxx"},
                   {Kind::Clockwise, -5, "----"},
                   {Kind::FromLeft, 50, "--xx"},
                   {Kind::FromBottom, 50, "-xx-"},
                   {Kind::FromLeft, 0 / 0.0f, "----"}}) {
        ring->setKind(c.kind);
        ring->setPercent(c.percent);
        const Image image = picture();
        const Vec2 quarters[] = {{55, 55}, {55, 45}, {45, 45}, {45, 55}};
        for (int i = 0; i < 4; ++i)
            EXPECT_EQ(at(image, int(quarters[i].x), int(quarters[i].y)), c.shows[i] == 'x' ? kRed : kBlack)
                << "kind " << int(c.kind) << ", " << c.percent << " %, quarter " << i;
    }
    ring->run(progressFromTo(1, 0, 80));
    advance(0.5f);
    EXPECT_NEAR(ring->percent(), 40, 0.1);
}

TEST_F(NodesTest, DrawingsAddUpInAnyNumberAndEraseInAPicture)
{
    auto* drawing = put<Drawing>({10, 10});
    for (int i = 0; i < 20000; ++i)
        drawing->dot({float(i % 60), float(i % 7)}, 2, kRed);
    drawing->segment({10, 40}, {40, 70}, 5, kGreen);
    const Image image = picture();
    EXPECT_EQ(at(image, 12, 12), kRed);
    EXPECT_EQ(at(image, 35, 65), kGreen);
    // On the stage the segment runs from (20, 50) to (50, 80). This point is about 4.2 from its
    // middle line and inside, (25, 65) is about 7.1 away and outside. Past the end, (17, 47) is
    // again 4.2 away.
    EXPECT_EQ(at(image, 29, 65), kGreen);
    EXPECT_EQ(at(image, 25, 65), kBlack) << "5 thick to each side";
    EXPECT_EQ(at(image, 17, 47), kGreen) << "a round end";
    EXPECT_EQ(at(image, 14, 47), kBlack);
    drawing->clear();
    EXPECT_EQ(shown(12, 12), kBlack);
}

TEST_F(NodesTest, FramesPlayInTurnWithoutThoseThatAreMissing)
{
    draw("1.png", {"r"});
    draw("2.png", {"g"});
    auto* die = put<Sprite>({50, 50});
    int done = 0;
    // The missing frame is dropped together with its time, so the sequence lasts 0.2 s and not
    // 0.3: the second picture is due at 0.1 s and the call at 0.2 s.
    die->run(sequence(showFrames({"1.png", "missing.png", "2.png"}, 0.1f), call([&] { ++done; })));
    advance(0.05f);
    EXPECT_EQ(die->frame(), Pictures::find("1.png"));
    advance(0.1f);
    EXPECT_EQ(die->frame(), Pictures::find("2.png"));
    EXPECT_EQ(done, 0);
    advance(0.06f);
    EXPECT_EQ(done, 1);
    EXPECT_EQ(die->frame(), Pictures::find("2.png"));
}

} // namespace
