#pragma once

#include "engine/nodes/Clip.h"

#include <memory>

class NineSlice;

/// Draws the eye to a button: a light runs over it, the button gives a little jump, and after a while both happen
/// again. Add this to the button, and remove it to end the effect.
class LightSweep : public Clip {
public:
    enum class Shape { Button, Large, Round };
    /// `size` is that of the button, without its shadow. If `isCalm`, the light is slower and comes less often, and the
    /// button keeps still.
    LightSweep(Shape shape, Size size, bool isCalm = false);

protected:
    void onEnter() override;

private:
    std::unique_ptr<NineSlice> makeShape() const;
    void sweep();
    void jump();

    const Shape shape_;
    Size size_;
    const bool isCalm_;
};
