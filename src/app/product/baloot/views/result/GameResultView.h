#pragma once

#include "app/product/baloot/model/GameUser.h"
#include "app/utils/common/LayoutParts.h"
#include "app/utils/views/common/PopUpBase.h"
#include "app/utils/views/match/ResultShare.h"

namespace baloot {

class GameResultView : public PopUpBaseMask, public LayoutParts {
public:
    GameResultView(const GameUser& room, GameResult result, std::function<void()> onLeave)
        : room_(room), result_(std::move(result)), onLeave_(std::move(onLeave))
    {
    }

protected:
    void onEnter() override;
    void onExit() override;

private:
    void showTexts();
    void grow();
    void showTeam(const TeamTotal& team, int firstHead);
    void showPlayer(Node& head, const ResultPlayer& player, int score);
    static void showGold(const Node& head, long long gold);
    bool hasLeft(long long playerId) const;

    const GameUser& room_;
    const GameResult result_;
    const std::function<void()> onLeave_;
    ResultShare share_{*this};
    ActionRun hintComes_;
};

} // namespace baloot
