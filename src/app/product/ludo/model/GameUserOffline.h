#pragma once

#include "app/product/ludo/model/GameUser.h"
#include "app/product/ludo/model/Referee.h"

namespace ludo {

/// The room of a match that two to four people play on one device. There is no server: the scene has the referee play
/// its part, and tells the room what it says, as if it had come over the line:
///
///     const MoveResult result = room.referee->move(move);
///     room.dataDispatch(MoveResult::command, Entries::write(result));
class GameUserOffline : public GameUser {
public:
    using GameUser::GameUser;

    bool isOffline() const override { return true; }
    void roomClear() override;

    /// From the beginning of the match on.
    std::unique_ptr<Referee> referee;
};

} // namespace ludo
