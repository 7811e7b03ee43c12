#include "app/product/baloot/model/Referee.h"

#include <algorithm>
#include <utility>

namespace baloot {

namespace {

constexpr int kTricks = kFullHand;
constexpr int kLastTrick = 10;
/// In Sun, only a team with more than this score can be doubled, and only by a team with at most this score.
constexpr int kFarAhead = 100;

/// The score for all tricks together.
constexpr int kHokomScore = 16, kSunScore = 26;
/// The score of a team that wins every trick.
constexpr int kHokomKaboot = 25, kSunKaboot = 44;

/// The score for ten card points.
int scoreFactor(const Referee::Contract& contract)
{
    return contract.isSun() ? 2 : 1;
}

} // namespace

void Referee::deal(const Cards& shuffled)
{
    stock_ = shuffled;
    dealer_ = next(dealer_);
    players_ = {};
    contract_ = {};
    results_ = {};
    trick_.clear();
    caller_ = doubler_ = 0;
    isSecondRound_ = false;
    for (Player& player : players_) {
        player.hand.assign(stock_.end() - 5, stock_.end());
        stock_.resize(stock_.size() - 5);
    }
    faceUp_ = stock_.back();
    stock_.pop_back();
    turn_ = next(dealer_);
    phase_ = auction_ == Auction::Full ? FirstBids : ChoosingSuit;
}

// ---- The auction

std::vector<int> Referee::getOffers() const
{
    if (phase_ == Confirming)
        return {1, 0, 1, 0};
    const bool isLate = turn_ == dealer_ || next(turn_) == dealer_;
    return {1, isLate, caller_ == 0, 1};
}

bool Referee::mayBid(int bid) const
{
    const bool isAuction = phase_ >= FirstBids && phase_ <= Confirming;
    return isAuction && bid >= Sun && bid <= Pass && getOffers()[size_t(bid - 1)];
}

void Referee::bid(int bid)
{
    if (bid == Sun || bid == Ashkal)
        return buy(bid, 0);
    if (phase_ == Confirming) {
        if (!isSecondRound_)
            return buy(HokomName, suitOf(faceUp_));
        phase_ = ChoosingSuit;
        return;
    }
    if (bid == Hokom)
        caller_ = turn_;
    turn_ = next(turn_);
    endBid();
}

void Referee::endBid()
{
    if (turn_ == caller_) {
        phase_ = Confirming;
    } else if (!caller_ && turn_ == next(dealer_)) {
        phase_ = isSecondRound_ ? Waiting : SecondBids;
        isSecondRound_ = true;
    }
}

std::vector<int> Referee::getSuits() const
{
    const bool isFaceUp = !isSecondRound_;
    std::vector<int> flags;
    for (int suit = Diamonds; suit <= Spades; ++suit)
        flags.push_back((suit == suitOf(faceUp_)) == isFaceUp);
    return flags;
}

bool Referee::mayPassSuit() const
{
    return auction_ == Auction::SuitsOnly && !(isSecondRound_ && turn_ == dealer_);
}

bool Referee::mayChoose(int suit) const
{
    if (phase_ != ChoosingSuit)
        return false;
    return suit == kNoSuit ? mayPassSuit() : suit >= Diamonds && suit <= Spades && getSuits()[size_t(suit - 1)];
}

void Referee::choose(int suit)
{
    if (suit != kNoSuit)
        return buy(isSecondRound_ ? SecondHokom : HokomName, suit);
    turn_ = next(turn_);
    isSecondRound_ = isSecondRound_ || turn_ == next(dealer_);
}

void Referee::buy(int name, int suit)
{
    contract_ = {turn_, name, suit};
    at(name == AshkalName ? partnerOf(turn_) : turn_).hand.push_back(faceUp_);
    for (Player& player : players_)
        while (player.hand.size() < kFullHand) {
            player.hand.push_back(stock_.back());
            stock_.pop_back();
        }
    for (Player& player : players_) {
        player.choices = findProjects(player.hand);
        player.hasBaloot = suit && holds(player.hand, suit * 100 + King) && holds(player.hand, suit * 100 + Queen);
    }
    if (hasDoubling()) {
        phase_ = Doubling;
        turn_ = next(turn_);
    } else {
        beginDeclaring();
    }
}

// ---- With eight cards

bool Referee::hasDoubling() const
{
    const size_t buyers = size_t(teamOf(contract_.buyer));
    return !contract_.isSun() || (scores_[buyers] > kFarAhead && scores_[1 - buyers] <= kFarAhead);
}

bool Referee::mayDouble(int level, int mode) const
{
    if (phase_ != Doubling)
        return false;
    const bool isMode = hasModes() ? mode == Close || mode == Open : mode == NoMode;
    return level == NotDoubled || (level == getLevel() && isMode);
}

/// Takes in a double or a pass. Each of the buyer's opponents may double. Once one has, buyer and doubler take turns,
/// until one of them passes or calls Gahwa. In Sun, one double ends the doubling.
void Referee::callDouble(int level, int mode)
{
    if (level == NotDoubled) {
        const bool isFirst = contract_.level == NotDoubled && turn_ == next(contract_.buyer);
        if (!isFirst)
            return beginDeclaring();
        turn_ = partnerOf(turn_);
        return;
    }
    contract_.level = level;
    if (mode != NoMode)
        contract_.mode = mode;
    if (level == Double)
        doubler_ = turn_;
    turn_ = turn_ == doubler_ ? contract_.buyer : doubler_;
    if (level == Gahwa || contract_.isSun())
        beginDeclaring();
}

void Referee::beginDeclaring()
{
    phase_ = Declaring;
    turn_ = next(dealer_);
}

bool Referee::mayDeclare(int seat, const Projects& projects) const
{
    const Projects& choices = getPlayer(seat).choices;
    for (size_t i = 0; i < projects.size(); ++i) {
        if (std::find(choices.begin(), choices.end(), projects[i]) == choices.end())
            return false;
        for (size_t other = 0; other < i; ++other)
            if (overlap(projects[i], projects[other]))
                return false;
    }
    return phase_ == Declaring;
}

void Referee::declare(int seat, const Projects& projects)
{
    at(seat).projects = projects;
}

void Referee::endDeclaring()
{
    // Of two equal projects, the one counts whose player comes first in turn.
    int strongest = 0;
    const Cards* best = nullptr;
    for (int i = 0, seat = next(dealer_); i < 4; ++i, seat = next(seat))
        for (const Cards& project : getPlayer(seat).projects)
            if (!best || isStronger(project, *best, contract_.isSun())) {
                best = &project;
                strongest = seat;
            }
    for (int seat = 1; seat <= 4; ++seat)
        if (strongest && teamOf(seat) != teamOf(strongest))
            at(seat).projects.clear();
    countProjects();
    phase_ = Playing;
}

void Referee::countProjects()
{
    for (int seat = 1; seat <= 4; ++seat) {
        TeamResult& result = teamAt(seat);
        if (getPlayer(seat).hasBaloot)
            result.balootPoints = pointsOf(BalootOfTrumps);
        for (const Cards& project : getPlayer(seat).projects) {
            result.projects.push_back(project);
            result.projectPoints += pointsOf(kindOf(project, contract_.isSun()));
        }
    }
}

// ---- The tricks

const Referee::Play& Referee::getWinningPlay() const
{
    const Play* winning = &trick_.front();
    for (const Play& play : trick_)
        if (trumps().beats(play.card, winning->card))
            winning = &play;
    return *winning;
}

Playable Referee::getPlayable() const
{
    const Cards& hand = getPlayer(turn_).hand;
    const int trumpSuit = contract_.trumps;
    Playable playable;
    for (int suit = Diamonds; suit <= Spades; ++suit)
        if (holdsSuit(hand, suit))
            playable.suits.push_back(suit);
    if (trick_.empty()) {
        if (contract_.mode == Close && playable.suits.size() > 1)
            playable.suits.erase(std::remove(playable.suits.begin(), playable.suits.end(), trumpSuit),
                                 playable.suits.end());
        return playable;
    }

    const int led = suitOf(trick_.front().card);
    const bool follows = holdsSuit(hand, led);
    const bool trumpsIn = !follows && holdsSuit(hand, trumpSuit) && getWinningSeat() != partnerOf(turn_);
    if (follows)
        playable.suits = {led};
    else if (trumpsIn)
        playable.suits = {trumpSuit};
    int highest = 0;
    for (const Play& play : trick_)
        if (trumps().includes(play.card) && (!highest || trumps().beats(play.card, highest)))
            highest = play.card;
    if (highest && playable.suits == std::vector<int>{trumpSuit} && (led == trumpSuit || trumpsIn))
        playable.toBeat = {1, highest};
    return playable;
}

bool Referee::mayPlay(int card) const
{
    return phase_ == Playing && holds(getPlayable().of(getPlayer(turn_).hand), card);
}

int Referee::play(int card)
{
    Cards& hand = at(turn_).hand;
    hand.erase(std::find(hand.begin(), hand.end(), card));
    trick_.push_back({turn_, card});
    turn_ = next(turn_);
    return trick_.size() == 4 ? endTrick() : 0;
}

int Referee::endTrick()
{
    turn_ = getWinningSeat();
    ++at(turn_).tricks;
    TeamResult& result = teamAt(turn_);
    ++result.tricks;
    for (const Play& play : trick_)
        result.cards += trumps().pointsOf(play.card);
    trick_.clear();
    if (getPlayer(turn_).hand.empty()) {
        result.lastTrick = kLastTrick;
        settle();
    }
    return turn_;
}

// ---- The score

/// Rounds the opponents' score and gives the buyers the rest, so that both add up to the score for all tricks. A team
/// that has won every trick gets more.
void Referee::scoreTricks(TeamResult& buyers, TeamResult& others) const
{
    const bool isSun = contract_.isSun();
    others.trickScore = ((others.cards + others.lastTrick) * scoreFactor(contract_) + 4) / 10;
    buyers.trickScore = (isSun ? kSunScore : kHokomScore) - others.trickScore;
    for (TeamResult* team : {&buyers, &others})
        if (team->tricks == 0 || team->tricks == kTricks)
            team->trickScore = team->tricks == 0 ? 0 : isSun ? kSunKaboot : kHokomKaboot;
}

bool Referee::haveFailed(const TeamResult& buyers, const TeamResult& others) const
{
    auto points = [](const TeamResult& team) {
        return team.cards + team.lastTrick + team.projectPoints + team.balootPoints;
    };
    return others.tricks > 0 && (buyers.tricks == 0 || points(buyers) < points(others));
}

void Referee::settle()
{
    TeamResult& buyers = teamAt(contract_.buyer);
    TeamResult& others = teamAt(next(contract_.buyer));
    scoreTricks(buyers, others);
    for (TeamResult& team : results_)
        team.score = team.trickScore + team.projectPoints * scoreFactor(contract_) / 10;
    const bool failed = contract_.hasFailed = haveFailed(buyers, others);
    if (failed)
        others.score += std::exchange(buyers.score, 0);
    else if (contract_.level != NotDoubled)
        buyers.score += std::exchange(others.score, 0);
    for (TeamResult& team : results_)
        team.score *= std::max(contract_.level, 1);
    if (contract_.level == Gahwa) {
        buyers.score = failed ? 0 : kGoal;
        others.score = failed ? kGoal : 0;
    }
    for (size_t team = 0; team < 2; ++team) {
        results_[team].score += results_[team].balootPoints / 10; // king and queen of trumps count for whoever has them
        scores_[team] += results_[team].score;
    }
    phase_ = getWinner() < 0 ? DealOver : GameOver;
}

int Referee::getWinner() const
{
    for (size_t team = 0; team < 2; ++team)
        if (results_[team].score >= kGoal)
            return int(team); // a Gahwa decides the game, whatever the scores were before
    const auto [first, second] = scores_;
    return std::max(first, second) < kGoal || first == second ? -1 : int(second > first);
}

} // namespace baloot
