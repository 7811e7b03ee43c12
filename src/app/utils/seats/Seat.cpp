#include "app/utils/seats/Seat.h"

#include "app/MyApp.h"
#include "app/utils/common/JsonValues.h"
#include "app/utils/models/UserData.h"
#include "engine/scene/Stage.h"

#include <algorithm>

namespace {

/// Seconds after which a server that cannot be reached may have forgotten the player.
constexpr double kLongestAway = 480;

} // namespace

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
    place.isInMatch = toFlag(fieldOf(record, "match"));
    return place;
}

json Seat::Place::write() const
{
    return {{"player", playerId}, {"game", gameId}, {"login", key.login}, {"number", key.number}, {"hid", hid},
            {"url", url},         {"port", port},   {"wish", int(wish)},  {"match", isInMatch}};
}

// ---- The seat

Seat::Seat(std::shared_ptr<BaseUser> room, Place place)
    : room(std::move(room)), place_(std::move(place)), toldAt_(Stage::get().time())
{
    this->room->onHeard = whileAlive(this, [this](int command) { hear(command); });
}

Seat::~Seat()
{
    room->onHeard = nullptr;
    if (isHidden())
        room->line->close();
}

/// Returns the place as it is now. The room's key changes when a team's match begins.
Seat::Place Seat::place() const
{
    Place place = place_;
    place.key = room->getKey();
    place.isInMatch = holdsPlayer() || (place_.isInMatch && wish() != GiveUp);
    return place;
}

void Seat::want(Wish wish)
{
    if (wish <= place_.wish)
        return;
    place_.wish = wish;
    isKept_ = false;
    enter(Unsaid);
    calls_ = {};
    toldAt_ = Stage::get().time();
    if (isHidden() && !room->line->isConnected())
        call();
    update();
}

void Seat::hide()
{
    RoomLine& line = *room->line;
    if (isHidden())
        return;
    line.hide(whileAlive(this, [this] { callLater(); }));
    room->viewCallbackList.clear();
    line.onConnected(whileAlive(this, [this] {
        room->stopPlaying();
        room->logIn(true);
    }));
    line.release();
    if (wish() == Stay && !isKept_) {
        calls_.next.reset();
        return line.pause();
    }
    if (!line.isConnected()) // on a connected line, call() could cut off a login that is under way
        call();
    update();
}

/// Also true if the match has begun while the farewell was on its way, and the seat is over soon after.
bool Seat::isLeaving() const
{
    constexpr double kCrosses = 10;
    return wish() != Stay || (isKept_ && isOver() && Stage::get().time() - farewell_.since < kCrosses);
}

bool Seat::isOwed() const
{
    return isHidden() && isKept_ && room->getProgress() == BaseUser::Progress::Running && room->getKey().number > 0;
}

/// `place_` says that a match runs only if the device has kept the seat since an earlier start.
bool Seat::hasMissedEnd() const
{
    return isOver() && place_.isInMatch && wish() != GiveUp && room->getKey().login == TcpFrame::Login;
}

bool Seat::isWaiting() const
{
    return wish() == Stay && room->getProgress() == BaseUser::Progress::Waiting;
}

bool Seat::isBusy() const
{
    return !isOver() && wish() != Stay && farewell_.word != Echoed && !isAway() && room->getFarewell();
}

void Seat::hear(int command)
{
    if (command != TcpFrame::Heartbeat)
        toldAt_ = Stage::get().time();
    update();
}

void Seat::update()
{
    using Progress = BaseUser::Progress;
    if (isOver())
        return;
    if (std::exchange(login_, room->logins()) != room->logins())
        enter(Unsaid);
    const Progress progress = room->getProgress();
    if (progress != Progress::Unknown)
        isMatch_ = progress == Progress::Running;
    callWhenDue();
    if (wish() == Stay || progress == Progress::Unknown || !room->line->isOpen())
        return;
    if (wish() == Leave && isMatch_) {
        place_.wish = Stay;
        isKept_ = true;
    } else {
        speak();
    }
}

// ---- The farewell

void Seat::enter(Word word)
{
    if (word == Unsaid)
        farewell_ = {};
    farewell_.word = word;
    farewell_.since = Stage::get().time();
}

void Seat::speak()
{
    constexpr double kPatience = 3;
    constexpr int kMostWords = 2;
    if (farewell_.word == Said && room->line->isAnswered(farewell_.echo))
        return enter(Echoed);
    const bool isDue = Stage::get().time() - farewell_.since >= kPatience;
    // Just after taking the stakes, a server may ignore the farewell, since it mistakes this for a late wish to end the
    // search for players. So an unanswered GiveUp is sent a second time.
    const bool isMeantAgain = wish() == GiveUp && farewell_.times < kMostWords;
    if (farewell_.word == Unsaid || (farewell_.word == Echoed && isDue && isMeantAgain))
        sayFarewell();
    else if (isDue && farewell_.word == Said)
        callLater();
    else if (isDue) // the server has read the farewell: some then let the player go without an answer
        enter(Out);
}

void Seat::sayFarewell()
{
    const std::optional<TcpFrame> word = room->getFarewell();
    if (!word)
        return awaitEnd();
    enter(Said);
    ++farewell_.times;
    calls_.hasSpoken = true;
    room->line->send(word->command, word->data, RoomLine::Drop, room->seatHaste());
    farewell_.echo = room->line->beat();
}

/// Connects a hidden seat again after a long silence, where the player cannot leave before the game is over: the server
/// may have forgotten them without a message.
void Seat::awaitEnd()
{
    constexpr double kSilence = 60;
    if (!isHidden() || Stage::get().time() - toldAt_ < kSilence)
        return;
    toldAt_ = Stage::get().time();
    call();
}

// ---- Before the player sits down elsewhere

void Seat::ask()
{
    if (room->line->isOpen())
        question_ = room->line->beat(RoomLine::AtOnce);
    else if (!room->line->isConnected())
        call();
}

/// Does nothing if the server has read a farewell without answering: a new login would only seat the player again.
void Seat::askOverNewLine()
{
    if (!isSettled() && farewell_.word != Echoed && room->line->isOpen())
        call();
}

/// While the player wants to leave, an answered heartbeat settles nothing: the server may have ignored the farewell
/// because a match was just beginning, of which the client does not know yet.
bool Seat::isSettled() const
{
    const bool isAnswered =
        room->line->isOpen() && room->getProgress() != BaseUser::Progress::Unknown && room->line->isAnswered(question_);
    return isOver() || isMatch_ || (wish() == Stay && isAnswered);
}

// ---- Connecting to the server

void Seat::call()
{
    calls_.next.reset();
    if (!room->line->reconnect())
        room->line->connect(place_.url, place_.port);
}

/// Connects at once while a view shows the seat. A hidden seat also tries at once, then every 2 s if the player is to
/// get back to a running match, and otherwise after pauses that double.
void Seat::callLater()
{
    constexpr double kPause = 2, kLongestPause = 256;
    if (!isHidden())
        return call();
    room->line->pause();
    if (calls_.count++)
        calls_.pause = holdsPlayer() ? kPause : std::clamp(2 * calls_.pause, kPause, kLongestPause);
    calls_.next = Stage::get().time() + calls_.pause;
}

/// Connects when it is time. The web server is asked first if no message has come for kLongestAway, or if several
/// connections were lost or failed after a farewell: the player may be out by then, and a login could seat them again.
void Seat::callWhenDue()
{
    if (!calls_.next || Stage::get().time() < *calls_.next || !webLogin_.expired())
        return;
    if (wish() == Stay && app && app->userData && app->userData->hasEnded)
        return; // the game server would refuse the old session, and the match would count as lost
    calls_.next.reset();
    if (!isHidden() && room->line->isConnected())
        return; // the scene has connected meanwhile
    calls_.isInDoubt = (calls_.hasSpoken && isAway()) || isForgotten();
    if (!calls_.isInDoubt)
        call();
}

bool Seat::isForgotten() const
{
    return Stage::get().time() - toldAt_ >= kLongestAway;
}

void Seat::endDoubt(bool isNamed)
{
    calls_.isInDoubt = false;
    if (isNamed)
        call();
    else if (isForgotten())
        enter(Out);
    else
        callLater();
}

void Seat::callWithNewNetwork()
{
    RoomLine& line = *room->line;
    if (line.isConnected())
        return line.check(whileAlive(this, [this] { callLater(); }));
    if (!calls_.next)
        return;
    const double now = Stage::get().time();
    if (!calls_.hasSpoken) {
        calls_ = {};
        toldAt_ = now;
    }
    calls_.next = now;
    update();
}

/// Does nothing for a hidden seat, whose line is closed already or carries a farewell, unless the player is to be led
/// back there.
void Seat::hangUpDuring(const std::weak_ptr<void>& login)
{
    if (isOver() || (isHidden() && !isKept_))
        return;
    room->line->pause();
    webLogin_ = login;
    toldAt_ = Stage::get().time();
    calls_.next = toldAt_;
}
