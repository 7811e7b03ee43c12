#pragma once

#include "app/utils/models/GivenGift.h"
#include "app/utils/models/SharedQuestions.h"

/// Messages that draw-and-guess and the spy game share.
namespace party {

/// Somebody who looks on.
struct PersonRow {
    long long playerId = 0;
    long long aid = 0;
    std::string nickname;
    int sex = 0; // 1 is male
    std::string icon;

    auto entries() { return std::tie(playerId, aid, nickname, sex, icon); }
};

/// Somebody with a seat.
struct SeatRow : PersonRow {
    int seat = 0;
    int isReady = 0;
    int cancel_ready_num = 0;
    int left_game_ready = 0; // seconds that are left to get ready
    int cur_score = 0;

    auto entries()
    {
        return std::tuple_cat(PersonRow::entries(),
                              std::tie(seat, isReady, cancel_ready_num, left_game_ready, cur_score));
    }
};

/// The room's state. Each game adds entries for the people in the room.
struct RoomHead {
    static constexpr int command = 2;
    long long entry_id = 0;
    long long room_id = 0;
    int hid = 0;
    long long ante = 0;
    int room_state = 0;
    long long operatorId = 0;
    int operatorState = 0;
    int operatorStageLeftTime = 0;
    int operatorStageSumTime = 0;
    long long newPlayerId = 0;

    auto entries()
    {
        return std::tie(entry_id, room_id, hid, ante, room_state, operatorId, operatorState, operatorStageLeftTime,
                        operatorStageSumTime, newPlayerId);
    }
};

struct ChatLine {
    static constexpr int command = 8;
    long long playerId = 0;
    std::string text;

    auto entries() { return std::tie(playerId, text); }
};

/// Whether the next game begins, and in how many seconds.
struct Begin {
    static constexpr int command = 14;
    enum State { Soon = 0, Now = 1, NotYet = 3, SoonAgain = 4 };
    int state = -1;
    std::optional<int> seconds;

    /// Reads both forms of the message: a list of state and seconds, or the state alone, as a number.
    static Begin read(const json& data);
    json write() const { return seconds ? json{state, *seconds} : json(state); }
};

/// The game is over, and the room waits for the next one.
using Restart = PlainMessage<28>;

/// A message that is one number. Some servers put it into a list.
template <int Command> struct Number {
    static constexpr int command = Command;
    long long value = 0;

    static Number read(const json& data) { return {toInteger(data.is_array() ? fieldOf(data, 0) : data)}; }
    json write() const { return value; }
};
/// Sent to a player who comes into a running game, around the messages that they have missed: 0 before them, 1 after
/// them. The spy game's client ignores it.
using Replay = Number<30>;
using EntryId = Number<40>;

/// What the judge says, as a code for which each game has the words.
struct JudgeLine {
    static constexpr int command = 34;
    int code = 0;
    std::vector<json> values;

    /// Reads both forms of the message: the values are in a list of their own, or follow the code directly.
    static JudgeLine read(const json& data);
    json write() const { return {code, values}; }

    long long id(size_t index) const { return index < values.size() ? toInteger(values[index]) : 0; }
    std::string text(size_t index) const { return index < values.size() ? toText(values[index]) : ""; }
};

struct Gift : GivenGift {
    static constexpr int command = 36;
    int isAnnounced = 0;

    auto entries() { return std::tuple_cat(GivenGift::entries(), std::tie(isAnnounced)); }
};

/// The stage has become longer or shorter: the seconds that it still has, and that it has in all.
struct StageTime {
    static constexpr int command = 38;
    int left = 0;
    int full = 0;

    auto entries() { return std::tie(left, full); }
};

struct PersonLeft {
    static constexpr int command = 42;
    long long playerId = 0;
    int reason = 0; // not 0: removed for lack of gold

    auto entries() { return std::tie(playerId, reason); }
};

struct AskGift : GiftQuestion<35> {
    static constexpr auto haste = RoomLine::Soon;
    int isAnnounced = 0;

    auto entries() { return std::tuple_cat(GiftQuestion::entries(), std::tie(isAnnounced)); }
};

using AskLeave = PlainMessage<41>;

} // namespace party
