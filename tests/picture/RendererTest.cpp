#include "engine/render/Renderer.h"

#include "engine/base/Random.h"
#include "support/PictureTest.h"

namespace {

class Painter : public Node {
public:
    std::function<void(Renderer&, const Affine&)> paint;

protected:
    void draw(Renderer& renderer, const Affine& toScreen, float) override { paint(renderer, toScreen); }
};

class RendererTest : public PictureTest {
protected:
    Image painted(std::function<void(Renderer&, const Affine&)> paint)
    {
        painter->paint = std::move(paint);
        return picture();
    }
    static void fill(Renderer& renderer, const Affine& toScreen, Rect area, Color color, Blend blend = Blend::Normal)
    {
        static Texture white(onePixel(Color::white()));
        renderer.drawImage(white, {0, 0, 1, 1}, toScreen, area, color, 1, Effect::None, blend);
    }
    static Image onePixel(Color color)
    {
        Image image(1, 1);
        image.pixels = {color.r, color.g, color.b, color.a};
        return image;
    }

    Painter* painter = scene->add<Painter>();
};

TEST_F(RendererTest, PicturesStandUprightAndKeepTheirOrderInFewDrawCalls)
{
    Image quarters(2, 2); // red and green above blue and black
    quarters.pixels = {255, 0, 0, 255, 0, 255, 0, 255, 0, 0, 255, 255, 0, 0, 0, 255};
    Texture texture(quarters);
    Image image = painted([&](Renderer& renderer, const Affine& toScreen) {
        for (float x = 0; x < 100; x += 20) {
            fill(renderer, toScreen, {x, 0, 16, 80}, kBlue);
            renderer.drawImage(texture, {0, 0, 2, 2}, toScreen, {x, 50, 10, 50}, Color::white(), 1);
        }
        fill(renderer, toScreen, {0, 40, 100, 20}, kRed);
    });
    EXPECT_EQ(at(image, 81, 98), kRed);
    EXPECT_EQ(at(image, 88, 98), kGreen);
    EXPECT_EQ(at(image, 81, 62), kBlue);
    EXPECT_EQ(at(image, 88, 62), kBlack);
    EXPECT_EQ(at(image, 81, 55), kRed);
    EXPECT_EQ(at(image, 81, 38), kBlue);
    EXPECT_EQ(screen().renderer().drawCalls(), 3);
}

TEST_F(RendererTest, DrawingOnlyWhatHasChangedGivesTheSamePicture)
{
    Random::seed(7);
    Texture quarters{[] {
        Image image(2, 2);
        image.pixels = {255, 0, 0, 255, 0, 255, 0, 128, 0, 0, 255, 255, 0, 0, 0, 0};
        return image;
    }()};
    std::vector<Rect> things(12, {0, 0, 20, 20});
    const auto paint = [&](Renderer& renderer, const Affine& toScreen) {
        fill(renderer, toScreen, {0, 0, 100, 100}, kBlue);
        renderer.beginStencil(0.5f, false);
        renderer.drawImage(quarters, {-2, -2, 4, 4}, toScreen, things[0], Color::white(), 1, Effect::Disc);
        renderer.useStencil();
        fill(renderer, toScreen, {0, 0, 100, 60}, kRed);
        renderer.endStencil();
        renderer.clipTo(toScreen, things[1]);
        for (size_t i = 2; i < things.size(); ++i)
            if (things[i].x >= 0)
                renderer.drawImage(quarters, {0, 0, 2, 2}, toScreen, things[i], Color::white(), 0.7f);
        renderer.unclip();
        renderer.drawImage(quarters, {0, 0, 2, 2}, toScreen, things[2], Color::white(), 1);
    };
    const auto moveOne = [&] {
        Rect& moved = things[size_t(Random::whole(0, int(things.size()) - 1))];
        moved = {float(Random::whole(-20, 90)), float(Random::whole(0, 90)), moved.width, float(Random::whole(5, 25))};
    };
    for (int frame = 0; frame < 60; ++frame) {
        moveOne();
        if (frame % 10 == 5)
            quarters.update(0, 0, onePixel(frame % 20 == 5 ? kGreen : kRed));
        const Image changed = painted(paint);
        painted([](Renderer& renderer, const Affine& toScreen) { fill(renderer, toScreen, {0, 0, 100, 100}, kGreen); });
        const Image whole = painted(paint);
        ASSERT_EQ(changed.pixels, whole.pixels) << "frame " << frame;
        moveOne();                              // the picture that the renderer has kept is now out of date
        for (int still = 0; still < 3; ++still) // until the renderer has kept a new picture
            painted(paint);
    }
}

TEST_F(RendererTest, ClipsNestUprightTurnedAndMirrored)
{
    Image image = painted([&](Renderer& renderer, const Affine& toScreen) {
        const Affine turned = toScreen * Affine{0.7071f, 0.7071f, -0.7071f, 0.7071f, 50, 0};
        const Affine mirrored = toScreen * Affine{-1, 0, 0, 1, 100, 0};
        renderer.clipTo(mirrored, {0, 0, 50, 100}); // the right half
        renderer.clipTo(turned, {0, 0, 60, 60});
        fill(renderer, toScreen, {0, 0, 100, 100}, kRed);
        renderer.clipTo(toScreen, {0, 0, 100, 30});
        fill(renderer, toScreen, {0, 0, 100, 100}, kGreen);
        renderer.unclip();
        renderer.unclip();
        fill(renderer, toScreen, {90, 0, 10, 100}, kBlue);
        renderer.unclip();
        fill(renderer, toScreen, {0, 0, 10, 100}, kBlue);
    });
    EXPECT_EQ(at(image, 60, 42), kRed);
    EXPECT_EQ(at(image, 40, 42), kBlack) << "left of the first clip";
    EXPECT_EQ(at(image, 60, 5), kBlack) << "below the turned one";
    EXPECT_EQ(at(image, 60, 20), kGreen);
    EXPECT_EQ(at(image, 95, 5), kBlue);
    EXPECT_EQ(at(image, 5, 5), kBlue);
}

TEST_F(RendererTest, StencilsNestAndTakeAnyForm)
{
    // From left to right: transparent, one third, two thirds, and fully opaque.
    Image steps(4, 1);
    for (int i = 0; i < 4; ++i)
        steps.at(i, 0)[3] = uint8_t(i * 85);
    Texture texture(steps);
    struct Case {
        float threshold;
        bool inverted;
        const char* open; // for each of the four opacities: x if the stencil lets the drawing through
    };
    for (Case c : {Case{0, false, "-xxx"}, {0.5f, false, "--xx"}, {0.9f, false, "---x"}, {0.5f, true, "xx--"}}) {
        Image image = painted([&](Renderer& renderer, const Affine& toScreen) {
            renderer.beginStencil(0, true); // open everywhere but in the lowest fifth
            fill(renderer, toScreen, {0, 0, 100, 20}, kRed);
            renderer.useStencil();
            renderer.beginStencil(c.threshold, c.inverted);
            for (float x = 0; x < 4; ++x) // overlapping shapes, which must count once
                for (float y : {0, 40})
                    renderer.drawImage(texture, {x, 0, 1, 1}, toScreen, {x * 25, y, 25, 60}, Color::white(), 1);
            renderer.useStencil();
            fill(renderer, toScreen, {0, 0, 100, 100}, kRed);
            renderer.endStencil();
            fill(renderer, toScreen, {0, 0, 100, 30}, kGreen);
            renderer.endStencil();
            fill(renderer, toScreen, {0, 0, 100, 10}, kBlue);
        });
        for (int step = 0; step < 4; ++step) {
            const int x = 12 + step * 25;
            EXPECT_EQ(at(image, x, 50), c.open[step] == 'x' ? kRed : kBlack) << c.threshold << c.inverted << step;
            EXPECT_EQ(at(image, x, 25), kGreen);
            EXPECT_EQ(at(image, x, 15), kBlack);
            EXPECT_EQ(at(image, x, 5), kBlue);
        }
    }
}

TEST_F(RendererTest, StencilsSideBySideShareTheirDrawCalls)
{
    painted([&](Renderer& renderer, const Affine& toScreen) {
        for (float x = 0; x < 100; x += 10) {
            renderer.beginStencil(0, false);
            fill(renderer, toScreen, {x, 0, 6, 6}, kRed);
            renderer.useStencil();
            fill(renderer, toScreen, {x, 0, 8, 8}, kGreen);
            renderer.endStencil();
        }
    });
    EXPECT_EQ(screen().renderer().drawCalls(), 3);
}

TEST_F(RendererTest, PicturesAreDrawnIntoKeptErasedAndReadTheRightWayUp)
{
    TexturePtr target;
    Image first, second;
    Image image = painted([&](Renderer& renderer, const Affine& toScreen) {
        fill(renderer, toScreen, {0, 0, 100, 100}, kBlue);
        renderer.clipTo(toScreen, {0, 0, 60, 100}); // must not clip what is drawn into the texture

        renderer.beginTarget({40, 20}, 2);
        renderer.clipTo({}, {0, 0, 40, 10});
        fill(renderer, {}, {0, 0, 40, 20}, kRed);
        renderer.unclip();
        target = renderer.endTarget();
        first = renderer.read(*target);

        renderer.beginTarget({40, 20}, 2, target);
        fill(renderer, {}, {0, 0, 10, 5}, kBlack, Blend::Erase);
        renderer.endTarget();
        second = renderer.read(*target);

        renderer.drawImage(*target, {0, 0, 80, 40}, toScreen, {50, 50, 40, 20}, Color::white(), 1);
        renderer.unclip();
    });
    ASSERT_EQ(first.width, 80);
    ASSERT_EQ(first.height, 40);
    EXPECT_EQ(at(first, 5, 5), kRed);
    EXPECT_EQ(at(first, 5, 35), Color(0, 0, 0, 0));
    EXPECT_EQ(at(second, 5, 5), Color(0, 0, 0, 0));
    EXPECT_EQ(at(second, 25, 5), kRed);
    EXPECT_EQ(at(image, 52, 52), kBlue) << "erased";
    EXPECT_EQ(at(image, 58, 58), kRed);
    EXPECT_EQ(at(image, 58, 68), kBlue) << "never drawn";
    EXPECT_EQ(at(image, 75, 55), kBlue) << "clipped on the screen";
}

TEST_F(RendererTest, TexturesChangeInPartAndMayGoBeforeTheFrameEnds)
{
    Image image = painted([&](Renderer& renderer, const Affine& toScreen) {
        Texture texture(Image(2, 1));
        texture.update(0, 0, onePixel(kRed));
        renderer.drawImage(texture, {0, 0, 1, 1}, toScreen, {0, 0, 20, 20}, Color::white(), 1);
        texture.update(1, 0, onePixel(kGreen));
        renderer.drawImage(texture, {1, 0, 1, 1}, toScreen, {30, 0, 20, 20}, Color::white(), 1);
        EXPECT_THROW(texture.update(2, 0, onePixel(kGreen)), std::out_of_range);
    });
    EXPECT_EQ(at(image, 5, 5), kRed);
    EXPECT_EQ(at(image, 45, 5), kGreen);
}

TEST_F(RendererTest, TintAlphaAndGreyAreMixedAsTheEyeExpects)
{
    Texture yellow(onePixel({255, 255, 0}));
    Image image = painted([&](Renderer& renderer, const Affine& toScreen) {
        fill(renderer, toScreen, {0, 0, 100, 100}, kBlue);
        auto draw = [&](float x, Color color, float alpha, Effect effect) {
            renderer.drawImage(yellow, {0, 0, 1, 1}, toScreen, {x, 0, 10, 10}, color, alpha, effect);
        };
        draw(0, {128, 255, 255}, 1, Effect::None);
        draw(10, Color::white(), 0.5f, Effect::None);
        draw(20, Color::white(), 1, Effect::Grey);
        draw(30, Color::white(), 0.5f, Effect::Grey);
    });
    EXPECT_EQ(at(image, 5, 5), Color(128, 255, 0));
    EXPECT_EQ(at(image, 15, 5), Color(128, 128, 127));
    EXPECT_EQ(at(image, 25, 5), Color(204, 204, 204));
    EXPECT_EQ(at(image, 35, 5), Color(102, 102, 229));
}

TEST_F(RendererTest, OneFrameHoldsAnyNumberOfTriangles)
{
    Image image = painted([&](Renderer& renderer, const Affine& toScreen) {
        for (int i = 0; i < 40000; ++i)
            fill(renderer, toScreen, {float(i % 100), float(i / 400), 1, 1}, i < 20000 ? kRed : kGreen);
    });
    EXPECT_EQ(at(image, 99, 49), kRed);
    EXPECT_EQ(at(image, 99, 99), kGreen);
}

} // namespace
