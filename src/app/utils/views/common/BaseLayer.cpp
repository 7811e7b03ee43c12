#include "app/utils/views/common/BaseLayer.h"

BaseLayer::BaseLayer(float dim) : ColorLayer(Color::black(), 255 * dim)
{
    TouchListener blocker;
    blocker.began = [](const Touch&) { return true; };
    blocker.ended = [this](const Touch& touch) { onTouchEnded(touch); };
    blocker_ = listenTouch(std::move(blocker));
}
