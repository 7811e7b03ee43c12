#include "app/product/ludo/model/Referee.h"

#include <algorithm>
#include <tuple>

namespace ludo {

Referee::Referee(Mode mode, bool isTeam) : mode(mode), isTeam(isTeam)
{
    board_.mode = mode;
}

Referee::Player& Referee::addPlayer(int seat, long long playerId)
{
    Player& player = players_[seat];
    player.playerId = playerId;
    if (mode == Quick)
        player.pieceSteps[0] = RoadType::START_STEP;
    board_.sides[seat] = &player;
    return player;
}

const Referee::Player* Referee::find(long long playerId) const
{
    for (const auto& [seat, player] : players_)
        if (player.playerId == playerId)
            return &player;
    return nullptr;
}

// ---- The turn

void Referee::begin(long long playerId)
{
    startTurn(players_.begin()->first);
    for (const auto& [seat, player] : players_)
        if (player.playerId == playerId)
            startTurn(seat);
}

void Referee::startTurn(int seat)
{
    for (auto& [other, player] : players_)
        player.hand.clear();
    turn_ = seat;
    mayRoll_ = true;
    sixes_ = 0;
    beforeRoll_.reset();
}

/// In a team match, players roll for the partner even after finishing.
bool Referee::plays(const Player& player) const
{
    return !player.hasLeft && (isTeam || !player.isFinish);
}

void Referee::pass()
{
    auto next = players_.find(turn_);
    do {
        if (++next == players_.end())
            next = players_.begin();
    } while (!plays(next->second) && next->first != turn_);
    startTurn(next->first);
}

int Referee::moverSeat() const
{
    return players_.at(turn_).isFinish && hasPartner(turn_) ? partnerOf(turn_) : turn_;
}

std::vector<Move> Referee::getChoices() const
{
    return isOver() || mayRoll_ ? std::vector<Move>() : board_.getAllMoves(moverSeat(), getThrower().hand);
}

Pieces Referee::getMovablePieces() const
{
    if (isOver() || mayRoll_)
        return {};
    return board_.getOffer(moverSeat(), getThrower().hand).pieces();
}

Roll Referee::roll(int value)
{
    Player& thrower = players_.at(turn_);
    beforeRoll_ = BeforeRoll{thrower.hand, sixes_};
    thrower.addToHand(value);
    sixes_ = value == 6 ? sixes_ + 1 : 0;
    const bool isThirdSix = sixes_ == 3;
    if (isThirdSix) {
        thrower.burnSixes();
        sixes_ = 0;
    }
    mayRoll_ = value == 6 && !isThirdSix;

    Roll roll;
    roll.playerId = thrower.playerId;
    roll.value = value;
    roll.pieces = getMovablePieces();
    roll.ownerId = getMover().playerId;
    roll.isThirdSix = isThirdSix;
    roll.furtherRolls = int(mayRoll_);
    return roll;
}

Roll Referee::rollAgain(int value)
{
    players_.at(turn_).hand = beforeRoll_->hand;
    sixes_ = beforeRoll_->sixes;
    Roll again = roll(value);
    again.replacesLast = true;
    return again;
}

bool Referee::mayMove(long long owner, const Pieces& pieces, int value) const
{
    if (isOver() || mayRoll_ || owner != getMover().playerId)
        return false;
    const std::vector<Move> choices = getChoices();
    return std::any_of(choices.begin(), choices.end(), [&](const Move& choice) {
        return choice.value == value && choice.pieces.size() == pieces.size() &&
               std::is_permutation(pieces.begin(), pieces.end(), choice.pieces.begin());
    });
}

MoveResult Referee::move(const Move& move)
{
    Player& thrower = players_.at(turn_);
    Player& mover = players_.at(moverSeat());
    beforeRoll_.reset();
    thrower.useValue(move.value);
    const Board::Outcome outcome = board_.move(moverSeat(), move.pieces, move.value);
    mover.captures += int(outcome.captured.size());

    MoveResult result;
    result.throwerId = thrower.playerId;
    MoveRow& row = result.moves.emplace_back();
    row.playerId = mover.playerId;
    row.pieces = move.pieces;
    row.step = outcome.step;
    row.pairs = mover.pairs;
    row.captures = mover.captures;
    row.value = move.value;
    for (const auto& [seat, pieces] : outcome.captured) {
        players_.at(seat).killed += int(pieces.size());
        row.captured[players_.at(seat).playerId] = pieces;
    }
    goOn(mover, outcome);
    row.isFinish = mover.isFinish;
    result.pieces = getMovablePieces();
    return result;
}

void Referee::goOn(Player& mover, const Board::Outcome& outcome)
{
    const bool isHome = outcome.step == RoadType::MAX_STEP;
    if (isHome && mover.hasFinished(mode)) {
        finish(mover);
        if (!isOver())
            pass();
    } else if (isHome || !outcome.captured.empty()) {
        mayRoll_ = true;
    } else if (getChoices().empty()) {
        pass();
    }
}

void Referee::leave(long long playerId)
{
    for (auto& [seat, player] : players_)
        if (player.playerId == playerId && !player.hasLeft && !isOver()) {
            for (const auto& [other, each] : players_)
                player.leftAt = std::max(player.leftAt, each.leftAt);
            ++player.leftAt;
            player.hasLeft = true;
            player.inPlay = false;
            player.returnToBase();
            player.hand.clear();
            checkDesertion();
            if (seat == turn_ && !isOver())
                pass();
        }
}

// ---- The end

void Referee::finish(Player& player)
{
    player.isFinish = true;
    auto isRanked = [](const auto& each) { return each.second.ranking > 0; };
    if (!isTeam)
        player.ranking = int(std::count_if(players_.begin(), players_.end(), isRanked)) + 1;
    if (mode == Quick)
        player.returnToBase();
    checkEnd();
}

bool Referee::hasWon(int seat) const
{
    auto all = [&](int member, auto condition) {
        return condition(players_.at(member)) && (!hasPartner(member) || condition(players_.at(partnerOf(member))));
    };
    const int opponent = seat % 4 + 1;
    return all(seat, [](const Player& player) { return player.isFinish; }) ||
           (players_.count(opponent) && !all(opponent, [](const Player& player) { return !player.hasLeft; }));
}

void Referee::checkEnd()
{
    if (isTeam) {
        over_ = std::any_of(players_.begin(), players_.end(), [&](const auto& each) { return hasWon(each.first); });
    } else {
        over_ =
            std::count_if(players_.begin(), players_.end(), [&](const auto& each) { return plays(each.second); }) < 2;
    }
}

/// Ends the match if too few are left after somebody has gone. Without teams, it goes on while two are here, even if
/// one of them has finished. But a player who must capture somebody before going home needs another one who plays.
void Referee::checkDesertion()
{
    if (isTeam)
        return checkEnd();
    int here = 0, playing = 0;
    bool mayGoHome = false;
    for (const auto& [seat, player] : players_) {
        here += !player.hasLeft;
        playing += plays(player);
        mayGoHome |= plays(player) && board_.mayGoHome(seat);
    }
    over_ = here < 2 || (playing < 2 && !mayGoHome);
}

std::vector<std::vector<const Referee::Player*>> Referee::getStandings() const
{
    std::vector<std::vector<const Player*>> groups(isTeam ? 2 : 1);
    for (const auto& [seat, player] : players_)
        groups[isTeam && !hasWon(seat)].push_back(&player);
    // First those who have finished, in their order; then those who still played; then those who left, the last one
    // first.
    auto key = [](const Player* player) {
        return std::tuple(player->ranking == 0, player->ranking, player->hasLeft, -player->leftAt);
    };
    std::stable_sort(groups[0].begin(), groups[0].end(),
                     [&](const Player* a, const Player* b) { return key(a) < key(b); });
    return groups;
}

} // namespace ludo
