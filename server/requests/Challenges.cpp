#include "app/GameIds.h"
#include "app/utils/network/Entries.h"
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

/// Seats the player at a table for their part of a challenge.
json play(const Call& call, int mode, long long opponent, int number)
{
    if (call.account.gold < kAnte)
        return refusal("You need " + std::to_string(kAnte) + " gold to play.");
    Terms terms{GAME_YAHTZEE_ID, kDiceFriendsHall, kAnte, mode};
    terms.isPrivate = true;
    terms.opponent = opponent;
    terms.challenge = number;
    return takeSeat(call, terms);
}

json recordOf(int number, const Challenge& challenge)
{
    enum { ChallengerWon, Draw, ChallengedWon };
    const int result = challenge.winnerId == 0                               ? Draw
                       : challenge.winnerId == challenge.challenger.playerId ? ChallengerWon
                                                                             : ChallengedWon;
    return {{"id", number},
            {"playerId1", challenge.challenger.playerId},
            {"playerId2", challenge.challenged.playerId},
            {"result", result},
            {"createTime", challenge.made},
            {"updateTime", challenge.answered}};
}

json replayOf(const Account& account, const Challenge::Side& side)
{
    json log = json::array();
    for (const yahtzee::ScoredTurn& turn : side.turns)
        log.push_back(Entries::write(turn));
    return {{"playerId", account.playerId},
            {"aid", account.aid},
            {"nickname", account.username},
            {"petId", side.petId},
            {"skinId", side.skinId},
            {"player_icon", account.icon},
            {"playLog", log}};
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
    const Account* opponent = call.lobby.findPlayer(call.number("opponentId"));
    if (!opponent || opponent == &call.account || call.account.challenged.count(opponent->playerId))
        return refusal("You cannot challenge this player now.");
    const int number = call.lobby.addChallenge(call.account, *opponent, kAnte);
    json reply = play(call, kChallenge, opponent->playerId, number);
    if (hasField(reply, "room"))
        call.account.challenged.insert(opponent->playerId);
    return reply;
}

json acceptChallenge(const Call& call)
{
    auto& challengers = call.account.challengers;
    const auto found = challengers.find(int(call.number("cid")));
    const Account* challenger = found == challengers.end() ? nullptr : call.lobby.findPlayer(found->second);
    if (!challenger)
        return refusal("This challenge is over.");
    const bool isKnown = call.lobby.challenges.count(found->first);
    const int number = isKnown ? found->first : call.lobby.addChallenge(*challenger, call.account, kAnte);
    json reply = play(call, kAcceptedChallenge, challenger->playerId, number);
    if (hasField(reply, "room"))
        challengers.erase(found);
    return reply;
}

/// Removes a challenge from the player's list. The challenger gets the stake back.
json refuseChallenge(const Call& call)
{
    const int number = int(call.number("cid"));
    const auto found = call.lobby.challenges.find(number);
    if (call.account.challengers.erase(number) && found != call.lobby.challenges.end()) {
        Account& challenger = *call.lobby.findPlayer(found->second.challenger.playerId);
        challenger.gold += found->second.ante;
        challenger.challenged.erase(call.account.playerId);
    }
    return {{"challenge_list", challengeRows(call)}};
}

/// Lists the challenges that both have played, the newest first.
json showChallengeRecords(const Call& call)
{
    json records = json::array(), players = json::array();
    for (auto each = call.lobby.challenges.rbegin(); each != call.lobby.challenges.rend(); ++each) {
        auto& [number, challenge] = *each;
        if (!challenge.answered || !challenge.find(call.account.playerId))
            continue;
        records.push_back(recordOf(number, challenge));
        for (long long playerId : {challenge.challenger.playerId, challenge.challenged.playerId})
            players.push_back(rowOf(*call.lobby.findPlayer(playerId), call.gameId));
    }
    return {{"data", records}, {"playerInfo", players}};
}

json replayChallenge(const Call& call)
{
    const auto found = call.lobby.challenges.find(int(call.number("cid")));
    if (found == call.lobby.challenges.end() || !found->second.answered || !found->second.find(call.account.playerId))
        return refusal("There is nothing to see of this challenge.");
    const Challenge& challenge = found->second;
    return {{"player1", replayOf(*call.lobby.findPlayer(challenge.challenger.playerId), challenge.challenger)},
            {"player2", replayOf(*call.lobby.findPlayer(challenge.challenged.playerId), challenge.challenged)},
            {"room", {{"winnerPlayerId", challenge.winnerId}, {"ante", challenge.ante}}}};
}

} // namespace server
