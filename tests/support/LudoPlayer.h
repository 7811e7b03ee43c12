#pragma once

#include "app/product/ludo/model/GameUser.h"
#include "engine/base/Errors.h"
#include "engine/base/Random.h"

#include <gtest/gtest.h>

namespace ludo {

/// Plays a match without its views: the room knows what the player may do.
class LudoPlayer {
public:
    LudoPlayer(GameUser& room, Node& scene) : room_(room)
    {
        room.listen<RoomInfo>(scene, [this](const RoomInfo&) { startPrivateMatch(); });
        room.listen<Turn>(scene, [this](const Turn&) {
            if (room_.mayRoll && room_.isThrower())
                notify(onOwnTurn);
            act();
        });
        room.listen<Roll>(scene, [this](const Roll& roll) {
            const bool wantsUndo = !roll.replacesLast && !room_.hasNoUndosLeft() && Random::whole(1, 30) == 1;
            if (wantsUndo && room_.isTurnOf(room_.playerId))
                room_.ask(AskUndo{});
            act();
        });
        room.listen<UndoResult>(scene, [this](const UndoResult&) { act(); });
        room.listen<MovablePieces>(scene, [this](const MovablePieces&) { act(); });
        room.listen<MoveResult>(scene, [this](const MoveResult&) {
            ++moves;
            if (!room_.movable.pieces.empty()) // without a choice, the server goes on by itself
                act();
        });
    }

    int moves = 0;
    std::function<void()> onOwnTurn;

    /// Rolls or moves a piece, if it is the player's turn to do so. Messages about the turn call this by themselves, as
    /// long as the constructor's `scene` exists.
    void act()
    {
        if (!room_.isTurnOf(room_.playerId) || room_.awaitsAnswer())
            return;
        if (room_.mayRoll)
            return room_.ask(AskRoll{});
        if (room_.hasNoChoice())
            return room_.ask(NoChoice{room_.playerId});
        const PlayerInfo& mover = *room_.getMover();
        const std::vector<Move> moves = room_.getBoard().getAllMoves(mover.seatId, room_.getMyInfo()->hand);
        ASSERT_FALSE(moves.empty());
        const Move& move = moves[size_t(Random::whole(0, int(moves.size()) - 1))];
        room_.ask(AskMove{mover.playerId, move.pieces, move.value});
    }

private:
    void startPrivateMatch()
    {
        const bool isReady = room_.roomPlayers.size() == (room_.isTeam ? 4 : 3) && !room_.awaitsAnswer();
        if (room_.isPrivateRoom() && room_.room_state == 0 && isReady)
            room_.ask(AskStart{});
    }

    GameUser& room_;
};

} // namespace ludo
