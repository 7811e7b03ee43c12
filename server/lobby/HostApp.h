#pragma once

#include "server/lobby/Lobby.h"

#include <nlohmann/json.hpp>

#include <map>
#include <utility>
#include <vector>

namespace server {

/// Stands in for the host app between clients on a desktop: carries what the players say and send to each other.
class HostApp {
public:
    explicit HostApp(Lobby& lobby) : lobby_(lobby) {}

    /// Takes a request, in which a client names its player as "aid", and returns the news for them. The request may
    /// also have these fields:
    /// - "gameId": the game whose hall the client shows
    /// - "news", "record": an event for the players in "to", or else for everybody who is logged in, such as
    ///   {"aid": 42, "to": [43], "news": "IMonMsg", "record": {...}}
    /// - "paid": a product that the player has bought
    /// - "watched": the player has seen an advert
    /// - "friend": whom the player has asked for friendship
    /// - "invitations": those that the player has not followed yet. If nobody can join the table now, they come back as
    ///   "tooLate".
    /// - "promised": the invitation that the player will follow after their match
    /// - "gift": one that the player gives. The host app's answer to it then comes back in the place of the news.
    nlohmann::json exchange(const nlohmann::json& request);

private:
    struct News {
        long long due; // handed out once Lobby::now() has reached this time
        nlohmann::json text;
    };

    void deliver(const nlohmann::json& request);
    void tell(long long aid, const nlohmann::json& news, const nlohmann::json& record);
    void noteQuestions(long long aid, const nlohmann::json& request);
    bool holdBack(long long inviter, long long aid, const nlohmann::json& invitation);
    bool passOn(long long inviter, long long aid);
    nlohmann::json give(Account& giver, const nlohmann::json& gift);
    void befriend(Account& person, long long aid);
    void tellTable(long long aid);
    void answer(const Account& robot, const std::vector<long long>& people);
    void addSpeakers(const Account& person, nlohmann::json& news);

    Lobby& lobby_;
    /// Key: the `aid` of a player.
    std::map<long long, std::vector<News>> waiting_;
    /// The invitations that a player has yet to answer. Key: the player's `aid`.
    std::map<long long, std::vector<nlohmann::json>> questions_;
    /// Invitations that wait for the inviter's own answer: see holdBack(). Key: the `aid` of the inviter, and of the
    /// invited player.
    std::map<std::pair<long long, long long>, nlohmann::json> heldBack_;
    std::map<long long, std::vector<long long>> speakers_; // key: a player's `aid`; value: who spoke at the table
};

} // namespace server
