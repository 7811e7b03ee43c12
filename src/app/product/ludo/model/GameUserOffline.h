#pragma once

#include "app/product/ludo/model/GameUser.h"
#include "app/product/ludo/model/Referee.h"

namespace ludo {

/// The room of a match that two to four people play on one device. It also stands in for the server: it has the referee
/// decide what the players ask for, and answers with the messages that a server would send.
///
/// The referee is ahead of the room, which still plays what has been decided.
///
/// A match is described in JSON, when it is set up and when it is saved:
///
///     {"model": 1, "person": 2, "team": false, "person_config": [{"name": "Layla"}, {"name": "Omar"}]}
///
/// `model` is the Mode. The first person is the device's owner.
class GameUserOffline : public GameUser {
public:
    GameUserOffline(long long playerId, long long aid, const std::string& sessionId);

    /// The name for a person who has typed none: "Player 1".
    static std::string nameOf(int person);

    bool isOffline() const override { return true; }
    void resync(const std::string&) override {}

    /// Null before the match begins.
    std::unique_ptr<Referee> referee;

    /// What `match` leaves out is as in a classic match for two. Returns false if it describes no match.
    bool begin(const std::string& match, bool isGuide = false);
    /// Says whose turn it is, and so lets the match go on.
    void tellTurn();
    /// A pause before the match goes on by itself.
    struct Pause {
        static constexpr int command = 0; // 0, since no server sends this message
        float seconds = 0;
    };

    // ---- The saved match: one for each player at most

    /// Saves the match without the dice in the hand: the player whose turn it is will roll anew.
    void save() const;
    /// "" when there is none.
    static std::string getSaved(long long playerId);
    static void forgetSaved(long long playerId);

private:
    template <class Message> void say(const Message& message)
    {
        dataDispatch(Message::command, Entries::write(message));
    }
    void answer(int command, const json& data);
    void roll();
    int throwDice();
    void move(const Move& move);
    void remove(long long playerId);
    std::optional<Move> getOnlyMove(bool takesAnyValue) const;
    void finish(Result::Local end);
    ResultRow getRow(const Referee::Player& player, Result::Local end) const;

    std::optional<PlayerRow> seat(const json& person, int place, size_t persons);
    json describe(const Referee::Player& player) const;

    bool isGuide_ = false;
    double beginTime_ = 0; // when the match began or was continued, less the seconds played before
    size_t rolls_ = 0;
};

} // namespace ludo
