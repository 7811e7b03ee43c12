#pragma once

#include "app/product/ludo/model/GameUser.h"
#include "app/utils/common/LayoutParts.h"
#include "app/utils/views/common/PopUpBase.h"
#include "app/utils/views/match/ResultShare.h"

namespace ludo {

/// The result of a match, over its board: who has won, and what.
class LudoResultLayer : public PopUpBaseMask, public LayoutParts {
public:
    LudoResultLayer(const GameUser& room, Result result);

    std::function<void()> onLobby;

protected:
    void onEnter() override;

private:
    float fitPanel();
    void showTexts();
    void dress();
    void showPlayers();
    void showTeams();
    void showTeam(const std::vector<ResultRow>& players, const std::string& row, bool coins);
    void showPlayer(Node& row, const ResultRow& player, bool coins, bool captures);
    void markOwn(Node& row, const ResultRow& player);
    void showCoins(Node& row, const ResultRow& player, bool shown) const;
    std::string teamLetter(long long playerId) const;

    void share();

    const GameUser& room_;
    Result result_;
    /// Whether the match counts for nothing. That is so on a single device, except in the tutorial.
    bool nothingCounted_;
    ResultShare share_{*this};
    ActionRun hintComes_;
};

} // namespace ludo
