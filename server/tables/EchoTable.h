#pragma once

#include "server/tables/Table.h"

namespace server {

/// The smallest table, which belongs to no game: everybody receives what anybody says, and all of it again after coming
/// back. Tests play at it, and a new table may begin as a copy.
class EchoTable : public Table {
public:
    // Commands from the players
    static constexpr int kSay = 3;
    static constexpr int kLeave = 41;
    // Messages to the players
    static constexpr int kRoom = 2; // the room's number, and all that was said
    static constexpr int kSaid = 4; // who has said something, and what
    static constexpr int kLeft = 42;

    using Table::Table;

    int seats() const override { return 3; }
    void onArrive(Player& player) override;
    void onCommand(Player& player, int command, const nlohmann::json& data) override;
    void onLeave(Player& player) override;

private:
    void say(long long playerId, const nlohmann::json& what);

    nlohmann::json said_ = nlohmann::json::array();
};

} // namespace server
