#pragma once

#include "server/DevServer.h"
#include "tests/ways/Places.h"

namespace ways {

/// The other people at the tables. They have no client.
class Friends {
public:
    explicit Friends(server::DevServer& server) : server_(server) {}

    /// Lets a friend open a table of this hall and wait there. Returns the table's number.
    long long openTable(int hid);
    void invite(const server::Account& player, long long room);
    /// Lets friends take all free seats.
    void join(server::Table& table);
    /// Lets a friend who owns the table start the match. Does nothing when the player owns it, or the match begins by
    /// itself.
    static void start(server::Table& table, const Place& place);

private:
    server::Account& next();

    server::DevServer& server_;
    int count_ = 0;
};

} // namespace ways
