#pragma once

#include "engine/nodes/Clip.h"

#include <string>

namespace ludo {

/// Draws the eye to a button: a light runs over it, the button gives a little jump, and after a while it begins again.
/// Lies on the button, in its middle, as long as it is wanted.
class LightSweep : public Clip {
public:
    /// The light stays within a picture of this size.
    LightSweep(std::string shape, Size size);

protected:
    void onEnter() override;

private:
    void jump();

    const std::string shape_;
    const Size size_;
};

} // namespace ludo
