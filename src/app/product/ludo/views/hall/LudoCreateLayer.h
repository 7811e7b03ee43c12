#pragma once

#include "app/GameEntryArgs.h"
#include "app/product/ludo/views/hall/SetupPopup.h"
#include "app/utils/models/UserData.h"

class AnteStepper;

namespace ludo {

struct TeamEntered;

/// Lets the player choose the mode and the stake of a match against others, and then leads to a table. A player who
/// founds a team waits here for the friend whom they invite.
class LudoCreateLayer : public SetupPopup {
public:
    explicit LudoCreateLayer(const UserData::HallRow& hall);

    bool hasTeam() const { return teamId_ != 0; }
    /// Shows the page on which a team's founder waits for a partner.
    void showTeam(long long teamId);
    void showPartner(const TeamEntered& team);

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

    void waitInTeam(const GameEntryArgs& args);
    void slideToTeam();
    Node* showFace(const char* seat, long long playerId, const std::string& icon) const;
    void invite() const;
    void leaveTeam();

    const UserData::HallRow hall_;
    AnteStepper* ante_ = nullptr;
    long long teamId_ = 0; // 0 until the player has founded a team
    Ref<Node> partner_;
    Ref<Node> codePopup_;
    Ref<Node> question_;
};

} // namespace ludo
