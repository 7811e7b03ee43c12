#include "server/tables/Table.h"

#include "engine/base/Errors.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "server/lobby/Lobby.h"
#include "server/net/GameLine.h"
#include "server/requests/Protocols.h"

#include <algorithm>
#include <stdexcept>
#include <string>
#include <tuple>

namespace server {

using nlohmann::json;

bool Terms::operator==(const Terms& other) const
{
    auto all = [](const Terms& terms) {
        return std::tie(terms.gameId, terms.hid, terms.ante, terms.playModel, terms.team, terms.stage, terms.opponent,
                        terms.challenge, terms.tournament, terms.isPrivate);
    };
    return all(*this) == all(other);
}

std::map<int, Table::Maker>& Table::makers()
{
    static std::map<int, Maker> makers;
    return makers;
}

bool Table::add(int gameId, Maker maker, std::vector<Hall> halls, const std::map<int, Handler>& requests)
{
    addHalls(gameId, std::move(halls));
    addRequests(requests);
    if (!makers().emplace(gameId, std::move(maker)).second)
        throw std::logic_error("game " + std::to_string(gameId) + " has a table already");
    return true;
}

// ---- Players

bool Table::isTaken(int seat) const
{
    return std::any_of(players_.begin(), players_.end(), [=](const Player& player) { return player.seat == seat; });
}

int Table::freeSeat() const
{
    for (int place = 1; !begun_ && place <= seats(); ++place)
        if (!isTaken(seatAt(place)))
            return seatAt(place);
    return 0;
}

int Table::lookingOn() const
{
    return int(std::count_if(players_.begin(), players_.end(), [](const Player& player) { return player.seat == 0; }));
}

bool Table::takeSeat(long long playerId, int seat)
{
    Player* player = find(playerId);
    if (!player || (seat && isTaken(seat)))
        return false;
    player->seat = seat;
    return true;
}

Table::Player* Table::sitDown(Account& account)
{
    if (!hasRoom())
        return nullptr;
    players_.push_back({account, freeSeat(), {}});
    if (!players_.back().robot())
        account.table = weak_from_this();
    return &players_.back();
}

void Table::awaitFriend(std::function<void()> callback)
{
    constexpr double kUsual = 6, kAllHere = 1.5;
    after(int(players_.size()) == seats() ? kAllHere : kUsual, [this, callback = std::move(callback)] {
        const int here = int(players_.size());
        if (here < seats() && here >= mostWithGuests())
            awaitFriend(callback);
        else
            callback();
    });
}

void Table::expect(const Account& person)
{
    invitedUntil_[person.playerId] = time_ + kInvited;
    makeWay();
}

bool Table::isExpected(const Account& person) const
{
    constexpr long long kAway = 5;
    const auto invited = invitedUntil_.find(person.playerId);
    const bool mayCome =
        invited != invitedUntil_.end() ? time_ < invited->second : terms.isPrivate && person.table.expired();
    const bool isSeated = std::any_of(players_.begin(), players_.end(),
                                      [&](const Player& player) { return player.id() == person.playerId; });
    return mayCome && !isSeated && person.lastSeen + kAway > lobby_.now();
}

int Table::countExpected() const
{
    const std::deque<Account>& people = lobby_.accounts();
    return int(std::count_if(people.begin(), people.end(), [this](const Account& each) { return isExpected(each); }));
}

void Table::makeWay()
{
    while (!begun_ && int(players_.size()) > mostWithGuests()) {
        const auto guest =
            std::find_if(players_.rbegin(), players_.rend(), [](const Player& player) { return player.robot(); });
        if (guest == players_.rend())
            return;
        leave(*guest);
    }
}

Table::Player* Table::addRobot()
{
    if (!freeSeat() || !lobby_.sendsGuests)
        return nullptr;
    std::vector<Account*> strangers, doubles;
    for (Account& account : lobby_.accounts())
        if (account.sessionId.empty() && !find(account.playerId) && isFree(account)) {
            const bool isDouble = std::any_of(players_.begin(), players_.end(), [&](const Player& player) {
                return player.account.icon == account.icon;
            });
            (isDouble ? doubles : strangers).push_back(&account);
        }
    const std::vector<Account*>& choice = strangers.empty() ? doubles : strangers;
    return choice.empty() ? nullptr : sitDown(*Random::oneOf(choice));
}

Table::Player* Table::addOpponent()
{
    Player* robot = addRobot();
    if (robot && !takeSeat(robot->id(), 2))
        takeSeat(robot->id(), 4);
    return robot;
}

Table::Player* Table::find(long long playerId)
{
    auto found =
        std::find_if(players_.begin(), players_.end(), [=](const Player& player) { return player.id() == playerId; });
    return found == players_.end() ? nullptr : &*found;
}

void Table::arrive(Player& player, const std::shared_ptr<GameLine>& line, int answer)
{
    // Ends the player's old line, whose loss the server may not have noticed yet.
    if (auto old = player.line.lock())
        old->breakOff();
    player.line = line;
    send(player, answer, {0});
    guarded([&] { onArrive(player); });
}

void Table::leave(Player& player)
{
    guarded([&] { onLeave(player); });
    if (player.account.table.lock().get() == this)
        player.account.table.reset();
    players_.remove_if([&](const Player& other) { return &other == &player; });
}

void Table::begin()
{
    constexpr double kOnItsWay = 1;
    begun_ = true;
    seenAt_ = time_ + kCurtain + kOnItsWay;
}

void Table::end()
{
    begun_ = over_ = true;
    for (Player& player : players_)
        player.account.table.reset();
}

bool Table::isDone() const
{
    // Seconds for which the table stays without connected players, and after the match.
    constexpr double kPatience = 600;
    constexpr double kPatienceAfterwards = 60;
    const bool deserted = std::all_of(players_.begin(), players_.end(), [](const Player& p) { return p.robot(); });
    return deserted || idle_ > (over_ ? kPatienceAfterwards : kPatience);
}

bool Table::anybodyThere() const
{
    return std::any_of(players_.begin(), players_.end(), [](const Player& player) { return !player.line.expired(); });
}

// ---- Messages

void Table::send(const Player& player, int command, const json& data)
{
    if (lobby_.isStrange)
        sendStrangely(player, command, data);
    else if (auto line = player.line.lock())
        line->send(command, data);
}

void Table::sendStrangely(const Player& player, int command, const json& data)
{
    constexpr float kLate = 0.6f;
    const Manners manners = this->manners();
    double& said = saidUntil_[{player.id(), manners.loose.count(command) ? command : 0}];
    const double due = said = std::max(said, time_ + Random::real(0, kLate));
    for (const TcpFrame& message : manners.retell(command, data))
        appointments_.push_back({due, [line = player.line, message] {
                                     if (auto there = line.lock())
                                         there->send(message.command, message.data);
                                 }});
}

void Table::repeatStanding(double seconds)
{
    constexpr double kEvery = 8;
    for (Player& player : players_)
        if (!player.line.expired() && Random::real() < seconds / kEvery)
            guarded([&] { onArrive(player); });
}

void Table::sendAll(int command, const json& data)
{
    for (const Player& player : players_)
        send(player, command, data);
}

void Table::countRefusal(const Player& player, int command, const json& data)
{
    ++refusals_;
    logLine("%s may not ask this now: %d %s", player.account.username.c_str(), command, Json::encode(data).c_str());
}

// ---- Time

void Table::after(double seconds, std::function<void()> callback)
{
    appointments_.push_back({time_ + seconds, std::move(callback)});
}

void Table::advance(double seconds)
{
    time_ += seconds;
    idle_ = anybodyThere() && !over_ ? 0 : idle_ + seconds;
    if (lobby_.isStrange)
        repeatStanding(seconds);
    auto isEarlier = [](const Appointment& a, const Appointment& b) { return a.time < b.time; };
    for (;;) {
        auto next = std::min_element(appointments_.begin(), appointments_.end(), isEarlier);
        if (next == appointments_.end() || next->time > time_)
            return;
        const std::function<void()> callback = std::move(next->callback);
        appointments_.erase(next);
        guarded(callback);
    }
}

} // namespace server
