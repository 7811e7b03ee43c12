#pragma once

#include "app/GameEntryArgs.h"
#include "app/utils/views/lobby/LobbyPopup.h"

namespace ludo {

class TeamPage;

/// Shows a team to a player who has joined it, or has come back to it. Whoever founds one sees it in LudoCreateLayer.
class TeamPopup : public LobbyPopup {
public:
    explicit TeamPopup(GameEntryArgs team) : team_(std::move(team)) {}

    TeamPage& page() const { return *page_; }
    void onCross() override;

protected:
    void onEnter() override;

private:
    const GameEntryArgs team_;
    TeamPage* page_ = nullptr;
};

} // namespace ludo
