#pragma once

#include "app/GameEntryArgs.h"
#include "app/utils/seats/Seat.h"
#include "engine/scene/Timer.h"

#include <functional>
#include <memory>
#include <vector>

/// The seats that game servers keep for the player: `app->seats`. There is one that he wants, that of `app->gameUser`,
/// and there may be others that he is still leaving. Those of who was logged in before him never lead, ask or hold him
/// back: what such a one has left still hears his farewell, and the device keeps the others until he is back. Whatever
/// happens to his line, his host app or his phone, he ends either out, with nothing paid, or at the table.
///
/// Halls, matches, searches and logins say what he wants. What becomes of it they need not care: a farewell goes on
/// over new connections, and over the end of the program; and who has wanted to leave a room whose match has begun
/// meanwhile is led there from the next hall.
class Seats : public Trackable {
public:
    Seats();
    ~Seats() override;

    // ---- What he wants

    /// He sits down in this room. If it keeps a seat for him already, that is the one, and he wants it again. All
    /// others he leaves.
    void take(const std::shared_ptr<BaseUser>& room, const GameEntryArgs& address);
    /// He does not want to wait there any longer; or he has said YES to the match's own question, and gives up his
    /// stake. A view may still show what comes of it.
    void leave(BaseUser& room, Seat::Wish wish = Seat::Leave);
    /// No view shows the room any more. False when no server keeps a seat for him there.
    bool hide(BaseUser& room);
    /// The same where there is no room yet: a reply has named a seat that he no longer wants.
    void leave(const Seat::Place& place);
    static Seat::Place placeOf(const nlohmann::json& reply, long long playerId);
    /// He leaves the one that he wants, and no view shows it any more.
    void goElsewhere();

    // ---- What there is

    /// He is on his way out of this room, or has given it up.
    bool isLeaving(const BaseUser& room) const;
    bool isLeaving(const Seat::Place& place) const;
    bool hasGivenUp(const Seat::Place& place) const;
    /// In a room that he wants and sees.
    bool isSeated() const { return shown() != nullptr; }
    /// Something is still to be said: the client's end waits a moment for that.
    bool isBusy() const;
    /// A match has begun where he waits, and is about to open.
    bool isCalled() const;
    /// He wants to sit down elsewhere, and a match may have begun without a word where he waits or has waited. So the
    /// servers are asked first, for two seconds at most, or for six on a slow line.
    void settle(const std::function<void()>& goOn);
    /// A login is to follow, which would name the room where he waits until its server has let him go. So he leaves it
    /// first, in five seconds at most.
    void leaveFirst(const std::function<void()>& logIn);
    /// A server has still to let him go from where he waited.
    bool isOnHisWayOut() const;
    /// He cannot sit down elsewhere: a match of his runs. He is led back to it; or, while its server is away, asked
    /// whether he gives it up, and `goOn` follows his YES.
    bool holdBack(const std::function<void()>& goOn);

    // ---- When he may have been away

    /// He has logged in. What the login itself leads to he keeps, and all others he leaves.
    void resume(const Seat::Place& named);
    /// The program leaves the screen; it is back, or the network is. `keepsLine`: he has only been with the host app.
    void pause(bool keepsLine);
    /// He logs in, whatever for. His match has only lost him meanwhile, and he calls again when that is over.
    void hangUpDuring(const std::weak_ptr<void>& login);
    void goOn(bool keepsLine);
    /// To a seat that his server has for him.
    void comeBack(const Seat::Place& place);
    /// Asks for a match under way of which the client does not know, until that is answered, and leads him there.
    /// `none`: there is none for him.
    void findMatch(std::function<void()> none = nullptr);

private:
    using SeatPtr = std::shared_ptr<Seat>;

    SeatPtr find(const BaseUser& room) const;
    bool hide(const SeatPtr& seat);
    void goElsewhere(const SeatPtr& seat);
    SeatPtr seatOf(BaseUser& room);
    SeatPtr shown() const;
    SeatPtr add(const Seat::Place& place, Seat::Wish wish);
    void drop(const Seat::Place& place, const SeatPtr& butFor = nullptr);
    struct Question;
    void awaitAnswers(const std::shared_ptr<Question>& question);
    void awaitDepartures(double last, const std::function<void()>& logIn);
    static bool isHis(const Seat& seat);
    void putAway(const SeatPtr& seat);
    bool isFree() const;
    void look();
    void removeOver();
    void noteDeparture(const Seat& seat);
    void followCall() const;
    void endSearch(const Seat::Place& found);
    bool leadTo(const Seat::Place& found);
    void save();

    std::vector<SeatPtr> seats_;
    std::vector<Seat::Place> kept_; // on this device, from before: of nobody who is here
    std::string saved_;
    OwnTimer clock_;
    // For a match under way
    OwnTimer again_;
    bool isAsking_ = false;
    std::vector<std::function<void()>> askers_; // who hear that there is none
    struct Departure {
        Seat::Place place;
        double time; // of the stage
    };
    std::vector<Departure> departures_; // that a game server has told, and the web server may not know yet
};
