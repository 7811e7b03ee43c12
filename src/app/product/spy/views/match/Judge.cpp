#include "app/product/spy/views/match/Judge.h"

#include "app/product/spy/config/SpyConfigHelp.h"
#include "app/utils/common/Placeholders.h"
#include "app/utils/views/party/GoldChange.h"

#include <algorithm>

namespace spy {

namespace {

std::string fill(const std::string& key, const std::string& value, const std::string& value1 = {})
{
    return fillMarkers(SpyConfigHelp::getTip(key), {{"value", value}, {"value1", value1}});
}

std::string nameOf(const BasePlayer* player)
{
    return player ? ownWay(player->nickname) : "";
}

/// Returns seat and name, like "4 (Noura)", with no line break between them.
std::string titleOf(const BasePlayer* player)
{
    return player ? std::to_string(player->seatId) + "\u00A0(" + nameOf(player) + ")" : "";
}

std::string listOf(const GameUser& room, const Players& players, std::string (*describe)(const BasePlayer* player))
{
    std::string list;
    for (long long id : players)
        if (const BasePlayer* player = room.whoPlayed(id))
            list += (list.empty() ? "" : " · ") + describe(player);
    return list;
}

/// Returns how many spies are still in the game, or 0 while that is not known.
int spiesIn(const GameUser& room)
{
    return room.remaining.value_or(Remaining()).spies;
}

} // namespace

void Judge::say(const std::string& key, const std::string& value, const std::string& value1)
{
    tellVerdict();
    chat_.judge([=] { return fill(key, value, value1); });
}

bool Judge::sayStage(const std::string& key, const std::string& value)
{
    const bool isKnown = std::exchange(announced_, room_.stage) == room_.stage;
    if (room_.isReconnection && isKnown)
        return false;
    say(key, value);
    return true;
}

// ---- Who comes and goes

void Judge::greet(long long newcomer)
{
    constexpr size_t kFewest = 4; // players that a game needs
    const std::set<long long> before = std::exchange(present_, {});
    for (const auto* people : {&room_.roomPlayers, &room_.viewerInfo})
        for (const auto& [id, person] : *people)
            present_.insert(id);
    if (!present_.count(newcomer) || before.count(newcomer))
        return;
    say("AUTO_WELCOME", nameOf(room_.getRoomPlayerInfo(newcomer)));
    if (newcomer != room_.playerId)
        return;
    if (room_.room_state > 0 && !room_.isSeated(newcomer))
        say("SPY_LOOK_ON");
    else if (room_.room_state == 0 && present_.size() < kFewest)
        say("SPY_TOO_FEW");
}

void Judge::tellDeparture(long long playerId)
{
    present_.erase(playerId);
    if (const BasePlayer* player = room_.getPlayerInfo(playerId))
        say("AUTO_GET_AWAY", nameOf(player));
}

// ---- The words

void Judge::tellSilent(const Descriptions& said)
{
    Players silent;
    for (const Description& row : said.all)
        if (row.text.empty() && room_.isIn(row.playerId))
            silent.push_back(row.playerId);
    if (!silent.empty() && !room_.isVoiceRoom() && !room_.isReconnection)
        say("SPY_SILENT", listOf(room_, silent, nameOf));
}

// ---- The vote

void Judge::beginVote()
{
    spiesInVote_ = spiesIn(room_);
    if (!sayStage("AUTO_BEGIN_PLAY"))
        return;
    hasSaidVote_ = false;
    if (room_.isIn(room_.playerId) && !room_.ballot.isFor(room_.playerId))
        say("SPY_OTHERS_DECIDE");
}

void Judge::tellOwnVote()
{
    for (const auto& [candidate, voters] : room_.ballot.votes)
        if (Ballot::contains(voters, room_.playerId) && !std::exchange(hasSaidVote_, true))
            say("AUTO_YOU_VOTE", titleOf(room_.whoPlayed(candidate)));
}

void Judge::tellVotes()
{
    if (!room_.knowsVotes())
        return;
    std::vector<std::pair<long long, Players>> rows(room_.ballot.votes.begin(), room_.ballot.votes.end());
    std::stable_sort(rows.begin(), rows.end(),
                     [](const auto& row, const auto& other) { return row.second.size() < other.second.size(); });
    for (const auto& [candidate, voters] : rows)
        if (!voters.empty())
            say("SPY_VOTES_AGAINST", titleOf(room_.whoPlayed(candidate)), listOf(room_, voters, nameOf));
}

void Judge::tellTie(const TieBreak& tie)
{
    sayStage("SPY_TIED", listOf(room_, tie.players, titleOf));
}

void Judge::tellOut(const BasePlayer* player, int role)
{
    if (!player || role == Unknown || !toldOut_.insert(player->playerId).second)
        return;
    say(role == Spy ? "SPY_OUT_SPY" : "SPY_OUT_CIVILIAN", titleOf(player));
    if (player->playerId == room_.playerId && (role == Civilian || spiesInVote_ > 1))
        say("SPY_STILL_WINS");
}

void Judge::keepVerdict(const VotedOut& out)
{
    tellVerdict(); // an earlier one
    verdict_ = out;
    spiesInVote_ = std::max(spiesInVote_, spiesIn(room_)); // the figures may have come only after the vote began
}

void Judge::tellVerdict()
{
    if (const auto out = std::exchange(verdict_, {}))
        tellOut(room_.whoPlayed(out->playerId), out->role);
}

void Judge::tellWhoIsOut()
{
    tellVerdict();
    for (const auto& [id, person] : room_.roomPlayers)
        if (const PlayerInfo* player = room_.getPlayerInfo(id); player->isOut)
            tellOut(player, player->role);
        else
            toldOut_.erase(id); // another game has begun
}

// ---- The end

void Judge::tellResult(const Result& result)
{
    tellVerdict();
    toldOut_.clear();
    say("AUTO_GAME_OVER_MSG", result.spies.word, result.civilians.word);
    say(result.winner == Spy ? "SPY_SPIES_WON" : "SPY_CIVILIANS_WON", listOf(room_, result.spies.players, titleOf));
    if (room_.isSeated(room_.playerId))
        tellGold(goldChange(result.gold));
}

void Judge::tellEnd(const std::string& key)
{
    tellVerdict();
    toldOut_.clear();
    for (const auto& [id, person] : room_.roomPlayers)
        if (room_.getPlayerInfo(id)->isOut) // the next game has begun, and the judge has said who is out of it
            toldOut_.insert(id);
    say(key);
}

void Judge::tellGold(const std::string& change)
{
    say("SPY_GOLD_CHANGE", change);
}

} // namespace spy
