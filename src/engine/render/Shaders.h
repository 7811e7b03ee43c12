#pragma once

#include "engine/render/Renderer.h"

/// The programs that colour the pixels.
class Shaders {
public:
    enum Input { Position, Place, Tint };

    ~Shaders();
    /// Chooses the program for what is drawn next. `projection` maps positions to the graphics system's own plane from
    /// -1 to 1: x and y are multiplied by its first two numbers, and then the other two are added. With `cut`, pixels
    /// whose alpha is not above the threshold are left out.
    void use(Effect effect, bool cut, const float (&projection)[4], float threshold);

private:
    struct Program {
        unsigned name = 0;
        int projection = 0;
        int threshold = 0;
    };
    Program programs_[3][2];
};
