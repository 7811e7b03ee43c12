#pragma once

#include "app/product/yahtzee/model/ScoreSheet.h"
#include "app/product/yahtzee/model/Side.h"
#include "app/utils/models/GivenGift.h"
#include "app/utils/models/SharedQuestions.h"

#include <optional>

/// The messages that the server sends to a room of the dice game. The model hands each on to the scene, which plays it:
///
///     room->listen<yahtzee::Turn>(*this, [this](const yahtzee::Turn& turn) { ... });
namespace yahtzee {

/// An entry that a server may leave out: then it has not changed or is 0, as PlayerInfo::update() says.
template <class Value> using Told = std::optional<Value>;

using FreeRolls = Entries::Within<0, Side::kFreeRolls>;

struct PlayerRow {
    long long playerId = 0; // the player's id; for a pet that plays in the campaign, the pet's number
    Told<long long> aid;
    Told<std::string> nickname;
    Told<int> sex;
    Told<int> seat;
    int state = 0;
    Told<Dice> dice;
    Told<std::vector<int>> held;
    Told<FreeRolls> usedFreeRolls;
    Told<int> boughtRolls;
    Told<int> petId;
    ScoreSheet::Boxes extras{};
    ScoreSheet::Boxes boxes = ScoreSheet::allOpen();
    Told<int> total;
    Told<int> skinId;
    Told<std::string> icon;
    Told<int> boughtInMatch;
    Told<int> winsInARow;
    Told<bool> autoPlay;
    int secondsLeft = 0;
    Told<bool> hasScored;

    auto entries()
    {
        return std::tie(playerId, aid, nickname, sex, seat, state, dice, held, usedFreeRolls, boughtRolls, petId,
                        extras, boxes, total, skinId, icon, boughtInMatch, winsInARow, autoPlay, secondsLeft,
                        hasScored);
    }
};

/// The state of the room. The server sends it after each login, and before the match also when somebody joins or
/// leaves.
struct RoomInfo {
    static constexpr int command = 2;
    long long entry_id = 0;
    long long room_id = 0;
    int hid = 0;
    int mode = 0;
    long long ante = 0;
    int state = 0; // 1: the match runs
    int stage = -1;
    long long creatorId = 0;
    long long operatorId = 0;
    std::vector<PlayerRow> players;

    auto entries()
    {
        return std::tie(entry_id, room_id, hid, mode, ante, state, stage, creatorId, operatorId, players);
    }
};

/// A roll of the player's dice: the answer to AskRoll, or what the server has rolled for the player.
struct Roll {
    static constexpr int command = 4;
    enum Answer { Done = 0, NoDiamonds = 1, OutOfStep = 3 };
    int result = Done;
    Dice dice = kNoDice;
    FreeRolls usedFreeRolls; // in this turn
    int boughtRolls = 0;
    int boughtInMatch = 0;
    bool isLast = false;
    long long diamonds = -1; // the player's balance; -1 when it has not changed

    auto entries() { return std::tie(result, dice, usedFreeRolls, boughtRolls, boughtInMatch, isLast, diamonds); }
};

struct Holds {
    static constexpr int command = 6;
    int result = 0;
    std::vector<int> held;
    int status = 0;

    bool isValid() const { return result == 0 && status == 0; }
    auto entries() { return std::tie(result, held, status); }
};

struct ScoredTurn {
    int category = 0;
    int score = 0; // the points for the category, without the extra points
    int total = 0;
    int bonus = 0;
    int extra = 0;
    Dice dice = kNoDice;

    auto entries() { return std::tie(category, score, total, bonus, std::ignore, extra, dice); }
};
struct OwnScore {
    static constexpr int command = 8;
    int result = 0; // 0, or a refusal: then the client connects anew for the state of the match
    ScoredTurn turn;
    bool isByServer = false; // whether the server has chosen the category, which the player needs a moment to see

    auto entries()
    {
        return std::tie(result, turn.category, turn.score, turn.total, turn.bonus, std::ignore, turn.extra, turn.dice,
                        isByServer);
    }
};
struct OtherScore {
    static constexpr int command = 12;
    long long playerId = 0;
    ScoredTurn turn;

    auto entries() { return std::tie(std::ignore, playerId, turn); }
};

struct Turn {
    static constexpr int command = 11;
    long long playerId = 0;

    static Turn read(const json& data) { return {toInteger(data)}; }
    json write() const { return playerId; }
};

struct Award {
    std::string item; // "gold", "diamonds", "exp", or the number of an item
    long long amount = 0;
    int petId = 0;      // the player's pet if its skill has changed the amount, otherwise 0
    std::string change; // how the pet's skill has changed the amount, such as "+20%"

    auto entries() { return std::tie(item, amount, petId, change); }
};

/// The end of the match. Some servers send an empty message: then the client works out who has won.
struct Result {
    static constexpr int command = 10;
    static constexpr long long kDraw = 0;
    long long winnerId = -1;
    std::vector<Award> awards;
    std::vector<int> achievements; // what the player has achieved, as ScoreSheet::getAchievements() lists it

    auto entries() { return std::tie(winnerId, awards, achievements); }
};

struct AutoPlay {
    static constexpr int command = 14;
    long long playerId = 0;
    bool status = false;

    auto entries() { return std::tie(playerId, status); }
};

using GameStart = PlainMessage<20>;
/// The player is back in the room. The server has sent the room's state before this message.
using Rejoined = PlainMessage<30>;

struct Gift : GivenGift {
    static constexpr int command = 36;
};

struct PlayerLeft {
    static constexpr int command = 42;
    static constexpr long long kOwnPlayer = -1;
    long long playerId = 0;

    auto entries() { return std::tie(playerId); }
};

/// The answer to AskSearchEnd. The search has only ended if it `isCancelled`.
struct SearchEnded {
    static constexpr int command = 44;
    bool isCancelled = false;

    static SearchEnded read(const json& data) { return {toInteger(data) == 1}; }
    json write() const { return int(isCancelled); }
};

} // namespace yahtzee
