#pragma once

#include "app/utils/models/BaseUser.h"

#include <memory>
#include <string>

/// A seat that a game server keeps for the player. Its room takes in what the server says, also without a scene, and so
/// it knows what comes of his wish:
///
///     he wants to │ the match waits, or he looks on │ it runs with him
///     ────────────┼─────────────────────────────────┼────────────────────────────────────────
///     stay        │                                 │
///     leave       │ says his farewell               │ he stays after all, and is led to it
///     give it up  │ says his farewell               │ says his farewell, which costs his stake
///
/// No farewell goes out before the server has told how far the match is, after the login on the same connection: it may
/// have begun while the line was away. On each connection it is said once, until the server has answered it.
class Seat : public Trackable {
public:
    enum Wish { Stay, Leave, GiveUp };
    /// Where it is, and what he wants. The device keeps that, and never his session.
    struct Place {
        long long playerId = 0;
        int gameId = 0;
        BaseUser::Key key;
        int hid = 0;
        std::string url;
        int port = 0;
        Wish wish = Stay;

        bool isSame(const Place& other) const;
        static Place read(const json& record);
        json write() const;
    };

    Seat(std::shared_ptr<BaseUser> room, Place place);
    ~Seat() override;

    const std::shared_ptr<BaseUser> room;
    Place place() const;
    Wish wish() const { return place_.wish; }
    void want(Wish wish);
    /// No view shows it any more. Who wants to stay comes back to it, and it rests until then; else it goes on by
    /// itself.
    void hide();
    /// Nobody but the device knows of it. A room that does not let him in soon is gone.
    void tryOnce();
    bool isHidden() const { return room->line->isHidden; }
    /// A match has begun that he had wanted to avoid, or has lost sight of. He is to be led there.
    bool isOwed() const;
    /// The match runs with him, as far as the server has told the last time.
    bool isMatch() const { return isMatch_; }
    bool isOver() const { return isOver_ || room->getProgress() == BaseUser::Progress::Gone; }

    /// Four times a second, and whenever the server has said something.
    void look();

    /// Finds out at once whether the match has begun: his line may have died without a word.
    void ask();
    /// He may sit down elsewhere: the server has let him go, or he still waits there.
    bool isSettled() const;

private:
    void hear(int command);
    void connect();
    void sayFarewell();
    void awaitAnswer();
    void awaitEnd();

    Place place_;
    bool isMatch_ = false;
    bool isKept_ = false; // he had wanted to leave
    bool isOver_ = false;
    int saidOn_ = -1; // by the number of the login
    // By the time of the stage
    double saidAt_ = 0, toldAt_ = 0;
    std::optional<double> tryUntil_, askedAt_;
    bool isHeard_ = false; // what came behind the farewell
};
