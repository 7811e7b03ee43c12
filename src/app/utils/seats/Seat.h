#pragma once

#include "app/utils/models/BaseUser.h"

#include <memory>
#include <string>

/// A seat that a game server keeps for the player, and whether they want to stay, leave or give up. With each new wish
/// and each login, the farewell is `Unsaid` again. What the seat does depends on how far the farewell is:
///
///                                            │ Unsaid   │ Said           │ Echoed
///     ───────────────────────────────────────┼──────────┼────────────────┼───────────────────────────────────────────
///     no match runs, or the player looks on  │ sends it │                │
///     a match runs, and the wish is `Leave`  │ the player stays after all, and is led back there
///     a match runs, and the wish is `GiveUp` │ sends it │                │
///     the server has read the farewell       │          │ becomes Echoed │
///     3 s pass, and nothing of this happens  │          │ connects again │ becomes Out; a GiveUp is sent again first
///
/// `Out` means that the seat is over. It is also over as soon as the server says that the match is over, that the
/// player has left or was removed, or that there is no such room. The farewell waits until the server has said, after
/// the login on the same connection, how far the match is: it may have begun while the line was down. A lost connection
/// is no answer to a farewell, since lines break in tunnels, too.
class Seat : public Trackable {
public:
    enum Wish { Stay, Leave, GiveUp };
    /// Where the seat is, and what the player wants of it. The device keeps this record.
    struct Place {
        long long playerId = 0;
        int gameId = 0;
        BaseUser::Key key;
        int hid = 0;
        std::string url;
        int port = 0;
        Wish wish = Stay;
        /// Whether the player's match runs here, by the server's last word, and they have not given it up.
        bool isInMatch = false;

        bool isSame(const Place& other) const;
        static Place read(const json& record);
        json write() const;
    };

    Seat(std::shared_ptr<BaseUser> room, Place place);
    ~Seat() override;

    const std::shared_ptr<BaseUser> room;
    Place place() const;
    Wish wish() const { return place_.wish; }
    /// Whether the player is leaving, or has left as they wanted.
    bool isLeaving() const;
    /// Changes the wish, but only upwards: from `Stay` to `Leave`, or to `GiveUp`.
    void want(Wish wish);
    /// Lets the seat go on without a view. If the player wants to stay there, closes the line until they come back.
    void hide();
    bool isHidden() const { return room->line->isHidden(); }
    bool isOver() const { return farewell_.word == Out || room->getProgress() == BaseUser::Progress::Gone; }

    /// Does what is due by now. Called four times a second, and after each message of the server.
    void update();

    // ---- The seat's state, by the server's last messages

    /// Whether the player's match runs here, and they have not given it up. Then they can sit down nowhere else.
    bool holdsPlayer() const { return isMatch_ && !isOver() && wish() != GiveUp; }
    /// Whether the player has told the server that they want to go.
    bool hasSaidFarewell() const { return calls_.hasSpoken; }
    /// Whether the player has to be led back here: they wanted to leave, but the match had begun.
    bool isOwed() const;
    /// Whether the player waits for others here, or looks on, and wants to stay.
    bool isWaiting() const;
    /// Whether the player's match has ended here while the client was closed. Tournaments go on elsewhere.
    bool hasMissedEnd() const;
    /// Whether the player wants to go, and the server can let them go now, but has not done so yet.
    bool isOnWayOut() const { return wish() != Stay && !isOver() && !isAway() && room->getFarewell(); }
    /// Whether the server has not read the farewell yet, but may do so any moment.
    bool isBusy() const;

    // ---- Before the player sits down elsewhere

    /// Whether a match may have begun here of which the client does not know yet.
    bool mayHaveBegun() const { return !isMatch_ && !isOver() && wish() != GiveUp && !isAway(); }
    /// Asks the server whether a match has begun: see isSettled() for the answer.
    void ask();
    /// Asks over a new connection whether a match has begun, since the old connection may be dead. Call it when the
    /// answer to ask() takes longer than usual.
    void askOverNewLine();
    /// Whether the client knows for certain how things are: the seat is over, its match runs, or the player still waits
    /// here.
    bool isSettled() const;

    // ---- A server that cannot be reached, or closes the connection after the farewell

    /// Whether the web server has to say if the player still has this room, before the seat connects again.
    bool isInDoubt() const { return calls_.isInDoubt; }
    /// Takes the web server's answer. `isNamed`: it has named this room as the player's.
    void endDoubt(bool isNamed);
    /// Makes the next attempt to connect at once, or checks a connected line. Call it when the network or the program
    /// is back.
    void callWithNewNetwork();
    /// Closes the line until this login to the web server is over. With an open line, the login would count as giving
    /// up the match; a player who was cut off keeps it.
    void hangUpDuring(const std::weak_ptr<void>& login);

private:
    /// How far the farewell is: see the table above.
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
    bool isKept_ = false; // the player wanted to leave, but the match had begun
    // Times are by the stage's clock.
    struct {
        Word word = Unsaid;
        double since = 0;
        int times = 0; // how often the farewell was sent since it was `Unsaid`
        int echo = 0;  // the number of the heartbeat that was sent after the farewell
    } farewell_;
    int login_ = 0;    // the last login that the seat knows of, by its number
    int question_ = 0; // the number of the heartbeat that asks whether a match has begun
    /// When the server last sent more than a heartbeat, or when the attempts to reach it began.
    double toldAt_;
    /// Lost and failed connections, and when to try the next one.
    struct {
        int count = 0;
        double pause = 0; // seconds between the last attempt and the next one
        std::optional<double> next;
        bool hasSpoken = false; // a farewell was sent since want() last changed the wish
        bool isInDoubt = false;
    } calls_;
    std::weak_ptr<void> webLogin_; // the login to the web server during which the line stays closed
};
