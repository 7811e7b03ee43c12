#pragma once

#include "engine/nodes/ColorLayer.h"
#include "packages/mvc/Cover.h"

#include <functional>
#include <optional>

/// Base of dialogs and panels: as large as the screen, over whatever opened it, and kept from it every touch.
///
/// A subclass loads its layout in onEnter and makes the panel in it `node_bg`. A tap that begins and ends beside that
/// panel closes the popup. Without a panel it stays.
///
///     class SpeedTip : public PopUpBase { ... node_bg = panel->find("bg"); ... };
class PopUpBase : public ColorLayer, public Cover {
public:
    /// How dark it makes what lies below, from 0 to 1.
    explicit PopUpBase(float dim = 0);

    /// Gets the answer of the popup's buttons. What the number means is each popup's own matter.
    PopUpBase& setClickHandle(std::function<void(int)> callback);
    void onClickHandle(int answer);

    /// For buttons that wait for a reply: false turns back to true after 10 seconds.
    void setIsCanClick(bool canClick);
    bool getIsCanClick() const { return isCanClick_; }

    /// The same as a tap beside the panel. A popup with a cross or a NO says so itself.
    void onBack() override;

    /// For what comes by itself: a touch beside the panel closes it, and still does what it was meant for.
    /// On `butFor`, which would open it again, it only closes it.
    void letTouchesThrough(Ref<Node> butFor = {})
    {
        letsThrough_ = true;
        butFor_ = std::move(butFor);
    }

protected:
    /// A touch has begun, inside the panel or not.
    virtual void onTouchBeganHandle(bool inside) { beganInside_ = inside; }
    /// The point is in the panel's own coordinates; there is none without a panel.
    virtual void onTouchEndedHandle(bool inside, std::optional<Vec2> point);
    virtual void onClose() { remove(); }

    Ref<Node> node_bg;

private:
    bool letsThrough_ = false;
    Ref<Node> butFor_;
    bool beganInside_ = false;
    bool isCanClick_ = true;
    ActionRun delayAction_;
    std::function<void(int)> clickCallBack_;
};

/// A popup that dims what lies below it.
class PopUpBaseMask : public PopUpBase {
public:
    /// For great moments it is darker.
    static constexpr float kDim = 0.5f, kDark = 0.8f;

    explicit PopUpBaseMask(float dim = kDim) : PopUpBase(dim) {}
};
