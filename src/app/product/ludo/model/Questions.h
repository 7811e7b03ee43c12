#pragma once

#include "app/product/ludo/model/RoomMessages.h"
#include "app/utils/models/SharedQuestions.h"

/// The messages that players send to the server in a Ludo room.
///
///     room->ask(ludo::AskMove{room->playerId, {2}, 6});
///
/// The server reads the same records.
namespace ludo {

struct AskRoll : PlainMessage<3> {
    static constexpr int answers[] = {Roll::command};
};

struct AskMove {
    static constexpr int command = 5;
    static constexpr int answers[] = {MoveResult::command};
    long long playerId = 0; // the player whose piece moves
    Pieces pieces;
    int value = 0;

    auto entries() { return std::tie(playerId, pieces, value); }
};

/// Asks to take back the last roll and roll again, for diamonds.
struct AskUndo : PlainMessage<7> {
    static constexpr int answers[] = {UndoResult::command, Roll::command, MoveResult::command};
};

using AskAutoPlay = AutoPlayQuestion<13>;

/// Says whether the player wants to be offered undos.
struct AskForUndos {
    static constexpr int command = 15;
    bool isWanted = false;

    auto entries() { return std::tie(isWanted); }
};

/// Starts the match at a private table. Only its owner may do so.
struct AskStart : PlainMessage<17> {
    static constexpr int answers[] = {GameStart::command};
};

/// Says that the player has nothing to choose, so that the server need not wait for them.
struct NoChoice {
    static constexpr int command = 30;
    static constexpr int answers[] = {MoveResult::command}; // if nothing can move, a new Turn ends the wait
    long long playerId = 0;

    auto entries() { return std::tie(playerId); }
};

using AskGift = GiftQuestion<35>;

struct AskLeave {
    static constexpr int command = 41;
    long long playerId = 0; // who leaves a match on one device; otherwise 0

    static AskLeave read(const json& data) { return {toInteger(data, 0)}; }
    json write() const { return playerId ? json::array({playerId}) : json::object(); }
};

// ---- In a team that waits for its match, with the server's answers

struct AskForTeam {
    static constexpr int command = 101;
    long long teamId = 0;
    long long playerId = 0;

    auto entries() { return std::tie(teamId, playerId); }
};
struct TeamMember {
    long long playerId = 0;
    std::string icon;

    auto entries() { return std::tie(playerId, icon); }
};
/// Answers AskForTeam. Comes again whenever somebody joins the team or leaves it.
struct TeamEntered {
    static constexpr int command = 102;
    int result = 0;                  // 0: the player is in the team
    std::vector<TeamMember> members; // empty on some servers

    auto entries() { return std::tie(result, members); }
};
using AskToLeaveTeam = PlainMessage<103>;
struct TeamLeft {
    static constexpr int command = 104;
};

} // namespace ludo
