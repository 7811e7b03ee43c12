#include "app/utils/views/chat/ChatVeil.h"

#include "app/utils/common/Layout.h"
#include "engine/layout/LayoutFile.h"
#include "engine/scene/Stage.h"

namespace {

constexpr float kOpacity = 0.8f * 255;
constexpr float kAboveButton = 40, kBelowTop = 90;

} // namespace

ChatVeil::ChatVeil(const Node& button, const std::string& layout) : ColorLayer(Color::black(), kOpacity)
{
    const Size screen = Stage::get().size();
    const Vec2 place = button.toScreen({button.size().width / 2, button.size().height / 2});
    const float bottom = place.y + kAboveButton;
    setSize({screen.width, screen.height - bottom - kBelowTop});
    setPosition(0, bottom);

    Node* panel = add(Layout::loadNode(layout));
    panel->setSize(size());
    LayoutFile::fit(*panel);
    if (Node* pointer = panel->find("side_bar"))
        pointer->setPosition(place.x, pointer->position().y);
    if (panel->find("btn_close")) { // nobody needs the buttons
        setSize(screen);
        setPosition(0, 0);
        panel->setPosition(0, bottom);
    }

    TouchListener listener;
    listener.began = [this](const Touch& touch) { return covers(touch.position); };
    listenTouch(std::move(listener));
}
