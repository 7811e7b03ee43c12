#pragma once

#include "app/product/ludo/model/RoomMessages.h"
#include "app/utils/models/SharedQuestions.h"

/// What the players ask of the server in a Ludo room. What happens there it tells in the messages of RoomMessages.h.
///
///     room->ask(ludo::AskMove{room->playerId, {2}, 6});
///
/// The server reads the same records, and so does the match on one device.
namespace ludo {

struct AskRoll {
    static constexpr int command = 3;
    static constexpr int answers[] = {Roll::command};

    auto entries() { return std::tie(); }
};

struct AskMove {
    static constexpr int command = 5;
    static constexpr int answers[] = {MoveResult::command};
    long long playerId = 0; // whose pieces
    Pieces pieces;
    int value = 0;

    auto entries() { return std::tie(playerId, pieces, value); }
};

/// The last value is to be rolled again, for diamonds. It may be too late for that.
struct AskUndo {
    static constexpr int command = 7;
    static constexpr int answers[] = {UndoResult::command, Roll::command, MoveResult::command};

    auto entries() { return std::tie(); }
};

using AskAutoPlay = AutoPlayQuestion<13>;

/// Whether undos are offered.
struct AskForUndos {
    static constexpr int command = 15;
    bool isWanted = false;

    auto entries() { return std::tie(isWanted); }
};

/// The owner of a private room starts its match.
struct AskStart {
    static constexpr int command = 17;
    static constexpr int answers[] = {GameStart::command};

    auto entries() { return std::tie(); }
};

/// The player has nothing to choose: the server need not wait for him.
struct NoChoice {
    static constexpr int command = 30;
    static constexpr int answers[] = {MoveResult::command}; // or the next turn
    long long playerId = 0;

    auto entries() { return std::tie(playerId); }
};

using AskGift = GiftQuestion<35>;

struct AskLeave {
    static constexpr int command = 41;
    long long playerId = 0; // only on one device

    static AskLeave read(const json& data) { return {toInteger(data, 0)}; }
    json write() const { return playerId ? json::array({playerId}) : json::object(); }
};

// ---- In the lobby of a team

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
/// The answer, which comes again whenever somebody joins the team or leaves it.
struct TeamEntered {
    static constexpr int command = 102;
    int result = 0;                  // anything else: the player is not let in
    std::vector<TeamMember> members; // some servers name nobody

    auto entries() { return std::tie(result, members); }
};
struct AskToLeaveTeam {
    static constexpr int command = 103;

    auto entries() { return std::tie(); }
};
struct TeamLeft {
    static constexpr int command = 104;
};

} // namespace ludo
