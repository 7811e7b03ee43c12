#include "server/tables/Table.h"

#include "engine/base/Errors.h"
#include "engine/base/Random.h"
#include "server/lobby/Lobby.h"
#include "server/net/GameLine.h"

#include <algorithm>
#include <tuple>

namespace server {

using nlohmann::json;

bool Terms::operator==(const Terms& other) const
{
    auto all = [](const Terms& terms) {
        return std::tie(terms.gameId, terms.hid, terms.ante, terms.playModel, terms.team, terms.realm, terms.isPrivate);
    };
    return all(*this) == all(other);
}

std::map<int, Table::Maker>& Table::makers()
{
    static std::map<int, Maker> makers;
    return makers;
}

bool Table::add(int gameId, Maker maker)
{
    return makers().emplace(gameId, std::move(maker)).second;
}

// ---- Players

Table::Player* Table::sitDown(Account& account)
{
    auto isTaken = [this](int seat) {
        return std::any_of(players_.begin(), players_.end(), [=](const Player& player) { return player.seat == seat; });
    };
    int place = 1;
    while (place <= seats() && isTaken(seatAt(place)))
        ++place;
    if (begun_ || place > seats())
        return nullptr;
    players_.push_back({account, seatAt(place), {}});
    if (!players_.back().robot())
        account.table = weak_from_this();
    return &players_.back();
}

Table::Player* Table::addRobot()
{
    std::vector<Account*> strangers;
    for (Account& account : lobby_.accounts())
        if (account.sessionId.empty() && !find(account.playerId))
            strangers.push_back(&account);
    return strangers.empty() ? nullptr : sitDown(*strangers[size_t(Random::whole(0, int(strangers.size()) - 1))]);
}

Table::Player* Table::find(long long playerId)
{
    auto found =
        std::find_if(players_.begin(), players_.end(), [=](const Player& player) { return player.id() == playerId; });
    return found == players_.end() ? nullptr : &*found;
}

void Table::arrive(Player& player, const std::shared_ptr<GameLine>& line)
{
    // He may come back before the server has noticed that he was gone.
    if (auto old = player.line.lock())
        old->breakOff();
    player.line = line;
    guarded([&] { onArrive(player); });
}

void Table::leave(Player& player)
{
    guarded([&] { onLeave(player); });
    if (player.account.table.lock().get() == this) // after the match he may sit at another one
        player.account.table.reset();
    players_.remove_if([&](const Player& other) { return &other == &player; });
}

void Table::end()
{
    begun_ = over_ = true;
    for (Player& player : players_)
        player.account.table.reset();
}

bool Table::isDone() const
{
    // Players may come back, and look at the result for a while.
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
    if (auto line = player.line.lock())
        line->send(command, data);
}

void Table::sendAll(int command, const json& data)
{
    for (const Player& player : players_)
        send(player, command, data);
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
