#pragma once

#include "tests/support/Screen.h"
#include "tests/support/StageTest.h"

#include <ostream>
#include <string>
#include <vector>

constexpr Color kRed{255, 0, 0}, kGreen{0, 255, 0}, kBlue{0, 0, 255}, kBlack{0, 0, 0};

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

    /// Writes a picture file in which each letter is a square with sides of `cell` pixels: red for r, green for g, blue
    /// for b, and transparent for a space.
    static void draw(const std::string& name, const std::vector<std::string>& rows, int cell = 1)
    {
        Image image(int(rows[0].size()) * cell, int(rows.size()) * cell);
        for (int y = 0; y < image.height; ++y)
            for (int x = 0; x < image.width; ++x)
                if (const char letter = rows[y / cell][x / cell]; letter != ' ') {
                    image.at(x, y)[letter == 'r' ? 0 : letter == 'g' ? 1 : 2] = 255;
                    image.at(x, y)[3] = 255;
                }
        image.savePng(name);
    }

    /// What the stage shows now. For a look at it: `picture().savePng("/tmp/picture.png")`.
    Image picture() { return screen().picture(stage); }

    /// The colour of the pixel `x` to the right of and `y` above the picture's lower left corner.
    static Color at(const Image& picture, int x, int y)
    {
        const uint8_t* pixel = picture.at(x, picture.height - 1 - y);
        return {pixel[0], pixel[1], pixel[2], pixel[3]};
    }
    Color shown(int x, int y) { return at(picture(), x, y); }
};
