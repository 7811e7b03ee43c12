#include "app/product/ludo/views/match/LudoPopUpGameView.h"

#include "engine/scene/Stage.h"

namespace ludo {

void LudoPopUpGameView::onEnter()
{
    constexpr float kStrip = 100;
    const Size screen = Stage::get().size();
    setPosition(0, kStrip);
    setSize({screen.width, screen.height - 2 * kStrip});
    TouchListener listener;
    listener.began = [this](const Touch& touch) { return covers(touch.position); };
    listenTouch(std::move(listener));
}

} // namespace ludo
