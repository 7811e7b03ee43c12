#pragma once

#include "engine/nodes/ColorLayer.h"

#include <functional>
#include <optional>

/// Base of dialogs and panels: as large as the screen, over whatever opened it, and kept from it every touch.
///
/// A subclass loads its layout in onEnter and makes the panel in it `node_bg`. A tap that begins and ends beside that
/// panel closes the popup. Without a panel it takes all touches and stays, or, built with `swallow` false, takes none.
///
///     class SpeedTip : public ludo::PopUpBase { ... node_bg = panel->find("bg"); ... };
///
/// The games have popup bases of their own in product/GAME/views/popup, which differ in their Manner.
class PopUpBase : public ColorLayer {
public:
    struct Manner {
        /// How dark it makes what lies below, from 0 to 1.
        float dim = 0;
        /// Lets touches through while it or its parent is hidden.
        bool yieldsWhileHidden = false;
        /// Calls onExitCallback.
        bool tellsExit = false;
    };

    explicit PopUpBase(bool swallow = false) : PopUpBase(swallow, Manner()) {}
    PopUpBase(bool swallow, Manner manner);

    /// Gets the answer of the popup's buttons. What the number means is each popup's own matter.
    PopUpBase& setClickHandle(std::function<void(int)> callback);
    void onClickHandle(int answer);

    /// For buttons that wait for a reply: false turns back to true after 10 seconds.
    void setIsCanClick(bool canClick);
    bool getIsCanClick() const { return isCanClick_; }

    /// For what comes by itself: a touch beside the panel closes it, and still does what it was meant for.
    void letTouchesThrough() { letsThrough_ = true; }

    /// The owner hears that the popup leaves the stage, for whatever reason.
    std::function<void()> onExitCallback;

protected:
    /// A touch has begun, inside the panel or not.
    virtual void onTouchBeganHandle(bool inside) { beganInside_ = inside; }
    /// The point is in the panel's own coordinates; there is none without a panel.
    virtual void onTouchEndedHandle(bool inside, std::optional<Vec2> point);
    virtual void onClose() { remove(); }
    void onExit() override;

    Ref<Node> node_bg;

private:
    bool takesTouch() const;

    Manner manner_;
    bool swallowTouches_;
    bool letsThrough_ = false;
    bool beganInside_ = false;
    bool isCanClick_ = true;
    ActionRun delayAction_;
    std::function<void(int)> clickCallBack_;
};
