#include "app/product/yahtzee/model/BattleSearch.h"

#include "app/Call.h"
#include "app/Game.h"
#include "app/MyApp.h"
#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"
#include "app/product/yahtzee/model/Account.h"
#include "app/product/yahtzee/model/GameUser.h"
#include "app/product/yahtzee/model/Questions.h"
#include "app/product/yahtzee/model/Requests.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/HttpRpcCode.h"
#include "app/utils/network/NetworkNews.h"
#include "app/utils/network/RoomReply.h"
#include "app/utils/seats/Seats.h"
#include "app/utils/views/match/RoomEntry.h"
#include "engine/base/Errors.h"
#include "engine/scene/Stage.h"

namespace yahtzee {

namespace {

constexpr int kSuccess = 200;
constexpr int kJoins = 6;
constexpr float kPause = 1;

} // namespace

std::shared_ptr<BattleSearch> BattleSearch::current()
{
    const std::shared_ptr<BattleSearch> search = current_.lock();
    return search && search->isRunning_ ? search : nullptr;
}

std::shared_ptr<BattleSearch> BattleSearch::start()
{
    const auto search = std::make_shared<BattleSearch>();
    search->room_ = app->gameUser;
    search->run();
    current_ = search;
    return search;
}

void BattleSearch::run()
{
    constexpr float kLook = 0.5f;
    isRunning_ = true;
    watch_ = Stage::get().scheduler().schedule([self = shared_from_this()] { self->lookAfterLine(); }, kLook);
}

bool BattleSearch::stop()
{
    watch_.stop();
    pause_.stop();
    return std::exchange(isRunning_, false);
}

/// Checks the line while the player waits. The server sends nothing until the match begins, so a dead line would be
/// noticed too late. Ends the search if the player has gone elsewhere.
void BattleSearch::lookAfterLine()
{
    constexpr int kLooksBetweenQuestions = 20;
    const auto room = seat_.lock();
    if (!room)
        return;
    RoomLine& line = *room->line;
    if (line.isHidden())
        end();
    else if (++looks_ % kLooksBetweenQuestions == 0)
        line.check([&line] { line.reconnect(); });
}

void BattleSearch::begin(long long ante)
{
    if (current() || app->seats->holdBack([ante] { begin(ante); }))
        return;
    if (const auto last = current_.lock(); last && last->isAsking_ && last->ante_ == ante) {
        last->run();
        last->room_ = app->gameUser;
    } else {
        const std::shared_ptr<BattleSearch> search = start();
        search->ante_ = ante;
        search->isInHall_ = true;
        app->seats->settle([search] { search->setOut(); });
    }
    GameEvent::dispatchEvent(CHANGED);
}

// ---- Looking for a room

/// Asks for a room. Ends the search instead if a match of the player runs already, or if they have gone elsewhere.
void BattleSearch::setOut()
{
    if (!isRunning_)
        return;
    if (isElsewhere() || HttpRequest::isJoining() || app->seats->holdBack([ante = ante_] { begin(ante); }))
        end();
    else
        join();
}

void BattleSearch::join()
{
    ++joins_;
    isAsking_ = true;
    Http::post(
        ACT_GET_PLAYER_BASE_CODE, {{"playerId", app->userData->playerId}, {"hid", RankedHall}, {"ante", ante_}},
        [self = shared_from_this()](const json& reply) {
            self->isAsking_ = false;
            self->take(fieldOf(reply, "responseData"));
        },
        [](bool unreachable) {
            if (unreachable)
                notify(NetworkNews::unreachable);
        },
        false,
        [self = shared_from_this()](long long code) {
            if (!std::exchange(self->isAsking_, false))
                return;
            self->giveUp();
            if (code == 0)
                app->seats->findLostSeat(); // the server may have given the player a seat, and only its answer was lost
        });
}

void BattleSearch::take(const json& reply)
{
    if (isElsewhere())
        end();
    const bool isSeated = toInteger(reply, "code") == kSuccess && hasRecord(reply, "gameServer");
    if (isRunning_ && isSeated)
        gotoGameScene(reply);
    else if (isRunning_)
        tryAgain(toText(reply, "msg"));
    else if (isSeated && !current())
        app->seats->leave(Seats::placeOf(reply, app->userData->playerId)); // gives the seat back: the search has ended
}

void BattleSearch::tryAgain(const std::string& reason)
{
    if (const auto room = seat_.lock(); room && app->seats->isLeaving(*room))
        return giveUp();
    if (joins_ >= kJoins) {
        end();
        notify(NetworkNews::message, reason.empty() ? YahtzeeConfigHelp::getTip("YA_MATCHING_ERROR") : reason);
        return;
    }
    pause_ = Stage::get().scheduler().once([self = shared_from_this()] { self->setOut(); }, kPause);
}

bool BattleSearch::isElsewhere() const
{
    return room_.lock() != app->gameUser || session_ != Http::session();
}

void BattleSearch::end()
{
    if (!stop())
        return;
    if (const auto room = seat_.lock()) {
        app->seats->leave(*room);
        app->seats->hide(*room);
    }
    GameEvent::dispatchEvent(CHANGED);
}

// ---- In the room

void BattleSearch::attend(RoomEntry& entry, bool isLogin)
{
    std::shared_ptr<BattleSearch> search = current();
    if (isLogin && search)
        search->end();
    if (isLogin || !search) {
        search = start();
        search->ante_ = app->gameUser->room_ante;
    }
    search->room_ = search->seat_ = app->gameUser;
    entry.isReady = [search] { return search->hasOpponent(); };
    entry.onWaiting = [search] { search->await(); };
    entry.isWaitShown = search->isInHall_;
    // Where the player is led back to a table that is gone, its stake may not be known: then they read of the refusal.
    entry.tryAgain = [search](int) {
        const bool knowsStake = search->ante_;
        knowsStake ? search->tryAgain() : search->end();
        return knowsStake;
    };
    entry.tries = kJoins;
    entry.heard = {SearchEnded::command};
    app->gameUser->registerViewCallback(SearchEnded::command, [search](const json& data) {
        if (SearchEnded::read(data).isCancelled)
            search->giveUp();
    });
}

bool BattleSearch::hasOpponent()
{
    const auto room = std::dynamic_pointer_cast<GameUser>(room_.lock());
    if (!room || !room->getMyInfo() || !room->getOpponent())
        return false;
    stop();
    return true;
}

void BattleSearch::await()
{
    RoomEntry::hideWaiting();
    if (std::exchange(isInHall_, true))
        return;
    if (Call::current.leadsAwayFrom(Game::current()))
        end();
    app->userData->of<Account>().lastHall = RankedHall;
    app->enterHall();
}

void BattleSearch::cancel()
{
    constexpr float kPatience = 3;
    const auto room = seat_.lock();
    if (!room || !room->line->isOpen())
        return giveUp();
    app->seats->leave(*room);
    pause_ = Stage::get().scheduler().once(
        [self = shared_from_this(), room] {
            if (app->seats->isLeaving(*room))
                self->giveUp();
        },
        kPatience);
}

void BattleSearch::giveUp()
{
    end();
    Requests::cancelMatching();
}

} // namespace yahtzee
