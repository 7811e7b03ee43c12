#pragma once

#include "app/GameEntryArgs.h"
#include "app/product/ludo/views/hall/SetupPopup.h"
#include "app/utils/models/UserData.h"

class AnteStepper;

namespace ludo {

class TeamPage;

/// Lets the player choose the mode and the stake of a match against others, and then leads to a table. A player who
/// founds a team waits here for the friend whom they invite.
class LudoCreateLayer : public SetupPopup {
public:
    explicit LudoCreateLayer(const UserData::HallRow& hall);

    /// Goes on to the page on which a team's founder waits for a partner.
    TeamPage& showTeam(const GameEntryArgs& team);

protected:
    void onEnter() override;
    void onCross() override;
    void play() override;

private:
    void tagForGuide() const;
    void recall();
    void remember() const;
    bool canPay() const;
    void showJoining();
    void enterCode();
    void joinByCode(long long code);

    void waitInTeam(GameEntryArgs args);

    const UserData::HallRow hall_;
    AnteStepper* ante_ = nullptr;
    TeamPage* team_ = nullptr; // null until the player has founded a team
    Ref<Node> codePopup_;
};

} // namespace ludo
