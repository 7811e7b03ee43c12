#pragma once

#include "engine/render/Batches.h"

#include <optional>
#include <vector>

/// What the clips leave open of the picture that is being drawn.
///
/// A pixel is open when its value in the stencil buffer is the number of stencils in use. Each stencil adds one to the
/// pixels that it leaves open, and takes it away again at its end. So nothing has to be cleared between clips, and
/// clips in different places share their draw calls.
class Clips {
public:
    /// A rectangle that has to be drawn at once. It does not show, but changes the stencil.
    struct Fill {
        Rect area;
        Look look;
    };

    explicit Clips(Size picture) { now_.visible = {0, 0, picture.width, picture.height}; }

    void addRectangle(const Rect& area);
    std::optional<Fill> beginStencil(float alphaThreshold, bool inverted);
    void useStencil();
    std::optional<Fill> end();

    const Rect& visible() const { return now_.visible; }
    bool shaping() const { return now_.stencil == Look::Stencil::Raise || now_.stencil == Look::Stencil::Lower; }
    /// Adds to `look` how the clips treat triangles within `bounds`. False when none of them can show.
    bool admit(const Rect& bounds, Look& look);

private:
    struct State {
        Rect visible;
        Rect scissor = Look::kEverywhere;
        Look::Stencil stencil = Look::Stencil::Off;
        uint8_t level = 0;
        uint8_t threshold = 0;
        bool ownsStencil = false;
        /// The area in which the innermost stencil has added one to the pixels.
        Rect raised;
    };

    State now_;
    std::vector<State> before_;
};
