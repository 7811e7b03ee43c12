#pragma once

#include "app/product/ludo/model/Side.h"
#include "app/utils/models/GivenGift.h"
#include "app/utils/network/Entries.h"

/// The messages that the server sends to a Ludo room. The model hands them on to the scene, which plays them:
///
///     room->listen<ludo::Turn>(*this, [this](const ludo::Turn& turn) { ... });
///
/// The server writes the same records.
namespace ludo {

struct PlayerRow {
    long long playerId = 0;
    std::string nickname;
    int seat = 0;
    int state = 0; // 1: the player takes part
    std::string icon;
    std::vector<int> hand;
    std::vector<int> pieceSteps;
    std::vector<Pieces> pairs;
    int undos = 0;
    std::vector<int> moreHand; // to be added to `hand`
    int wantsUndo = 0;
    int captures = 0;
    bool isComputer = false;
    std::optional<bool> isFinish;
    long long aid = 0;
    std::optional<double> progress_time;
    std::optional<bool> mayRoll;

    auto entries()
    {
        return std::tie(playerId, nickname, seat, state, icon, hand, pieceSteps, pairs, undos, moreHand, wantsUndo,
                        captures, isComputer, isFinish, aid, progress_time, mayRoll);
    }
};

/// The state of the room. The server sends it after each login, and again, for example, when somebody joins.
struct RoomInfo {
    static constexpr int command = 2;
    long long entry_id = 0;
    long long room_id = 0;
    int room_type = 0;
    int room_wanfa = 0;
    long long ante = 0;
    int room_state = 0;
    int playerCount = 0;
    std::vector<int> undoPrices;
    bool isTeam = false;
    long long operatorId = 0;
    std::vector<PlayerRow> players;

    auto entries()
    {
        return std::tie(entry_id, room_id, room_type, room_wanfa, ante, room_state, playerCount, undoPrices, isTeam,
                        operatorId, players);
    }
};

struct Roll {
    static constexpr int command = 4;
    int result = 0; // 0: accepted; anything else: refused, and the client is out of step
    long long playerId = 0;
    int value = 0;
    Pieces pieces;                   // the pieces that may move now
    long long ownerId = 0;           // the owner of these pieces: the partner, once the player has finished
    bool replacesLast = false;       // after an undo: the value replaces the last one
    bool isThirdSix = false;         // the third six in a row: the sixes are void
    std::optional<int> furtherRolls; // further rolls that are due now

    auto entries()
    {
        return std::tie(result, playerId, value, pieces, std::ignore, ownerId, replacesLast, isThirdSix, furtherRolls);
    }
};

struct MoveRow {
    long long playerId = 0; // the player whose pieces move
    Pieces pieces;
    int step = 0;
    std::map<long long, Pieces> captured; // key: the id of the pieces' owner
    std::vector<Pieces> pairs;            // the player's pairs from now on
    bool isFinish = false;
    int exp = 0;
    int captures = 0;                             // the player's captures by now
    Entries::Within<0, RoadType::MAX_STEP> value; // the value of the die that was used

    /// Whether any piece was captured. On some servers, `captured` also lists players who have lost no piece.
    bool hasCaptured() const;

    auto entries() { return std::tie(playerId, pieces, step, captured, pairs, isFinish, exp, captures, value); }
};
struct MoveResult {
    static constexpr int command = 6;
    int result = 0; // 0: accepted; anything else: refused, and the client is out of step
    std::vector<MoveRow> moves;
    Pieces pieces;           // the pieces that may move next
    long long throwerId = 0; // whose die was used; 0 if the server does not say

    bool isAnswerTo(long long player) const { return !throwerId || throwerId == player; }
    auto entries() { return std::tie(result, moves, pieces, throwerId); }
};

/// The answer when the player has asked for an undo. After `Done`, the new roll follows in a Roll.
struct UndoResult {
    static constexpr int command = 8;
    enum State { Done = 0, NoDiamonds = 1, Refused = 2 };
    int state = Done;
    std::optional<int> undos;          // how many undos the player has used in this match
    std::optional<long long> diamonds; // the player's balance

    bool isAnswerTo(long long) const { return state != Done; }
    auto entries() { return std::tie(state, undos, diamonds); }
};

struct MovablePieces {
    static constexpr int command = 10;
    long long playerId = 0;
    Pieces pieces;

    auto entries() { return std::tie(playerId, pieces); }
};

struct Turn {
    static constexpr int command = 11;
    long long playerId = 0;
    bool isCanRoll = false;

    auto entries() { return std::tie(playerId, isCanRoll); }
};

struct ResultRow {
    long long player_id = 0;
    std::string playerName;
    int idx = 0;         // the rank
    long long count = 0; // coins won
    int kill = 0;
    int killed = 0;
    int time = 0; // seconds since the match began
    int exp = 0;

    auto entries() { return std::tie(player_id, playerName, idx, count, kill, killed, time, exp); }
};
struct Result {
    static constexpr int command = 12;
    enum Local { Online = 0, Removal = 1, Tutorial = 2 };
    int resultType = 0; // 1: the player or their team has won. On one device without teams: always 1.
    bool isTeam = false;
    /// One list with all players; in a team match two, the winners and the others.
    std::vector<std::vector<ResultRow>> ranking;
    int isOffline = Online;

    /// Reads the message, in which `ranking` is a single list of players unless there are teams.
    static Result read(const json& data);
    json write() const;
};

struct AutoPlay {
    static constexpr int command = 14;
    long long playerId = 0;
    std::optional<bool> status;

    /// Reads the message. Some messages are only a player's id, without a list around it.
    static AutoPlay read(const json& data);
    json write() const { return {playerId, int(status.value_or(false))}; }
};

struct RankRow {
    long long playerId = 0;
    int ranking = 0;
    std::optional<bool> isNew; // the client does not need this

    auto entries() { return std::tie(playerId, ranking, isNew); }
};
/// Players who have finished.
struct Ranks {
    static constexpr int command = 18;
    std::vector<RankRow> rows;

    static Ranks read(const json& data);
    json write() const { return Entries::write(rows); }
};

/// Says whether the match of a private room begins. Some servers send this only if it does.
struct GameStart {
    static constexpr int command = 20;
    int state = -1; // 0: the match begins
    int playerCount = 0;

    auto entries() { return std::tie(state, playerCount); }
};

struct Gift : GivenGift {
    static constexpr int command = 36;
};

struct PlayerLeft {
    static constexpr int command = 42;
    long long playerId = 0;
    long long isLeft = 0; // 1: the server has removed the player. On one device: the time of the removal.

    auto entries() { return std::tie(playerId, isLeft); }
};

} // namespace ludo
