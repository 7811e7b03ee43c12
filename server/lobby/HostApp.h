#pragma once

#include "server/lobby/Lobby.h"

#include <nlohmann/json.hpp>

#include <map>
#include <vector>

namespace server {

/// On a phone the host app carries what the players say and send to each other. The clients on a desktop hand it on
/// through here.
class HostApp {
public:
    explicit HostApp(Lobby& lobby) : lobby_(lobby) {}

    /// A client asks for its news and may bring some for others: {"aid": 42, "to": [43], "news": "IMonMsg", "record":
    /// {...}}. Without `to` it is for everybody else who is logged in. "paid" names a product that he has bought;
    /// "watched" says that he has seen an advert, and "invitations" which ones he has not followed yet: those whose
    /// table is full or gone come back as "tooLate". "promised" is the one that he will follow after his match, and
    /// "friend" whom he has asked for his friendship. "gift" is answered as the host would, and brings no news.
    nlohmann::json exchange(const nlohmann::json& call);

private:
    struct News {
        long long due; // on the lobby's clock
        nlohmann::json text;
    };

    void deliver(const nlohmann::json& call);
    nlohmann::json give(Account& giver, const nlohmann::json& gift);
    void befriend(Account& person, long long aid);
    void tellTable(long long aid);
    void answer(const Account& robot, const std::vector<long long>& people);
    /// Adds who speaks at his table, when that has changed.
    void listen(const Account& person, nlohmann::json& news);

    Lobby& lobby_;
    /// By account at the host.
    std::map<long long, std::vector<News>> waiting_;
    std::map<long long, std::vector<long long>> heard_; // the voices
};

} // namespace server
