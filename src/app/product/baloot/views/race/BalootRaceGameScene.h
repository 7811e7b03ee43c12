#pragma once

#include "app/product/baloot/model/Questions.h"
#include "app/product/baloot/views/BalootGameScene.h"

namespace baloot {

class Standings;

/// The table of a tournament, which is played in rounds.
class BalootRaceGameScene : public BalootGameScene {
public:
    explicit BalootRaceGameScene(const GameEntryArgs& args) : BalootGameScene(args, "BalootRaceGameScene") {}

    bool onEndToQelFunc() override { return false; }

protected:
    void onEnter() override;
    void listenToRoom() override;
    void tellRefusal(int status) override;
    std::unique_ptr<Node> makeSuitMenu(const SuitMenu& menu, std::function<void(int suit)> onChosen) override;
    const char* leaveQuestion() const override { return "ExitRoomRace"; }

private:
    void addBar();
    void showMyPlace();
    void showMyScore(long long score) const;
    void showRoundStart(int round);
    void showBanner(std::unique_ptr<Node> banner);
    void showWaitingFor(int players);
    void fetchRanking();
    void takeRanking(const json& ranking);
    void showRanking() const;
    void openRanking();
    void showEnd();

    Node* bar_ = nullptr;
    Ref<Standings> ranking_;
    int shownRound_ = 0;
};

} // namespace baloot
