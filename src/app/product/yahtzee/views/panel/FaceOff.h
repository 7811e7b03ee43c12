#pragma once

#include "app/product/yahtzee/model/GameUser.h"
#include "app/utils/views/common/PopUpBase.h"

namespace yahtzee {

class Board;

/// Who plays whom: shows for a second before a match, then sends both to their seats on the board. A tap does so at
/// once.
class FaceOff : public PopUpBase {
public:
    FaceOff(const GameUser& room, const Board& board) : room_(room), board_(board) {}

protected:
    void onEnter() override;
    void onTouchBeganHandle(bool) override { leave(); }

private:
    void show(Node& side, const PlayerInfo& player);
    void leave();

    const GameUser& room_;
    const Board& board_;
};

} // namespace yahtzee
