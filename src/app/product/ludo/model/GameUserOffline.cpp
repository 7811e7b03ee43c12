#include "app/product/ludo/model/GameUserOffline.h"

#include "app/GameIds.h"
#include "engine/io/Json.h"
#include "engine/io/Preferences.h"

#include <algorithm>

namespace ludo {

namespace {

constexpr int kAnte = 1000000;

std::string keyOf(long long playerId)
{
    return "offline" + std::to_string(playerId);
}

/// As many persons as the match says, with the names that it has for them.
std::vector<json> personsOf(const json& match)
{
    std::vector<json> persons = toList(decodedJson(fieldOf(match, "person_config")));
    if (persons.empty())
        persons.resize(size_t(hasField(match, "person") ? std::clamp(toInteger(match, "person"), 0LL, 5LL) : 2));
    for (size_t i = 0; i < persons.size(); ++i) {
        if (!persons[i].is_object())
            persons[i] = json::object();
        persons[i].emplace("name", "Player " + std::to_string(i + 1)); // unless he has one
    }
    return persons;
}

/// Nothing for pieces that stand nowhere.
std::optional<std::vector<int>> stepsOf(const json& person, Mode mode)
{
    const std::vector<int> steps = toIntegers(fieldOf(person, "diceData"));
    if (steps.empty())
        return std::vector<int>{mode == Quick ? RoadType::START_STEP : RoadType::BASE_STEP, -1, -1, -1};
    const bool isKnown = std::all_of(
        steps.begin(), steps.end(), [](int step) { return step >= RoadType::BASE_STEP && step <= RoadType::MAX_STEP; });
    return isKnown && steps.size() == 4 ? std::optional(steps) : std::nullopt;
}

std::vector<Pieces> pairsOf(const json& person)
{
    std::vector<Pieces> pairs;
    for (const json& entry : toList(fieldOf(person, "overlapDices"))) {
        const Pieces pair = toIntegers(entry);
        if (pair.size() == 2 && std::min(pair[0], pair[1]) >= 0 && std::max(pair[0], pair[1]) < 4)
            pairs.push_back(pair);
    }
    return pairs;
}

} // namespace

void GameUserOffline::roomClear()
{
    GameUser::roomClear();
    referee.reset();
}

// ---- Setting up

bool GameUserOffline::begin(const std::string& text)
{
    const json decoded = decodedJson(text);
    const json match = decoded.is_array() ? fieldOf(decoded, 0) : decoded;
    const std::vector<json> persons = personsOf(match);
    RoomInfo info;
    info.entry_id = 1;
    info.room_id = room_id;
    info.room_type = PassAndPlay;
    info.room_wanfa = hasField(match, "model") ? int(toInteger(match, "model")) : int(Classic);
    info.ante = kAnte;
    info.room_state = 1;
    info.room_renshu = int(persons.size());
    readInto(info.isTeamModel, fieldOf(match, "team"));
    if (info.room_wanfa < Classic || info.room_wanfa > Quick || persons.size() < 2 || persons.size() > 4 ||
        (info.isTeamModel && persons.size() != 4))
        return false;

    referee = std::make_unique<Referee>(Mode(info.room_wanfa), info.isTeamModel);
    for (const json& person : persons) {
        const std::optional<PlayerRow> row = seat(person, int(info.players.size()) + 1, persons.size());
        if (!row)
            return false;
        info.players.push_back(*row);
    }
    if (!referee->find(playerId))
        return false;
    referee->begin(hasField(match, "stepPlayerId") ? toInteger(match, "stepPlayerId") : playerId);
    say(info);
    for (size_t i = 0; i < persons.size(); ++i) {
        PlayerInfo& player = *getPlayerInfo(info.players[i].playerId);
        player.ranking = int(toInteger(persons[i], "ranking"));
        readInto(player.isOffLine, fieldOf(persons[i], "offline"));
        player.offlineTime = toInteger(persons[i], "offlineTime");
    }
    return true;
}

/// In a new match the places follow each other, and two players sit opposite.
std::optional<PlayerRow> GameUserOffline::seat(const json& person, int place, size_t persons)
{
    PlayerRow row;
    row.seat = persons == 2 && place == 2 ? 3 : place;
    row.playerId = place == 1 ? playerId : place;
    if (hasField(person, "seatId"))
        row.seat = int(toInteger(person, "seatId"));
    if (hasField(person, "playerId"))
        row.playerId = toInteger(person, "playerId");
    const std::optional<std::vector<int>> steps = stepsOf(person, referee->mode);
    if (row.seat < 1 || row.seat > 4 || referee->getPlayers().count(row.seat) || referee->find(row.playerId) || !steps)
        return std::nullopt;
    row.nickname = toText(person, "name");
    row.state = hasField(person, "status") ? int(toInteger(person, "status")) : 1;
    row.diceData = *steps;
    row.overlapDices = pairsOf(person);
    row.kill_num = int(toInteger(person, "killNum"));
    row.isFinish = toInteger(person, "isFinish") == 1;
    row.aid = toInteger(person, "aid");

    Referee::Player& player = referee->addPlayer(row.seat, row.playerId);
    std::copy(steps->begin(), steps->end(), player.diceData.begin());
    player.overlapDices = row.overlapDices;
    player.kill_num = row.kill_num;
    player.killed = int(toInteger(person, "killed"));
    player.isFinish = *row.isFinish;
    player.ranking = int(toInteger(person, "ranking"));
    readInto(player.hasLeft, fieldOf(person, "offline"));
    player.leftAt = toInteger(person, "offlineTime");
    player.inPlay = row.state == 1 && !player.hasLeft;
    return row;
}

// ---- Putting it away

void GameUserOffline::save() const
{
    json persons = json::array();
    for (const auto& [seat, player] : referee->getPlayers())
        persons.push_back(describe(player));
    const json match{{"etype", "ludo"},
                     {"hid", int(PassAndPlay)},
                     {"isMusic", true},
                     {"isNew", true},
                     {"room_id", room_id},
                     {"model", int(referee->mode)},
                     {"person", persons.size()},
                     {"team", referee->isTeam},
                     {"person_config", Json::encode(persons)},
                     {"stepPlayerId", referee->getThrower().playerId}};
    Preferences::setText(keyOf(playerId), Json::encode(json::array({match})));
}

json GameUserOffline::describe(const Referee::Player& player) const
{
    const PlayerInfo& info = *getPlayerInfo(player.playerId);
    return {{"playerId", player.playerId},
            {"seatId", info.seatId},
            {"name", info.nickname},
            {"status", int(player.inPlay)},
            {"handCards", json::array()},
            {"diceData", player.diceData},
            {"overlapDices", player.overlapDices},
            {"killNum", player.kill_num},
            {"killed", player.killed},
            {"ranking", player.ranking},
            {"aid", info.aid},
            {"offline", player.hasLeft},
            {"offlineTime", info.offlineTime},
            {"isFinish", int(player.isFinish)}};
}

std::string GameUserOffline::getSaved(long long playerId)
{
    return Preferences::text(keyOf(playerId));
}

void GameUserOffline::forgetSaved(long long playerId)
{
    Preferences::setText(keyOf(playerId), "");
}

} // namespace ludo
