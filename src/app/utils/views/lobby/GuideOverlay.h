#pragma once

#include "app/utils/common/ExitFlow.h"
#include "app/utils/config/GuideStep.h"
#include "engine/scene/Node.h"
#include "packages/mvc/Cover.h"

#include <functional>

/// What a tutorial lays over a scene: it shows a control through a hole, points at it and says something about it. The
/// game's guide decides which touches reach the scene. Where the control is missing, all of them do.
class GuideOverlay : public Node, public Cover {
public:
    void onBack() override { endToQelHandle(); }
    bool isHint() const override { return true; }

    struct Manner {
        /// How dark the rest of the screen is, from 0 to 1.
        float dim = 0;
        /// A finger taps at the control, and the frame around it beats.
        bool points = true;
        /// Touches count at once. Otherwise all are kept until the text stands.
        bool isReady = false;
        /// Seconds until it goes by itself; 0 is never.
        float lasts = 0;
    };
    GuideOverlay(const GuideStep& step, Manner manner) : step_(step), manner_(manner), isReady_(manner.isReady) {}

    /// A finger goes down, inside the hole or not. True keeps the touch from the scene.
    std::function<bool(bool inside)> onPress;
    /// A touch that was kept has ended.
    std::function<void(bool inside)> onRelease;

    /// From now on all touches are kept, unless they have counted from the beginning.
    void rest() { isReady_ = manner_.isReady; }
    void removeFinger();
    /// On the screen.
    const Rect& hole() const { return hole_; }
    bool hasControl() const { return hole_.width > 0; }

protected:
    void onEnter() override;

private:
    void expire();
    void uncover();
    Node* findControl() const;
    void listen();
    void addMask();
    void addFrame();
    void addText(const Rect& about);
    Rect addFinger();

    const GuideStep step_;
    const Manner manner_;
    bool isReady_;
    Rect hole_;
    Ref<Node> frame_, finger_;
};
