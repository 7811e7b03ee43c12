#pragma once

#include "app/utils/common/ExitFlow.h"
#include "app/utils/config/GuideStep.h"
#include "engine/scene/Node.h"
#include "packages/mvc/Cover.h"

#include <functional>

/// A tutorial's dusk over a scene, in which only one control shines. A finger can point at the control, and a text says
/// something about it. The game's tutorial decides which touches reach the scene.
///
/// The overlay shows only while nothing covers the control. Otherwise it sleeps: it is hidden, takes no touch, and
/// comes back by itself.
class GuideOverlay : public Node, public Cover {
public:
    void onBack() override { endToQelHandle(); }
    bool isHint() const override { return true; }

    struct Manner {
        /// Whether a finger taps at the control, and the ring around it pulses.
        bool points = true;
        /// Whether touches count at once. Otherwise none counts until the text has appeared.
        bool isReady = false;
        /// Seconds until the overlay disappears by itself; 0 for never.
        float lasts = 0;
    };
    GuideOverlay(const GuideStep& step, Manner manner) : step_(step), manner_(manner) {}

    /// The control that a step explains: the first node with its tag that shows, or null.
    static Node* findControl(const Node& scene, const GuideStep& step);

    /// Called when a finger goes down, on the control or elsewhere. Returns true to keep the touch from the scene.
    std::function<bool(bool isOnControl)> onPress;
    /// Called when a touch that was kept from the scene has ended. `inside`: whether it ended in the area of hole().
    std::function<void(bool inside)> onRelease;
    /// Called when the control has been away for so long that it cannot just be moving, as Ludo's pieces do.
    std::function<void()> onLost;

    /// Lets no touch reach the scene from now on, unless `Manner::isReady` is set.
    void rest() { isReady_ = manner_.isReady; }
    void removeFinger();
    /// Removes all but the text.
    void clearSight();
    /// The control's area on the screen, with the margins that the step wants. Empty until the control shows.
    const Rect& hole() const { return hole_; }
    bool hasControl() const { return bool(control_); }

protected:
    void onEnter() override;

private:
    void listen();
    bool reaches(Vec2 position) const;
    bool isSpared(Vec2 position) const;
    void follow();
    void appearOnceStill();
    void dim();
    void spare();
    void appear();
    void expire();
    void placeHole();
    void light();
    std::unique_ptr<Node> makeGround(const Rect& area) const;
    void addRing(bool isFilled);
    void addText(Rect about);
    Rect addFinger();

    const GuideStep step_;
    const Manner manner_;
    bool isReady_ = false;
    bool isShown_ = false;
    double followed_ = 0; // when the control was last looked for
    double missing_ = 0;  // seconds for which the control has been away
    double since_ = 0;    // when the control has come into sight
    Timer follow_;
    ActionRun expire_;
    Rect area_, hole_, ring_;
    bool isThin_ = false; // whether the ring is thin: around a small control, or one at the side of the screen
    Ref<Node> control_, sight_, frame_, finger_;
};
