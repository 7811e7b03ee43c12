#pragma once

#include "app/utils/views/common/PopUpBase.h"

/// Covers the scene while other players are being found for a match, and lets the player end the search. Game::search
/// says how it looks.
class PartnerSearch : public PopUpBase {
public:
    /// Shows the search over the running scene, unless it already shows. It replaces the scene's waiting view, and
    /// RoomEntry::hideWaiting removes it.
    static void show(std::function<void()> giveUp);

    explicit PartnerSearch(std::function<void()> giveUp) : giveUp_(std::move(giveUp)) {}

    void onBack() override;

protected:
    void onEnter() override;

private:
    void addOwnLayout();
    void showButton(int secondsLocked);

    const std::function<void()> giveUp_;
};
