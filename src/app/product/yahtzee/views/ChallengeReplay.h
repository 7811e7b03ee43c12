#pragma once

#include "app/product/yahtzee/model/GameUser.h"
#include "app/utils/views/common/PopUpBase.h"

#include <utility>
#include <vector>

namespace yahtzee {

class Board;

/// A challenge between friends again, turn by turn, over the scene from which the player has opened it.
class ChallengeReplay : public PopUpBase {
public:
    /// By which the hall knows that one is open.
    static constexpr int kTag = 7070;

    /// Fetches what both have scored. When there is nothing to see, the player reads why.
    static void open(long long challenge);

    using Turns = std::vector<std::pair<long long, ScoredTurn>>;
    /// The room has both players, and nothing that has been scored.
    ChallengeReplay(std::shared_ptr<GameUser> room, Turns turns, long long winner);

    void onBack() override { remove(); }

protected:
    void onEnter() override;

private:
    void playNext();
    void play(long long playerId, const ScoredTurn& turn);
    void end();

    const std::shared_ptr<GameUser> room_;
    const Turns turns_;
    const long long winner_;
    size_t next_ = 0;
    Board* board_ = nullptr;
};

} // namespace yahtzee
