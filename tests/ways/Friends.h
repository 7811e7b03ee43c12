#pragma once

#include "server/DevServer.h"
#include "tests/ways/Places.h"

namespace ways {

/// Who else comes to a table. They have no client, and nobody but them comes.
class Friends {
public:
    explicit Friends(server::DevServer& server) : server_(server) {}

    /// One of them opens a table of this hall, and waits there. Returns its number.
    long long openTable(int hid);
    /// He calls the player to it through the host app.
    void invite(const server::Account& player, long long room);
    /// They take all free seats.
    void join(server::Table& table);
    /// Who has opened the table begins its match, where that is his to do.
    static void start(server::Table& table, const Place& place);

private:
    server::Account& next();

    server::DevServer& server_;
    int count_ = 0;
};

} // namespace ways
