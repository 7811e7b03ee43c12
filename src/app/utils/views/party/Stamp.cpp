#include "app/utils/views/party/Stamp.h"

void stamp(Node& part, float delay)
{
    constexpr float kFall = 0.15f, kHeight = 2.2f;
    const float scale = part.scale();
    part.setVisible(false);
    part.setScale(kHeight * scale);
    part.run(sequence(wait(delay), show(), ease(Ease::QuadIn, scaleTo(kFall, scale))));
}
