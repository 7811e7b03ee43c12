#include "app/product/ludo/model/GameUserOffline.h"

#include "app/product/ludo/config/LudoConfigHelp.h"
#include "app/utils/common/Placeholders.h"
#include "engine/base/Clock.h"
#include "engine/io/Json.h"
#include "engine/io/Preferences.h"

#include <algorithm>
#include <limits>

namespace ludo {

namespace {

constexpr int kAnte = 1000000;

/// Seconds between a roll and the only possible move, and between a roll and the next turn when no move is possible.
constexpr float kBeforeMove = 0.35f, kBeforePass = 0.9f;
constexpr float kBeforeTurn = 0.2f;

constexpr int kGuideRolls[] = {6, 5, 6, 5, 3, 1, 6, 2, 6, 6, 6, 6, 6, 5, 3, 6, 6, 2, 6, 6, 5};
constexpr int kGuideCoins = 500, kGuideExp = 15;

class LocalLine : public RoomLine {
public:
    using Answer = std::function<void(int command, const json& data)>;
    explicit LocalLine(Answer answer) : answer_(std::move(answer)) {}

    void connect(const std::string&, int) override {}
    bool isConnected() const override { return true; }
    void send(int command, json data, AfterLoss, Haste) override { answer_(command, data); }
    void hold(std::set<int>) override {}
    void release() override {}
    bool reconnect() override { return false; }
    void pause() override {}
    void close() override {}

private:
    const Answer answer_;
};

std::string keyOf(long long playerId)
{
    return "offline" + std::to_string(playerId);
}

std::vector<json> personsOf(const json& match)
{
    std::vector<json> persons = toList(decodedJson(fieldOf(match, "person_config")));
    if (persons.empty())
        persons.resize(size_t(hasField(match, "person") ? std::clamp(toInteger(match, "person"), 0LL, 5LL) : 2));
    for (size_t i = 0; i < persons.size(); ++i) {
        if (!persons[i].is_object())
            persons[i] = json::object();
        if (toText(persons[i], "name").find_first_not_of(' ') == std::string::npos)
            persons[i]["name"] = GameUserOffline::nameOf(int(i) + 1);
    }
    return persons;
}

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
    for (const json& entry : toList(fieldOf(person, "overlapDices")))
        if (const Pieces pair = Pieces::read(entry); pair.size() == 2)
            pairs.push_back(pair);
    return pairs;
}

} // namespace

GameUserOffline::GameUserOffline(long long playerId, long long aid, const std::string& sessionId)
    : GameUser(playerId, aid, sessionId,
               std::make_shared<LocalLine>([this](int command, const json& data) { answer(command, data); }))
{
    queue.mostWaiting = std::numeric_limits<int>::max();
}

std::string GameUserOffline::nameOf(int person)
{
    return fillMarkers(LudoConfigHelp::getTip("PLAYER_NUMBER"), {{"number", std::to_string(person)}});
}

bool GameUserOffline::begin(const std::string& text, bool isGuide)
{
    isGuide_ = isGuide;
    const json decoded = decodedJson(text);
    const json match = decoded.is_array() ? fieldOf(decoded, 0) : decoded;
    beginTime_ = Clock::monotonic() - double(std::max(toInteger(match, "played"), 0LL));
    const std::vector<json> persons = personsOf(match);
    RoomInfo info;
    info.entry_id = 1;
    info.room_id = room_id;
    info.room_type = PassAndPlay;
    info.room_wanfa = hasField(match, "model") ? int(toInteger(match, "model")) : int(Classic);
    info.ante = kAnte;
    info.room_state = 1;
    info.playerCount = int(persons.size());
    info.isTeam = toFlag(fieldOf(match, "team"));
    if (info.room_wanfa < Classic || info.room_wanfa > Quick || persons.size() < 2 || persons.size() > 4 ||
        (info.isTeam && persons.size() != 4))
        return false;

    referee = std::make_unique<Referee>(Mode(info.room_wanfa), info.isTeam);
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
        player.isOffLine = toFlag(fieldOf(persons[i], "offline"));
        player.offlineTime = toInteger(persons[i], "offlineTime");
    }
    return true;
}

/// Seats a person of the match, and returns their row, or nothing if their data make no sense or the seat is taken. In
/// a new match the seats follow each other, but two players sit opposite.
std::optional<PlayerRow> GameUserOffline::seat(const json& person, int place, size_t persons)
{
    PlayerRow row;
    row.seat = persons == 2 && place == 2 ? 3 : place;
    row.playerId = place == 1 ? playerId : place == playerId ? 1 : place;
    if (hasField(person, "seatId"))
        row.seat = int(toInteger(person, "seatId"));
    if (hasField(person, "playerId"))
        row.playerId = toInteger(person, "playerId");
    const std::optional<std::vector<int>> steps = stepsOf(person, referee->mode);
    if (row.seat < 1 || row.seat > 4 || referee->getPlayers().count(row.seat) || referee->find(row.playerId) || !steps)
        return std::nullopt;
    row.nickname = toText(person, "name");
    row.state = hasField(person, "status") ? int(toInteger(person, "status")) : 1;
    row.pieceSteps = *steps;
    row.pairs = pairsOf(person);
    row.captures = int(toInteger(person, "killNum"));
    row.isFinish = toInteger(person, "isFinish") == 1;
    row.aid = toInteger(person, "aid");

    Referee::Player& player = referee->addPlayer(row.seat, row.playerId);
    std::copy(steps->begin(), steps->end(), player.pieceSteps.begin());
    player.pairs = row.pairs;
    player.captures = row.captures;
    player.killed = int(toInteger(person, "killed"));
    player.isFinish = *row.isFinish;
    player.ranking = int(toInteger(person, "ranking"));
    player.hasLeft = toFlag(fieldOf(person, "offline"));
    player.leftAt = toInteger(person, "offlineTime");
    player.inPlay = row.state == 1 && !player.hasLeft;
    return row;
}

// ---- What the players ask for

void GameUserOffline::answer(int command, const json& data)
{
    forgetQuestions(); // the room need not wait, since the referee decides at once
    if (command == AskLeave::command)
        return remove(Entries::read<AskLeave>(data).playerId);
    if (command == AskRoll::command && referee->mayRoll())
        return roll();
    const AskMove wanted = Entries::read<AskMove>(data);
    if (command == AskMove::command && referee->mayMove(wanted.playerId, wanted.pieces, wanted.value))
        move({wanted.pieces, wanted.value});
}

void GameUserOffline::roll()
{
    Roll roll = referee->roll(throwDice());
    const std::optional<Move> onlyMove = getOnlyMove(!roll.isThirdSix);
    if (onlyMove)
        roll.pieces.clear();
    say(roll);
    if (onlyMove) {
        play(Pause{kBeforeMove});
        move(*onlyMove);
    } else if (!referee->mayRoll() && referee->getChoices().empty()) {
        play(Pause{kBeforePass});
        referee->pass();
        tellTurn();
    }
}

int GameUserOffline::throwDice()
{
    return isGuide_ && rolls_ < std::size(kGuideRolls) ? kGuideRolls[rolls_++] : RoadType::random();
}

void GameUserOffline::move(const Move& move)
{
    MoveResult result = referee->move(move);
    const std::optional<Move> onlyMove = getOnlyMove(false);
    if (onlyMove)
        result.pieces.clear();
    say(result);
    const Referee::Player& mover = *referee->find(result.moves[0].playerId);
    if (mover.isFinish && mover.ranking)
        say(Ranks{{{mover.playerId, mover.ranking, true}}});
    if (referee->isOver()) {
        finish(isGuide_ ? Result::Tutorial : Result::Online);
    } else if (referee->mayRoll()) {
        play(Pause{kBeforeTurn});
        tellTurn();
    } else if (onlyMove) {
        this->move(*onlyMove);
    }
}

/// The only possible move; nothing when there is none, or when somebody has to choose. With `takesAnyValue`, nobody has
/// to choose between the values for one piece or pair.
std::optional<Move> GameUserOffline::getOnlyMove(bool takesAnyValue) const
{
    const std::vector<Move> choices = referee->getChoices();
    const auto isSamePiece = [&](const Move& other) { return other.pieces == choices[0].pieces; };
    if (choices.empty() || !std::all_of(choices.begin(), choices.end(), isSamePiece) ||
        (choices.size() > 1 && !takesAnyValue))
        return std::nullopt;
    if (choices[0].pieces.size() == 2)
        return choices[0];
    const int step = referee->getMover().pieceSteps[size_t(choices[0].pieces[0])];
    const auto isHome = [&](const Move& move) { return step + move.value == RoadType::MAX_STEP; };
    if (auto home = std::find_if(choices.begin(), choices.end(), isHome); home != choices.end())
        return *home;
    return *std::min_element(choices.begin(), choices.end(),
                             [](const Move& a, const Move& b) { return a.value < b.value; });
}

void GameUserOffline::tellTurn()
{
    say(Turn{referee->getThrower().playerId, true});
}

void GameUserOffline::remove(long long playerId)
{
    const long long thrower = referee->getThrower().playerId;
    referee->leave(playerId);
    if (!isTeam)
        say(PlayerLeft{playerId, (long long)(Clock::wall())});
    if (referee->isOver())
        finish(Result::Removal);
    else if (referee->getThrower().playerId != thrower)
        tellTurn();
}

// ---- The end

void GameUserOffline::finish(Result::Local end)
{
    forgetSaved(playerId);
    Result result;
    result.isTeam = isTeam;
    result.resultType = !isTeam; // without teams, the winner is always somebody at this device
    result.isOffline = end;
    for (const auto& side : referee->getStandings()) {
        const bool isWinner = result.isTeam && result.ranking.empty();
        std::vector<ResultRow>& rows = result.ranking.emplace_back();
        for (const Referee::Player* player : side) {
            rows.push_back(getRow(*player, end));
            if (isWinner && player->playerId == playerId)
                result.resultType = 1;
        }
    }
    say(result);
}

ResultRow GameUserOffline::getRow(const Referee::Player& player, Result::Local end) const
{
    ResultRow row;
    row.player_id = player.playerId;
    row.playerName = getPlayerInfo(player.playerId)->nickname;
    row.idx = player.ranking;
    const bool counts = end == Result::Tutorial || isTeam;
    if (!counts)
        return row; // without teams, the result shows no numbers, except in the tutorial
    row.kill = player.captures;
    row.killed = player.killed;
    row.time = int(Clock::monotonic() - beginTime_);
    if (end == Result::Tutorial && player.playerId == playerId) {
        row.count = kGuideCoins;
        row.exp = kGuideExp;
    }
    return row;
}

// ---- Saving the match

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
                     {"stepPlayerId", referee->getThrower().playerId},
                     {"played", int(Clock::monotonic() - beginTime_)}};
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
            {"diceData", player.pieceSteps},
            {"overlapDices", player.pairs},
            {"killNum", player.captures},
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
