#pragma once

#include "app/GameEntryArgs.h"
#include "app/utils/seats/Seat.h"
#include "engine/scene/Timer.h"

#include <functional>
#include <memory>
#include <vector>

/// The seats that game servers keep for the player: `app->seats`. The player wants at most one of them, that of
/// `app->gameUser`, and may still be leaving others.
///
/// Halls, matches, searches and logins only say what the player wants: Seats sends the farewells. If one is lost with
/// the line, or the program ends before it has arrived, the client tries again later. A player who wanted to leave a
/// room whose match had begun is led back there.
///
/// Seats of an earlier account never affect the present player: farewells under way are still said, and the device
/// keeps the rest until that account logs in again.
class Seats : public Trackable {
public:
    Seats();
    ~Seats() override;

    // ---- What the player wants

    /// Seats the player in this room, and leaves all their other seats. If they were leaving this room, the farewell is
    /// dropped, since they want to stay after all.
    void take(const std::shared_ptr<BaseUser>& room, const GameEntryArgs& address);
    /// Leaves a waiting room or, with `GiveUp`, a running match and its stake, without asking the player. A view may go
    /// on showing the room.
    void leave(BaseUser& room, Seat::Wish wish = Seat::Leave);
    /// Lets the room's seat go on without a view. Returns false if no server keeps one: then the caller ends the room.
    bool hide(BaseUser& room);
    /// Leaves a seat that a reply has named, and for which the client has not made a room yet.
    void leave(const Seat::Place& place);
    /// The place of the seat that a reply names with a `gameServer` and a `room`.
    static Seat::Place placeOf(const nlohmann::json& reply, long long playerId);
    /// Leaves all seats, but gives up no running match, and no seat that the player may have with another device by
    /// now. The seats go on without a view until their servers have let the player go.
    void goElsewhere();

    // ---- The state of the seats

    /// Whether the player is leaving this room, or has left it as they wanted.
    bool isLeaving(const BaseUser& room) const;
    /// Whether the player is still leaving a seat at this place.
    bool isLeaving(const Seat::Place& place) const;
    bool hasGivenUp(const Seat::Place& place) const;
    /// Whether a view shows a room in which the player has a seat.
    bool isSeated() const { return shown() != nullptr; }
    /// Whether the client has to wait before it ends, since a server has yet to read a farewell.
    bool isBusy() const;
    bool isMatchOpening() const;

    // ---- Before the player goes elsewhere

    /// Asks whether a match has begun where the player waits or has waited, before they sit down elsewhere. Calls
    /// `goOn` once the game servers have answered, or after two seconds, on a slow line after up to six. After a
    /// join without an answer, first looks for its seat, for up to ten seconds, and leads the player there.
    void settle(const std::function<void()>& goOn);
    /// Leaves all rooms, then calls `logIn`. A login would lead back to a room until its server has let the player go.
    /// Waits five seconds at most.
    void leaveFirst(const std::function<void()>& logIn);
    /// Whether a server still has to let the player go.
    bool isOnWayOut() const;
    /// Keeps the player from sitting down elsewhere while a match of theirs runs, and leads them back to it. Returns
    /// false when none runs. If the match's server cannot be reached, asks whether to give the match up, and a YES
    /// calls `goOn`.
    bool holdBack(const std::function<void()>& goOn);

    // ---- After a login or an interruption

    /// Keeps the seat that a login has named, and takes the player out of their other seats.
    void resume(const Seat::Place& named);
    /// Closes the shown room's line, unless `keepsLine`. Call it when the program leaves the screen.
    void pause(bool keepsLine);
    /// Closes lines during this login to the web server: see Seat::hangUpDuring().
    void hangUpDuring(const std::weak_ptr<void>& login);
    /// Connects again, and looks for a running match if no view shows a room. Call it when the program or the network
    /// is back. `keepsLine`: the shown room's line was left open, and is only checked.
    void goOn(bool keepsLine);
    /// Opens the room of a seat that a server still keeps for the player.
    void comeBack(const Seat::Place& place);
    /// Asks the web server, until it answers, for the player's running match, and leads them there. Calls `none` if
    /// there is none, or the player cannot be led there.
    void findMatch(std::function<void()> none = nullptr);
    /// Calls findMatch() after a join without an answer, since the player may have a seat. Some web servers name it
    /// only once its match has begun, so Seats asks again for some minutes, until the player sits down elsewhere.
    void findLostSeat();
    /// Calls findLostSeat() after the player has cancelled a join before its answer. Until they sit down elsewhere,
    /// they leave any seat that is found, unless its match runs.
    void cancelJoin();
    /// Whether the player has cancelled a join, and the web server may still name the seat that it has brought.
    bool hasCancelledJoin() const { return isCancelled_ && mayHaveLostSeat(); }
    /// Takes in the late answer to a cancelled join, which may name a room or a team.
    void giveBack(const nlohmann::json& reply);
    /// The command of the login to a team in Ludo.
    static constexpr int kTeamLogin = 101;

private:
    using SeatPtr = std::shared_ptr<Seat>;

    SeatPtr find(const BaseUser& room) const;
    bool hide(const SeatPtr& seat);
    void goElsewhere(const SeatPtr& seat);
    SeatPtr seatOf(BaseUser& room);
    SeatPtr shown() const;
    SeatPtr add(const Seat::Place& place, Seat::Wish wish);
    void drop(const Seat::Place& place, const SeatPtr& butFor = nullptr);
    bool mayHaveLostSeat() const;
    void awaitSearch(const std::function<void()>& goOn);
    void askSeats(const std::function<void()>& goOn);
    struct Question;
    void awaitAnswers(const std::shared_ptr<Question>& question);
    void awaitDepartures(double last, const std::function<void()>& logIn);
    static bool isOwn(const Seat& seat);
    void putAway(const SeatPtr& seat);
    bool isFree() const;
    bool isEntering() const;
    void update();
    void removeOver();
    void noteDeparture(const Seat& seat);
    void followCall() const;
    Seat::Place asSeated(Seat::Place named) const;
    void giveBack(const Seat::Place& place);
    void endSearch(const Seat::Place& named);
    bool leadTo(const Seat::Place& found);
    void save();

    std::vector<SeatPtr> seats_;
    std::vector<Seat::Place> kept_; // the seats of players who are not logged in
    std::string saved_;
    OwnTimer clock_;
    // The search for a running match. Times are by the stage's clock.
    OwnTimer again_;
    bool isAsking_ = false;
    int searches_ = 0;
    double askedAt_ = 0;
    double lostUntil_ = 0;                      // until when the search is repeated, after a join without an answer
    bool isCancelled_ = false;                  // the player has cancelled the join, and wants no seat that is found
    double awaitedUntil_ = 0;                   // until when a request to join waits for the search; 0 if none does
    std::vector<std::function<void()>> askers_; // called when the player is led to no match
    struct Departure {
        Seat::Place place;
        double time; // by the stage's clock
    };
    std::vector<Departure> departures_; // left so recently that the web server may not know it yet
};
