#include "app/utils/common/Clicks.h"

#include "app/Game.h"
#include "app/utils/common/Effects.h"
#include "engine/io/Preferences.h"
#include "engine/ui/Button.h"

#include <cmath>

namespace {

using Sound = std::function<void()>;

/// A node that answers to a finger, and how it looked when it began to.
struct Pressable {
    Node& node; // outlives its listener
    float pressScale;
    bool refreshRect;
    Size area = node.size();
    float scaleX = node.scaleX();
    float scaleY = node.scaleY();

    bool covers(Vec2 point) const { return Rect{0, 0, area.width, area.height}.contains(node.toLocal(point)); }
    bool canPress() const { return node.isTouched && node.visibleOnStage(); }
    bool press(Vec2 point)
    {
        if (refreshRect)
            area = node.size();
        if (!covers(point))
            return false;
        zoom(pressScale);
        return true;
    }
    void release() { zoom(1); }
    /// Another language may have mirrored it since.
    void zoom(float by) { node.setScale(std::copysign(scaleX, node.scaleX()) * by, scaleY * by); }
};

TouchListenerPtr listen(const Ref<Node>& node, std::function<void()> onClick, Sound sound, float pressScale,
                        bool refreshRect)
{
    if (!node)
        return nullptr;
    auto pressable = std::make_shared<Pressable>(Pressable{*node, pressScale, refreshRect});
    TouchListener listener;
    listener.canPress = [=] { return pressable->canPress(); };
    listener.began = [=](const Touch& touch) { return pressable->press(touch.position); };
    listener.cancelled = [=](const Touch&) { pressable->release(); };
    listener.ended = [=](const Touch& touch) {
        pressable->release();
        if (!pressable->covers(touch.position))
            return;
        sound();
        if (onClick)
            onClick();
    };
    return node->listenTouch(std::move(listener));
}

} // namespace

TouchListenerPtr addClickEventListener(const Ref<Node>& node, std::function<void()> onClick,
                                       std::optional<std::string> sound, float pressScale, bool refreshRect)
{
    const auto play = [sound = std::move(sound)] {
        const Game::Sounds& sounds = Game::current().sounds;
        sounds.play(sound.value_or(sounds.click));
    };
    return listen(node, std::move(onClick), play, pressScale, refreshRect);
}

void allowClick(Node& button, bool allowed)
{
    button.isTouched = allowed;
    if (auto* widget = dynamic_cast<Button*>(&button))
        widget->setEnabled(allowed);
    darkNode(&button, !allowed);
}

TouchListenerPtr addClickEventListenerLudo(const Ref<Node>& node, std::function<void()> onClick,
                                           const std::string& sound, float pressScale, bool refreshRect)
{
    return listen(
        node, std::move(onClick), [sound] { playLudoEffect(sound); }, pressScale, refreshRect);
}

TouchListenerPtr addClickEventListenerBaloot(const Ref<Node>& node, std::function<void()> onClick,
                                             const std::string& sound, float pressScale, bool refreshRect)
{
    return addClickEventListener(node, std::move(onClick), sound, pressScale, refreshRect);
}

TouchListenerPtr addClickEventListenerSpy(const Ref<Node>& node, std::function<void()> onClick,
                                          const std::string& sound, float pressScale, bool refreshRect)
{
    return addClickEventListener(node, std::move(onClick), sound, pressScale, refreshRect);
}
