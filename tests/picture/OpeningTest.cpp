#include "engine/scene/Opening.h"
#include "engine/layout/Puppet.h"
#include "engine/nodes/ColorLayer.h"
#include "engine/nodes/Sprite.h"
#include "engine/render/PictureReader.h"
#include "engine/render/Snapshot.h"
#include "engine/ui/Button.h"
#include "tests/support/PictureTest.h"
#include "tests/support/TemporaryFiles.h"

#include <unistd.h>

namespace {

constexpr float kSceneFades = 0.3f; // seconds; a little longer than it takes

/// Large pictures are read in the background, and arrive when the test says so.
class OpeningTest : public PictureTest {
protected:
    OpeningTest()
    {
        screen();
        PictureReader::pace = PictureReader::Pace::Told;
        Opening::makeSign = [](bool isLong) {
            std::unique_ptr<Node> sign = isLong ? std::make_unique<ColorLayer>(kBlue, 255, Size{10, 10}) : nullptr;
            if (sign)
                sign->setPosition(45, 45);
            return sign;
        };
        constexpr int kLarge = 300;
        draw("large.png", {"g"}, kLarge);
        scene->add<ColorLayer>(kRed, 255, Size{100, 100});
    }
    ~OpeningTest() override { Opening::makeSign = nullptr; }

    void arrive()
    {
        PictureReader::finishReading();
        stage.advance(0);
    }
    static Sprite* addLarge(Node& view)
    {
        auto* sprite = view.add<Sprite>("large.png");
        sprite->setPosition(50, 50);
        return sprite;
    }

    TemporaryFiles files;
};

struct OpenedPopup : ColorLayer {
    OpenedPopup() : ColorLayer({0, 0, 0}, 0)
    {
        TouchListener listener;
        listener.began = [](const Touch&) { return true; };
        listenTouch(std::move(listener));
    }
    void onEnter() override
    {
        auto* picture = add<Sprite>("large.png");
        picture->setScale(0.2f);
        picture->setPosition(50, 50);
        picture->run(::moveTo(1, {50, 90}));
    }
};

TEST_F(OpeningTest, TheLastSceneStaysUntilThePicturesOfTheNextOneAreThere)
{
    EXPECT_EQ(shown(20, 20), kRed);
    auto next = std::make_unique<Scene>("next");
    Sprite* sprite = addLarge(*next);
    files.write("animate/bird.xml", R"(<Animation><Node name="eye"/>
        <Movement name="wink"><Track part="eye" x="0:0 1:10"/></Movement></Animation>)");
    auto* bird = next->add<Puppet>("animate/bird");
    bird->play("wink");
    int ticks = 0;
    sprite->run(moveTo(1, {150, 50}));
    sprite->every(0, [&] { ++ticks; });
    auto* button = next->add<Button>();
    button->setSize({100, 100});
    int clicks = 0;
    button->onClick = [&] { ++clicks; };
    scene = stage.show(std::move(next));
    advance(0.3f);
    EXPECT_FALSE(stage.needsDrawing()) << "the window still shows the last scene";
    EXPECT_EQ(shown(20, 20), kRed) << "also when it has to be drawn anew";
    EXPECT_EQ(sprite->position().x, 50) << "nobody would see it move";
    EXPECT_EQ(bird->child("eye")->position().x, 0);
    EXPECT_GT(ticks, 0) << "a match goes on";

    arrive();
    EXPECT_EQ(shown(20, 20), kRed) << "it only begins to fade";
    tap({20, 20});
    EXPECT_EQ(clicks, 1) << "the next scene can be used already";
    advance(0.5f);
    EXPECT_EQ(shown(20, 20), kGreen);
    EXPECT_NEAR(sprite->position().x, 100, 5);
    EXPECT_NEAR(bird->child("eye")->position().x, 5, 0.5f);
}

TEST_F(OpeningTest, APopupIsHiddenAndKeepsTouchesUntilItIsComplete)
{
    int clicks = 0;
    auto* below = scene->add<Button>();
    below->setSize({100, 100});
    below->setPosition(50, 50);
    below->onClick = [&] { ++clicks; };
    below->run(fadeTo(0.2f, 100));
    auto* popup = scene->add<OpenedPopup>();
    advance(0.3f);
    EXPECT_EQ(shown(50, 50), kRed);
    EXPECT_EQ(below->opacity(), 100) << "what lies below goes on";
    tap({50, 50});
    EXPECT_EQ(clicks, 0);
    EXPECT_EQ(popup->children()[0]->position().y, 50);

    arrive();
    EXPECT_EQ(shown(50, 50), kGreen);
    popup->remove();
    advance(1);
    tap({50, 50});
    EXPECT_EQ(clicks, 1);
}

TEST_F(OpeningTest, WhatIsDrawnIntoAPictureWaitsForItsOwnPicturesAlone)
{
    scene->add<OpenedPopup>();
    Snapshot page({40, 40});
    page.draw(*std::make_unique<ColorLayer>(kRed, 255, Size{40, 40}));
    EXPECT_TRUE(PictureReader::isReading());
    EXPECT_EQ(page.at({10, 10}), kRed);
    page.draw(*std::make_unique<Sprite>("large.png"));
    EXPECT_EQ(page.at({10, 10}), kGreen);
}

TEST_F(OpeningTest, APictureThatFindsNoMemoryIsMissing)
{
    const std::string file = "/dev/shm/picture_" + std::to_string(getpid()) + ".png";
    std::ofstream(file).close();
    std::filesystem::resize_file(file, (1ULL << 62) + 1); // a huge sparse file, which takes no room
    const TexturePtr texture = Texture::awaited(8, 8);
    PictureReader::read(file, texture, false);
    arrive();
    std::filesystem::remove(file);
    EXPECT_TRUE(texture->isThere());
    EXPECT_EQ(errors.size(), 1u);
    errors.clear();
}

TEST_F(OpeningTest, WhoWaitsForLongSeesSo)
{
    scene->add<OpenedPopup>();
    advance(0.4f);
    EXPECT_EQ(shown(50, 50), kRed);
    advance(0.3f);
    EXPECT_EQ(shown(50, 50), kBlue);
    EXPECT_EQ(shown(10, 10), kRed);
    arrive();
    advance(kSceneFades);
    EXPECT_EQ(shown(50, 50), kGreen);

    scene = stage.show(std::make_unique<Scene>("next"));
    addLarge(*scene);
    draw("other.png", {"b"}, 300); // not read yet, unlike large.png
    scene->add<Sprite>("other.png")->setPosition(400, 400);
    advance(0.7f);
    EXPECT_EQ(shown(50, 50), kBlue);
    EXPECT_EQ(shown(10, 10), kRed) << "the last scene";
    arrive();
    advance(kSceneFades);
    EXPECT_EQ(shown(20, 20), kGreen);
}

/// The next scene may lack pictures, or open at once. Then the sign fades out with the last scene.
TEST_F(OpeningTest, WhoHasWaitedSeesSoUntilTheNextSceneIsThere)
{
    Opening::makeSign = [](bool) {
        std::unique_ptr<Node> sign = std::make_unique<ColorLayer>(kBlue, 255, Size{10, 10});
        sign->setPosition(45, 45);
        return sign;
    };
    for (const bool lacksPicture : {true, false}) {
        stage.opening().ownSign = scene->add<ColorLayer>(kBlue, 255, Size{100, 100});
        EXPECT_EQ(shown(20, 20), kBlue);
        auto next = std::make_unique<Scene>("next");
        next->add<ColorLayer>(kRed, 255, Size{100, 100});
        if (lacksPicture)
            addLarge(*next);
        scene = stage.show(std::move(next));
        EXPECT_FALSE(stage.needsDrawing()) << "the last picture stays until the next scene has its turn";
        stage.advance(0);
        EXPECT_EQ(shown(50, 50), kBlue);
        EXPECT_NE(shown(20, 20), kBlue) << "the sign shows once";
        arrive();
        advance(kSceneFades);
        EXPECT_EQ(shown(50, 50), lacksPicture ? kGreen : kRed);
    }
}

TEST_F(OpeningTest, ADamagedPictureHoldsNothingUp)
{
    const std::string whole = Files::read("large.png").value();
    files.write("damaged.png", whole.substr(0, whole.size() / 2));
    testing::internal::CaptureStderr();
    auto next = std::make_unique<Scene>("next");
    next->add<ColorLayer>(kBlue, 255, Size{100, 100});
    next->add<Sprite>("damaged.png");
    scene = stage.show(std::move(next));
    stage.advance(0);
    EXPECT_EQ(shown(20, 20), kRed);
    arrive();
    advance(kSceneFades);
    EXPECT_NE(testing::internal::GetCapturedStderr().find("damaged.png"), std::string::npos);
    EXPECT_EQ(shown(20, 20), kBlue);
}

TEST_F(OpeningTest, WhatIsDrawnOnceWaitsForItsPictures)
{
    Sprite* sprite = addLarge(*scene);
    Snapshot card({100, 100});
    card.draw(*sprite);
    EXPECT_EQ(card.at({20, 20}), kGreen);
}

} // namespace
