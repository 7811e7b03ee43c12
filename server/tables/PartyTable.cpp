#include "server/tables/PartyTable.h"

#include "engine/base/Random.h"

#include <algorithm>
#include <cmath>

namespace server {

namespace {

constexpr size_t kFewest = 4;
constexpr double kAway = 10;    // so many seconds before a game, the table notes who is disconnected
constexpr double kReading = 15; // least seconds from one game's end to the next one's beginning

} // namespace

// ---- Who comes and goes

void PartyTable::onArrive(Player& player)
{
    if (!player.seat)
        idle_.erase(player.id());
    for (const Player& other : players())
        if (&other != &player)
            tellRoom(other, player.id());
    if (playing_)
        return tellReplay(player);
    tellRoom(player, player.id());
    if (!prepare() && countedFor_)
        tellWait(player, secondsLeft());
}

void PartyTable::tellReplay(const Player& to)
{
    send(to, party::Replay{0});
    tellRoom(to, to.id());
    tellStanding(to);
    send(to, party::Replay{1});
}

void PartyTable::onLeave(Player& player)
{
    sendAll(party::PersonLeft{player.id(), int(poor_.erase(player.id()))});
    after(0, [this, id = player.id(), wasPlaying = playing_ && player.seat] {
        if (!playing_)
            prepare();
        else if (wasPlaying)
            onGone(id);
    });
}

void PartyTable::onCommand(Player& player, int command, const nlohmann::json& data)
{
    idle_.erase(player.id());
    if (command == party::AskLeave::command)
        return leave(player);
    if (command == party::AskGift::command)
        return passOnGift<party::AskGift, party::Gift>(player, data);
    onGameCommand(player, command, data);
}

void PartyTable::tellRoom(long long newcomer)
{
    for (const Player& player : players())
        tellRoom(player, newcomer);
}

party::RoomHead PartyTable::head(long long newcomer) const
{
    party::RoomHead head;
    head.entry_id = head.room_id = roomId;
    head.hid = terms.hid;
    head.ante = terms.ante;
    head.room_state = playing_;
    head.newPlayerId = newcomer;
    return head;
}

std::vector<party::PersonRow> PartyTable::onlookerRows() const
{
    std::vector<party::PersonRow> rows;
    for (const Player& player : players())
        if (!player.seat)
            rows.push_back(rowOf<party::PersonRow>(player));
    return rows;
}

// ---- On the way into the next game

void PartyTable::awaitGuests()
{
    if (!wanted_)
        wanted_ = size_t(Random::whole(int(kFewest), seats()));
    if ((countReady() >= wanted_ && !countExpected()) || std::exchange(awaiting_, true))
        return;
    after(Random::real(1, 3), [this] {
        awaiting_ = false;
        if (playing_)
            return;
        const size_t most = std::min(wanted_, size_t(mostWithGuests()));
        if (const Player* guest = countReady() < most ? addRobot() : nullptr)
            tellRoom(guest->id());
        prepare();
    });
}

void PartyTable::expect(const Account& person)
{
    Table::expect(person);
    if (!playing_)
        prepare();
}

/// How many players may be here while some of them are made up. While a person is on the way, this is one too few for a
/// game, so that none begins without that person.
int PartyTable::mostWithGuests() const
{
    return countExpected() ? int(kFewest) - 1 : seats();
}

/// Starts, changes or stops the count-down to the next game. To be called whenever somebody has come or gone. No game
/// begins while a friend may be on the way. Returns whether the count-down has changed, and all players have been told.
bool PartyTable::prepare()
{
    awaitGuests();
    const size_t here = countExpected() ? 0 : countReady();
    if (here == countedFor_)
        return false;
    const bool again = std::exchange(countedFor_, here < kFewest ? 0 : here) > 0;
    if (again && countedFor_ && hasPlayed_ && time() < begins_)
        return false; // after the first game, a running count-down can only be stopped
    ++countDown_;
    if (!countedFor_) {
        if (again)
            tellBegin({party::Begin::NotYet, 0});
        return again;
    }
    const bool isFull = here >= size_t(seats());
    const double least = !isFull ? patience().usual : again ? patience().fullAgain : patience().full;
    begins_ = hasPlayed_ ? std::max(time() + least, begins_) : time() + least;
    tellBegin({again ? party::Begin::SoonAgain : party::Begin::Soon, secondsLeft()});
    if (hasPlayed_ && begins_ - time() >= kAway)
        plan(begins_ - kAway, &PartyTable::noteAway);
    plan(begins_, &PartyTable::start);
    return true;
}

void PartyTable::plan(double when, void (PartyTable::*happens)())
{
    after(when - time(), [this, happens, number = countDown_] {
        if (number == countDown_)
            (this->*happens)();
    });
}

int PartyTable::secondsLeft() const
{
    return std::max(1, int(std::ceil(begins_ - time())));
}

void PartyTable::start()
{
    begins_ = time();
    const size_t ready = countReady();
    dismissIdle();
    if (countReady() < ready || ready < kFewest) {
        countedFor_ = std::max(ready, kFewest); // more players than are here now, so that prepare() notices a change
        prepare();
        return;
    }
    sparePeopleAway();
    seatOnlookers();
    for (const Player& player : players())
        if (!player.robot() && (player.seat || player.line.expired())) // connected onlookers do not count as idle
            idle_.insert(player.id());
    countedFor_ = wanted_ = 0;
    begin();
    tellRoom();
    playing_ = true;
    tellBegin({party::Begin::Now, 0});
    onBegin();
}

std::vector<long long> PartyTable::waitingOnlookers() const
{
    std::vector<long long> waiting;
    for (const Player& player : players())
        if (!player.seat && (player.robot() || !player.line.expired()))
            waiting.push_back(player.id());
    return waiting;
}

size_t PartyTable::countReady() const
{
    return players().size() - size_t(lookingOn()) + waitingOnlookers().size();
}

void PartyTable::seatOnlookers()
{
    for (const long long id : waitingOnlookers())
        takeSeat(id, freeSeat());
}

void PartyTable::noteAway()
{
    away_.clear();
    for (const Player& player : players())
        if (!player.robot() && player.line.expired())
            away_.insert(player.id());
}

/// Makes onlookers of players who have been disconnected for a while: they would pay for a game that they cannot play.
void PartyTable::sparePeopleAway()
{
    for (const long long id : std::exchange(away_, {})) {
        const Player* player = find(id);
        if (player && player->line.expired() && countReady() > kFewest)
            takeSeat(id, 0);
    }
}

void PartyTable::dismissIdle()
{
    for (const long long id : std::exchange(idle_, {}))
        if (Player* player = find(id))
            leave(*player);
}

void PartyTable::dismissPoor()
{
    for (const Player& player : players())
        if (!player.robot() && player.account.gold < terms.ante)
            poor_.insert(player.id());
    for (const long long id : std::set(poor_))
        leave(*find(id));
}

void PartyTable::endGame()
{
    dismissPoor();
    playing_ = false;
    reopen();
    sendAll(party::Restart());
    makeRoom();
    hasPlayed_ = true;
    begins_ = time() + kReading;
    prepare();
}

void PartyTable::makeRoom()
{
    const size_t wanted = waitingOnlookers().size();
    if (wanted == 0)
        return;
    std::vector<long long> guests;
    for (const Player& player : players())
        if (player.robot())
            guests.push_back(player.id());
    for (size_t i = 0; i < std::min(wanted, guests.size()); ++i)
        leave(*find(guests[i]));
    seatOnlookers();
    tellRoom();
}

} // namespace server
