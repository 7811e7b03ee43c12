#pragma once

#include "app/utils/network/FrameReader.h"
#include "server/net/Line.h"

#include <memory>

namespace server {

struct Account;
class Lobby;
class Table;

/// A player's connection to a table.
class GameLine : public std::enable_shared_from_this<GameLine> {
public:
    GameLine(int socket, const Trouble& trouble, Lobby& lobby)
        : trouble_(trouble), line_(socket, trouble, &Trouble::matchesLate), lobby_(lobby)
    {
    }

    void advance(double seconds);
    void send(int command, json data);
    void breakOff() { line_.breakOff(); }
    bool ended() const { return line_.ended(); }
    bool isStanding() const { return !line_.ended() && !line_.isDead(); }

private:
    void note(const char* what, int command, const json& data) const;
    void handle(const TcpFrame& message);
    bool logIn(const TcpFrame& message);
    void enter(int answer, const Account* account, long long roomId);

    const Trouble& trouble_;
    Line line_;
    FrameReader reader_;
    Lobby& lobby_;
    std::weak_ptr<Table> table_;
    long long playerId_ = 0;
};

} // namespace server
