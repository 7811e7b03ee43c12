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

/// A game of Baloot. It shows what the server says, and asks the player when it is his turn; see MatchScene for how a
/// match runs and gets back in step.
///
/// The room's entry opens it once all are found, or at once at a private table. From then on it owns the connection,
/// and with its end the player has left the table.
class BalootGameScene : public MatchOf<GameUser> {
public:
    using Done = EventQueue::Done;

    explicit BalootGameScene(const GameEntryArgs& args, std::string name = "BalootGameScene");
    ~BalootGameScene() override;

    bool isAsked() const override { return !offline_ && (menu_ || (room_->room_state > Waiting && room_->isMyTurn())); }

    /// Nothing for somebody who has no seat.
    Seat* seatOf(long long playerId) const;
    Seat& seatAt(int viewSeat) const { return *seats_[size_t(viewSeat - 1)]; }

    /// The hall then shows the tournament.
    void leaveForTournament();

protected:
    void onEnter() override;
    GameEntryArgs hallEntry() const override;
    void halt() override;
    void showRoom() override;

    // ---- What other tables do in their own way

    /// All is there, and the server may speak.
    virtual void begin() { joinRoom(); }
    /// The player has said something to the server.
    virtual void onAsked(int command, const json& data) {}
    virtual void listenToRoom();
    virtual std::unique_ptr<Node> makeSuitMenu(const SuitMenu& menu, std::function<void(int suit)> onChosen);
    /// A kind of TableAlert.
    virtual const char* leaveQuestion() const { return "ExitRoom"; }
    /// The server's answer leads to the hall.
    virtual void leaveTable(Wish wish) { leave(wish); }

    /// Nothing lies over the result, and nothing is asked any more.
    void clearForResult();
    /// Goes on after so many seconds; at once when the player has come back and sees what he has missed.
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
    void showNotice(const std::string& key);
    void onHead(const PlayerInfo& player);
    void askWhetherToLeave();
    MatchGifts::Manner giftManner();
    void offerHint(Hint hint);
    void endHint(Hint hint);

    // ---- Questions to the player. Only one is open. On its veil lie his hand and his head, which shows his time.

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

    /// Hears the message that the method takes. With a `Done` the next one waits for it.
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
