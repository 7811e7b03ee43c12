#pragma once

#include "app/utils/common/LayoutParts.h"
#include "app/utils/views/common/PopUpBase.h"
#include "app/utils/views/lobby/LobbyStyle.h"

#include <string>

/// Base of the popups that lobbies are made of. It dims what lies below, takes every touch, and goes with its cross:
///
///     void SpeedTip::onEnter()
///     {
///         open(LobbyStyle::layout("Store"));
///         say("ttf_title", "COIN_STORE");
///         click("btn_buy", [this] { buy(); });
///     }
class LobbyPopup : public PopUpBaseMask, public LayoutParts {
public:
    /// Where popups lie in a scene.
    static constexpr int kZ = 101;

    /// The player wants it to go.
    virtual void onCross() { remove(); }
    void onBack() override { onCross(); }
    bool isPastime() const override { return true; }

protected:
    /// Of the ribbon's text.
    static constexpr float kTitleWidth = 370;

    LobbyPopup() : PopUpBaseMask(kDark) {}

    /// Shows a layout; its panel appears with a little jump. Without a cross the popup goes with its buttons alone.
    void open(const std::string& layout, const std::string& panel = "bg", const std::string& cross = "btn_close",
              std::function<void()> onOpened = nullptr);

    // ---- Once it is open

    Node& panel() const { return *layout_; }
    /// A text of the game's, in the language that runs, smaller where it is wider than there is room for.
    void say(const std::string& name, const std::string& key, float width = 0) const;
    void click(const std::string& name, std::function<void()> onClick) const;
};
