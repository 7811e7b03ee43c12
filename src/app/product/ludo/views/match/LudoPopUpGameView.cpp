#include "app/product/ludo/views/match/LudoPopUpGameView.h"

#include "engine/scene/Stage.h"

namespace ludo {

void LudoPopUpGameView::onEnter()
{
    constexpr float kAbove = 100, kBelow = 146; // heights of the rows of buttons
    const Size screen = Stage::get().size();
    setPosition(0, kBelow);
    setSize({screen.width, screen.height - kAbove - kBelow});
    TouchListener listener;
    listener.began = [this](const Touch& touch) { return covers(touch.position); };
    listenTouch(std::move(listener));
}

} // namespace ludo
