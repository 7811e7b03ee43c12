#include "app/GameIds.h"
#include "app/utils/network/Entries.h"
#include "server/lobby/Halls.h"
#include "server/lobby/Records.h"
#include "server/requests/Handlers.h"

namespace server {

namespace {

// Modes of the hall for friends, and the stake of a challenge.
constexpr int kChallenge = 2;
constexpr int kAcceptedChallenge = 3;
constexpr int kAnte = 200;

json challengeRows(const Request& request)
{
    json rows = json::array();
    for (const auto& [number, playerId] : request.account.challengers)
        if (const Account* player = request.lobby.findPlayer(playerId)) {
            rows.push_back(rowOf(*player, request.gameId));
            rows.back()["id"] = number;
        }
    return rows;
}

json play(const Request& request, int mode, long long opponent, int number)
{
    if (request.account.gold < kAnte)
        return refusal("You need " + std::to_string(kAnte) + " gold to play.");
    Terms terms{GAME_YAHTZEE_ID, kDiceFriendsHall, kAnte, mode};
    terms.isPrivate = true;
    terms.opponent = opponent;
    terms.challenge = number;
    return takeSeat(request, terms);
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

json showFriends(const Request& request)
{
    json friends = json::array();
    for (long long playerId : request.account.friends)
        if (const Account* player = request.lobby.findPlayer(playerId)) {
            friends.push_back(rowOf(*player, request.gameId));
            friends.back()["ing"] = int(request.account.challenged.count(playerId));
        }
    return {{"player_list", friends}, {"challenge_list", challengeRows(request)}};
}

json challenge(const Request& request)
{
    const Account* opponent = request.lobby.findPlayer(request.number("opponentId"));
    if (!opponent || opponent == &request.account || request.account.challenged.count(opponent->playerId))
        return refusal("You cannot challenge this player now.");
    const int number = request.lobby.addChallenge(request.account, *opponent, kAnte);
    json reply = play(request, kChallenge, opponent->playerId, number);
    if (hasField(reply, "room"))
        request.account.challenged.insert(opponent->playerId);
    return reply;
}

json acceptChallenge(const Request& request)
{
    auto& challengers = request.account.challengers;
    const auto found = challengers.find(int(request.number("cid")));
    const Account* challenger = found == challengers.end() ? nullptr : request.lobby.findPlayer(found->second);
    if (!challenger)
        return refusal("This challenge is over.");
    const bool isKnown = request.lobby.challenges.count(found->first);
    const int number = isKnown ? found->first : request.lobby.addChallenge(*challenger, request.account, kAnte);
    json reply = play(request, kAcceptedChallenge, challenger->playerId, number);
    if (hasField(reply, "room"))
        challengers.erase(found);
    return reply;
}

json refuseChallenge(const Request& request)
{
    const int number = int(request.number("cid"));
    const auto found = request.lobby.challenges.find(number);
    if (request.account.challengers.erase(number) && found != request.lobby.challenges.end()) {
        Account& challenger = *request.lobby.findPlayer(found->second.challenger.playerId);
        challenger.gold += found->second.ante;
        challenger.challenged.erase(request.account.playerId);
    }
    return {{"challenge_list", challengeRows(request)}};
}

json showChallengeRecords(const Request& request)
{
    json records = json::array(), players = json::array();
    for (auto each = request.lobby.challenges.rbegin(); each != request.lobby.challenges.rend(); ++each) {
        auto& [number, challenge] = *each;
        if (!challenge.answered || !challenge.find(request.account.playerId))
            continue;
        records.push_back(recordOf(number, challenge));
        for (long long playerId : {challenge.challenger.playerId, challenge.challenged.playerId})
            players.push_back(rowOf(*request.lobby.findPlayer(playerId), request.gameId));
    }
    return {{"data", records}, {"playerInfo", players}};
}

json replayChallenge(const Request& request)
{
    const auto found = request.lobby.challenges.find(int(request.number("cid")));
    if (found == request.lobby.challenges.end() || !found->second.answered ||
        !found->second.find(request.account.playerId))
        return refusal("There is nothing to see of this challenge.");
    const Challenge& challenge = found->second;
    return {{"player1", replayOf(*request.lobby.findPlayer(challenge.challenger.playerId), challenge.challenger)},
            {"player2", replayOf(*request.lobby.findPlayer(challenge.challenged.playerId), challenge.challenged)},
            {"room", {{"winnerPlayerId", challenge.winnerId}, {"ante", challenge.ante}}}};
}

} // namespace server
