#pragma once

#include "app/utils/models/BaseUser.h"

#include <memory>
#include <string>

/// A seat that a game server keeps for the player. Its room takes in what the server says, also without a scene, and so
/// it knows what comes of his wish. What he has said of it begins anew with each wish and with each login:
///
///                                      │ unsaid           │ said             │ echoed
///     ─────────────────────────────────┼──────────────────┼──────────────────┼──────────────────────────────────────
///     the match waits, or he looks on  │ says his farewell│                  │
///     it runs, and he wants to leave   │ he stays after all, and is led there
///     it runs, and he gives up         │ says his farewell│                  │
///     the server has read his farewell │                  │ echoed           │
///     and after 3 s has said no more   │                  │ calls it again   │ out; a YES he says once more before
///
/// "Out" is also what the server says of him, or of the room, at any time. No farewell goes out before it has told how
/// far the match is, after the login on the same connection: it may have begun while the line was away. The end of a
/// line answers nothing, since lines end in tunnels, too.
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
    /// Or has gone, as he had wanted to before a match began.
    bool isLeaving() const;
    void want(Wish wish);
    /// No view shows it any more. Who wants to stay comes back to it, and it rests until then; else it goes on by
    /// itself.
    void hide();
    bool isHidden() const { return room->line->isHidden(); }
    bool isOver() const { return farewell_.word == Out || room->getProgress() == BaseUser::Progress::Gone; }

    /// Four times a second, and whenever the server has said something.
    void look();

    // ---- How things stand, as far as the server has told the last time

    /// The match runs with him, and he has not given it up: he can sit nowhere else.
    bool holdsHim() const { return isMatch_ && !isOver() && wish() != GiveUp; }
    /// A match has begun that he had wanted to avoid, or has lost sight of. He is to be led there.
    bool isOwed() const;
    /// He waits for others there, or looks on, and wants to.
    bool isWaiting() const;
    /// The server has still to let him go, and does so when it hears him.
    bool isOnHisWayOut() const { return wish() != Stay && !isOver() && !isAway() && room->getFarewell(); }
    /// A farewell is still to be said, and its server may hear it any moment.
    bool isBusy() const;

    // ---- Whether he may sit down elsewhere

    /// A match may have begun there without a word.
    bool mayHaveBegun() const { return !isMatch_ && !isOver() && wish() != GiveUp && !isAway(); }
    /// So the server is asked; and over a new line when it does not answer as soon as it used to, since this one may
    /// have died.
    void ask();
    void askOverNewLine();
    /// It has let him go, or he still waits there.
    bool isSettled() const;

    // ---- A server that is away, or hangs up on his farewell

    /// Before the next call somebody has to find out whether there is still such a room.
    bool isInDoubt() const { return calls_.isInDoubt; }
    void endDoubt(bool isNamed);
    void callWithNewNetwork();
    /// He calls again when this login is over. A line that stands meanwhile would say that he has given up a match
    /// which has only lost him.
    void hangUpDuring(const std::weak_ptr<void>& login);

private:
    enum Word { Unsaid, Said, Echoed, Out };

    void hear(int command);
    void enter(Word word);
    void speak();
    void sayFarewell();
    void awaitEnd();
    bool isAway() const { return calls_.count > 2; }
    bool isForgotten() const;
    void call();
    void callLater();
    void callWhenDue();

    Place place_;
    bool isMatch_ = false;
    bool isKept_ = false; // he had wanted to leave
    // Times are those of the stage.
    struct {
        Word word = Unsaid;
        double since = 0;
        int times = 0; // that he has said it on this login
        int echo = 0;  // what came behind
    } farewell_;
    int login_ = 0;    // by its number
    int question_ = 0; // whether the match has begun
    /// When the server has last said something, or he has begun to call it.
    double toldAt_;
    /// In vain, since he has wanted this.
    struct {
        int count = 0;
        double pause = 0; // before the next one
        std::optional<double> next;
        bool hasSpoken = false; // he has said a farewell on one of them
        bool isInDoubt = false;
    } calls_;
    std::weak_ptr<void> webLogin_; // nobody calls before it is over
};
