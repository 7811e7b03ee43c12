#pragma once

#include "app/utils/views/common/PopUpBase.h"

/// Covers the scene while others are being found for a match, and lets the player give up. How it looks and what it
/// says is the game's matter: see Game::search.
class PartnerSearch : public PopUpBase {
public:
    /// In the place of the waiting view of the running scene, and it goes as that does: RoomEntry::hideWaiting. One
    /// that shows already stays.
    static void show(std::function<void()> giveUp);

    explicit PartnerSearch(std::function<void()> giveUp);

    /// Once he may.
    void onBack() override;

protected:
    void onEnter() override;

private:
    void addOwnLayout();
    void showButton(int secondsLocked);

    const std::function<void()> giveUp_;
};
