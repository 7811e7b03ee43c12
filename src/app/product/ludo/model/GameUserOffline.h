#pragma once

#include "app/product/ludo/model/GameUser.h"
#include "app/product/ludo/model/Referee.h"

namespace ludo {

/// The room of a match that two to four people play on one device. There is no server: the scene has the referee play
/// its part, and tells the room what it says, as if it had come over the line:
///
///     room.say(room.referee->move(move));
///
/// A match is written down as JSON, when it is set up and when it is put away for later:
///
///     {"model": 1, "person": 2, "team": false, "person_config": [{"name": "Layla"}, {"name": "Omar"}]}
///
/// `model` is the Mode. The first person is the device's owner. A match that was put away also says how each one
/// stands, and whose turn it is.
class GameUserOffline : public GameUser {
public:
    using GameUser::GameUser;

    bool isOffline() const override { return true; }
    void roomClear() override;
    void resync() override {}

    /// From the beginning of the match on.
    std::unique_ptr<Referee> referee;

    /// Seats everybody and has the referee begin. What the text leaves out is as in a classic match for two. False for
    /// a text that describes no match.
    bool begin(const std::string& match);
    template <class Message> void say(const Message& message)
    {
        dataDispatch(Message::command, Entries::write(message));
    }

    // ---- The match that was put away. Each player has one at most.

    /// The dice in the hand are lost: whose turn it is rolls anew.
    void save() const;
    /// Empty when there is none.
    static std::string getSaved(long long playerId);
    static void forgetSaved(long long playerId);

private:
    /// Nothing when the person cannot sit there.
    std::optional<PlayerRow> seat(const json& person, int place, size_t persons);
    json describe(const Referee::Player& player) const;
};

} // namespace ludo
