#include "app/product/baloot/model/GameUser.h"

#include "app/Call.h"
#include "app/GameIds.h"
#include "app/MyApp.h"
#include "app/Platform.h"
#include "app/product/baloot/model/Account.h"
#include "app/product/baloot/model/Questions.h"
#include "app/utils/models/UserData.h"
#include "engine/scene/Stage.h"

#include <algorithm>

namespace baloot {

GameUser::GameUser(long long playerId, long long aid, const std::string& sessionId, std::shared_ptr<RoomLine> line)
    : RoomOf(playerId, aid, sessionId, std::move(line))
{
    for (int login : {int(TcpFrame::Login), kTournamentLogin})
        registerDataCallback(login, [this](const json& data) { takeLogin(data); });
    queue.mostWaiting = 12;
    hearOfRoom();
    hearOfAuction();
    hearOfTricks();
    hearOfTournament();
}

// ---- What the server says

void GameUser::hearOfRoom()
{
    inTurn<RoomInfo>([this](const RoomInfo& info) { takeRoom(info); });
    inTurn<RoomState>([this](const RoomState& state) {
        if (state.state < FirstBids && room_state >= FirstBids) {
            dealerId = 0; // so that the next message `Dealer` begins a new deal, even if it names the same player
            if (awaited_ == Awaited::Deal)
                endWait();
        }
        if (state.state != room_state)
            forgetQuestions();
        enterPhase(state.state);
        cur_count = state.count;
    });
    inTurn<LeaveAnswer>([this](const LeaveAnswer& answer) { isLeavingRefused_ |= answer.state == 0; });
    inTurn<Balance>([this](const Balance& balance) { takeBalance(balance); });
    inTurn<PlayerLeft>([this](const PlayerLeft& departure) { takeDeparture(departure.playerId); });
    receive<OnlineState>([this](const OnlineState& online) {
        if (online.playerId == this->playerId)
            play<OnlineState>(online, [this](const OnlineState& online) {
                if (PlayerInfo* me = getMyInfo())
                    me->online_state = online.status;
            });
    });
    inTurn<WaitingNotice>();
    atOnce<Gift>();
}

void GameUser::hearOfAuction()
{
    inTurn<Dealer>([this](const Dealer& dealer) { takeDealer(dealer); });
    inTurn<CardsDealt>([this](const CardsDealt& dealt) { takeCards(dealt); });
    inTurn<FaceUpCard>([this](const FaceUpCard& faceUp) { openCard = faceUp.card; });
    inTurn<Turn>([this](const Turn& turn) {
        operatorId = turn.playerId;
        if (isMyTurn())
            return; // keeps `playable`, which the server may have sent before this message
        playable.reset();
        forgetQuestions();
    });
    receive<BidMenu>([this](const BidMenu& menu) { askPlayer<AskBid>(menu); });
    inTurn<BidMade>([this](const BidMade& made) {
        if (PlayerInfo* player = getPlayerInfo(made.playerId))
            player->bid = made.bid;
    });
    receive<SuitMenu>([this](const SuitMenu& menu) { askPlayer<AskSuit>(menu); });
    inTurn<ContractMade>([this](const ContractMade& made) { takeContract(made); });
    inTurn<CardTaken>([this](const CardTaken& taken) {
        openCard = 0;
        if (PlayerInfo* player = getPlayerInfo(taken.playerId))
            addCard(*player, taken.card);
    });
    receive<DoubleMenu>([this](const DoubleMenu& menu) { askPlayer<AskDouble>(menu); });
    inTurn<Doubled>([this](const Doubled& doubled) {
        level = std::max(level, doubled.level); // a pass is level 0
    });
    receive<ProjectMenu>([this](const ProjectMenu& menu) {
        playNews<ProjectMenu>(menu, [this](const ProjectMenu& menu) {
            if (!awaits<AskCard>()) // with a card on its way, the player could play a second one
                forgetQuestions();
            return chosenFrom_ != menu.projects;
        });
    });
    inTurn<ProjectsDeclared>();
    inTurn<ProjectsShown>();
}

void GameUser::hearOfTricks()
{
    receive<PlayTurn>(
        [this](const PlayTurn& turn) { askPlayer<AskCard>(turn, [this, turn] { playable = turn.playable; }); });
    inTurn<CardPlayed>([this](const CardPlayed& play) { takePlay(play); });
    inTurn<TrickWon>([this](const TrickWon& trick) {
        tableCards.clear();
        if (PlayerInfo* player = getPlayerInfo(trick.playerId))
            ++player->tricks;
    });
    inTurn<TableCards>([this](const TableCards& table) { tableCards = table.cards; });
    inTurn<TricksWon>([this](const TricksWon& tricks) {
        if (PlayerInfo* player = getPlayerInfo(tricks.playerId); player && tricks.count > 0)
            player->tricks = std::min(tricks.count, kFullHand);
    });
    inTurn<Scores>([this](const Scores& scores) {
        this->scores = scores;
        const PlayerInfo* me = getMyInfo();
        if (!std::exchange(knowsScores_, true) || (me && !me->hand_cards.empty()))
            scoresBefore = scores; // during a deal, `all` is still the score from before it
    });
    inTurn<RoundResult>([this](const RoundResult&) { endDeal(); });
    inTurn<TableCleared>([this](const TableCleared&) {
        reset();
        endWait();
    });
    receive<GameResult>([this](const GameResult& result) { takeResult(result); });
}

void GameUser::hearOfTournament()
{
    receive<Ranking>([this](const Ranking& ranking) {
        isMatchOver = true;
        line->close();
        play<Ranking>(ranking, [this](const Ranking& ranking) { setMatchRanking(ranking.rows); });
    });
    atOnce<TournamentLeft>();
    inTurn<TournamentWaiting>();
    inTurn<TournamentRound>([this](const TournamentRound& next) {
        if (next.round >= 1 && next.round <= 4)
            round = next.round;
    });
}

// ---- Questions

/// Takes in a question, if it is for the player. If the server repeats a question that the player has answered, gives
/// the answer some seconds to take effect. After that, takes the answer as refused, and asks the player again.
template <class Answer, class Question> void GameUser::askPlayer(const Question& question, std::function<void()> takeIn)
{
    constexpr float kPatience = 3;
    if (question.playerId != playerId)
        return;
    const auto askAgain = [=] {
        if (!awaits<Answer>())
            return;
        forgetQuestions();
        askPlayer<Answer>(question, takeIn);
    };
    playNews<Question>(question, [=](const Question&) {
        if (awaits<Answer>()) {
            if (!askAgain_.running())
                askAgain_ = Stage::get().scheduler().once(askAgain, kPatience);
            return false;
        }
        if (takeIn)
            takeIn();
        return true;
    });
}

void GameUser::declare(const Projects& offered, const Projects& chosen)
{
    chosenFrom_ = offered;
    ask(AskProjects{chosen});
}

void GameUser::playAgain()
{
    if (PlayerInfo* me = getMyInfo())
        me->online_state = 0;
    ask(AskAutoPlay{});
}

// ---- The room

void GameUser::setRoomInfo(const json& room)
{
    BaseUser::setRoomInfo(room);
    if (hasField(room, "ante"))
        setAnte(toInteger(room, "ante"));
}

void GameUser::setRoomType(int type)
{
    room_type = type;
    dispatchEvent(GameEvent::EVENT_ROOM_TYPE);
}

void GameUser::setAnte(long long ante)
{
    room_ante = ante;
    GameEvent::dispatchEvent(GameEvent::EVENT_UPDATE_GOLD);
}

/// Takes in the answer to the login. If the player has come back, clears the table, since the server sends anew what
/// lies there. The hands stay visible until the message `RoomInfo` has come.
void GameUser::takeLogin(const json& data)
{
    const bool isIn = toInteger(data, 0) == 0;
    if (!isIn || awaited_ != Awaited::LoginReply)
        return;
    resetTable();
    for (const auto& [id, player] : roomPlayers)
        getPlayerInfo(id)->tricks = 0;
    awaited_ = Awaited::Room;
}

void GameUser::takeRoom(const RoomInfo& info)
{
    if (!info.room_id)
        return; // an empty message
    if (isSearching_ && getProgress() == Progress::Unknown)
        roomPlayers.clear();                          // players may have left while the line was lost
    const bool isNews = awaited_ == Awaited::Nothing; // the server sends the room since somebody has come, or come back
    if (awaited_ == Awaited::LoginReply)
        reset();
    else if (awaited_ == Awaited::Room)
        for (const auto& [id, player] : roomPlayers)
            getPlayerInfo(id)->hand_cards.clear();
    entry_id = info.entry_id;
    room_id = info.room_id;
    enterPhase(info.room_state);
    cur_count = info.cur_count.value_or(cur_count);
    setRoomType(info.room_type);
    setAnte(info.room_gold / 4);
    removeMissing(info.players);
    bool hasCards = false;
    for (const PlayerRow& row : info.players) {
        if (row.seat < 1 || row.seat > 4)
            continue;
        if (!getPlayerInfo(row.playerId))
            roomPlayers[row.playerId] = std::make_unique<PlayerInfo>();
        PlayerInfo& player = *getPlayerInfo(row.playerId);
        player.update(row);
        player.hasLeft &= !isNews;
        hasCards = hasCards || row.card_count > 0;
    }
    isLeavingRefused_ &= roomPlayers.size() == 4; // once a seat is free, the server lets the player leave
    if (PlayerInfo* me = getMyInfo())
        sortHand(me->hand_cards, getTrumps());
    if (hasCards && !dealerId)
        awaited_ = Awaited::Deal;
    else
        endWait();
}

void GameUser::takeDeparture(long long id)
{
    if (id == playerId)
        return; // the scene leads the player out
    if (PlayerInfo* player = hasBegun() ? getPlayerInfo(id) : nullptr)
        player->hasLeft = true;
    else
        roomPlayers.erase(id);
}

/// Removes other players whom the server no longer lists. During a search or a game, its list may be incomplete: then a
/// player is removed only when somebody else has their seat. Each round of a tournament begins with a new table and a
/// complete list.
void GameUser::removeMissing(const std::vector<PlayerRow>& rows)
{
    const bool isComplete = !isSearching_ && (!hasBegun() || (isMatch && room_state == Waiting));
    for (auto it = roomPlayers.begin(); it != roomPlayers.end();) {
        const int seat = it->second->seatId;
        auto isSame = [&](const PlayerRow& row) { return row.playerId == it->first; };
        auto hasSeat = [&](const PlayerRow& row) { return row.seat == seat; };
        const bool isMissing = std::none_of(rows.begin(), rows.end(), isSame) &&
                               (isComplete || std::any_of(rows.begin(), rows.end(), hasSeat));
        it = isMissing && it->first != playerId ? roomPlayers.erase(it) : std::next(it);
    }
}

/// Sets or clears `isReconnection`. Clearing it waits until the server has sent the room and, in a running deal, who
/// deals.
void GameUser::setReconnection(bool reconnection)
{
    takesPart_ = !reconnection;
    if (reconnection)
        awaited_ = Awaited::LoginReply;
    if (reconnection || awaited_ == Awaited::Nothing)
        BaseUser::setReconnection(reconnection);
}

void GameUser::endWait()
{
    awaited_ = Awaited::Nothing;
    if (takesPart_)
        BaseUser::setReconnection(false);
}

void GameUser::takeBalance(const Balance& balance)
{
    if (PlayerInfo* player = getPlayerInfo(balance.playerId))
        player->setGold(balance.gold);
    if (balance.playerId != playerId || !app->userData)
        return;
    if (!isMatch) // a tournament's prize flies into the hall's balance, when the hall reads the account
        app->userData->setGold(balance.gold);
    if (balance.diamonds)
        app->userData->setDiamonds(*balance.diamonds);
}

void GameUser::reset()
{
    resetTable();
    resetPlayers();
}

void GameUser::resetTable()
{
    forgetQuestions();
    operatorId = dealerId = 0;
    openCard = 0;
    contract = {};
    level = NotDoubled;
    scores.us.current = scores.them.current = 0;
    tableCards.clear();
    playable.reset();
    chosenFrom_.reset();
    match_ranking.reset();
}

void GameUser::resetPlayers()
{
    for (const auto& [id, player] : roomPlayers)
        getPlayerInfo(id)->reset();
}

// ---- The seat

GameUser::Key GameUser::getKey() const
{
    return isMatch ? Key{kTournamentLogin, match_id} : BaseUser::getKey();
}

void GameUser::setKey(const Key& key)
{
    isMatch = key.login == kTournamentLogin;
    (isMatch ? match_id : room_id) = key.number;
}

/// Returns the data to log in with. Null when the player would come back to a tournament that is over, since Baloot's
/// account no longer names it. The account of another game does not tell: then the player may try.
json GameUser::getLogin(bool isBack) const
{
    if (!isMatch)
        return loginToRoom(isBack, isBack ? json{int(Call::isBattleDue())} : json::array());
    const UserData& account = *app->userData;
    if (isBack && account.gameId == GAME_BALOOT_ID && match_id != account.of<Account>().matchId())
        return nullptr;
    return {match_id, playerId};
}

std::optional<TcpFrame> GameUser::getFarewell() const
{
    return isMatch ? frameOf(AskLeaveTournament{}) : frameOf(AskLeave{});
}

GameUser::SeatNews GameUser::readSeatNews(int command, const json& data) const
{
    if (command == kTournamentLogin)
        return toInteger(data, 0) == 0 ? SeatNews::Told : SeatNews::Out;
    const bool isAnswer = command == LeaveAnswer::command && toInteger(data, 0) == 1;
    if (isAnswer || command == TournamentLeft::command || isOwn<PlayerLeft>(command, data))
        return SeatNews::Out;
    return BaseUser::readSeatNews(command, data);
}

std::map<int, PlayerInfo*> GameUser::getRoomPlayers() const
{
    std::map<int, PlayerInfo*> players;
    if (const PlayerInfo* me = getMyInfo())
        for (const auto& [id, player] : roomPlayers)
            players[(player->seatId - me->seatId + 4) % 4 + 1] = getPlayerInfo(id);
    return players;
}

// ---- The deal

void GameUser::enterPhase(int phase)
{
    isSecondRound = phase == SecondBids || (isSecondRound && phase == Confirming);
    room_state = phase;
    hasBegun_ |= phase > Waiting;
}

const PlayerInfo* GameUser::getHokomCaller() const
{
    for (const auto& [seat, player] : getRoomPlayers())
        if (player->bid == Hokom)
            return player;
    return nullptr;
}

/// Begins a new deal, unless the server repeats its message, or sends it because the player has come back to a running
/// deal.
void GameUser::takeDealer(const Dealer& dealer)
{
    if (awaited_ == Awaited::Nothing && dealer.playerId != dealerId) {
        reset();
        scoresBefore = scores;
        knowsScores_ = true;
    }
    dealerId = dealer.playerId;
    if (awaited_ == Awaited::Deal)
        endWait();
}

void GameUser::addCard(PlayerInfo& player, int card) const
{
    const bool isMine = player.playerId == playerId;
    if (isMine && holds(player.hand_cards, card))
        return;
    if (player.hand_cards.size() >= kFullHand)
        player.hand_cards.clear(); // a full hand is left over from the last deal
    player.hand_cards.push_back(isMine ? card : 0);
    if (isMine)
        sortHand(player.hand_cards, getTrumps());
}

void GameUser::takeCards(const CardsDealt& dealt)
{
    PlayerInfo* player = getPlayerInfo(dealt.playerId);
    if (!player)
        return;
    for (int card : dealt.cards)
        addCard(*player, card);
    if (dealt.cards.empty() && !player->isMine())
        for (int i = 0; i < std::min(dealt.count, kFullHand); ++i)
            addCard(*player, 0);
}

void GameUser::takeContract(const ContractMade& made)
{
    if (made.isPass())
        return;
    contract = made;
    if (made.suit == kNoSuit)
        contract.suit = 0;
    if (PlayerInfo* me = getMyInfo())
        sortHand(me->hand_cards, getTrumps());
}

void GameUser::takePlay(const CardPlayed& play)
{
    PlayerInfo* player = getPlayerInfo(play.playerId);
    if (!player)
        return;
    Cards& hand = player->hand_cards;
    const auto card = std::find(hand.begin(), hand.end(), player->isMine() ? play.card : 0);
    if (card != hand.end())
        hand.erase(card);
    tableCards.push_back(play);
    if (player->isMine())
        playable.reset();
}

std::string GameUser::getRuleAgainst(int card) const
{
    if (!playable || holds(playable->of(getMyInfo()->hand_cards), card))
        return "";
    if (tableCards.empty())
        return "MAY_NOT_LEAD_TRUMP";
    const auto mayPlay = [this](int suit) { return holds(playable->suits, suit); };
    if (mayPlay(suitOf(card)))
        return "MUST_BEAT_TRUMP";
    return mayPlay(suitOf(tableCards.front().card)) ? "MUST_FOLLOW_SUIT" : "MUST_TRUMP";
}

/// Clears the table after a deal, since not all servers send TableCleared. After the last deal of a tournament's round,
/// also removes the other players: the next round has a new table.
void GameUser::endDeal()
{
    constexpr int kDealsInRound = 4;
    int ours = 0, theirs = 0;
    for (const auto& [seat, player] : getRoomPlayers())
        (seat % 2 ? ours : theirs) += player->tricks;
    wasKaboot = std::max(ours, theirs) == kFullHand;
    reset();
    if (isMatch && cur_count >= kDealsInRound) {
        hasBegun_ = isLeavingRefused_ = false;
        removeMissing({});
    }
}

void GameUser::takeResult(const GameResult& result)
{
    if (getResultData)
        return;
    GameResult known = result;
    for (TeamTotal* team : {&known.us, &known.them})
        for (ResultPlayer& row : team->players)
            if (const PlayerInfo* player = getPlayerInfo(row.playerId)) {
                row.nickname = player->nickname;
                row.level = player->level;
                row.icon = player->getIcon();
            }
    getResultData = known;
    endMatch(known);
}

void GameUser::setMatchRanking(std::vector<RankingRow> rows)
{
    for (size_t i = 0; i < rows.size(); ++i) {
        const auto &score = rows[i].matchScore, &before = rows[i ? i - 1 : 0].matchScore;
        const bool isSorted = i == 0 || (score && before && *score <= *before);
        rows[i].no = !isSorted ? 0 : i > 0 && score == before ? rows[i - 1].no : int(i) + 1;
    }
    match_ranking = std::move(rows);
}

const RankingRow* GameUser::getOwnRanking() const
{
    if (match_ranking)
        for (const RankingRow& row : *match_ranking)
            if (row.playerId == playerId)
                return &row;
    return nullptr;
}

} // namespace baloot
