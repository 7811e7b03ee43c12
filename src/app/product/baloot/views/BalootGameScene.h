#pragma once

#include "app/product/baloot/model/GameUser.h"
#include "app/product/baloot/views/guide/Hints.h"
#include "app/product/baloot/views/table/Deck.h"
#include "app/product/baloot/views/table/ScorePanel.h"
#include "app/product/baloot/views/table/Seat.h"
#include "app/utils/views/match/Invitations.h"
#include "app/utils/views/match/MatchGifts.h"
#include "app/utils/views/match/MatchScene.h"

#include <array>

class PrivateRoomTip;

namespace baloot {

class TableButtons;

/// A game of Baloot. It shows what the server sends, and asks the player when it is their turn. See MatchScene for how
/// a match runs and gets back in step.
///
/// RoomEntry opens the scene as soon as all four players are found, or at once at a private table and for a game that
/// has begun.
class BalootGameScene : public MatchOf<GameUser> {
public:
    using Done = EventQueue::Done;

    explicit BalootGameScene(const GameEntryArgs& args, std::string name = "BalootGameScene");
    ~BalootGameScene() override;

    bool isAsked() const override { return !offline_ && (menu_ || (room_->room_state > Waiting && room_->isMyTurn())); }

    Seat* seatOf(long long playerId) const;
    Seat& seatAt(int viewSeat) const { return *seats_[size_t(viewSeat - 1)]; }

    /// Gives up the game, and leads to the hall, which shows the next tournament.
    void leaveForTournament();

protected:
    void onEnter() override;
    void tellHall(GameEntryArgs& args) override;
    void halt() override;
    void showRoom() override;

    /// Joins the room. Called once the table's views are built.
    virtual void begin() { joinRoom(); }
    /// Called when the player has made a bid, played a card, or answered another question of their turn.
    virtual void onAsked(int command, const json& data) {}
    virtual void listenToRoom();
    virtual std::unique_ptr<Node> makeSuitMenu(const SuitMenu& menu, std::function<void(int suit)> onChosen);
    /// The kind of TableAlert that asks whether to leave.
    virtual const char* leaveQuestion() const { return "ExitRoom"; }
    virtual void leaveTable(Wish wish) { leave(wish); }

    void clearForResult();
    /// Calls `done` after so many seconds, or at once while a player who has come back catches up.
    void goOnAfter(float seconds, Done done);

    Ref<PrivateRoomTip> privateRoomTip_;
    std::unique_ptr<ScorePanel> score_;

private:
    void initView();
    void initSeats();
    void decorate();
    void listenToClient();
    void showBalances();
    void refreshPrivateRoom();
    void showTable();
    void showNotice(const std::string& key, int z = 0);
    void onHead(const PlayerInfo& player);
    void askWhetherToLeave();
    void chooseGift(long long receiver);
    MatchGifts::Manner giftManner();
    void offerHint(Hint hint);
    void endHint(Hint hint);

    // ---- Questions to the player, one at a time. The player's hand and head lie above an open question.

    enum { kOwnZ = 40, /* gifts fly at 50 */ kOwnOverMenuZ = 101 };

    template <class Question> void answer(const Question& question)
    {
        endTurnMenu();
        room_->answer(question);
        onAsked(Question::command, Entries::write(question));
    }
    void raiseOwn(int z);
    void openMenu(std::unique_ptr<Node> menu);
    void closeMenu();
    void endTurnMenu();
    bool isDoubling() const;
    void endBidding();
    void refreshMenu();
    void showBidMenu(const BidMenu& menu);
    void showSuitMenu(const SuitMenu& menu, Done done);
    void showDoubleMenu(const DoubleMenu& menu);
    void showProjectMenu(const ProjectMenu& menu);

    // ---- What happens at the table

    /// Has `show` called with each message of its type. If `show` takes a `Done`, it calls that when the next
    /// message may follow.
    template <class Message, class... Wait> void play(void (BalootGameScene::*show)(const Message&, Wait...))
    {
        room_->listen<Message>(
            *this, [this, show](const Message& message, Wait... done) { (this->*show)(message, std::move(done)...); });
    }
    void showPhase(const RoomState& state);
    void showWaiting(const WaitingNotice& notice, Done done);
    void showLeaveAnswer(const LeaveAnswer& answer);
    void showDeparture(const PlayerLeft& departure);
    void showOnlineState(const OnlineState& state);

    void showDealer(const Dealer& dealer, Done done);
    void showDeal(const CardsDealt& dealt, Done done);
    void showTakenCard(const CardTaken& taken, Done done);
    void showTurn(const Turn& turn);
    void showBid(const BidMade& made);
    void showContract(const ContractMade& made);
    void showDouble(const Doubled& doubled);
    void showDeclaredProjects(const ProjectsDeclared& declared);
    void showProjects(const ProjectsShown& shown);

    void showPlayable(const PlayTurn& turn);
    void lightHand();
    void showPlay(const CardPlayed& play, Done done);
    void explainMore();
    void explainRule(int card);
    void showTrick(const TrickWon& trick, Done done);
    void showWonTricks(const TricksWon& tricks);
    void showRound(const RoundResult& result, Done done);
    void showResult(const GameResult& result);

    std::array<std::unique_ptr<Seat>, 4> seats_;
    std::unique_ptr<Trick> trick_;
    std::unique_ptr<Deck> deck_;
    std::unique_ptr<TableButtons> buttons_;
    MatchGifts gifts_{*this, giftManner()};
    Invitations invitations_;
    Ref<Node> menu_;
    Ref<Node> round_;
    Ref<Node> offline_;
    Ref<Node> leaving_;
    Ref<Node> profile_;
    ActionRun friendHintComes_;
    long long shownDealer_ = 0;
    bool isAccountRead_ = false;
    bool isForTournament_ = false;
};

} // namespace baloot
