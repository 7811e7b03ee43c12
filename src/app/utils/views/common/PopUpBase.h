#pragma once

#include "engine/nodes/ColorLayer.h"
#include "packages/mvc/Cover.h"

#include <functional>
#include <optional>

/// Base of dialogs and panels. It is as large as the screen, lies over the view that has opened it, and keeps all
/// touches from that view.
///
/// A subclass loads its layout in onEnter and makes the panel in it `node_bg`. A tap that begins and ends beside that
/// panel closes the popup. Without a panel it stays.
///
///     class SpeedTip : public PopUpBase { ... node_bg = panel->find("bg"); ... };
class PopUpBase : public ColorLayer, public Cover {
public:
    /// `dim`: how dark the popup makes what lies below, from 0 to 1.
    explicit PopUpBase(float dim = 0);

    /// Sets the function that gets the player's answer to the popup. The answer is a number: each popup says what its
    /// numbers mean.
    PopUpBase& setClickHandle(std::function<void(int)> callback);
    void onClickHandle(int answer);

    /// Sets whether the popup's request may be sent. Its buttons have to ask getIsCanClick() themselves. False turns
    /// back to true after 10 seconds.
    void setIsCanClick(bool canClick);
    bool getIsCanClick() const { return isCanClick_; }

    void onBack() override;

    /// Leaves the keyboard to a field below, and lets touches beside the panel reach what lies there. They close the
    /// popup, too. A touch on `butFor`, which would open the popup again, only closes it.
    void letTouchesThrough(Ref<Node> butFor = {})
    {
        letsThrough_ = true;
        butFor_ = std::move(butFor);
    }

protected:
    /// Called when a touch begins, inside the panel or not. After letTouchesThrough(), only for touches inside.
    virtual void onTouchBeganHandle(bool inside) { beganInside_ = inside; }
    /// Called when a touch ends. `point` is in the panel's coordinates, and nothing if the popup has no panel.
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
    static constexpr float kDim = 0.5f, kDark = 0.8f;

    explicit PopUpBaseMask(float dim = kDim) : PopUpBase(dim) {}
};
