#pragma once

#include "app/GameEntryArgs.h"
#include "app/product/ludo/views/hall/SetupPopup.h"
#include "app/utils/models/UserData.h"

class AnteStepper;

namespace ludo {

struct TeamEntered;

/// Sets up a match against others: for how much gold, and in which mode. Who plays for himself is led to a table; a
/// team waits here for the friend whom its founder invites; and a friend's code leads to his table or team.
class LudoCreateLayer : public SetupPopup {
public:
    explicit LudoCreateLayer(const UserData::HallRow& hall);

    /// His team waits here.
    bool hasTeam() const { return teamId_ != 0; }
    /// Shows the page on which a team's founder waits, and who is in the team by now.
    void showTeam(long long teamId);
    void showPartner(const TeamEntered& team);

protected:
    void onEnter() override;
    void onCross() override;
    void choose(Mode mode) override;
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
    int rememberedStep_ = 1;
    long long teamId_ = 0; // 0 until there is one
    Ref<Node> partner_;
    Ref<Node> codePopup_;
    Ref<Node> question_;
};

} // namespace ludo
