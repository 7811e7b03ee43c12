#pragma once

#include "app/product/yahtzee/model/GameUser.h"
#include "app/utils/views/common/PopUpBase.h"

namespace yahtzee {

class Board;

/// Who plays whom: shows for a moment before a match, then sends both to their seats on the board.
class FaceOff : public PopUpBase {
public:
    FaceOff(const GameUser& room, const Board& board) : room_(room), board_(board) {}

protected:
    void onEnter() override;

private:
    void show(Node& side, const PlayerInfo& player);
    void leave();

    const GameUser& room_;
    const Board& board_;
};

} // namespace yahtzee
