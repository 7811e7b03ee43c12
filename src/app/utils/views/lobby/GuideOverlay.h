#pragma once

#include "app/utils/common/ExitFlow.h"
#include "app/utils/config/GuideStep.h"
#include "engine/scene/Node.h"
#include "packages/mvc/Cover.h"

#include <functional>

/// What a tutorial lays over a scene: a dusk in which only one control shines. It points at that and says something
/// about it. The game's guide decides which touches reach the scene.
///
/// It shows only while the control lies on top. Below a popup, or while the control is not there, it sleeps: it is
/// hidden, takes no touch, and comes back by itself.
class GuideOverlay : public Node, public Cover {
public:
    void onBack() override { endToQelHandle(); }
    bool isHint() const override { return true; }

    struct Manner {
        /// A finger taps at the control, and the frame around it beats.
        bool points = true;
        /// Touches count at once. Otherwise all are kept until the text stands.
        bool isReady = false;
        /// Seconds that it shows until it goes by itself; 0 is never.
        float lasts = 0;
    };
    GuideOverlay(const GuideStep& step, Manner manner) : step_(step), manner_(manner) {}

    /// What a step explains: the first node with its tag that shows.
    static Node* findControl(const Node& scene, const GuideStep& step);

    /// A finger goes down, on the control or elsewhere. True keeps the touch from the scene, where else only the
    /// control would hear of it.
    std::function<bool(bool isOnControl)> onPress;
    /// A touch that was kept has ended.
    std::function<void(bool inside)> onRelease;
    /// The control has gone, and has not come back within the time that everything may take that follows a touch on it.
    std::function<void()> onLost;

    /// From now on all touches are kept, unless they have counted from the beginning.
    void rest() { isReady_ = manner_.isReady; }
    void removeFinger();
    /// Only the words stay.
    void clearSight();
    /// Where touches count as on the control, on the screen. Empty until it shows.
    const Rect& hole() const { return hole_; }
    bool hasControl() const { return bool(control_); }

protected:
    void onEnter() override;

private:
    void listen();
    bool reaches(Vec2 position) const;
    void follow();
    bool isStill();
    void dim();
    void appear();
    void expire();
    void placeHole();
    void light();
    void addRing(bool isFilled);
    void addText(const Rect& about);
    Rect addFinger();

    const GuideStep step_;
    const Manner manner_;
    bool isReady_ = false;
    bool isShown_ = false;
    double followed_ = 0; // when it was last looked for
    double missing_ = 0;  // seconds without the control
    double since_ = 0;    // when it has come
    Timer follow_;
    ActionRun expire_;
    Rect area_, hole_, ring_;
    Ref<Node> control_, sight_, frame_, finger_;
};
