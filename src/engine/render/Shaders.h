#pragma once

#include "engine/render/Renderer.h"

/// The programs that colour the pixels. Each is made when it is first used.
class Shaders {
public:
    enum Input { Position, Place, Tint };

    ~Shaders();
    /// Chooses the program for what is drawn next. The four numbers of `projection` are factors for x and y, and what
    /// is then added to them, on the graphics system's own plane from -1 to 1. With `cut`, pixels whose alpha is not
    /// above the threshold are left out.
    void use(Effect effect, bool cut, const float (&projection)[4], float threshold);

private:
    struct Program {
        unsigned name = 0;
        int projection = 0;
        int threshold = 0;
    };
    Program programs_[3][2];
};
