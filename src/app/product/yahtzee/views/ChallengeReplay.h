#pragma once

#include "app/product/yahtzee/model/GameUser.h"
#include "app/utils/views/common/PopUpBase.h"

#include <utility>
#include <vector>

namespace yahtzee {

class Board;

/// The replay of a challenge between friends, turn by turn.
class ChallengeReplay : public PopUpBase {
public:
    /// The tag by which the hall knows that a replay is open.
    static constexpr int kTag = 7070;

    static void open(long long challenge);

    using Turns = std::vector<std::pair<long long, ScoredTurn>>;
    /// `room` has both players, with empty score sheets.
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
