#pragma once

#include "app/product/baloot/model/PlayerInfo.h"
#include "app/utils/models/BaseUser.h"
#include "engine/scene/Timer.h"

#include <optional>

namespace baloot {

/// The hall of the private tables.
constexpr int kPrivateHall = 25;

/// A Baloot table. It takes in what the server says (RoomMessages.h), one thing after the other.
class GameUser : public RoomOf<PlayerInfo> {
public:
    GameUser(long long playerId, long long aid, const std::string& sessionId,
             std::shared_ptr<RoomLine> line = std::make_shared<PacedLine>());

    // ---- The room

    /// What the answer to the login says: 0 means that the player is in.
    int login_state = 0;
    /// The hall.
    int room_type = 1;
    int room_state = Waiting;
    /// The deals of a tournament's round.
    int cur_count = 0;
    /// Players are still being looked for: each listing adds some. Once the table opens, each is complete.
    bool isSearching() const { return isSearching_; }
    void search() { isSearching_ = true; }
    void endSearch() { isSearching_ = false; }
    /// He would rather do this than wait for them, and the server has been told.
    std::function<void()> onSearchLeft;
    /// The game is over. MATCH_OVER tells so at once, while the scene still plays how it came to that.
    std::optional<GameResult> getResultData;
    static constexpr const char* MATCH_OVER = "match_over";
    bool isOver() const override { return getResultData || isMatchOver; }
    Key getKey() const override;
    void setKey(const Key& key) override;
    std::optional<TcpFrame> getFarewell() const override;

    void setRoomInfo(const json& room) override;
    void setRoomType(int type) override; // EVENT_ROOM_TYPE
    int getRoomState() const override { return room_state; }
    /// The game, which is as it was before between two deals.
    bool hasBegun() const { return hasBegun_ || isFull_; }
    void setAnte(long long ante); // EVENT_UPDATE_GOLD
    bool isPrivateRoom() const { return room_type == kPrivateHall; }
    /// A private table that nobody plays at yet.
    bool isPrivNoStart() const { return isPrivateRoom() && !hasBegun(); }
    void setReconnection(bool reconnection) override;

    // ---- Players

    PlayerInfo* getMyInfo() const { return getPlayerInfo(playerId); }
    /// By view seat: 1 the player himself, 2 to his right, 3 his partner, 4 to his left. Empty while he is not seated.
    std::map<int, PlayerInfo*> getRoomPlayers() const;

    // ---- The deal

    long long operatorId = 0;
    bool isMyTurn() const { return operatorId == playerId; }
    long long dealerId = 0; // deals
    /// The card that lies face up, until somebody takes it.
    int openCard = 0;
    /// All have passed once: in Hokom, the suit is any other than the card's.
    bool isSecondRound = false;
    /// Who wants to play Hokom while the others answer him.
    const PlayerInfo* getHokomCaller() const;
    ContractMade contract;
    bool isSun() const { return contract.suit == 0 && (contract.name == SunName || contract.name == AshkalName); }
    /// A suit from 1 to 4 is one of trumps.
    Trumps getTrumps() const { return {contract.suit}; }
    /// How far the contract has been doubled.
    int level = NotDoubled;
    Scores scores;
    /// What the teams had when the deal began.
    Scores scoresBefore;
    /// What lies on the table.
    std::vector<CardPlayed> tableCards;
    /// What the player may play, when it is his turn.
    std::optional<Playable> playable;
    /// The rule that keeps a card of his from being played now, as a text key. "" for none, or while it is not his
    /// turn.
    std::string getRuleAgainst(int card) const;

    /// Answers what the server asks in the player's turn. Until it has heard that, he can do nothing else.
    template <class Answer> void answer(const Answer& answer)
    {
        refusal_.stop();
        playable.reset();
        ask(answer);
    }
    /// Declares projects, of those that the server has offered. Offered again, they are no news.
    void declare(const Projects& offered, const Projects& chosen);
    /// The server no longer plays for him, unless it says so again.
    void playAgain();

    // ---- The tournament

    long long match_id = 0;
    int round = 1;
    std::optional<std::vector<RankingRow>> match_ranking;
    /// The final ranking is there.
    bool isMatchOver = false;
    /// Gives the rows their places: equal scores share one.
    void setMatchRanking(std::vector<RankingRow> rows);

    /// Forgets the deal.
    void reset();
    void roomClear() override;

protected:
    json getLogin(bool isBack) const override;
    bool isPlaying() const override { return hasBegun() || isMatch; }
    SeatNews readSeatNews(int command, const json& data) const override;

private:
    /// How far the server has told how things stand, after a new login: the room first, then who deals. Some servers
    /// tell of the deal before.
    enum Standing { Told, Expected, RoomFollows, DealerFollows };

    void enterPhase(int phase);
    void hearOfRoom();
    void hearOfAuction();
    void hearOfTricks();
    void hearOfTournament();

    template <class Answer, class Question>
    void askPlayer(const Question& question, std::function<void()> takeIn = nullptr);

    void takeLogin(const json& data);
    void takeRoom(const RoomInfo& info);
    void takeDeparture(long long id);
    void removeMissing(const std::vector<PlayerRow>& rows);
    void takeDealer(const Dealer& dealer);
    void takeCards(const CardsDealt& dealt);
    void takeContract(const ContractMade& made);
    void takePlay(const CardPlayed& play);
    void endDeal();
    void takeResult(const GameResult& result);
    void takeBalance(const Balance& balance);
    void endStanding();
    void resetTable();
    void resetPlayers();
    void addCard(PlayerInfo& player, int card) const;

    bool isSearching_ = false;
    bool hasBegun_ = false;
    bool isFull_ = false;                // so the server has let nobody go
    bool knowsScores_ = false;           // he has seen a deal begin, or has been told
    std::optional<Projects> declaredOf_; // in this deal, since the last login
    OwnTimer refusal_;                   // the server has asked again what he has answered
    Standing standing_ = Told;
    bool takesPart_ = false;
};

} // namespace baloot
