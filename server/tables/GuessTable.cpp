#include "server/tables/GuessTable.h"

#include "app/GameIds.h"
#include "app/Globals.h"
#include "app/utils/common/Placeholders.h"
#include "app/utils/common/Speech.h"
#include "app/utils/common/TextTools.h"
#include "engine/base/Random.h"
#include "engine/io/Files.h"
#include "server/lobby/Lobby.h"
#include "server/players/Sketch.h"

#include <algorithm>

namespace server {

namespace {

constexpr size_t kOffered = 4;
constexpr int kOtherWords = 100; // gold for other words; the first time in a turn is free
constexpr long long kFirstPrize = 500, kPrize = 100, kLoss = -500;

// Seconds
constexpr double kChoice = 20, kWarning = 10;
constexpr double kDrawing = 80;
constexpr double kLength = 40; // after which the others are told how long the word is
constexpr double kHurry = 10;  // for the last player, once all others have guessed the word
constexpr double kPicture = 10;
constexpr double kBatch = 0.5; // between two parts of a made-up player's drawing

const json& table(const std::string& name)
{
    static std::map<std::string, json> tables;
    const auto [found, isNew] = tables.emplace(name, json::object());
    if (isNew)
        found->second =
            Json::decode(Files::read("config/guess/" + name + ".json").value_or("")).value_or(json::object());
    return found->second;
}

const json& wordRow(int id)
{
    return fieldOf(table("words"), std::to_string(id).c_str());
}

std::string inLanguage(const json& row, const std::string& language)
{
    return toText(row, hasField(row, language.c_str()) ? language.c_str() : "en");
}

std::string plain(const std::string& text)
{
    std::string letters;
    for (const char c : text)
        if (c != ' ' && c != '-' && c != '\'')
            letters += char(c >= 'A' && c <= 'Z' ? c - 'A' + 'a' : c);
    return letters;
}

/// Returns another word of the same kind that nobody has said, or "". `knowsLength`: only one that is as long.
std::string wrongGuess(int word, const std::string& language, const std::set<std::string>& said, bool knowsLength)
{
    const auto lengthOf = [](const std::string& text) { return utfstrlen(plain(text)); };
    const auto length = lengthOf(inLanguage(wordRow(word), language));
    std::vector<std::string> others;
    for (const auto& [id, row] : table("words").items())
        if (const std::string other = inLanguage(row, language);
            id != std::to_string(word) && row["hint"] == wordRow(word)["hint"] && !said.count(plain(other)) &&
            (!knowsLength || lengthOf(other) == length))
            others.push_back(other);
    return others.empty() ? "" : Random::oneOf(others);
}

} // namespace

GuessTable::GuessTable(Lobby& lobby, long long roomId, const Terms& terms) : PartyTable(lobby, roomId, terms)
{
    missTheLost();
}

Manners GuessTable::manners() const
{
    using namespace guess;
    Manners manners;
    manners.records = {RoomInfo::command,    WordOffer::command, Answer::command,
                       StageChange::command, StageTime::command, PersonLeft::command};
    manners.shortened = {Answer::command, PersonLeft::command, Gift::command};
    manners.inParts = {};
    manners.loose.insert({ChatLine::command, Gift::command});
    return manners;
}

// ---- Who comes and goes

void GuessTable::onArrive(Player& player)
{
    here_.insert(player.id());
    PartyTable::onArrive(player);
    for (const Player& other : players())
        if (!other.robot() && !here_.count(other.id()))
            send(player, guess::JudgeLine{guess::kAwayLine, {other.id()}});
    send(player, guess::GoldLeft{player.account.gold});
    const auto isOwn = [&](const guess::RankRow& row) { return row.playerId == player.id(); };
    if (std::any_of(ranking_.rows.begin(), ranking_.rows.end(), isOwn))
        send(player, ranking_);
}

void GuessTable::onLeave(Player& player)
{
    if (here_.erase(player.id()) || player.robot())
        sendAll(guess::JudgeLine{guess::kAwayLine, {player.id()}});
    PartyTable::onLeave(player);
}

/// Tells the players when the next game begins. On `Begin`, the client starts a count-down of its usual length, which
/// `StageChange` corrects.
void GuessTable::tellBegin(const party::Begin& begin)
{
    stageStart_ = lobby().now();
    stageEnd_ = stageStart_ + begin.seconds.value_or(0);
    sendAll(party::Begin{begin.state, {}});
    if (stageEnd_ > stageStart_)
        sendAll(guess::StageChange{int(stage_), int(stageEnd_ - stageStart_)});
}

void GuessTable::missTheLost()
{
    for (const Player& player : players())
        if (player.line.expired() && here_.erase(player.id()))
            sendAll(guess::JudgeLine{guess::kAwayLine, {player.id()}});
    after(1, [this] { missTheLost(); });
}

// ---- Messages to the players

void GuessTable::tellRoom(const Player& to, long long newcomer)
{
    guess::RoomInfo info;
    static_cast<party::RoomHead&>(info) = head(newcomer);
    info.operatorId = drawer_;
    info.operatorState = int(stage_);
    info.operatorStageLeftTime = int(std::max(0LL, stageEnd_ - lobby().now()));
    info.operatorStageSumTime = int(stageEnd_ - stageStart_);
    info.rightPlayerList = right_;
    for (const Player& player : players())
        if (player.seat) {
            guess::PlayerRow row = rowOf<guess::PlayerRow>(player);
            const Scores scores = scores_[player.id()];
            row.cur_score = scores.round;
            row.sum_score = scores.sum;
            row.refresh_num = player.id() == drawer_ ? refreshed_ : 0;
            info.players.push_back(row);
        }
    info.viewers = onlookerRows();
    send(to, info);
}

void GuessTable::tellStanding(const Player& to)
{
    if (stage_ == guess::Phase::Choosing && to.id() == drawer_)
        send(to, offerFor(to));
    if (stage_ >= guess::Phase::Drawing) {
        send(to, guess::History{picture_.write()});
        tellHints(to);
    }
    if (stage_ == guess::Phase::Showing)
        tellAnswer(to);
}

void GuessTable::tellHints(const Player& to)
{
    const std::string language = languageOf(to), word = inLanguage(wordRow(word_), language);
    if (to.id() == drawer_)
        return send(to, guess::Hints{{word}, 1});
    guess::Hints hints{{inLanguage(fieldOf(table("hints"), toText(wordRow(word_), "hint").c_str()), language)}, 1};
    if (tellsLength_)
        hints.hints.push_back(fillMarkers(inLanguage(fieldOf(table("hints"), "letters"), language),
                                          {{"count", std::to_string(utfstrlen(plain(word)))}}));
    send(to, hints);
}

void GuessTable::tellAnswer(const Player& to)
{
    send(to, guess::JudgeLine{
                 guess::kAnswerLine,
                 {inLanguage(wordRow(word_), languageOf(to)), right_.size(), drawer_, scores_[drawer_].round}});
}

std::string GuessTable::languageOf(const Player& player) const
{
    const auto person =
        std::find_if(players().begin(), players().end(), [](const Player& other) { return !other.robot(); });
    return player.robot() && person != players().end() ? person->account.language : player.account.language;
}

std::string GuessTable::wordFor(long long playerId)
{
    const Player* player = find(playerId);
    return player && word_ ? inLanguage(wordRow(word_), languageOf(*player)) : "";
}

// ---- Turns

void GuessTable::changeStage(guess::Phase stage, double seconds)
{
    ++stageNumber_;
    stage_ = stage;
    stageStart_ = lobby().now();
    stageEnd_ = stageStart_ + (long long)(seconds);
    sendAll(guess::StageChange{int(stage), int(seconds)});
}

void GuessTable::inStage(double seconds, std::function<void()> callback)
{
    after(seconds, [this, callback = std::move(callback), number = stageNumber_] {
        if (number == stageNumber_)
            callback();
    });
}

void GuessTable::onBegin()
{
    scores_.clear();
    ranking_.rows.clear();
    toDraw_.clear();
    for (const Player& player : players()) {
        if (!player.seat)
            continue;
        toDraw_.push_back(player.id());
        scores_[player.id()] = {};
    }
    sendAll(guess::JudgeLine{3, {}});
    nextTurn();
}

void GuessTable::nextTurn()
{
    while (!toDraw_.empty() && !find(toDraw_.back()))
        toDraw_.pop_back();
    if (toDraw_.empty())
        return finish();
    drawer_ = toDraw_.back();
    toDraw_.pop_back();
    for (auto& [id, scores] : scores_)
        scores.round = 0;
    right_.clear();
    rightOnlookers_.clear();
    wrong_.clear();
    picture_ = {};
    word_ = refreshed_ = 0;
    tellsLength_ = false;
    sendAll(guess::Drawer{drawer_});
    changeStage(guess::Phase::Choosing, kChoice);
    offerWords();
    inStage(kChoice, [this] { nextTurn(); });
    inStage(kChoice - kWarning, [this] { send(*find(drawer_), guess::JudgeLine{15, {}}); });
    if (find(drawer_)->robot())
        inStage(Random::real(2, 4), [this] { choose(Random::oneOf(offered_)); });
}

void GuessTable::offerWords()
{
    const Player& player = *find(drawer_);
    std::vector<int> all = sketchedWords();
    if (!player.robot()) {
        all.clear();
        for (const auto& [id, row] : table("words").items())
            all.push_back(std::stoi(id));
    }
    const auto isNew = [this](int id) { return !drawn_.count(id); };
    if (std::count_if(all.begin(), all.end(), isNew) < int(kOffered))
        drawn_.clear();
    all.erase(std::stable_partition(all.begin(), all.end(), isNew), all.end());
    offered_.clear();
    while (offered_.size() < std::min(kOffered, all.size()))
        if (const int id = Random::oneOf(all); std::find(offered_.begin(), offered_.end(), id) == offered_.end())
            offered_.push_back(id);
    send(player, offerFor(player));
}

guess::WordOffer GuessTable::offerFor(const Player& player)
{
    guess::WordOffer offer;
    offer.refresh_num = refreshed_;
    offer.gold = player.account.gold;
    for (const int id : offered_)
        offer.words.push_back({id, inLanguage(wordRow(id), languageOf(player))});
    return offer;
}

void GuessTable::choose(int word)
{
    word_ = word;
    drawn_.insert(word);
    for (const Player& player : players()) {
        const std::string kind =
            inLanguage(fieldOf(table("hints"), toText(wordRow(word_), "hint").c_str()), languageOf(player));
        send(player, guess::JudgeLine{4, {drawer_, kind}});
        tellHints(player);
    }
    changeStage(guess::Phase::Drawing, kDrawing);
    inStage(kDrawing, [this] { showPicture(); });
    inStage(kLength, [this] {
        tellsLength_ = true;
        for (const Player& player : players())
            tellHints(player);
    });
    if (find(drawer_)->robot())
        drawSketch();
    for (const Player& player : players())
        if (player.robot() && player.seat && player.id() != drawer_)
            letGuess(player.id());
}

void GuessTable::showPicture()
{
    Scores& scores = scores_[drawer_];
    scores.round = countGuessing() ? 2 * int(right_.size()) : 0;
    scores.sum += scores.round;
    for (const Player& player : players())
        tellAnswer(player);
    changeStage(guess::Phase::Showing, kPicture);
    sendAll(guess::Answer{drawer_, 1, "0", scores.round, scores.sum});
    inStage(kPicture, [this] { nextTurn(); });
}

void GuessTable::finish()
{
    ++gamesPlayed_;
    std::vector<const Player*> order;
    for (const Player& player : players())
        if (scores_.count(player.id()))
            order.push_back(&player);
    std::stable_sort(order.begin(), order.end(),
                     [this](const Player* a, const Player* b) { return scores_[a->id()].sum > scores_[b->id()].sum; });
    for (const Player* player : order) {
        const long long prize = player == order.front() ? kFirstPrize : player == order.back() ? kLoss : kPrize;
        const long long gold = std::max(prize, -player->account.gold);
        player->account.gold += gold;
        ranking_.rows.push_back({player->id(), gold, player->account.country});
    }
    for (const Player* player : order)
        send(*player, guess::GoldLeft{player->account.gold});
    sendAll(ranking_);
    ++stageNumber_;
    stage_ = guess::Phase::Waiting;
    drawer_ = stageEnd_ = 0;
    stageStart_ = lobby().now();
    right_.clear(); // the points stay until the next game
    endGame();
}

void GuessTable::onGone(long long playerId)
{
    if (guessers() + (find(drawer_) != nullptr) < 2)
        return finish();
    if (playerId == drawer_ && stage_ != guess::Phase::Showing)
        nextTurn();
    else if (stage_ == guess::Phase::Drawing && !countGuessing())
        showPicture();
}

bool GuessTable::awaits(long long playerId) const
{
    if (playerId == drawer_)
        return stage_ == guess::Phase::Choosing || stage_ == guess::Phase::Drawing;
    const bool hasGuessed = std::find(right_.begin(), right_.end(), playerId) != right_.end();
    return stage_ == guess::Phase::Drawing && !hasGuessed && scores_.count(playerId);
}

int GuessTable::countGuessing() const
{
    return int(std::count_if(players().begin(), players().end(), [this](const Player& player) {
        return player.seat && player.id() != drawer_ &&
               std::find(right_.begin(), right_.end(), player.id()) == right_.end();
    }));
}

int GuessTable::guessers() const
{
    return int(std::count_if(players().begin(), players().end(),
                             [this](const Player& player) { return player.seat && player.id() != drawer_; }));
}

// ---- What the players do

void GuessTable::onGameCommand(Player& player, int command, const nlohmann::json& data)
{
    using namespace guess;
    switch (command) {
    case Guess::command: return hear(player, Entries::read<Guess>(data).text);
    case ChangeLanguage::command:
        player.account.language = Entries::read<ChangeLanguage>(data).language;
        if (stage_ == Phase::Drawing)
            tellHints(player);
        else if (stage_ == Phase::Choosing && player.id() == drawer_)
            send(player, offerFor(player));
        return;
    case StandUp::command:
    case SitDown::command: {
        const int seat = command == SitDown::command ? Entries::read<SitDown>(data).seat : 0;
        const bool isSeated = !isPlaying() && seat >= 0 && seat <= seats() && takeSeat(player.id(), seat);
        if (command == SitDown::command)
            send(player, SeatAnswer{isSeated ? SeatAnswer::Seated : SeatAnswer::Taken});
        return PartyTable::tellRoom();
    }
    default:
        // Shortly after a stage has begun, commands for the previous one may still arrive.
        if ((player.id() != drawer_ || !onDrawerCommand(command, data)) && lobby().now() - stageStart_ > kLate)
            countRefusal(player, command, data);
    }
}

bool GuessTable::onDrawerCommand(int command, const nlohmann::json& data)
{
    using namespace guess;
    if (command == OtherWords::command && stage_ == Phase::Choosing) {
        const Player& player = *find(drawer_);
        if (refreshed_ > 0 && !player.account.pay(kOtherWords, 0)) {
            send(player, WordOffer{1, refreshed_, {}, player.account.gold});
            return true;
        }
        ++refreshed_;
        offerWords();
    } else if (command == ChooseWord::command && stage_ == Phase::Choosing) {
        const int word = Entries::read<ChooseWord>(data).id;
        if (std::find(offered_.begin(), offered_.end(), word) == offered_.end())
            return false;
        choose(word);
    } else if (command == Draw::command && stage_ >= Phase::Drawing) {
        draw(data);
    } else if (command == Undo::command && stage_ >= Phase::Drawing) {
        picture_.undo();
        sendAll(Undone());
    } else if (command == Redo::command && stage_ >= Phase::Drawing) {
        picture_.redo();
        sendAll(Redone());
    } else {
        return false;
    }
    return true;
}

void GuessTable::draw(const nlohmann::json& records)
{
    picture_.take(records);
    for (const Player& player : players())
        if (player.id() != drawer_)
            send(player, guess::Strokes{records});
}

void GuessTable::drawSketch()
{
    const json records = readSketch(word_);
    const int batches = int(kDrawing * 0.6 / kBatch);
    const size_t each = records.size() / size_t(batches) + 1;
    for (size_t from = 0, batch = 1; from < records.size(); from += each, ++batch) {
        const auto begin = records.begin() + long(from);
        const auto end = records.begin() + long(std::min(from + each, records.size()));
        inStage(kBatch * double(batch), [this, part = json(json::array_t(begin, end))] { draw(part); });
    }
}

bool GuessTable::saysWord(const std::string& text) const
{
    return std::any_of(LANGUAGE_LIST.begin(), LANGUAGE_LIST.end(), [&](const std::string& language) {
        return isWordIn(text, inLanguage(wordRow(word_), language));
    });
}

/// Takes a text as a guess if the player has yet to guess the word, or else as a line of the chat. While others still
/// guess, a line that contains the word is shown only to its writer. Whoever looks on reads that they are right, but
/// only once a turn.
void GuessTable::hear(const Player& player, const std::string& text)
{
    const bool hasGuessed = std::find(right_.begin(), right_.end(), player.id()) != right_.end();
    const bool mayGuess = stage_ == guess::Phase::Drawing && player.id() != drawer_ && !hasGuessed;
    if (mayGuess && player.seat)
        return takeGuess(player, text);
    if (stage_ != guess::Phase::Drawing || !saysWord(text))
        return sendAll(guess::ChatLine{player.id(), text});
    send(player, guess::ChatLine{player.id(), text});
    if (mayGuess && rightOnlookers_.insert(player.id()).second)
        send(player, guess::Answer{player.id(), 1, "", 0, 0});
    else
        tellWithheld(player);
}

void GuessTable::tellWithheld(const Player& player)
{
    constexpr int kHintLine = 5;
    send(player, guess::JudgeLine{kHintLine, {inLanguage(fieldOf(table("hints"), "withheld"), languageOf(player))}});
}

void GuessTable::takeGuess(const Player& player, const std::string& text)
{
    using namespace guess;
    Scores& scores = scores_[player.id()];
    if (!saysWord(text)) {
        wrong_.insert(plain(text));
        sendAll(ChatLine{player.id(), text});
        return sendAll(Answer{player.id(), 0, text, scores.round, scores.sum});
    }
    send(player, ChatLine{player.id(), text}); // to nobody else, since others may still guess
    right_.push_back(player.id());
    const int place = int(right_.size());
    scores.round = std::max(1, guessers() + (place == 1 ? 2 : 2 - place));
    scores.sum += scores.round;
    sendAll(Answer{player.id(), 1, place == 1 ? "1" : "0", scores.round, scores.sum});
    if (!countGuessing())
        return showPicture();
    if (countGuessing() == 1 && stageEnd_ - lobby().now() > kHurry) {
        stageEnd_ = lobby().now() + (long long)(kHurry);
        sendAll(StageTime{int(kHurry), int(kHurry)});
        inStage(kHurry, [this] { showPicture(); });
    }
}

void GuessTable::letGuess(long long playerId)
{
    inStage(Random::real(6, 16), [this, playerId] {
        const Player* player = find(playerId);
        if (!player || std::find(right_.begin(), right_.end(), playerId) != right_.end())
            return;
        const double seen = 1 - double(stageEnd_ - lobby().now()) / kDrawing;
        const bool knows = Random::real() < seen * 0.8 && !picture_.operations().empty();
        const std::string language = languageOf(*player);
        const std::string guess =
            knows ? inLanguage(wordRow(word_), language) : wrongGuess(word_, language, wrong_, tellsLength_);
        if (!guess.empty())
            takeGuess(*player, guess);
        if (stage_ == guess::Phase::Drawing && !knows)
            letGuess(playerId);
    });
}

namespace {
REGISTER_TABLE(GAME_GUESS_ID, GuessTable, {{kGuessHall, 500}});
}

} // namespace server
