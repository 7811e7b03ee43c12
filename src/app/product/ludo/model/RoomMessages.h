#pragma once

#include "app/product/ludo/model/Side.h"
#include "app/utils/models/GivenGift.h"
#include "app/utils/network/Entries.h"

/// What the server says in a Ludo room. The room model hands each on to the scene, which plays it:
///
///     room->listen<ludo::Turn>(*this, [this](const ludo::Turn& turn) { ... });
///
/// The server writes the same records, and so does the match on one device, which has none.
namespace ludo {

/// How a player stands, in RoomInfo.
struct PlayerRow {
    long long playerId = 0;
    std::string nickname;
    int seat = 0;
    int state = 0; // 1: takes part
    std::string icon;
    std::vector<int> hand;
    std::vector<int> diceData;
    std::vector<Pieces> overlapDices;
    int refresh_count = 0;
    std::vector<int> moreHand; // follows the hand
    int isCanRefresh = 0;
    int kill_num = 0;
    bool isComputer = false;
    std::optional<bool> isFinish;
    long long aid = 0;
    std::optional<double> progress_time;
    std::optional<bool> isCanRollCards;

    auto entries()
    {
        return std::tie(playerId, nickname, seat, state, icon, hand, diceData, overlapDices, refresh_count, moreHand,
                        isCanRefresh, kill_num, isComputer, isFinish, aid, progress_time, isCanRollCards);
    }
};

/// The room as it is: at first, when somebody joins, and after a reconnection. The model has taken all of it in.
struct RoomInfo {
    static constexpr int command = 2;
    long long entry_id = 0;
    long long room_id = 0;
    int room_type = 0;
    int room_wanfa = 0;
    long long ante = 0;
    int room_state = 0;
    int room_renshu = 0;
    std::vector<int> room_refresh_cost_list;
    bool isTeamModel = false;
    long long operatorId = 0;
    std::vector<PlayerRow> players;

    auto entries()
    {
        return std::tie(entry_id, room_id, room_type, room_wanfa, ante, room_state, room_renshu, room_refresh_cost_list,
                        isTeamModel, operatorId, players);
    }
};

struct Roll {
    static constexpr int command = 4;
    int result = 0; // anything else: refused, and the client is out of step
    long long playerId = 0;
    int random_num = 0;
    Pieces chesses;                    // may move now
    long long step_playerId = 0;       // whose they are: the partner's, once the player has finished
    bool is_refresh_cards = false;     // takes the place of the last value
    bool is_can_roll = false;          // the third six in a row: the sixes are void
    std::optional<int> can_roll_count; // further rolls that are due now

    auto entries()
    {
        return std::tie(result, playerId, random_num, chesses, std::ignore, step_playerId, is_refresh_cards,
                        is_can_roll, can_roll_count);
    }
};

/// A move that has been made.
struct MoveRow {
    long long playerId = 0; // whose pieces
    Pieces dicesList;
    int cur_step = 0;
    std::map<long long, Pieces> kill_list; // by player
    std::vector<Pieces> overlapDices;      // the player's pairs from now on
    bool isFinish = false;
    int add_exp = 0;
    int kill_num = 0;    // the player's captures by now
    int step_length = 0; // the value used

    auto entries()
    {
        return std::tie(playerId, dicesList, cur_step, kill_list, overlapDices, isFinish, add_exp, kill_num,
                        step_length);
    }
};
struct MoveResult {
    static constexpr int command = 6;
    int result = 0; // anything else: refused, and the client is out of step
    std::vector<MoveRow> msg;
    Pieces chesses;              // may move next
    long long throwPlayerId = 0; // out of whose hand the value came

    auto entries() { return std::tie(result, msg, chesses, throwPlayerId); }
};

/// The answer to an undo of the own player. The new roll follows by itself.
struct UndoResult {
    static constexpr int command = 8;
    enum State { Done = 0, NoDiamonds = 1, Refused = 2 };
    int state = Done;
    int refresh_count = 0;
    long long release_diamonds = 0; // what is left of them

    auto entries() { return std::tie(state, refresh_count, release_diamonds); }
};

struct MovablePieces {
    static constexpr int command = 10;
    long long playerId = 0;
    Pieces chesses;

    auto entries() { return std::tie(playerId, chesses); }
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
    int idx = 0;         // the place
    long long count = 0; // coins won
    int kill = 0;
    int killed = 0;
    int time = 0; // seconds
    int exp = 0;

    auto entries() { return std::tie(player_id, playerName, idx, count, kill, killed, time, exp); }
};
/// The end of the match.
struct Result {
    static constexpr int command = 12;
    enum Local { Online = 0, Removal = 1, Tutorial = 2 };
    int resultType = 0; // 1: the own player or team has won
    bool isTeam = false;
    /// Everybody in one list, or the winners and the others.
    std::vector<std::vector<ResultRow>> ranking;
    int isOffline = Online;

    /// Without teams the message holds the one list itself.
    static Result read(const json& data);
    json write() const;
};

struct AutoPlay {
    static constexpr int command = 14;
    long long playerId = 0;
    std::optional<bool> status;

    /// Sometimes there is only the player's id, without a list.
    static AutoPlay read(const json& data);
    json write() const { return {playerId, int(status.value_or(false))}; }
};

struct RankRow {
    long long playerId = 0;
    int ranking = 0;
    std::optional<bool> isNew; // he has finished just now

    auto entries() { return std::tie(playerId, ranking, isNew); }
};
/// Players who have finished. The message is the list of them.
struct Ranks {
    static constexpr int command = 18;
    std::vector<RankRow> rank_list;

    static Ranks read(const json& data);
    json write() const { return Entries::write(rank_list); }
};

/// A private room's match begins. Nobody hears of it when it could not.
struct GameStart {
    static constexpr int command = 20;
    int state = -1; // 0: it does
    int room_renshu = 0;

    auto entries() { return std::tie(state, room_renshu); }
};

struct Gift : GivenGift {
    static constexpr int command = 36;
};

struct PlayerLeft {
    static constexpr int command = 42;
    long long playerId = 0;
    long long isLeft = 0; // 1: the server sent him away. On one device: when he was removed.

    auto entries() { return std::tie(playerId, isLeft); }
};

} // namespace ludo
