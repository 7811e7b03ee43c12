#pragma once

#include "engine/nodes/Clip.h"

#include <memory>

class NineSlice;

/// Draws the eye to a button: a light runs over it, the button gives a little jump, and after a while it begins again.
/// Lies on the button, in its middle, as long as it is wanted.
class LightSweep : public Clip {
public:
    /// Of the button, without its shadow.
    enum class Shape { Button, Large, Round };
    /// On a calm one the light is slower and comes less often, and the button keeps still.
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
