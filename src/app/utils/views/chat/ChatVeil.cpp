#include "app/utils/views/chat/ChatVeil.h"

#include "app/utils/common/Layout.h"
#include "app/utils/event/GameEvent.h"
#include "engine/base/Errors.h"
#include "engine/scene/Places.h"
#include "engine/scene/Stage.h"

#include <algorithm>

namespace {

constexpr float kAboveButton = 40, kBelowTop = 90;
constexpr float kCorner = 84;

} // namespace

ChatVeil::ChatVeil(const Node& button, const std::string& layout)
{
    Node* panel = add(Layout::loadNode(layout));
    const auto fit = [this, panel, button = Ref<const Node>(&button)] {
        if (button)
            place(*button, *panel);
    };
    fitToScreen(fit);
    GameEvent::addEventListener(GameEvent::EVENT_CHANGE_LANGUAGE, *this, [fit](const Event&) { fit(); });
    if (Node* foot = panel->find("foot"))
        keepTouchesOn(*foot);
    else
        keepAllTouches(panel->find("bg"));
}

void ChatVeil::keepAllTouches(const Node* sheet)
{
    TouchListener listener;
    listener.began = [this](const Touch& touch) { return covers(touch.position); };
    listener.ended = [this, sheet](const Touch& touch) {
        if (sheet && !sheet->covers(touch.position))
            notify(onBeside);
    };
    listenTouch(std::move(listener));
}

void ChatVeil::keepTouchesOn(Node& foot)
{
    TouchListener inside, beside;
    inside.began = [&foot](const Touch& touch) { return foot.covers(touch.position); };
    foot.listenTouch(std::move(inside));
    beside.swallow = false;
    beside.began = [this, &foot](const Touch& touch) {
        if (!foot.covers(touch.position))
            notify(onBeside);
        return false;
    };
    listenTouch(std::move(beside));
}

void ChatVeil::place(const Node& button, Node& panel)
{
    const Size screen = Stage::get().size();
    const Vec2 pressed = middleOf(button);
    const float bottom = pressed.y + kAboveButton;
    if (panel.find("foot")) {
        setSize(screen);
    } else {
        setSize({screen.width, screen.height - bottom - kBelowTop});
        setPosition(0, bottom);
    }
    panel.setSize(size());
    if (Node* pointer = panel.find("side_bar"))
        pointer->setPosition(std::clamp(pressed.x, kCorner, screen.width - kCorner), pointer->position().y);
}
