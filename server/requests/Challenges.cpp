#include "app/GameIds.h"
#include "server/lobby/Halls.h"
#include "server/lobby/Records.h"
#include "server/requests/Handlers.h"

namespace server {

namespace {

// The modes of the hall for friends.
constexpr int kChallenge = 2;
constexpr int kAcceptedChallenge = 3;
constexpr int kAnte = 200;

json challengeRows(const Call& call)
{
    json rows = json::array();
    for (const auto& [number, playerId] : call.account.challengers)
        if (const Account* player = call.lobby.findPlayer(playerId)) {
            rows.push_back(rowOf(*player, call.gameId));
            rows.back()["id"] = number;
        }
    return rows;
}

json play(const Call& call, int mode, long long opponent)
{
    if (call.account.gold < kAnte)
        return refusal("You need " + std::to_string(kAnte) + " gold to play.");
    Terms terms{GAME_YAHTZEE_ID, kDiceFriendsHall, kAnte, mode};
    terms.isPrivate = true;
    terms.opponent = opponent;
    return takeSeat(call, terms);
}

} // namespace

json showFriends(const Call& call)
{
    json friends = json::array();
    for (long long playerId : call.account.friends)
        if (const Account* player = call.lobby.findPlayer(playerId)) {
            friends.push_back(rowOf(*player, call.gameId));
            friends.back()["ing"] = int(call.account.challenged.count(playerId));
        }
    return {{"player_list", friends}, {"challenge_list", challengeRows(call)}};
}

json challenge(const Call& call)
{
    const long long opponent = call.number("opponentId");
    if (!call.lobby.findPlayer(opponent) || call.account.challenged.count(opponent))
        return refusal("You cannot challenge this player now.");
    json reply = play(call, kChallenge, opponent);
    if (hasField(reply, "room"))
        call.account.challenged.insert(opponent);
    return reply;
}

json acceptChallenge(const Call& call)
{
    const auto challenger = call.account.challengers.find(int(call.number("cid")));
    if (challenger == call.account.challengers.end())
        return refusal("This challenge is over.");
    json reply = play(call, kAcceptedChallenge, challenger->second);
    if (hasField(reply, "room"))
        call.account.challengers.erase(challenger);
    return reply;
}

json refuseChallenge(const Call& call)
{
    call.account.challengers.erase(int(call.number("cid")));
    return {{"challenge_list", challengeRows(call)}};
}

json showChallengeRecords(const Call&)
{
    // Matches between friends leave no records yet.
    return {{"data", json::array()}, {"playerInfo", json::array()}};
}

} // namespace server
