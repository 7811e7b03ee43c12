#include "app/utils/seats/Seats.h"

#include "app/Call.h"
#include "app/Game.h"
#include "app/MyApp.h"
#include "app/utils/common/JsonValues.h"
#include "app/utils/config/ClientTexts.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/HttpRpcCode.h"
#include "app/utils/network/RoomReply.h"
#include "app/utils/views/common/AlertView.h"
#include "app/utils/views/common/Loading.h"
#include "app/utils/views/lobby/HallScene.h"
#include "app/utils/views/match/MatchScene.h"
#include "engine/base/Errors.h"
#include "engine/io/Json.h"
#include "engine/io/Preferences.h"
#include "engine/scene/Stage.h"

#include <algorithm>

namespace {

constexpr const char* kSeats = "seats";
constexpr float kUpdate = 0.25f;
constexpr float kNews = 5; // seconds until the web server knows for certain what a game server has done

Seat::Place placeIn(const BaseUser& room)
{
    return {room.playerId, room.gameId, room.getKey(), room.hid};
}

} // namespace

Seats::Seats() : clock_(Stage::get().scheduler().schedule([this] { update(); }, kUpdate))
{
    for (const json& place : toList(decodedJson(Preferences::text(kSeats))))
        kept_.push_back(Seat::Place::read(place));
}

Seats::~Seats() = default;

Seat::Place Seats::placeOf(const json& reply, long long playerId)
{
    constexpr int kUnknownHall = 20;
    const json &server = fieldOf(reply, "gameServer"), &room = fieldOf(reply, "room");
    const long long gameId = toInteger(hasField(room, "game_id") ? room : server, "game_id");
    Seat::Place place{playerId, gameId ? int(gameId) : Game::current().id};
    place.key.number = toInteger(room, "room_id");
    place.hid = hasField(room, "hid") ? int(toInteger(room, "hid")) : kUnknownHall;
    place.url = toText(server, "url");
    place.port = int(toInteger(server, "port"));
    return place;
}

// ---- What the player wants

void Seats::take(const std::shared_ptr<BaseUser>& room, const GameEntryArgs& address)
{
    if (find(*room))
        return;
    Seat::Place place = placeIn(*room);
    place.hid = address.hid;
    place.url = address.url;
    place.port = address.port;
    drop(place);
    goElsewhere();
    lostUntil_ = 0;
    seats_.push_back(std::make_shared<Seat>(room, place));
    save();
}

void Seats::leave(BaseUser& room, Seat::Wish wish)
{
    seatOf(room)->want(wish);
    save();
}

bool Seats::hide(BaseUser& room)
{
    const SeatPtr seat = find(room);
    return seat && hide(seat);
}

bool Seats::hide(const SeatPtr& seat)
{
    const bool isOver = seat->isOver();
    if (isOver) {
        noteDeparture(*seat);
        seat->room->line->close();
        seats_.erase(std::find(seats_.begin(), seats_.end(), seat));
    } else {
        seat->hide();
    }
    return !isOver;
}

void Seats::leave(const Seat::Place& place)
{
    if (!isLeaving(place))
        add(place, Seat::Leave);
}

void Seats::goElsewhere()
{
    for (const SeatPtr& seat : std::vector(seats_))
        goElsewhere(seat);
}

/// Keeps a team's or tournament's seat whose line is closed when the player may sit there with another device. Since
/// the login to it names no session, a farewell would throw out that device, too.
void Seats::goElsewhere(const SeatPtr& seat)
{
    const bool mayBeTakenOver = app->userData && app->userData->mayBeElsewhere && !seat->room->line->isOpen() &&
                                seat->place().key.login != TcpFrame::Login;
    if (seat->wish() == Seat::Stay && !seat->isOwed() && !mayBeTakenOver)
        seat->want(Seat::Leave);
    hide(seat);
}

// ---- The state of the seats

bool Seats::isOwn(const Seat& seat)
{
    return app->userData && app->userData->playerId == seat.room->playerId;
}

Seats::SeatPtr Seats::find(const BaseUser& room) const
{
    const auto found =
        std::find_if(seats_.begin(), seats_.end(), [&](const SeatPtr& seat) { return seat->room.get() == &room; });
    return found == seats_.end() ? nullptr : *found;
}

Seats::SeatPtr Seats::seatOf(BaseUser& room)
{
    if (SeatPtr seat = find(room))
        return seat;
    return seats_.emplace_back(std::make_shared<Seat>(room.shared_from_this(), placeIn(room)));
}

Seats::SeatPtr Seats::shown() const
{
    const auto found = std::find_if(seats_.begin(), seats_.end(),
                                    [](const SeatPtr& seat) { return !seat->isHidden() && !seat->isOver(); });
    return found == seats_.end() ? nullptr : *found;
}

bool Seats::isLeaving(const BaseUser& room) const
{
    const SeatPtr seat = find(room);
    return seat && seat->isLeaving();
}

bool Seats::isLeaving(const Seat::Place& place) const
{
    const auto isLeft = [&](const Seat::Place& other) { return other.isSame(place) && other.wish != Seat::Stay; };
    const auto isOnWayOut = [&](const SeatPtr& seat) { return !seat->isOver() && isLeft(seat->place()); };
    return std::any_of(seats_.begin(), seats_.end(), isOnWayOut) || std::any_of(kept_.begin(), kept_.end(), isLeft);
}

bool Seats::hasGivenUp(const Seat::Place& place) const
{
    return std::any_of(seats_.begin(), seats_.end(), [&](const SeatPtr& seat) {
        return !seat->isOver() && seat->wish() == Seat::GiveUp && seat->place().isSame(place);
    });
}

bool Seats::isBusy() const
{
    return std::any_of(seats_.begin(), seats_.end(), [](const SeatPtr& seat) { return seat->isBusy(); });
}

bool Seats::isMatchOpening() const
{
    const SeatPtr seat = shown();
    return seat && seat->holdsPlayer() && !dynamic_cast<const MatchScene*>(AppBase::getRunningScene());
}

// ---- Before the player goes elsewhere

struct Seats::Question {
    std::vector<SeatPtr> open;
    double askedAt;
    std::function<void()> goOn;
    bool isRepeated = false;

    double lastAnswerTime() const
    {
        double longest = 0;
        for (const SeatPtr& seat : open)
            longest = std::max(longest, seat->room->line->lastAnswerTime());
        return longest;
    }
};

void Seats::settle(const std::function<void()>& goOn)
{
    constexpr double kPatience = 10;
    if (!mayHaveLostSeat())
        return askSeats(goOn);
    // The earlier join may have worked. If its match runs, this one would cost the stake.
    awaitedUntil_ = Stage::get().time() + kPatience;
    findMatch();
    awaitSearch(goOn);
}

void Seats::awaitSearch(const std::function<void()>& goOn)
{
    constexpr float kStep = 0.1f;
    if (isAsking_ && mayHaveLostSeat() && Stage::get().time() < awaitedUntil_) {
        Stage::get().scheduler().once(whileAlive(this, [=] { awaitSearch(goOn); }), kStep);
        return;
    }
    awaitedUntil_ = 0;
    if (mayHaveLostSeat())
        askSeats(goOn);
    else
        goOn(); // the search has led the player to their seat
}

void Seats::askSeats(const std::function<void()>& goOn)
{
    const auto question = std::make_shared<Question>(Question{{}, Stage::get().time(), goOn});
    for (const SeatPtr& seat : seats_)
        if (isOwn(*seat) && seat->mayHaveBegun())
            question->open.push_back(seat);
    for (const SeatPtr& seat : question->open)
        seat->ask();
    awaitAnswers(question);
}

/// Calls `goOn` once the servers of all seats in `question` have said whether a match has begun there. If that takes
/// long, asks once more over new connections, and in the end goes on without the answers.
void Seats::awaitAnswers(const std::shared_ptr<Question>& question)
{
    constexpr float kStep = 0.1f;
    constexpr double kLeastPatience = 0.7, kPatience = 2, kLongestPatience = 6;
    const double usual = question->lastAnswerTime();
    for (const SeatPtr& seat : question->open)
        seat->update();
    const double waited = Stage::get().time() - question->askedAt;
    const auto isSettled = [](const SeatPtr& seat) { return seat->isSettled(); };
    if (waited >= std::clamp(4 * usual, kPatience, kLongestPatience) ||
        std::all_of(question->open.begin(), question->open.end(), isSettled))
        return question->goOn();
    if (waited >= std::max(1.5 * usual, kLeastPatience) && !std::exchange(question->isRepeated, true))
        for (const SeatPtr& seat : question->open)
            seat->askOverNewLine();
    Stage::get().scheduler().once(whileAlive(this, [=] { awaitAnswers(question); }), kStep);
}

bool Seats::isOnWayOut() const
{
    return std::any_of(seats_.begin(), seats_.end(),
                       [](const SeatPtr& seat) { return isOwn(*seat) && seat->isOnWayOut(); });
}

void Seats::leaveFirst(const std::function<void()>& logIn)
{
    constexpr double kLongest = 5;
    goElsewhere();
    awaitDepartures(Stage::get().time() + kLongest, [logIn, wait = std::make_shared<Wait>()] {
        wait->end();
        logIn();
    });
}

void Seats::awaitDepartures(double last, const std::function<void()>& logIn)
{
    constexpr float kStep = 0.1f;
    if (Stage::get().time() >= last || !isOnWayOut())
        return logIn();
    Stage::get().scheduler().once(whileAlive(this, [=] { awaitDepartures(last, logIn); }), kStep);
}

bool Seats::holdBack(const std::function<void()>& goOn)
{
    if (const SeatPtr seen = shown(); seen && seen->holdsPlayer())
        return true; // the player has reached the match meanwhile, or is about to
    const auto found = std::find_if(seats_.begin(), seats_.end(),
                                    [](const SeatPtr& seat) { return isOwn(*seat) && seat->holdsPlayer(); });
    if (found == seats_.end())
        return false;
    const SeatPtr seat = *found;
    if (seat->isOwed()) {
        comeBack(seat->place());
        return true;
    }
    const auto giveUp = [seat, goOn] {
        seat->want(Seat::GiveUp);
        notify(goOn);
    };
    const Game& game = *Game::find(seat->place().gameId);
    AlertView::show({"", game.questionToAbandon(seat->room->isMatch), giveUp}, AlertView::Question);
    return true;
}

// ---- After a login or an interruption

void Seats::resume(const Seat::Place& named)
{
    isAsking_ = false; // a search from before the login no longer counts
    askers_.clear();
    for (const SeatPtr& seat : std::vector(seats_))
        if (!isOwn(*seat)) {
            seat->wish() == Seat::Stay ? putAway(seat) : seat->hide();
        } else if (!seat->place().isSame(named)) {
            goElsewhere(seat);
        }
    const auto others = std::stable_partition(
        kept_.begin(), kept_.end(), [](const Seat::Place& place) { return place.playerId != app->userData->playerId; });
    const std::vector<Seat::Place> own(others, kept_.end());
    kept_.erase(others, kept_.end());
    for (const Seat::Place& place : own)
        if (!place.isSame(named) && !isLeaving(place))
            add(place, std::max(place.wish, Seat::Leave));
    save();
}

void Seats::putAway(const SeatPtr& seat)
{
    kept_.push_back(seat->place());
    seat->room->line->close();
    seats_.erase(std::find(seats_.begin(), seats_.end(), seat));
}

/// Adds a seat that no view shows, and makes its room.
Seats::SeatPtr Seats::add(const Seat::Place& place, Seat::Wish wish)
{
    const Game* game = Game::find(place.gameId);
    if (!game || !game->room || place.url.empty())
        return nullptr;
    const UserData& account = *app->userData;
    const std::shared_ptr<BaseUser> room = game->room(account.playerId, account.aid, account.sessionId);
    room->gameId = game->id;
    room->hid = place.hid;
    room->setRoomType(place.hid);
    room->setKey(place.key);
    Seat::Place fresh = place;
    fresh.wish = Seat::Stay;
    const SeatPtr seat = seats_.emplace_back(std::make_shared<Seat>(room, fresh));
    seat->want(wish);
    seat->hide();
    return seat;
}

/// Forgets all seats at this place but `butFor`, without a farewell.
void Seats::drop(const Seat::Place& place, const SeatPtr& butFor)
{
    const auto isSame = [&](const Seat::Place& other) { return other.isSame(place); };
    for (const SeatPtr& seat : std::vector(seats_))
        if (seat != butFor && isSame(seat->place())) {
            seat->room->line->close();
            seats_.erase(std::find(seats_.begin(), seats_.end(), seat));
        }
    kept_.erase(std::remove_if(kept_.begin(), kept_.end(), isSame), kept_.end());
}

void Seats::pause(bool keepsLine)
{
    if (const SeatPtr seat = shown(); seat && !keepsLine)
        seat->room->line->pause();
}

void Seats::hangUpDuring(const std::weak_ptr<void>& login)
{
    for (const SeatPtr& seat : seats_)
        seat->hangUpDuring(login);
}

void Seats::goOn(bool keepsLine)
{
    for (const SeatPtr& seat : std::vector(seats_)) {
        RoomLine& line = *seat->room->line;
        if (seat->isHidden())
            seat->callWithNewNetwork();
        else if (keepsLine)
            line.check(whileAlive(seat.get(), [&line] { line.reconnect(); }));
        else
            line.reconnect();
    }
    if (!shown())
        findMatch();
}

void Seats::findMatch(std::function<void()> none)
{
    constexpr float kPause = 3;
    if (none)
        askers_.push_back(std::move(none));
    isAsking_ = true;
    askedAt_ = Stage::get().time();
    again_.stop(); // otherwise the next search would begin before the answer to this one
    const int search = ++searches_;
    const auto found = [this, search](const json& reply) {
        const Seat::Place place = placeOf(reply, app->userData->playerId);
        if (search == searches_)
            endSearch(place);
        else if (awaitedUntil_ > 0) // on a slow line, a tap waits for whichever search leads the player to their seat
            leadTo(asSeated(place));
    };
    const auto otherwise = [this, search](long long code) {
        if (search != searches_)
            return; // the match may have begun since that search was sent
        if (code)
            return endSearch({});
        awaitedUntil_ = 0; // without a network, the player reads so at once
        again_ = Stage::get().scheduler().once([this] { findMatch(); }, kPause);
    };
    HttpRpcCode::rpcFindMatch(whileAlive(this, found), whileAlive(this, otherwise));
}

void Seats::findLostSeat()
{
    constexpr double kLongest = 600; // by then, a table has its players or is gone
    isCancelled_ = false;
    lostUntil_ = Stage::get().time() + kLongest;
    findMatch();
}

void Seats::cancelJoin()
{
    findLostSeat();
    isCancelled_ = true;
}

void Seats::giveBack(const json& reply)
{
    Seat::Place place = placeOf(reply, app->userData->playerId);
    if (const long long team = toInteger(reply, "teamId"))
        place.key = {kTeamLogin, team};
    giveBack(place);
}

/// Waits for the answer to the player's next join first, since this may name the same seat.
void Seats::giveBack(const Seat::Place& place)
{
    if (isEntering())
        Stage::get().scheduler().once(whileAlive(this, [=] { giveBack(place); }), kUpdate);
    else
        leadTo(asSeated(place));
}

bool Seats::mayHaveLostSeat() const
{
    return Stage::get().time() < lostUntil_;
}

/// Gives a place from the web server the key that its seat has here, since that server names a waiting team as a room.
Seat::Place Seats::asSeated(Seat::Place named) const
{
    const auto compare = [&](const Seat::Place& place) {
        if (place.playerId == named.playerId && place.gameId == named.gameId && place.key.number == named.key.number)
            named.key = place.key;
    };
    for (const Departure& departure : departures_)
        compare(departure.place);
    for (const SeatPtr& seat : seats_)
        if (!seat->isOver() || seat->isLeaving()) // otherwise the team's match has begun
            compare(seat->place());
    return named;
}

/// Ends the search for the player's running match with the place that the web server has named, if any.
void Seats::endSearch(const Seat::Place& named)
{
    isAsking_ = false;
    // The answer tells what the web server knew when it was asked, which may be long ago.
    const auto isOld = [this](const Departure& departure) { return askedAt_ - departure.time >= kNews; };
    departures_.erase(std::remove_if(departures_.begin(), departures_.end(), isOld), departures_.end());
    const Seat::Place found = asSeated(named);
    for (const SeatPtr& seat : std::vector(seats_))
        if (seat->isInDoubt())
            seat->endDoubt(seat->place().isSame(found));
    const auto askers = std::exchange(askers_, {});
    if (!leadTo(found))
        for (const auto& none : askers)
            notify(none);
}

/// Leads the player to a running match, unless they have just left it, do not want it, or cannot go there now: see
/// isFree(). Returns false also if `found` is no place that this client knows.
bool Seats::leadTo(const Seat::Place& found)
{
    const Game* game = Game::find(found.gameId);
    if (!game || !game->room || found.key.number <= 0)
        return false;
    const auto isThat = [&](const Departure& departure) { return departure.place.isSame(found); };
    if (std::any_of(departures_.begin(), departures_.end(), isThat)) {
        again_ = Stage::get().scheduler().once([this] { findMatch(); }, kNews);
        return false;
    }
    const bool isKnown =
        std::any_of(seats_.begin(), seats_.end(), [&](const SeatPtr& seat) { return seat->place().isSame(found); });
    if (isKnown || isEntering()) // nothing to open: the player has this seat, or is just entering a room
        return !isLeaving(found);
    if (!isFree() || hasCancelledJoin()) {
        leave(found); // gives up no running match: update() leads the player there later
        return false;
    }
    comeBack(found);
    return true;
}

// ---- Leading the player back

/// Whether the player can be led into a match: from a hall, or from a match whose server has let them go.
bool Seats::isFree() const
{
    const ViewBase* scene = AppBase::getRunningScene();
    const auto* match = dynamic_cast<const MatchScene*>(scene);
    const bool isLost = match && !match->room().isOver() && match->room().getProgress() == BaseUser::Progress::Gone;
    return scene && scene->onStage() && (isLost || dynamic_cast<const HallScene*>(scene)) && !shown() && !isEntering();
}

/// Whether the server is asked to let the player into a room, by a request that does not wait for a search first.
bool Seats::isEntering() const
{
    return HttpRequest::isJoining() && awaitedUntil_ == 0;
}

void Seats::update()
{
    constexpr double kPause = 10;
    for (const SeatPtr& seat : std::vector(seats_))
        seat->update();
    // Drops the second seat that findMatch() adds if the web server names a team's match before the room knows of it.
    if (const SeatPtr seat = shown())
        drop(seat->place(), seat);
    for (const SeatPtr& seat : std::vector(seats_))
        if (!isOwn(*seat) && !seat->isOver() && (seat->wish() == Seat::Stay || seat->isInDoubt()))
            putAway(seat);
    removeOver();
    const bool isInDoubt =
        std::any_of(seats_.begin(), seats_.end(), [](const SeatPtr& seat) { return seat->isInDoubt(); });
    const bool isDue = mayHaveLostSeat() && Stage::get().time() >= askedAt_ + kPause;
    if ((isInDoubt || isDue) && !isAsking_)
        findMatch();
    const auto owed = std::find_if(seats_.begin(), seats_.end(), [](const SeatPtr& seat) { return seat->isOwed(); });
    if (owed != seats_.end() && isFree())
        comeBack((*owed)->place());
    followCall();
    save();
}

/// Removes the seats that are over, except one that a view still shows: the view asks it what has happened.
void Seats::removeOver()
{
    const auto isOver = [](const SeatPtr& seat) { return seat->isOver() && seat->isHidden(); };
    const auto last = std::stable_partition(seats_.begin(), seats_.end(), std::not_fn(isOver));
    const std::vector<SeatPtr> over(last, seats_.end());
    seats_.erase(last, seats_.end());
    for (const SeatPtr& seat : over)
        noteDeparture(*seat);
    const auto isAnyOwn = [&](const std::function<bool(const Seat& seat)>& isSo) {
        return std::any_of(over.begin(), over.end(), [&](const SeatPtr& seat) { return isOwn(*seat) && isSo(*seat); });
    };
    if (isAnyOwn([](const Seat& seat) { return seat.place().key.login != TcpFrame::Login; }))
        findMatch(); // the team or tournament may have gone on to a match
    if (isAnyOwn([](const Seat& seat) { return seat.wish() == Seat::GiveUp; }))
        HttpRpcCode::updatePlayerInfo();
    if (isAnyOwn([](const Seat& seat) { return seat.hasMissedEnd(); }) &&
        dynamic_cast<const HallScene*>(AppBase::getRunningScene()))
        AlertView::tell("", clientTexts.get("MATCH_END_MISSED"));
}

void Seats::noteDeparture(const Seat& seat)
{
    // A team also refuses a player when its match has begun, which has the team's number.
    const bool mayPlay = seat.place().key.login != TcpFrame::Login && !seat.hasSaidFarewell();
    if (seat.wish() != Seat::Stay && seat.room->getProgress() == BaseUser::Progress::Gone && !mayPlay)
        departures_.push_back({seat.place(), Stage::get().time()});
}

void Seats::followCall() const
{
    const Call& call = Call::current;
    const SeatPtr seat = shown();
    if (!call.isPostponed || !call.involvesFriends() || !seat || !seat->isWaiting())
        return;
    if (auto* match = dynamic_cast<MatchScene*>(AppBase::getRunningScene()))
        match->leaveForCall();
    else
        Call::followPostponed();
}

void Seats::comeBack(const Seat::Place& place)
{
    GameEntryArgs args;
    args.isLogin = true; // as after a login, the player is led back to this very match
    args.isTournament = place.key.login != TcpFrame::Login;
    const json reply{{"gameServer", {{"url", place.url}, {"port", place.port}, {"game_id", place.gameId}}},
                     {"room", {{"room_id", place.key.number}, {"game_id", place.gameId}, {"hid", place.hid}}}};
    enterNamedRoom(reply, Game::find(place.gameId)->kind(), args, [] { app->gameUser->setReconnection(true); });
}

// ---- What the device keeps

void Seats::save()
{
    json places = json::array();
    for (const Seat::Place& place : kept_)
        places.push_back(place.write());
    for (const SeatPtr& seat : seats_)
        if (const Seat::Place place = seat->place(); !seat->isOver() && place.key.number > 0 && !place.url.empty())
            places.push_back(place.write());
    const std::string text = Json::encode(places);
    if (std::exchange(saved_, text) != text)
        Preferences::setText(kSeats, text);
}
