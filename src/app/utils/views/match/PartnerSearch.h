#pragma once

#include "app/utils/views/common/PopUpBase.h"

/// Covers the scene while other players are being found for a match, and lets the player end the search. Game::search
/// says how it looks.
class PartnerSearch : public PopUpBase {
public:
    /// Shows the search over the running scene, unless it already shows. It replaces the scene's waiting view, and
    /// RoomEntry::hideWaiting removes it. `note` stands below the game's text, or below another one with the key
    /// `text`.
    static void show(std::function<void()> giveUp, std::string note = "", std::string text = "");

    explicit PartnerSearch(std::function<void()> giveUp, std::string note = "", std::string text = "");

    void onBack() override;

protected:
    void onEnter() override;

private:
    void addOwnLayout();
    void showButton(int secondsLocked);

    const std::function<void()> giveUp_;
    const std::string note_, text_;
};
