#pragma once

#include "app/product/baloot/model/PlayerInfo.h"
#include "app/utils/models/BaseUser.h"
#include "engine/scene/Timer.h"

#include <optional>

namespace baloot {

constexpr int kPrivateHall = 25;

/// The room of a Baloot table. Its messages are in RoomMessages.h and Questions.h.
class GameUser : public RoomOf<PlayerInfo> {
public:
    GameUser(long long playerId, long long aid, const std::string& sessionId,
             std::shared_ptr<RoomLine> line = std::make_shared<PacedLine>());

    // ---- The room

    /// The number of the hall.
    int room_type = 1;
    /// The current deal of a tournament's round, as the server counts it: see RoomState.
    int cur_count = 0;
    bool isSearching() const { return isSearching_; }
    void search() { isSearching_ = true; }
    void endSearch() { isSearching_ = false; }
    /// What the player wants to do instead of waiting for others. Called once the search has been given up.
    std::function<void()> onSearchLeft;
    /// The result, once the game is over.
    std::optional<GameResult> getResultData;
    bool isOver() const override { return getResultData || isMatchOver; }
    Key getKey() const override;
    void setKey(const Key& key) override;
    std::optional<TcpFrame> getFarewell() const override;

    void setRoomInfo(const json& room) override;
    void setRoomType(int type) override; // raises EVENT_ROOM_TYPE
    /// Some servers also send the phase Waiting between deals, when the stake has long been paid.
    long long stakeToPay() const override { return hasBegun_ ? 0 : BaseUser::stakeToPay(); }
    /// Whether the game, or a tournament's round, has begun or is sure to begin. Stays true between its deals, whatever
    /// `room_state` says.
    bool hasBegun() const { return hasBegun_ || isLeavingRefused_; }
    bool isPlaying() const override { return hasBegun() || isMatch; }
    void setAnte(long long ante); // raises EVENT_UPDATE_GOLD
    bool isPrivateRoom() const { return room_type == kPrivateHall; }
    bool isPrivNoStart() const { return isPrivateRoom() && !hasBegun(); }
    void setReconnection(bool reconnection) override;

    // ---- Players

    /// The players by view seat: 1 the player, 2 on the right, 3 the partner, 4 on the left. Empty while the player has
    /// no seat.
    std::map<int, PlayerInfo*> getRoomPlayers() const;

    // ---- The deal

    bool isMyTurn() const { return operatorId == playerId; }
    long long dealerId = 0;
    /// The card that lies face up, until somebody takes it.
    int openCard = 0;
    /// Whether the second round of bids runs. Hokom then means any suit but that of the open card.
    bool isSecondRound = false;
    const PlayerInfo* getHokomCaller() const;
    ContractMade contract;
    bool isSun() const { return contract.suit == 0 && (contract.name == SunName || contract.name == AshkalName); }
    Trumps getTrumps() const { return {contract.suit}; }
    /// The highest level of doubling that has been called.
    int level = NotDoubled;
    Scores scores;
    /// The scores at the beginning of the deal. Only `all` is sure to be from then.
    Scores scoresBefore;
    /// Whether one team won all tricks of the last deal.
    bool wasKaboot = false;
    std::vector<CardPlayed> tableCards;
    /// The cards that the player may play now; nothing when it is somebody else's turn.
    std::optional<Playable> playable;
    /// The rule that forbids the player to play this card now, as a text key. "" for none, or when it is somebody
    /// else's turn.
    std::string getRuleAgainst(int card) const;

    template <class Answer> void answer(const Answer& answer)
    {
        askAgain_.stop();
        playable.reset();
        ask(answer);
    }
    /// Declares some of the offered projects. If the server repeats its offer, the player is not asked again.
    void declare(const Projects& offered, const Projects& chosen);
    /// Asks the server to stop playing for the player.
    void playAgain();

    // ---- The tournament

    long long match_id = 0;
    int round = 1;
    std::optional<std::vector<RankingRow>> match_ranking;
    /// Whether the final ranking of the tournament has arrived.
    bool isMatchOver = false;
    /// Takes in the ranking, and works out the ranks: equal scores share one.
    void setMatchRanking(std::vector<RankingRow> rows);
    /// The player's own row of the ranking, or null while there is none.
    const RankingRow* getOwnRanking() const;

    /// Forgets the deal.
    void reset();

protected:
    json getLogin(bool isBack) const override;
    SeatNews readSeatNews(int command, const json& data) const override;

private:
    /// What the server still has to send after a new login. Some servers send who deals before the room.
    enum class Awaited { Nothing, LoginReply, Room, Deal };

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
    void endWait();
    void resetTable();
    void resetPlayers();
    void addCard(PlayerInfo& player, int card) const;

    bool isSearching_ = false;
    bool hasBegun_ = false;
    bool isLeavingRefused_ = false;      // the server has refused to let the player leave, since all seats were taken
    bool knowsScores_ = false;           // whether the player has seen a deal begin, or the server has sent the scores
    std::optional<Projects> chosenFrom_; // the offered projects from which the player has chosen in this deal
    OwnTimer askAgain_;
    Awaited awaited_ = Awaited::Nothing;
    bool takesPart_ = false;
};

} // namespace baloot
