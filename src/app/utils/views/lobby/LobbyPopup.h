#pragma once

#include "app/utils/common/LayoutParts.h"
#include "app/utils/views/common/PopUpBase.h"
#include "app/utils/views/lobby/LobbyStyle.h"

#include <string>

/// Base of the popups that lobbies are made of. It dims what lies below, takes every touch, and closes with its cross:
///
///     void Shortage::onEnter()
///     {
///         LobbyPopup::open(LobbyStyle::layout("Shortage"));
///         say("ttf_free", style_.reward);
///         click("btn_recharge", [this] { openStore(); });
///     }
class LobbyPopup : public PopUpBaseMask, public LayoutParts {
public:
    static constexpr int kZ = 101;

    virtual void onCross() { remove(); }
    void onBack() override { onCross(); }
    bool isPastime() const override { return true; }

protected:
    static constexpr float kTitleWidth = 370;

    LobbyPopup() : PopUpBaseMask(kDark) {}

    /// Shows a layout, whose panel appears with a little jump. If `cross` is empty, the popup's own buttons have to
    /// close it.
    void open(const std::string& layout, const std::string& panel = "bg", const std::string& cross = "btn_close",
              std::function<void()> onOpened = nullptr);

    // ---- For subclasses to call after open()

    Node& panel() const { return *layout_; }
    /// Shows a text of the game, smaller if it is too wide.
    void say(const std::string& name, const std::string& key, float width = 0) const;
    void click(const std::string& name, std::function<void()> onClick) const;
};
