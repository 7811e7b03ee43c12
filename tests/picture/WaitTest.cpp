#include "app/utils/views/common/Loading.h"
#include "engine/nodes/ColorLayer.h"
#include "engine/nodes/Sprite.h"
#include "engine/render/PictureReader.h"
#include "support/AppTest.h"
#include "support/Screen.h"

namespace {

constexpr float kSignFades = 0.3f; // seconds; a little longer than it takes

/// A waiting sign darkens a white scene. What opens next has a picture that is still being read.
class WaitTest : public AppTest {
protected:
    WaitTest()
    {
        Files::setRoots({"res", "build/assets"});
        screen();
        scene = stage.show(makeScene());
        advance(0);
        sign = Loading::show();
        advance(1);
        PictureReader::pace = PictureReader::Pace::Told;
    }

    static std::unique_ptr<Scene> makeScene()
    {
        auto white = std::make_unique<Scene>();
        white->add<ColorLayer>(Color{255, 255, 255});
        return white;
    }
    /// Adds a picture that is small on the screen, but has a large file.
    static void addPicture(Node& view, const char* file)
    {
        auto* picture = view.add<Sprite>(file);
        picture->setPosition(360, 640);
        picture->setScale(0.1f);
    }
    /// Whether exactly one waiting sign darkens the scene.
    bool isDusk()
    {
        const Image picture = screen().picture(stage);
        const int grey = picture.at(5, 5)[1];
        return grey > 50 && grey < 150;
    }
    void arrive()
    {
        PictureReader::finishReading();
        stage.advance(0);
    }

    Scene* scene;
    Ref<Loading> sign;
};

TEST_F(WaitTest, TheSignStaysUntilThePopupShows)
{
    ASSERT_TRUE(isDusk());
    sign->remove();
    addPicture(*scene, "common/gift.png");
    for (int frame = 0; frame < 4; ++frame) {
        stage.advance(0.2f);
        ASSERT_TRUE(isDusk()) << frame;
    }
    arrive();
    advance(kSignFades);
    EXPECT_FALSE(isDusk());
}

TEST_F(WaitTest, TheSignStaysUntilTheNextSceneShows)
{
    for (const bool isOver : {true, false}) {
        if (isOver)
            sign->remove();
        auto next = makeScene();
        addPicture(*next, isOver ? "common/sky.png" : "common/login_garden.png");
        scene = stage.show(std::move(next));
        EXPECT_FALSE(stage.needsDrawing());
        for (int frame = 0; frame < 4; ++frame) {
            stage.advance(0.2f);
            ASSERT_TRUE(isDusk()) << frame;
        }
        arrive();
        advance(kSignFades);
        EXPECT_FALSE(isDusk());
        sign = Loading::show();
        PictureReader::finishReading();
        advance(1);
    }
}

} // namespace
