#include "server/tables/SpyTable.h"

#include "app/GameIds.h"
#include "app/product/spy/model/Questions.h"
#include "app/product/spy/model/Requests.h"
#include "engine/base/Random.h"
#include "server/lobby/Lobby.h"
#include "server/players/SpyWords.h"
#include "server/requests/Handlers.h"

namespace server {

namespace {

// Seconds
constexpr double kWord = 6; // until all players have seen their words
constexpr double kBanner = 2;
constexpr double kAfterVote = 1.5;
constexpr double kResult = 2;
constexpr int kDescribing = 40;
constexpr int kSpeaking = 20;
constexpr int kVoting = 20;
constexpr int kGuessing = 30;

constexpr int kGameStarts = 3; // the number of the sentence in which the judge says that a game starts
constexpr int kMostTies = 3;   // ties in a round, after which nobody is voted out

/// The gold that a game brings or costs a player, as the client's rules say.
long long goldFor(int role, bool won, bool isLarge)
{
    if (won)
        return role == spy::Spy ? 400 : isLarge ? 300 : 150;
    return isLarge ? -300 : -200;
}

} // namespace

Manners SpyTable::manners() const
{
    using namespace spy;
    Manners manners;
    manners.records = {RoomInfo::command,      party::Begin::command, Word::command,       Round::command,
                       Describing::command,    Speaking::command,     Voting::command,     TieBreak::command,
                       SpeakingInTie::command, VotedOut::command,     Guessing::command,   Guess::command,
                       Result::command,        Remaining::command,    Translation::command};
    manners.shortened = {RoomInfo::command, Guess::command, party::PersonLeft::command};
    manners.loose.insert({party::ChatLine::command, party::Gift::command, Remaining::command});
    return manners;
}

std::vector<long long> SpyTable::voices() const
{
    std::vector<long long> voices;
    for (const Player& player : players())
        if (player.robot() && phase_.isFor(spy::Phase::Speaking, player.id()))
            voices.push_back(player.account.aid);
    return voices;
}

bool SpyTable::awaits(long long playerId) const
{
    using spy::Phase;
    const bool isForAll = phase_.kind == Phase::Describing || phase_.kind == Phase::Voting;
    return isForAll ? due_.count(playerId) > 0
                    : phase_.isFor(Phase::Speaking, playerId) || phase_.isFor(Phase::Guessing, playerId);
}

/// Whether a player who looks for another table has left a running game on purpose. The client sends no farewell then,
/// but a line that is still connected shows that the player was not cut off.
bool SpyTable::hasGivenUp(const Account& person) const
{
    return isPlaying() && std::any_of(players().begin(), players().end(), [&](const Player& player) {
               return player.id() == person.playerId && player.seat && !player.line.expired();
           });
}

// ---- The players and the room

const std::string& SpyTable::wordOf(const Player& player) const
{
    return words_->wordFor(rules_->roleOf(player.id()), player.account.language);
}

spy::Players SpyTable::bySeat() const
{
    std::map<int, long long> seats;
    for (const Player& player : players())
        if (player.seat)
            seats[player.seat] = player.id();
    spy::Players ids;
    for (const auto& [seat, id] : seats)
        ids.push_back(id);
    return ids;
}

void SpyTable::tellBegin(const party::Begin& begin)
{
    const bool isSoon = begin.state == party::Begin::SoonAgain;
    sendAll(party::Begin{isSoon ? party::Begin::Soon : begin.state, begin.seconds});
}

void SpyTable::tellRoom(const Player& to, long long newcomer)
{
    using namespace spy;
    RoomInfo info;
    static_cast<party::RoomHead&>(info) = head(newcomer);
    info.ante = priceOfDefeat();
    for (const Player& player : players()) {
        if (!player.seat)
            continue;
        SeatRow& row = info.players.emplace_back(rowOf<SeatRow>(player));
        if (!isPlaying() || !rules_)
            continue;
        row.isOut = !rules_->isIn(player.id());
        row.role = row.isOut == true ? rules_->roleOf(player.id()) : Unknown;
        row.hasDescribed =
            phase_.kind != Phase::Voting && Ballot::contains(turn_, player.id()) && !due_.count(player.id());
    }
    info.viewers = onlookerRows();
    send(to, info);
}

void SpyTable::tellReplay(const Player& to)
{
    tellRoom(to, to.id());
    send(to, party::Replay{1});
    tellStanding(to);
}

void SpyTable::tellStanding(const Player& to)
{
    using namespace spy;
    if (Ballot::contains(rules_->players(), to.id()))
        send(to, Word{wordOf(to)});
    send(to, Remaining{rules_->countLeft(Civilian), rules_->countLeft(Spy)});
    send(to, Round{round_});
    if (phase_.kind == Phase::Voting || next_ == &SpyTable::vote) // also in the moment before the vote
        send(to, descriptions());
    if (tellStage_)
        tellStage_(to);
    if (phase_.kind == Phase::Voting)
        send(to, votes());
}

void SpyTable::tellRemaining()
{
    sendAll(spy::Remaining{rules_->countLeft(spy::Civilian), rules_->countLeft(spy::Spy)});
}

void SpyTable::onCommand(Player& player, int command, const nlohmann::json& data)
{
    if (command != party::AskLeave::command || !player.seat || !hasJustBegun())
        PartyTable::onCommand(player, command, data);
}

void SpyTable::onLeave(Player& player)
{
    if (isPlaying() && !isDecided_ && player.seat && !player.robot())
        player.account.stake(priceOfDefeat());
    PartyTable::onLeave(player);
}

void SpyTable::onGone(long long playerId)
{
    rules_->remove(playerId);
    due_.erase(playerId);
    if (isDecided_)
        return;
    tellRemaining();
    const bool isAccused = phase_.kind == spy::Phase::Voting && ballot_.isCandidate(playerId);
    if (guesser_ == playerId && phase_.kind == spy::Phase::Guessing)
        guess("");
    else if (!guesser_ && (rules_->winner() || isAccused))
        goOn();
    else if (phase_.isFor(spy::Phase::Speaking, playerId) || (phase_.kind != spy::Phase::Judging && due_.empty()))
        endStage();
}

// ---- Stages

void SpyTable::pause(double seconds, Step next)
{
    phase_ = {};
    stageBegan_ = lobby().now();
    tellStage_ = nullptr;
    next_ = next;
    endStage(seconds);
}

template <class Message> void SpyTable::open(spy::Phase stage, Message message, int seconds, Step next)
{
    phase_ = std::move(stage);
    message.seconds = seconds;
    sendAll(message);
    stageBegan_ = lobby().now();
    stageEnd_ = stageBegan_ + seconds;
    tellStage_ = [this, message](const Player& to) {
        Message now = message;
        now.seconds = int(std::max(stageEnd_ - lobby().now(), 1LL));
        send(to, now);
    };
    next_ = next;
    endStage(seconds + kLate);
}

void SpyTable::endStage(double seconds)
{
    after(seconds, [this, step = ++step_] {
        if (step == step_)
            (this->*next_)();
    });
}

void SpyTable::letRobots(const spy::Players& players, float from, float to, const std::function<void(long long)>& act)
{
    for (long long id : players)
        if (const Player* player = find(id); player && player->robot())
            after(Random::real(from, to), [=, step = step_] {
                if (step == step_)
                    act(id);
            });
}

// ---- The course of a game

void SpyTable::onBegin()
{
    rules_.emplace(bySeat());
    words_ = &SpyWords::draw();
    startTime_ = lobby().now();
    round_ = 0;
    isDecided_ = false;
    said_.clear();
    turn_.clear();
    sendAll(party::JudgeLine{kGameStarts, {}});
    for (const Player& player : players())
        send(player, spy::Word{wordOf(player)});
    tellRemaining();
    pause(kWord, &SpyTable::nextRound);
}

void SpyTable::nextRound()
{
    ties_ = 0;
    sendAll(spy::Round{++round_});
    turn_ = rules_->remaining();
    due_ = {turn_.begin(), turn_.end()};
    pause(kBanner, &SpyTable::describe);
}

/// Removes from `turn_` the players who have left.
bool SpyTable::areStillTied()
{
    const auto isGone = [this](long long id) { return !rules_->isIn(id); };
    turn_.erase(std::remove_if(turn_.begin(), turn_.end(), isGone), turn_.end());
    return turn_.size() > 1;
}

void SpyTable::describe()
{
    using namespace spy;
    if (!areStillTied())
        return nextRound();
    due_ = {turn_.begin(), turn_.end()};
    for (long long id : turn_)
        said_[id].clear();
    const Phase stage{Phase::Describing, turn_};
    if (isVoiceRoom()) {
        if (!ties_)
            return nextSpeaker();
        sendAll(TieBreak{0, turn_});
        return pause(kBanner, &SpyTable::nextSpeaker);
    }
    if (ties_)
        open(stage, TieBreak{0, turn_}, kDescribing, &SpyTable::tellDescriptions);
    else
        open(stage, Describing{0, turn_}, kDescribing, &SpyTable::tellDescriptions);
    letRobots(turn_, 4, 14, [this](long long robot) { say(robot, drawClue(robot)); });
}

void SpyTable::nextSpeaker()
{
    const auto next = std::find_if(turn_.begin(), turn_.end(), [this](long long id) { return due_.count(id); });
    if (next == turn_.end())
        return tellDescriptions();
    due_.erase(*next);
    const spy::Phase stage{spy::Phase::Speaking, {*next}};
    if (ties_)
        open(stage, spy::SpeakingInTie{{*next}}, kSpeaking, &SpyTable::nextSpeaker);
    else
        open(stage, spy::Speaking{*next}, kSpeaking, &SpyTable::nextSpeaker);
    letRobots({*next}, 4, 9, [this](long long) { endStage(); });
}

void SpyTable::tellDescriptions()
{
    sendAll(descriptions());
    pause(1, &SpyTable::vote);
}

spy::Descriptions SpyTable::descriptions() const
{
    spy::Descriptions descriptions;
    for (long long id : turn_)
        descriptions.all.push_back({id, said_.at(id)});
    return descriptions;
}

void SpyTable::vote()
{
    if (ties_ && !areStillTied())
        return nextRound();
    ballot_ = {ties_ ? turn_ : rules_->remaining(), {}};
    due_.clear();
    for (long long id : rules_->remaining())
        if (ballot_.isFor(id))
            due_.insert(id);
    open({spy::Phase::Voting, {}}, spy::Voting{0, ballot_.candidates}, kVoting, &SpyTable::countVotes);
    letRobots({due_.begin(), due_.end()}, 3, 12, [this](long long robot) { castVote(robot, suspectOf(robot)); });
}

void SpyTable::countVotes()
{
    const spy::Players accused = ballot_.getMostAccused();
    if (accused.size() == 1)
        return voteOut(accused[0]);
    sendAll(spy::EqualVotes());
    turn_ = accused;
    due_ = {turn_.begin(), turn_.end()};
    pause(kBanner, ++ties_ == kMostTies ? &SpyTable::nextRound : &SpyTable::describe);
}

void SpyTable::voteOut(long long playerId)
{
    const int role = rules_->roleOf(playerId);
    rules_->remove(playerId);
    sendAll(spy::VotedOut{playerId, role});
    tellRemaining();
    guesser_ = role == spy::Spy ? playerId : 0;
    pause(kBanner, guesser_ ? &SpyTable::letGuess : &SpyTable::goOn);
}

void SpyTable::letGuess()
{
    if (!find(guesser_))
        return goOn();
    open({spy::Phase::Guessing, {guesser_}}, spy::Guessing{0, guesser_}, kGuessing, &SpyTable::giveUpGuess);
    letRobots({guesser_}, 4, 10, [this](long long) {
        const SpyWords& words = Random::onceIn(4) ? *words_ : SpyWords::draw();
        guess(words.wordFor(spy::Civilian, robotsLanguage()));
    });
}

void SpyTable::guess(const std::string& word)
{
    const bool isRight = words_->isCivilianWord(word);
    sendAll(spy::Guess{word, isRight});
    pause(kBanner, isRight ? &SpyTable::winByGuess : &SpyTable::goOn);
}

void SpyTable::goOn()
{
    guesser_ = 0;
    if (const int winner = rules_->winner())
        finish(winner);
    else
        nextRound();
}

void SpyTable::finish(int winner)
{
    using namespace spy;
    guesser_ = 0;
    isDecided_ = true;
    std::map<long long, Result> results;
    for (const Player& player : players()) {
        Result& result = results[player.id()];
        const std::string& language = player.account.language;
        result.winner = winner;
        result.civilians = {words_->wordFor(Civilian, language), rules_->playersOf(Civilian)};
        result.spies = {words_->wordFor(Spy, language), rules_->playersOf(Spy)};
        result.gold = player.seat ? settle(player, winner) : 0;
        result.seconds = int(lobby().now() - startTime_);
        send(player, result);
    }
    pause(kResult, &SpyTable::endGame);
    tellStage_ = [this, results](const Player& to) {
        if (const auto found = results.find(to.id()); found != results.end())
            send(to, found->second);
    };
}

long long SpyTable::priceOfDefeat() const
{
    return -goldFor(spy::Spy, false, seats() > 6);
}

long long SpyTable::settle(const Player& player, int winner)
{
    const int role = rules_->roleOf(player.id());
    Account& account = player.account;
    const long long gold = std::max(goldFor(role, winner == role, seats() > 6), -account.gold);
    if (!player.robot())
        account.gold += gold;
    ++account.counts["sum_count"];
    if (winner == role)
        ++account.counts[role == spy::Spy ? "spy_win" : "civilian_win"];
    return gold;
}

// ---- What the players do

void SpyTable::onGameCommand(Player& player, int command, const nlohmann::json& data)
{
    using namespace spy;
    if (command == AskLanguage::command) {
        player.account.language = Entries::read<AskLanguage>(data).language;
        if (isPlaying() && player.seat)
            send(player, Translation{wordOf(player)});
        return;
    }
    if (command == AskToWatch::command) {
        if (!isPlaying() && player.seat && takeSeat(player.id(), 0))
            tellRoom();
        return;
    }
    const auto said = Entries::read<AskSay>(data);
    if (command == AskSay::command && said.kind == AskSay::Chat)
        return sendAll(party::ChatLine{player.id(), said.text});
    // Shortly after a stage has begun, commands for the previous one may still arrive. They do not count as forbidden.
    if (!act(player, command, data) && isPlaying() && lobby().now() - stageBegan_ > kLate)
        countRefusal(player, command, data);
}

bool SpyTable::act(const Player& player, int command, const nlohmann::json& data)
{
    using namespace spy;
    switch (command) {
    case AskSay::command: return say(player.id(), Entries::read<AskSay>(data).text);
    case AskVote::command: return castVote(player.id(), Entries::read<AskVote>(data).playerId);
    case AskEndOfSpeech::command:
        if (!phase_.isFor(Phase::Speaking, player.id()))
            return false;
        endStage();
        return true;
    default: return true; // unknown commands are ignored
    }
}

bool SpyTable::say(long long playerId, const std::string& text)
{
    if (phase_.isFor(spy::Phase::Guessing, playerId)) {
        guess(text);
        return true;
    }
    if (!phase_.isFor(spy::Phase::Describing, playerId) || !due_.erase(playerId))
        return false;
    said_[playerId] = text;
    ++timesSaid_[text];
    if (due_.empty())
        endStage();
    return true;
}

bool SpyTable::castVote(long long voter, long long candidate)
{
    if (phase_.kind != spy::Phase::Voting || voter == candidate || !ballot_.isCandidate(candidate) ||
        !due_.erase(voter))
        return false;
    ballot_.votes[candidate].push_back(voter);
    sendAll(votes());
    if (due_.empty())
        endStage(kAfterVote);
    return true;
}

spy::Votes SpyTable::votes() const
{
    spy::Votes votes;
    for (const auto& [candidate, voters] : ballot_.votes)
        votes.all.push_back({candidate, voters});
    return votes;
}

// ---- What made-up players think

std::string SpyTable::robotsLanguage() const
{
    for (const Player& player : players())
        if (!player.robot())
            return player.account.language;
    return "en";
}

/// Returns one of the clues that have been said least often at this table. Small talk comes only when each clue has
/// been said.
std::string SpyTable::drawClue(long long playerId) const
{
    const std::string language = robotsLanguage();
    std::map<int, std::vector<std::string>> clues; // by how often they have been said
    const auto add = [&](const std::vector<std::string>& texts, int start) {
        for (const std::string& text : texts) {
            const auto said = timesSaid_.find(text);
            clues[start + (said == timesSaid_.end() ? 0 : said->second)].push_back(text);
        }
    };
    add(words_->cluesFor(rules_->roleOf(playerId), language), 0);
    add(words_->smallTalk(language), 1);
    return Random::oneOf(clues.begin()->second);
}

long long SpyTable::suspectOf(long long voter) const
{
    spy::Players others, opponents;
    for (long long candidate : ballot_.candidates) {
        if (candidate == voter)
            continue;
        const auto said = said_.find(candidate);
        if (said != said_.end() && words_->isSaidIn(said->second, rules_->roleOf(candidate)))
            return candidate;
        others.push_back(candidate);
        if (rules_->roleOf(candidate) != rules_->roleOf(voter))
            opponents.push_back(candidate);
    }
    return round_ > 1 && !opponents.empty() && Random::onceIn(3) ? Random::oneOf(opponents) : Random::oneOf(others);
}

REGISTER_TABLE(GAME_SPY_ID, SpyTable,
               {{kSpyQuickHall, 200}, {spy::EightWriters, 200}, {spy::SixVoices, 200}, {spy::EightVoices, 200}},
               {{spy::Requests::kPlayAnywhere, joinAnySpyRoom}});

} // namespace server
