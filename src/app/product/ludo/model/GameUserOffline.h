#pragma once

#include "app/product/ludo/model/GameUser.h"
#include "app/product/ludo/model/Referee.h"

namespace ludo {

/// The room of a match that two to four people play on one device, and its table: what the players ask for is answered
/// here, with the help of the referee, in the messages that a server would send.
///
/// The referee is always as far as things are decided, while the room still plays how they came about. So moves that
/// nobody has to choose are made at once, and wait for their turn.
///
/// A match is written down as JSON, when it is set up and when it is put away for later:
///
///     {"model": 1, "person": 2, "team": false, "person_config": [{"name": "Layla"}, {"name": "Omar"}]}
///
/// `model` is the Mode. The first person is the device's owner. A match that was put away also says how each one
/// stands, and whose turn it is.
class GameUserOffline : public GameUser {
public:
    GameUserOffline(long long playerId, long long aid, const std::string& sessionId);

    /// Who has typed no name: "Player 1".
    static std::string nameOf(int person);

    bool isOffline() const override { return true; }
    void roomClear() override;
    void resync(const std::string&) override {}

    /// From the beginning of the match on.
    std::unique_ptr<Referee> referee;

    /// Seats everybody and has the referee begin. What the text leaves out is as in a classic match for two. False for
    /// a text that describes no match.
    bool begin(const std::string& match, bool isGuide = false);
    /// Whose turn it is: the match can go on from here.
    void tellTurn();
    /// Between two messages: what has happened is to be seen before the game goes on by itself.
    struct Pause {
        static constexpr int command = 0; // no server says it
        float seconds = 0;
    };

    // ---- The match that was put away. Each player has one at most.

    /// The dice in the hand are lost: whose turn it is rolls anew.
    void save() const;
    /// Empty when there is none.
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

    /// Nothing when the person cannot sit there.
    std::optional<PlayerRow> seat(const json& person, int place, size_t persons);
    json describe(const Referee::Player& player) const;

    bool isGuide_ = false;
    double beginTime_ = 0; // without the time during which it was put away
    size_t rolls_ = 0;
};

} // namespace ludo
