#include "app/utils/common/Clicks.h"

#include "app/Game.h"
#include "app/utils/common/Effects.h"
#include "engine/io/Preferences.h"
#include "engine/ui/Button.h"

#include <cmath>
#include <set>

namespace {

using Sound = std::function<void()>;

/// The nodes that a finger holds. A node may have several listeners, of which only the first shrinks it.
std::set<const Node*>& heldNodes()
{
    static std::set<const Node*> held;
    return held;
}

struct Pressable {
    Node& node; // never dangles: the listener, which holds this record, ends with the node
    float pressScale;
    Vec2 before{}, pressed{};
    bool shrinks = false;

    ~Pressable() { letGo(); }

    bool canPress() const { return node.isClickable && node.visibleOnStage(); }
    bool press(Vec2 point)
    {
        if (!node.covers(point))
            return false;
        shrinks = heldNodes().insert(&node).second;
        if (!shrinks)
            return true;
        before = {node.scaleX(), node.scaleY()};
        pressed = before * pressScale;
        node.setScale(pressed.x, pressed.y);
        return true;
    }
    /// Gives the node its size back, unless other code has scaled it since. If a change of language has mirrored it
    /// meanwhile, it stays mirrored.
    void release()
    {
        if (letGo() && std::fabs(node.scaleX()) == std::fabs(pressed.x))
            node.setScale(std::copysign(before.x, node.scaleX()), before.y);
    }
    bool letGo() { return std::exchange(shrinks, false) && heldNodes().erase(&node); }
};

TouchListenerPtr listen(const Ref<Node>& node, std::function<void()> onClick, Sound sound, float pressScale)
{
    if (!node)
        return nullptr;
    auto pressable = std::make_shared<Pressable>(Pressable{*node, pressScale});
    TouchListener listener;
    listener.canPress = [=] { return pressable->canPress(); };
    listener.began = [=](const Touch& touch) { return pressable->press(touch.position); };
    listener.cancelled = [=](const Touch&) { pressable->release(); };
    listener.ended = [=](const Touch& touch) {
        pressable->release();
        if (!pressable->node.covers(touch.position))
            return;
        sound();
        if (onClick)
            onClick();
    };
    return node->listenTouch(std::move(listener));
}

} // namespace

TouchListenerPtr addClickEventListener(const Ref<Node>& node, std::function<void()> onClick,
                                       std::optional<std::string> sound, float pressScale)
{
    const auto play = [sound = std::move(sound)] {
        const Game::Sounds& sounds = Game::current().sounds;
        if (const std::string& wanted = sound ? *sound : sounds.click; !wanted.empty())
            sounds.play(wanted);
    };
    return listen(node, std::move(onClick), play, pressScale);
}

void allowClick(Node& button, bool allowed)
{
    button.isClickable = allowed;
    if (auto* widget = dynamic_cast<Button*>(&button))
        widget->setEnabled(allowed);
    darkNode(&button, !allowed);
}

TouchListenerPtr addClickEventListenerLudo(const Ref<Node>& node, std::function<void()> onClick,
                                           const std::string& sound, float pressScale)
{
    return listen(
        node, std::move(onClick), [sound] { playLudoEffect(sound); }, pressScale);
}

TouchListenerPtr addClickEventListenerBaloot(const Ref<Node>& node, std::function<void()> onClick,
                                             const std::string& sound, float pressScale)
{
    return addClickEventListener(node, std::move(onClick), sound, pressScale);
}

TouchListenerPtr addClickEventListenerSpy(const Ref<Node>& node, std::function<void()> onClick,
                                          const std::string& sound, float pressScale)
{
    return addClickEventListener(node, std::move(onClick), sound, pressScale);
}
