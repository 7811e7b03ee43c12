#include "server/tables/EchoTable.h"

namespace server {

void EchoTable::onArrive(Player& player)
{
    if (players().size() == 1)
        addRobot();
    send(player, kRoom, {roomId, said_});
}

void EchoTable::onCommand(Player& player, int command, const nlohmann::json& data)
{
    if (command == kLeave) {
        leave(player);
    } else if (command == kSay) {
        say(player.id(), data);
        after(1, [this, data] {
            for (const Player& other : players())
                if (other.robot())
                    say(other.id(), data);
        });
    }
}

void EchoTable::onLeave(Player& player)
{
    sendAll(kLeft, {player.id()});
}

void EchoTable::say(long long playerId, const nlohmann::json& what)
{
    constexpr size_t kMostRemembered = 1000;
    if (said_.size() < kMostRemembered)
        said_.push_back({playerId, what});
    sendAll(kSaid, {playerId, what});
}

} // namespace server
