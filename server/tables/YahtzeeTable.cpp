#include "server/tables/YahtzeeTable.h"

#include "app/GameIds.h"
#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"
#include "app/product/yahtzee/model/Questions.h"
#include "app/product/yahtzee/model/Requests.h"
#include "engine/base/Random.h"
#include "server/lobby/Lobby.h"
#include "server/lobby/Season.h"
#include "server/requests/Handlers.h"
#include "server/tables/DicePlayer.h"

#include <algorithm>

namespace server {

namespace {

// Seconds
constexpr double kDiceLate = 5; // more time for the player, since messages take a while
constexpr double kThinking = 1; // before a turn of a made-up opponent, or one that a challenger has played long ago
constexpr double kAsleep = 3;   // before the table acts for a player who has fallen asleep
constexpr long long kStageLock = 600; // for which a realm is closed after a defeat

constexpr int kExp = 10;
constexpr int kUsualSkill = 4;

constexpr const char* kWinsInARow = "yahtzee_wins_in_a_row";

} // namespace

Manners YahtzeeTable::manners() const
{
    using namespace yahtzee;
    Manners manners;
    manners.records = {RoomInfo::command, Roll::command, Holds::command,      OwnScore::command, OtherScore::command,
                       Result::command,   Gift::command, PlayerLeft::command, AutoPlay::command};
    manners.shortened = {OwnScore::command, Holds::command};
    manners.shortRows = manners.inParts = {{RoomInfo::command, 9}};
    manners.loose.insert({Gift::command, AutoPlay::command});
    return manners;
}

// ---- Before the match

void YahtzeeTable::onArrive(Player& player)
{
    if (referee_) {
        send(player, room());
        send(player, yahtzee::Rejoined{});
        if (const auto& result = guests_.at(player.id()).result)
            send(player, *result);
        return;
    }
    if (kind() == yahtzee::RoomKind::Ranked && players().size() < 2)
        awaitOpponent();
    if (kind() == yahtzee::RoomKind::Friends && !awaiting_)
        awaitFriend();
    else if (kind() != yahtzee::RoomKind::Friends && int(players().size()) == seats())
        start();
    sendAll(room());
}

void YahtzeeTable::awaitOpponent()
{
    if (lobby().guestsLate <= 0) {
        addRobot();
        return;
    }
    after(lobby().guestsLate, [this] {
        if (referee_ || players().size() != 1 || !addRobot())
            return;
        start();
        sendAll(room());
    });
}

void YahtzeeTable::awaitFriend()
{
    awaiting_ = true;
    Table::awaitFriend([this] {
        awaiting_ = false;
        if (players().size() < 2 && addRobot())
            sendAll(room());
    });
}

const Table::Player* YahtzeeTable::owner() const
{
    const auto found = std::find_if(players().begin(), players().end(), [](const Player& p) { return !p.robot(); });
    return found == players().end() ? nullptr : &*found;
}

YahtzeeTable::Guest YahtzeeTable::guestOf(Account& account, int seat)
{
    return {account.playerId, seat, account.petId, account.skinId, kUsualSkill, &account};
}

YahtzeeTable::Guest YahtzeeTable::pet() const
{
    const PveStage* stage = YahtzeeConfigHelp::getPveRealmInfoById(terms.stage);
    return stage ? Guest{stage->petId, 2, stage->petId, stage->skinId, stage->difficulty}
                 : Guest{5020, 2, 5020, 2001, 0};
}

void YahtzeeTable::start()
{
    using namespace yahtzee;
    Table::begin();
    std::vector<Guest> guests;
    for (const Player& player : players())
        guests.push_back(guestOf(player.account, player.seat));
    if (kind() == RoomKind::Stage)
        guests.push_back(pet());
    else if (guests.size() < 2)
        if (Account* opponent = lobby().findPlayer(terms.opponent)) {
            guests.push_back(guestOf(*opponent, 2));
            if (const auto challenge = lobby().challenges.find(terms.challenge); challenge != lobby().challenges.end())
                guests.back().turns = challenge->second.challenger.turns;
        }
    referee_ = std::make_unique<Referee>(kind() == RoomKind::Challenge);
    for (Guest& guest : guests) {
        guest.stake = kind() == RoomKind::Ranked ? entryFee(guest.petId, terms.ante) : terms.ante;
        if (guest.account && !playsLater(guest) && guest.turns.empty())
            guest.stake = guest.account->stake(guest.stake);
        referee_->addPlayer(guest.id);
        guests_.emplace(guest.id, std::move(guest));
    }
    if (kind() == RoomKind::Friends)
        sendAll(GameStart{});
    after(kCurtain, [this] {
        playing_ = true;
        if (!referee_->isOver())
            tellTurn();
    });
}

// ---- Messages to the players

yahtzee::RoomInfo YahtzeeTable::room()
{
    yahtzee::RoomInfo info;
    info.entry_id = info.room_id = roomId;
    info.hid = terms.hid;
    info.mode = terms.playModel;
    info.ante = terms.ante;
    info.state = playing_;
    info.stage = kind() == yahtzee::RoomKind::Stage ? terms.stage : -1;
    info.creatorId = kind() == yahtzee::RoomKind::Friends && owner() ? owner()->id() : 0;
    info.operatorId = playing_ ? referee_->getHolder().playerId : 0;
    for (const auto& [id, guest] : guests_)
        info.players.push_back(rowOf(guest));
    if (!referee_)
        for (const Player& player : players())
            info.players.push_back(rowOf(guestOf(player.account, player.seat)));
    return info;
}

yahtzee::PlayerRow YahtzeeTable::rowOf(const Guest& guest) const
{
    yahtzee::PlayerRow row;
    row.playerId = guest.id;
    row.seat = guest.seat;
    row.state = 1;
    row.petId = guest.petId;
    row.skinId = guest.skinId;
    row.autoPlay = guest.autoPlay;
    if (const Account* account = guest.account) {
        row.aid = account->aid;
        row.nickname = account->username;
        row.sex = account->sex;
        row.icon = account->icon;
        if (const auto wins = account->counts.find(kWinsInARow); wins != account->counts.end())
            row.winsInARow = int(wins->second);
    }
    if (!referee_)
        return row;
    const yahtzee::Referee::Player& player = *referee_->find(guest.id);
    row.dice = player.dice;
    row.held = player.held;
    row.usedFreeRolls = player.usedFreeRolls;
    row.boughtRolls = player.boughtRolls;
    row.boughtInMatch = player.boughtInMatch;
    row.hasScored = player.hasScored;
    row.boxes = player.sheet.boxes;
    row.extras = player.sheet.extras;
    row.total = player.sheet.total;
    if (playing_ && isLive(kind()) && &player == &referee_->getHolder())
        row.secondsLeft = int(std::max(turnEnd_ - lobby().now(), 1LL));
    return row;
}

void YahtzeeTable::tellTurn()
{
    turnEnd_ = lobby().now() + yahtzee::kTurnSeconds;
    sendAll(yahtzee::Turn{referee_->getHolder().playerId});
    awaitAction();
}

// ---- The turn

void YahtzeeTable::onCommand(Player& player, int command, const nlohmann::json& data)
{
    using namespace yahtzee;
    switch (command) {
    case AskLeave::command: return kind() == RoomKind::Friends && hasJustBegun() ? void() : leave(player);
    case AskGift::command: return passOnGift<AskGift, Gift>(player, data);
    case AskSearchEnd::command:
        if (referee_)
            return;
        send(player, SearchEnded{true});
        return leave(player);
    case AskStart::command:
        if (!referee_ && &player == owner() && players().size() == 2)
            start();
        return;
    default: break;
    }
    if (!playing_ || referee_->isOver())
        return;
    Guest& guest = guests_.at(player.id());
    if (command == AskAutoPlay::command) {
        setAutoPlay(guest, Entries::read<AskAutoPlay>(data).status);
        if (&guest == &holder())
            awaitAction();
    } else if (!onTurnCommand(player, command, data) && lobby().now() - guest.actedForAt > kDiceLate) {
        // A command that arrives shortly after the table has acted for the player is ignored instead.
        refuse(player, command, data);
    }
}

bool YahtzeeTable::onTurnCommand(const Player& player, int command, const nlohmann::json& data)
{
    const yahtzee::Referee::Player& side = referee_->getHolder();
    if (side.playerId != player.id() || holder().autoPlay)
        return false;
    const int what = int(toInteger(data, 0));
    if (command == yahtzee::AskRoll::command && side.mayRoll())
        return roll(player);
    if (command == yahtzee::AskHold::command && side.mayHold(what))
        send(player, referee_->toggle(what));
    else if (command == yahtzee::AskScore::command && side.mayScore(what))
        score(what, false);
    else
        return false;
    return true;
}

/// Refuses a command. The client that receives this is out of step, and connects anew for the state of the match.
void YahtzeeTable::refuse(const Player& player, int command, const nlohmann::json& data)
{
    countRefusal(player, command, data);
    if (command == yahtzee::AskScore::command) {
        yahtzee::OwnScore refused;
        refused.result = 1;
        send(player, refused);
    } else {
        yahtzee::Roll refused;
        refused.result = yahtzee::Roll::OutOfStep;
        send(player, refused);
    }
}

bool YahtzeeTable::awaits(long long playerId) const
{
    return playing_ && !referee_->isOver() && referee_->getHolder().playerId == playerId &&
           !guests_.at(playerId).autoPlay;
}

bool YahtzeeTable::playsByHand(const Guest& guest)
{
    const Player* player = find(guest.id);
    return player && !player->robot() && !guest.autoPlay;
}

bool YahtzeeTable::playsLater(const Guest& guest)
{
    return kind() == yahtzee::RoomKind::Challenge && guest.account && !guest.account->sessionId.empty() &&
           !find(guest.id);
}

/// Lets the table act for the side whose turn it is: soon if nobody plays it by hand, or else when its time runs out.
/// Only live matches have a time limit.
void YahtzeeTable::awaitAction()
{
    ++step_;
    const bool isAwake = playsByHand(holder());
    if (isAwake && !isLive(kind()))
        return;
    const Player* player = find(holder().id);
    const bool isAsleep = player && !player->robot();
    const double seconds =
        isAwake ? double(turnEnd_ - lobby().now()) + kDiceLate : Random::real(1, 2) * (isAsleep ? kAsleep : kThinking);
    after(seconds, [this, isAwake, step = step_] {
        if (step != step_ || referee_->isOver())
            return;
        if (isAwake)
            setAutoPlay(holder(), true);
        act();
    });
}

void YahtzeeTable::act()
{
    Guest& guest = holder();
    guest.actedForAt = lobby().now();
    if (const size_t played = referee_->getHolder().log.size(); played < guest.turns.size()) {
        referee_->roll(guest.turns[played].dice);
        return score(guest.turns[played].category, true);
    }
    const DicePlayer dicePlayer(guest.skill);
    const Player* sleeper = find(guest.id);
    if (!sleeper || sleeper->robot()) {
        dicePlayer.rollAll(*referee_);
    } else if (!yahtzee::areRolled(referee_->getHolder().dice)) {
        yahtzee::Roll roll = referee_->roll(DicePlayer::throwDice());
        roll.isLast = true;
        send(*sleeper, roll);
    }
    score(dicePlayer.choose(referee_->getHolder()), true);
}

bool YahtzeeTable::roll(const Player& player)
{
    Account& account = player.account;
    yahtzee::Roll roll;
    if (referee_->getHolder().mustBuy() && !account.pay(0, yahtzee::Side::kRollPrice)) {
        roll.result = yahtzee::Roll::NoDiamonds;
    } else {
        roll = referee_->roll(DicePlayer::throwDice());
        roll.diamonds = account.diamonds;
    }
    send(player, roll);
    return true;
}

void YahtzeeTable::score(int category, bool isByServer)
{
    const long long scorer = referee_->getHolder().playerId;
    const yahtzee::ScoredTurn turn = referee_->score(category);
    for (const Player& player : players())
        if (player.id() == scorer)
            send(player, yahtzee::OwnScore{0, turn, isByServer});
        else
            send(player, yahtzee::OtherScore{scorer, turn});
    // The challenger does not see the friend's turns. People play them later, and made-up friends at once.
    while (kind() == yahtzee::RoomKind::Challenge && !referee_->isOver() && !find(referee_->getHolder().playerId)) {
        if (playsLater(holder()))
            return sendChallenge(*holder().account);
        const DicePlayer dicePlayer(holder().skill);
        dicePlayer.rollAll(*referee_);
        referee_->score(dicePlayer.choose(referee_->getHolder()));
    }
    if (referee_->isOver())
        finish();
    else
        tellTurn();
}

void YahtzeeTable::setAutoPlay(Guest& guest, bool on)
{
    if (std::exchange(guest.autoPlay, on) != on)
        sendAll(yahtzee::AutoPlay{guest.id, on});
}

// ---- Who leaves, and the end

void YahtzeeTable::onLeave(Player& player)
{
    sendAll(yahtzee::PlayerLeft{player.id()});
    if (!referee_) {
        after(0, [this] {
            sendAll(room()); // somebody else may be the owner now
            if (kind() == yahtzee::RoomKind::Friends && !awaiting_)
                awaitFriend();
        });
    } else if (!referee_->isOver()) {
        referee_->leave(player.id());
        finish();
    }
}

void YahtzeeTable::finish()
{
    ++step_;
    recordChallenge();
    for (auto& [id, guest] : guests_)
        if (!playsLater(guest))
            settle(guest);
    for (const Player& player : players())
        send(player, *guests_.at(player.id()).result);
    end();
}

void YahtzeeTable::sendChallenge(Account& challenged)
{
    ++step_;
    const Player& player = players().front();
    challenged.challengers[terms.challenge] = player.id();
    const yahtzee::Referee::Player& side = *referee_->find(player.id());
    lobby().challenges.at(terms.challenge).challenger.turns = side.log;
    yahtzee::Result& result = guests_.at(player.id()).result.emplace();
    result.achievements = side.sheet.getAchievements();
    send(player, result);
    end();
}

void YahtzeeTable::recordChallenge()
{
    const auto found = lobby().challenges.find(terms.challenge);
    if (found == lobby().challenges.end())
        return;
    Challenge& challenge = found->second;
    // If the friend has yet to play, the challenger has given up, and the challenge is dropped.
    const bool isPlayed = !playsLater(guests_.at(challenge.challenged.playerId));
    if (isPlayed)
        challenge.end(*referee_, lobby().now());
    Account& challenger = *lobby().findPlayer(challenge.challenger.playerId);
    challenger.challenged.erase(challenge.challenged.playerId);
    challenger.hasNewMail |= isPlayed;
}

void YahtzeeTable::settle(Guest& guest)
{
    yahtzee::Result& result = guest.result.emplace();
    result.winnerId = referee_->getWinner();
    const yahtzee::ScoreSheet& sheet = referee_->find(guest.id)->sheet;
    result.achievements = sheet.getAchievements();
    if (!guest.account)
        return;
    const bool hasWon = result.winnerId == guest.id, isDraw = result.winnerId == yahtzee::Result::kDraw;
    ++guest.account->counts["sum_play_num"];
    guest.account->counts["win_play_num"] += hasWon;
    if (kind() == yahtzee::RoomKind::Stage)
        result.awards = settleStage(*guest.account, sheet.total, hasWon);
    else
        result.awards = settleBattle(guest, hasWon, isDraw);
}

std::vector<yahtzee::Award> YahtzeeTable::settleStage(Account& account, int score, bool hasWon) const
{
    const PveStage* stage = YahtzeeConfigHelp::getPveRealmInfoById(terms.stage);
    if (!stage)
        return {};
    if (!hasWon) {
        account.lockedUntil[stage->pveId] = lobby().now() + kStageLock;
        return {};
    }
    account.campaignScore += score;
    clearStage(account, *stage);
    std::vector<yahtzee::Award> awards;
    for (const auto& [item, count] : stage->award) {
        account.give(item, count);
        awards.push_back({item, count});
    }
    return awards;
}

std::vector<yahtzee::Award> YahtzeeTable::settleBattle(const Guest& guest, bool hasWon, bool isDraw) const
{
    Account& account = *guest.account;
    Spoils spoils{hasWon ? terms.ante : 0, 0, hasWon ? 2 * kExp : kExp};
    if (kind() == yahtzee::RoomKind::Ranked) {
        long long& wins = account.counts[kWinsInARow];
        wins = hasWon ? wins + 1 : 0;
        const auto opponent =
            std::find_if(guests_.begin(), guests_.end(), [&](auto& it) { return it.first != guest.id; });
        applySkill(guest.petId, *referee_->find(guest.id), *referee_->find(opponent->first), hasWon, int(wins), spoils);
    }
    if (hasWon)
        account.win(GAME_YAHTZEE_ID, spoils.gold + terms.ante, // the winner gets both stakes
                    kind() != yahtzee::RoomKind::Ranked);
    else if (isDraw)
        account.gold += guest.stake;
    account.diamonds += spoils.diamonds;
    account.addExp(GAME_YAHTZEE_ID, spoils.exp);
    return awardsOf(spoils, guest.petId);
}

namespace {

std::vector<Hall> diceHalls()
{
    using namespace yahtzee;
    const std::vector<long long> antes{200, 500, 1000, 5000, 20000};
    return {{kDiceCampaignHall, 0, {}, true}, {kDiceFriendsHall, 0, antes, true}, {RankedHall, 0, antes}};
}

std::map<int, Handler> diceRequests()
{
    using yahtzee::Requests;
    return {
        {Requests::kCancelMatching, cancelMatching},
        {Requests::kBuyItem, buyItem},
        {Requests::kChoosePet, choosePet},
        {Requests::kChooseSkin, chooseSkin},
        {Requests::kLookAtItems, lookAtItems},
        {Requests::kScratchCard, scratchTicket},
        {Requests::kTakeScratched, takeScratched},
        {Requests::kPlayStage, startStage},
        {Requests::kUnlockStage, unlockRealm},
        {Requests::kGetRoad, showCampaignRanking},
        {Requests::kTakeAchievement, takeAchievement},
        {Requests::kGetChallenges, showFriends},
        {Requests::kChallenge, challenge},
        {Requests::kAcceptChallenge, acceptChallenge},
        {Requests::kRefuseChallenge, refuseChallenge},
        {Requests::kGetChallengeRecords, showChallengeRecords},
        {Requests::kGetReplay, replayChallenge},
    };
}

} // namespace

REGISTER_TABLE(GAME_YAHTZEE_ID, YahtzeeTable, diceHalls(), diceRequests());

} // namespace server
