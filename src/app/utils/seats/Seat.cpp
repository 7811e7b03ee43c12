#include "app/utils/seats/Seat.h"

#include "app/utils/common/Numbers.h"
#include "engine/scene/Stage.h"

#include <algorithm>

namespace {

constexpr double kAnswer = 0.7; // of a line that lives, while he waits for it

} // namespace

// ---- Where it is

bool Seat::Place::isSame(const Place& other) const
{
    return playerId == other.playerId && gameId == other.gameId && key == other.key;
}

Seat::Place Seat::Place::read(const json& record)
{
    Place place;
    place.playerId = toInteger(record, "player");
    place.gameId = int(toInteger(record, "game"));
    place.key = {int(toInteger(record, "login")), toInteger(record, "number")};
    place.hid = int(toInteger(record, "hid"));
    place.url = toText(record, "url");
    place.port = int(toInteger(record, "port"));
    place.wish = Wish(std::clamp(toInteger(record, "wish"), 0LL, (long long)(GiveUp)));
    return place;
}

json Seat::Place::write() const
{
    return {{"player", playerId}, {"game", gameId}, {"login", key.login}, {"number", key.number},
            {"hid", hid},         {"url", url},     {"port", port},       {"wish", int(wish)}};
}

// ---- The seat

Seat::Seat(std::shared_ptr<BaseUser> room, Place place) : room(std::move(room)), place_(std::move(place))
{
    this->room->onHeard = whileAlive(this, [this](int command) { hear(command); });
}

Seat::~Seat()
{
    room->onHeard = nullptr;
    if (isHidden())
        room->line->close();
}

/// A team's match has a number of its own.
Seat::Place Seat::place() const
{
    Place place = place_;
    place.key = room->getKey();
    return place;
}

void Seat::want(Wish wish)
{
    if (wish <= place_.wish)
        return;
    place_.wish = wish;
    isKept_ = false;
    look();
}

void Seat::hide()
{
    RoomLine& line = *room->line;
    if (line.isHidden)
        return;
    line.isHidden = true;
    room->viewCallbackList.clear();
    line.onConnected(whileAlive(this, [this] {
        room->stopPlaying();
        isOver_ |= !room->logIn(true);
    }));
    line.release();
    if (wish() == Stay && !isKept_)
        return line.pause();
    if (!line.isStanding())
        connect();
    look();
}

void Seat::tryOnce()
{
    constexpr double kPatience = 15;
    tryUntil_ = Stage::get().time() + kPatience;
}

bool Seat::isOwed() const
{
    return isHidden() && isKept_ && room->getProgress() == BaseUser::Progress::Running && room->getKey().number > 0;
}

void Seat::connect()
{
    if (!room->line->reconnect())
        room->line->connect(place_.url, place_.port);
}

void Seat::hear(int command)
{
    if (command != TcpFrame::Heartbeat)
        toldAt_ = Stage::get().time();
    isHeard_ |= command == TcpFrame::Heartbeat && saidOn_ == room->logins();
    askedAt_.reset();
    look();
}

void Seat::look()
{
    using Progress = BaseUser::Progress;
    const Progress progress = room->getProgress();
    const bool isInVain = progress == Progress::Unknown && tryUntil_ && Stage::get().time() > *tryUntil_;
    isOver_ |= isInVain;
    if (isOver())
        return;
    if (wish() == Stay && askedAt_ && Stage::get().time() - *askedAt_ > kAnswer) {
        askedAt_ = Stage::get().time();
        connect();
    }
    if (progress != Progress::Unknown) {
        isMatch_ = progress == Progress::Running;
        tryUntil_.reset();
    }
    if (wish() == Stay || progress == Progress::Unknown || !room->line->isStanding())
        return;
    if (wish() == Leave && isMatch_) {
        place_.wish = Stay;
        isKept_ = true;
    } else if (saidOn_ != room->logins()) {
        sayFarewell();
    } else {
        awaitAnswer();
    }
}

void Seat::ask()
{
    askedAt_ = Stage::get().time();
    if (!room->line->isStanding())
        connect();
    else if (wish() == Stay)
        room->line->send(TcpFrame::Heartbeat, json::object(), RoomLine::Drop, RoomLine::AtOnce);
}

bool Seat::isSettled() const
{
    const bool isAnswered = wish() == Stay ? !askedAt_ : saidOn_ == room->logins() && isHeard_;
    return isOver() || isMatch() || isAnswered;
}

void Seat::sayFarewell()
{
    const std::optional<TcpFrame> word = room->getFarewell();
    if (!word)
        return awaitEnd();
    saidOn_ = room->logins();
    saidAt_ = Stage::get().time();
    isHeard_ = false;
    room->line->send(word->command, word->data, RoomLine::Drop, room->seatHaste());
    room->line->send(TcpFrame::Heartbeat, json::object());
}

/// Some servers have none. But one that has answered what came behind the farewell has heard it, too.
void Seat::awaitAnswer()
{
    constexpr double kPatience = 3;
    if (Stage::get().time() - saidAt_ < (askedAt_ && !isHeard_ ? kAnswer : kPatience))
        return;
    if (isHeard_)
        isOver_ = true;
    else
        connect();
}

/// Some rooms let nobody go before the game is over, and others forget him without a word.
void Seat::awaitEnd()
{
    constexpr double kSilence = 60;
    if (!isHidden() || Stage::get().time() - toldAt_ < kSilence)
        return;
    toldAt_ = Stage::get().time();
    connect();
}
