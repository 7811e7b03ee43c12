#include "engine/render/Snapshot.h"
#include "engine/nodes/Clip.h"
#include "engine/nodes/ColorLayer.h"
#include "engine/nodes/Drawing.h"
#include "engine/nodes/Sprite.h"
#include "tests/support/PictureTest.h"
#include "tests/support/TemporaryFiles.h"

#include <chrono>
#include <thread>

namespace {

constexpr Color kNothing{0, 0, 0, 0};

class SnapshotTest : public PictureTest {
protected:
    SnapshotTest() { screen(); }

    TemporaryFiles files;
};

TEST_F(SnapshotTest, ACoverIsRubbedAwayStrokeByStroke)
{
    Snapshot cover({60, 40});
    for (float x : {0, 30}) {
        ColorLayer tile(kRed, 255, {30, 40});
        tile.setPosition(x, 0);
        cover.draw(tile);
    }
    auto* shownCover = scene->add<Sprite>(cover.frame());
    shownCover->setPosition(50, 50);
    EXPECT_EQ(shown(25, 35), kRed);
    EXPECT_FALSE(stage.needsDrawing());

    Drawing disc, band;
    disc.setBlend(Blend::Erase);
    disc.dot({10, 10}, 8, Color::black());
    band.setBlend(Blend::Erase);
    band.segment({-7, 0}, {7, 0}, 3, Color::black());
    band.setPosition(40, 30);
    band.setRotation(90);
    cover.draw({&disc, &band});
    EXPECT_TRUE(stage.needsDrawing());

    EXPECT_EQ(cover.at({10, 10}), kNothing);
    EXPECT_EQ(cover.at({10, 30}), kRed) << "the rows are not upside down";
    EXPECT_EQ(cover.at({40, 38}), kNothing);
    EXPECT_EQ(cover.at({48, 30}), kRed);
    EXPECT_EQ(cover.at({60, 10}), kNothing) << "beyond the edge";
    const Image image = picture();
    EXPECT_EQ(at(image, 30, 40), kBlack);
    EXPECT_EQ(at(image, 30, 60), kRed);

    cover.clear();
    EXPECT_EQ(cover.at({10, 30}), kNothing);
    EXPECT_EQ(shown(30, 60), kBlack);
}

TEST_F(SnapshotTest, LayersBelowAHiddenNodeAreDrawnInTheOrderGivenWithTheirClips)
{
    Node* hidden = scene->add<Node>();
    hidden->setVisible(false);
    hidden->setPosition(500, 500);
    Node* panel = hidden->add<Node>();
    auto* below = panel->add<ColorLayer>(kRed, 255, Size{20, 20});
    auto* clip = panel->add<Clip>(std::make_unique<ColorLayer>(kRed, 255, Size{10, 20}));
    clip->add<ColorLayer>(kGreen, 255, Size{20, 20});

    Snapshot snapshot({20, 20}, 2);
    snapshot.draw({clip, below});
    EXPECT_EQ(snapshot.at({5, 5}), kRed);
    snapshot.draw(*panel);
    EXPECT_EQ(snapshot.at({5, 5}), kGreen);
    EXPECT_EQ(snapshot.at({15, 5}), kRed);

    ASSERT_TRUE(snapshot.image().saveJpeg("guess_save.png"));
    EXPECT_EQ(Sprite("guess_save.png").size(), (Size{40, 40}));
    EXPECT_EQ(shown(5, 5), kBlack);
}

TEST_F(SnapshotTest, TheScreenIsCapturedWithAllThatIsOnItWhenItIsDrawnNext)
{
    std::vector<std::string> saved;
    auto note = [&](const std::string& path) { saved.push_back(path); };
    Files::write("file", "");
    captureScreen("share/card.png", note);
    captureScreen("file/card.png", note); // "file" is no folder, so this can't be written
    scene->add<ColorLayer>(kGreen, 255, Size{100, 50});
    advance(0.1f);
    EXPECT_TRUE(saved.empty());
    picture();
    for (int frame = 0; frame < 500 && saved.size() < 2; ++frame) {
        advance(1 / 30.0f);
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    }
    std::sort(saved.begin(), saved.end());
    ASSERT_EQ(saved, (std::vector<std::string>{"", Files::writableFolder() + "share/card.png"}));
    const Image image = Image::load(saved[1]);
    EXPECT_EQ(at(image, 50, 10), kGreen);
    EXPECT_EQ(at(image, 50, 90), kBlack);
}

} // namespace
