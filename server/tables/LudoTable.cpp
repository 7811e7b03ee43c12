#include "server/tables/LudoTable.h"

#include "app/GameIds.h"
#include "app/product/ludo/config/LudoConfigHelp.h"
#include "app/product/ludo/model/Questions.h"
#include "app/product/ludo/model/Requests.h"
#include "app/utils/network/TcpFrame.h"
#include "engine/base/Random.h"
#include "server/lobby/Lobby.h"
#include "server/requests/Handlers.h"

#include <algorithm>

namespace server {

namespace {

/// What a player's undos in a match cost, in diamonds.
const std::vector<int> kUndoPrices{2, 6, 12, 20, 30};

// Seconds
constexpr double kLudoTurn = 20;
constexpr double kDice = 0.7;
constexpr double kUndoOffer = 2;
constexpr double kStep = 0.18;
constexpr double kScene = 1.5; // in which players watch a capture, or a piece that comes home
constexpr double kNextAtLudo = 2;
constexpr double kBreath = 0.3;

constexpr int kCaptureExp = 5;
constexpr int kHomeExp = 10;
constexpr int kWinExp = 20;
constexpr int kBooster = 4;

} // namespace

ludo::RoomKind LudoTable::type() const
{
    return ludo::RoomKind(terms.hid);
}

ludo::Mode LudoTable::mode() const
{
    return terms.playModel >= ludo::Classic && terms.playModel <= ludo::Quick ? ludo::Mode(terms.playModel)
                                                                              : ludo::Classic;
}

Manners LudoTable::manners() const
{
    using namespace ludo;
    Manners manners;
    manners.records = {RoomInfo::command,   Roll::command,      MoveResult::command,
                       UndoResult::command, Turn::command,      Gift::command,
                       PlayerLeft::command, GameStart::command, MovablePieces::command};
    manners.shortened = {Turn::command, PlayerLeft::command, MovablePieces::command};
    // Some servers leave out a thrower who is also the mover.
    manners.implied = {{MoveResult::command, "/1/0/0"_json_pointer}};
    manners.inParts = {{RoomInfo::command, 10}};
    manners.loose.insert({Gift::command, AutoPlay::command});
    return manners;
}

// ---- Before the match

void LudoTable::onArrive(Player& player)
{
    if (referee_)
        return tellStanding(player);
    // A team waits in the hall, and sees the room only when the match begins.
    if (type() == ludo::TeamUp)
        sendAll(team());
    else
        sendAll(room());
    if (!awaiting_ || int(players().size()) == seats())
        awaitPlayers();
}

bool LudoTable::waitsForOwner() const
{
    return type() == ludo::PrivateRoom &&
           std::any_of(players().begin(), players().end(), [](const Player& p) { return p.seat == 1 && !p.robot(); });
}

void LudoTable::awaitPlayers()
{
    awaiting_ = true;
    const bool friends = type() == ludo::PrivateRoom || type() == ludo::TeamUp;
    const auto next = [this] {
        if (referee_)
            return;
        if (int(players().size()) < seats())
            addGuest();
        if (int(players().size()) == seats() && !waitsForOwner())
            start();
        else
            awaitPlayers();
    };
    friends ? awaitFriend(next) : after(kNextAtLudo + lobby().guestsLate, next);
}

void LudoTable::addGuest()
{
    if (!(isTeam() ? addOpponent() : addRobot()))
        return;
    type() == ludo::TeamUp ? sendAll(team()) : sendAll(room());
}

void LudoTable::start()
{
    Table::begin();
    startTime_ = lobby().now();
    referee_ = std::make_unique<ludo::Referee>(mode(), isTeam());
    for (const Player& player : players()) {
        guests_[player.id()] = {&player.account, player.seat};
        referee_->addPlayer(player.seat, player.id());
        if (!player.robot())
            player.account.stake(terms.ante);
    }
    referee_->begin();
    if (type() == ludo::TeamUp)
        sendAll(TcpFrame::Login, {0});
    sendAll(room());
    if (type() == ludo::PrivateRoom)
        sendAll(ludo::GameStart{0, int(players().size())});
    after(kCurtain, [this] {
        playing_ = true;
        if (!referee_->isOver())
            tellTurn();
    });
}

// ---- Messages to the players

ludo::RoomInfo LudoTable::room() const
{
    ludo::RoomInfo info;
    info.entry_id = info.room_id = roomId;
    info.room_type = type();
    info.room_wanfa = mode();
    info.ante = terms.ante;
    info.room_state = playing_;
    info.playerCount = referee_ ? int(guests_.size()) : seats();
    info.undoPrices = kUndoPrices;
    info.isTeam = isTeam();
    info.operatorId = playing_ ? referee_->getThrower().playerId : 0;
    for (const auto& [id, guest] : guests_)
        info.players.push_back(rowOf(guest));
    if (!referee_)
        for (const Player& player : players())
            if (player.seat) // players who are leaving have no seat any more
                info.players.push_back(rowOf({&player.account, player.seat}));
    return info;
}

/// The members of the founder's team.
ludo::TeamEntered LudoTable::team() const
{
    ludo::TeamEntered team;
    for (const Player& player : players())
        if (player.seat % 2)
            team.members.push_back({player.id(), player.account.icon});
    return team;
}

ludo::PlayerRow LudoTable::rowOf(const Guest& guest) const
{
    ludo::PlayerRow row;
    row.playerId = guest.account->playerId;
    row.nickname = guest.account->username;
    row.seat = guest.seat;
    row.icon = guest.account->icon;
    row.aid = guest.account->aid;
    row.undos = guest.undos;
    row.wantsUndo = guest.wantsUndo;
    row.isComputer = guest.isRobot();
    const ludo::Referee::Player start;
    const ludo::Referee::Player& side = referee_ ? *referee_->find(row.playerId) : start;
    row.state = side.inPlay;
    row.hand = side.hand;
    row.pieceSteps.assign(side.pieceSteps.begin(), side.pieceSteps.end());
    row.pairs = side.pairs;
    row.captures = side.captures;
    row.isFinish = side.isFinish;
    if (playing_ && &referee_->getThrower() == &side) {
        row.progress_time = double(std::max(turnEnd_ - lobby().now(), 1LL));
        row.mayRoll = referee_->mayRoll();
    }
    return row;
}

void LudoTable::tellStanding(const Player& player)
{
    using namespace ludo;
    send(player, room());
    Ranks ranks;
    for (const auto& [seat, side] : referee_->getPlayers()) {
        if (side.ranking)
            ranks.rows.push_back({side.playerId, side.ranking, true});
        if (side.hasLeft)
            send(player, PlayerLeft{side.playerId});
        if (guests_.at(side.playerId).autoPlay)
            send(player, AutoPlay{side.playerId, true});
    }
    if (!ranks.rows.empty())
        send(player, ranks);
    if (referee_->isOver())
        return send(player, resultFor(player.id()));
    if (!playing_)
        return;
    send(player, Turn{referee_->getThrower().playerId, referee_->mayRoll()});
    if (const Pieces pieces = referee_->getMovablePieces(); !pieces.empty())
        send(player, MovablePieces{referee_->getMover().playerId, pieces});
}

void LudoTable::tellTurn(double seen)
{
    sendAll(ludo::Turn{referee_->getThrower().playerId, true});
    beHuman(holder());
    if (!referee_->isOver())
        awaitAction(seen);
}

// ---- The turn

void LudoTable::onCommand(Player& player, int command, const nlohmann::json& data)
{
    using namespace ludo;
    if (hasJustBegun() && (command == AskLeave::command || command == AskToLeaveTeam::command))
        return;
    constexpr int kConfirmed[] = {AskRoll::command, AskMove::command,  AskUndo::command,       AskAutoPlay::command,
                                  AskGift::command, AskLeave::command, AskToLeaveTeam::command};
    if (std::find(std::begin(kConfirmed), std::end(kConfirmed), command) != std::end(kConfirmed))
        send(player, command, {0});
    switch (command) {
    case AskToLeaveTeam::command: send(player, TeamLeft::command, {0}); [[fallthrough]];
    case AskLeave::command: return leave(player);
    case AskGift::command: return passOnGift<AskGift, Gift>(player, data);
    case AskStart::command:
        if (!referee_ && player.seat == 1 && int(players().size()) >= (isTeam() ? 4 : 2))
            start();
        return;
    default:
        if (playing_ && !referee_->isOver())
            onMatchCommand(player, command, data);
    }
}

void LudoTable::onMatchCommand(const Player& player, int command, const nlohmann::json& data)
{
    Guest& guest = guests_.at(player.id());
    switch (command) {
    case ludo::AskForUndos::command: guest.wantsUndo = Entries::read<ludo::AskForUndos>(data).isWanted; return;
    case ludo::AskAutoPlay::command:
        setAutoPlay(guest, false);
        if (isTurnOf(player))
            awaitAction(0);
        return;
    default:
        // Shortly after the table has acted for the player, their own command may still arrive.
        if (!onTurnCommand(player, command, data) && lobby().now() - guest.actedForAt > kLate)
            refuse(player, command, data);
    }
}

bool LudoTable::onTurnCommand(const Player& player, int command, const nlohmann::json& data)
{
    using namespace ludo;
    if (!isTurnOf(player) || guests_.at(player.id()).autoPlay)
        return false;
    const AskMove wanted = Entries::read<AskMove>(data);
    if (command == AskUndo::command)
        undo(player);
    else if (command == AskRoll::command && referee_->mayRoll())
        roll();
    else if (command == NoChoice::command && !referee_->mayRoll() && referee_->getChoices().size() < 2)
        chooseMove();
    else if (command == AskMove::command && !referee_->mayRoll() &&
             referee_->mayMove(wanted.playerId, wanted.pieces, wanted.value))
        move({wanted.pieces, wanted.value});
    else
        return false;
    return true;
}

/// Notes a forbidden command. If it is a roll or a move, tells the client, which then connects anew for the state of
/// the match.
void LudoTable::refuse(const Player& player, int command, const nlohmann::json& data)
{
    countRefusal(player, command, data);
    if (command == ludo::AskRoll::command) {
        ludo::Roll refused;
        refused.result = 1;
        send(player, refused);
    } else if (command == ludo::AskMove::command) {
        ludo::MoveResult refused;
        refused.result = 1;
        send(player, refused);
    }
}

bool LudoTable::awaits(long long playerId) const
{
    if (!playing_ || referee_->isOver() || referee_->getThrower().playerId != playerId)
        return false;
    return !guests_.at(playerId).autoPlay && (referee_->mayRoll() || referee_->getChoices().size() > 1);
}

bool LudoTable::isTurnOf(const Player& player) const
{
    return playing_ && referee_->getThrower().playerId == player.id();
}

void LudoTable::awaitAction(double seen)
{
    const Guest& guest = holder();
    const bool isFree = referee_->mayRoll() || referee_->getChoices().size() > 1;
    const bool fallsAsleep = isFree && (!guest.isRobot() || Random::onceIn(200));
    double seconds = kLudoTurn + kLate;
    if (guest.autoPlay || (guest.isRobot() && !fallsAsleep))
        seconds = Random::real(0.6f, 1.6f);
    else if (!isFree)
        seconds = referee_->canUndo() ? kLate : kBreath;
    turnEnd_ = lobby().now() + (long long)(kLudoTurn);
    after(seen + seconds, [this, fallsAsleep, step = ++step_] {
        if (step != step_)
            return;
        if (fallsAsleep)
            setAutoPlay(holder(), true);
        act();
    });
}

void LudoTable::act()
{
    holder().actedForAt = lobby().now();
    if (referee_->mayRoll())
        roll();
    else
        chooseMove();
}

void LudoTable::roll()
{
    sendAll(referee_->roll(Random::whole(1, 6)));
    awaitAction(kDice + (holder().isRobot() || holder().autoPlay ? 0 : kUndoOffer));
}

void LudoTable::undo(const Player& player)
{
    Guest& guest = guests_.at(player.id());
    ludo::UndoResult result;
    if (!referee_->canUndo() || !guest.wantsUndo || guest.undos >= int(kUndoPrices.size()))
        result.state = ludo::UndoResult::Refused;
    else if (!guest.account->pay(0, kUndoPrices[size_t(guest.undos)]))
        result.state = ludo::UndoResult::NoDiamonds;
    else
        ++guest.undos;
    result.undos = guest.undos;
    result.diamonds = guest.account->diamonds;
    send(player, result);
    if (result.state != ludo::UndoResult::Done)
        return;
    sendAll(referee_->rollAgain(Random::whole(1, 6)));
    awaitAction(kDice);
}

void LudoTable::chooseMove()
{
    const std::vector<ludo::Move> choices = referee_->getChoices();
    const auto leadsHome = [this](const ludo::Move& choice) {
        const int from = referee_->getMover().pieceSteps[size_t(choice.pieces.front())];
        return from + choice.value / int(choice.pieces.size()) == ludo::RoadType::MAX_STEP;
    };
    if (const auto home = std::find_if(choices.begin(), choices.end(), leadsHome); home != choices.end())
        return move(*home);
    if (!choices.empty())
        return move(Random::oneOf(choices));
    referee_->pass();
    tellTurn();
}

void LudoTable::move(const ludo::Move& move)
{
    using namespace ludo;
    const long long thrower = referee_->getThrower().playerId;
    MoveResult result = referee_->move(move);
    MoveRow& row = result.moves.front();
    const bool isHome = row.step == RoadType::MAX_STEP;
    row.exp = kCaptureExp * int(row.captured.size()) + (isHome ? kHomeExp : 0);
    guests_.at(thrower).exp += row.exp;
    if (referee_->getChoices().size() < 2)
        result.pieces.clear(); // there is nothing to choose, and the table goes on by itself
    sendAll(result);
    if (const Referee::Player& mover = *referee_->find(row.playerId); row.isFinish && mover.ranking)
        sendAll(Ranks{{{mover.playerId, mover.ranking, true}}});

    const double seen = kStep * row.value + (row.exp ? kScene : 0);
    if (referee_->isOver())
        finish();
    else if (referee_->mayRoll())
        tellTurn(seen);
    else
        awaitAction(seen);
}

void LudoTable::setAutoPlay(Guest& guest, bool on)
{
    if (std::exchange(guest.autoPlay, on) != on)
        sendAll(ludo::AutoPlay{guest.account->playerId, on});
}

void LudoTable::beHuman(Guest& guest)
{
    if (!guest.isRobot())
        return;
    setAutoPlay(guest, false);
    const long long id = guest.account->playerId;
    if (Random::onceIn(40)) {
        const Player& receiver = Random::oneOf(players());
        const GiftItem& gift = Random::oneOf(LudoConfigHelp::getCartoonConfig());
        if (receiver.id() != id && guest.account->sendGift(receiver.account, gift, 1))
            sendAll(ludo::Gift{id, receiver.id(), gift.id, 1});
    }
    if (Random::onceIn(3000))
        leave(*find(id));
}

// ---- Who leaves, and the end

void LudoTable::onLeave(Player& player)
{
    sendAll(ludo::PlayerLeft{player.id()});
    if (!referee_)
        type() == ludo::TeamUp ? tellTeam(player) : passOnTable(player);
    if (!referee_ || referee_->isOver())
        return;
    if (const ludo::Referee::Player& side = *referee_->find(player.id()); side.ranking)
        settle(side, side.ranking); // pays a player who has finished already
    const long long thrower = referee_->getThrower().playerId;
    referee_->leave(player.id());
    if (referee_->isOver())
        finish();
    else if (playing_ && referee_->getThrower().playerId != thrower)
        tellTurn();
}

void LudoTable::tellTeam(const Player& leaver)
{
    takeSeat(leaver.id(), 0);
    for (const Player& player : players())
        if (player.seat)
            send(player, team());
}

void LudoTable::passOnTable(const Player& leaver)
{
    if (type() != ludo::PrivateRoom || leaver.seat != 1)
        return;
    takeSeat(leaver.id(), 0);
    const auto heir = std::find_if(players().begin(), players().end(),
                                   [&](const Player& player) { return !player.robot() && player.id() != leaver.id(); });
    if (heir != players().end() && takeSeat(heir->id(), 1))
        sendAll(room());
}

void LudoTable::finish()
{
    ++step_;
    for (const auto& side : referee_->getStandings()) {
        std::vector<ludo::ResultRow>& rows = ranking_.emplace_back();
        for (const ludo::Referee::Player* player : side)
            rows.push_back(settle(*player, int(isTeam() ? ranking_.size() : rows.size() + 1)));
    }
    for (const Player& player : players())
        send(player, resultFor(player.id()));
    end();
}

const ludo::ResultRow& LudoTable::settle(const ludo::Referee::Player& side, int place)
{
    Guest& guest = guests_.at(side.playerId);
    if (guest.result)
        return *guest.result;
    const std::vector<long long> prizes = getPrizes(type(), isTeam(), int(guests_.size()), terms.ante);
    const long long prize = place <= int(prizes.size()) && !side.hasLeft ? prizes[size_t(place) - 1] : 0;
    guest.exp += place == 1 ? kWinExp : 0;
    guest.exp *= guest.account->buffTime > lobby().now() ? kBooster : 1;
    guest.account->win(GAME_LUDO_ID, prize, type() == ludo::PrivateRoom);
    ++guest.account->counts[countName(place == 1)];
    long long& streak = guest.account->counts["win_streak"];
    streak = place == 1 ? streak + 1 : 0;
    guest.account->addExp(GAME_LUDO_ID, guest.exp);
    return guest.result.emplace(ludo::ResultRow{side.playerId, guest.account->username, place, prize, side.captures,
                                                side.killed, int(lobby().now() - startTime_), guest.exp});
}

std::string LudoTable::countName(bool won) const
{
    const std::string kind = isTeam() ? "team" : "player" + std::to_string(seats());
    return kind + (won ? "_win_num" : "_fail_num");
}

ludo::Result LudoTable::resultFor(long long playerId) const
{
    ludo::Result result;
    result.isTeam = isTeam();
    result.ranking = ranking_;
    for (const auto& rows : ranking_)
        for (const ludo::ResultRow& row : rows)
            if (row.player_id == playerId && row.idx == 1)
                result.resultType = 1;
    return result;
}

namespace {

std::vector<Hall> ludoHalls()
{
    using namespace ludo;
    const std::vector<long long> antes{100, 500, 1000, 5000, 10000, 50000};
    std::vector<Hall> halls{{TwoPlayers, 0, antes},
                            {kLudoTeamHall, 0, antes, true},
                            {FourPlayers, 0, antes},
                            {PrivateRoom, 0, antes, true},
                            {PassAndPlay, 0, {}}}; // a match on one device, which needs no server
    for (Hall& hall : halls)
        hall.opensAtLevel = {{"1", {1, 2, 3}}, {"5", {4}}, {"8", {5}}, {"12", {6}}};
    return halls;
}

} // namespace

REGISTER_TABLE(GAME_LUDO_ID, LudoTable, ludoHalls(),
               {{ludo::Requests::kOpenChest, openOnlineGift},
                {ludo::Requests::kCreateTeam, createTeam},
                {ludo::Requests::kJoinTeam, joinTeam},
                {ludo::Requests::kBuyBooster, buyBooster}});

} // namespace server
