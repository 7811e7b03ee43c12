#pragma once

#include "engine/platform/Headless.h"
#include "tests/support/StageTest.h"

#include <ostream>

inline std::ostream& operator<<(std::ostream& out, Color color)
{
    return out << "(" << int(color.r) << ", " << int(color.g) << ", " << int(color.b) << ", " << int(color.a) << ")";
}

/// A small stage that can be looked at: 100 x 100 design points, a pixel to each.
class PictureTest : public StageTest {
protected:
    PictureTest() { resize({100, 100}); }

    void resize(Size pixels)
    {
        stage.setDesign(pixels, Stage::Fit::Height);
        stage.setWindow(pixels);
    }

    /// One for all tests, since it takes a while to start. It is never closed: a driver that has been unloaded looks
    /// like a leak.
    static Headless& screen()
    {
        static Headless& screen = *new Headless;
        return screen;
    }

    /// What the stage shows now. For a look at it: `picture().savePng("/tmp/picture.png")`.
    Image picture() { return screen().picture(stage); }

    /// The pixel at a point of the screen that lies `x` to the right and `y` up.
    static Color at(const Image& picture, int x, int y)
    {
        const uint8_t* pixel = picture.at(x, picture.height - 1 - y);
        return {pixel[0], pixel[1], pixel[2], pixel[3]};
    }
    Color shown(int x, int y) { return at(picture(), x, y); }
};
