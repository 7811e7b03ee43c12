#pragma once

#include "app/product/ludo/model/PlayerInfo.h"
#include "app/product/ludo/views/match/AutoSwitch.h"
#include "app/product/ludo/views/match/SeatDice.h"
#include "app/product/ludo/views/match/SeatHead.h"
#include "app/product/ludo/views/match/SeatPieces.h"
#include "app/product/ludo/views/match/UndoOffer.h"
#include "app/utils/common/LayoutParts.h"
#include "app/utils/views/match/ChatBubble.h"

#include <optional>

namespace ludo {

class TolvaneGameScene;

/// A seat of the match. Its head, dice, pieces and the rest are parts that only show. What can be seen and touched
/// follows from the room's model: who has changed something calls refresh().
///
/// The scene tells the seat what happens, one thing at a time, and goes on when the seat calls `done`. What the player
/// wants the seat asks of the room.
///
/// The layout's nodes are as large as the design has them; the seat itself lies over the whole screen, so that its
/// effects are placed in screen coordinates.
class PlayerNode : public Node, public LayoutParts {
public:
    using Done = std::function<void()>;

    /// `target` is the seat in the scene's layout. The own player sits in view seat 1.
    PlayerNode(TolvaneGameScene& scene, Node& target, int viewSeat);

    /// The corner of the screen, 1 to 4.
    const int seatId;
    /// Nothing while the seat is free.
    Ref<const PlayerInfo> playerModel;
    SeatPieces pieces;

    /// Shows a player as the room has him. When the room is told again, he can still do what he could before.
    void show(const PlayerInfo& player);
    virtual void showLeft();
    /// The board turns with the own player, while every seat keeps its colour, taken or free.
    void showColour(int absoluteSeat);

    // ---- The turn

    void beginTurn();
    void endTurn();
    /// The time for the turn begins anew.
    void startClock(double secondsLeft = 0);
    /// The match is over: no more seconds are counted.
    void stopClock() { head_.ring().pause(); }
    /// The client is out of step: all is where the room has it, and nobody acts.
    void stop();

    // ---- Dice

    /// Done when the die has landed. The player may still take the roll back.
    void playRoll(const Roll& roll, Done done);
    /// The roll has failed.
    void restDie();
    /// It cannot be taken back any more, and counts.
    void settleRoll();
    /// A value has been used, by this player or for his partner.
    void showUsedDice();
    /// Price and count of undos, and who may do what.
    void refresh();

    // ---- Pieces

    /// Lights up those that may move now; whoever throws the dice can touch them.
    void offerPieces();
    /// Done when the piece has arrived.
    void playMove(const MoveRow& move, Done done);
    /// Some of his pieces have been captured. Done when the killer has got his experience.
    void playCapture(PlayerNode& killer, const Pieces& captured, int exp, Done done);

    // ---- The rest

    void setMessage(const ChatMessage& message);
    void showAutoPlay();
    bool isAutoPlay() const { return playerModel && playerModel->isAutoPlay; }
    void showPlace(int place);
    /// Frees the seat, and offers it to friends.
    void showInvitation();
    /// A private match begins: free seats are gone.
    void removeInvitation();
    Vec2 getHeadPosition() const { return head_.getScreenPosition(); }
    virtual void onHead();

protected:
    void onEnter() override;

    /// The dice of this seat are rolled on this device.
    virtual bool rollsHere() const { return seatId == 1; }
    void rollDice();
    /// Asks for a move, which the player has chosen.
    void movePiece(int piece, int value);

    /// What he can touch has a number in GuideAnchorTags. The tutorial takes only what its script needs.
    virtual bool takesTouch(int) const { return true; }

    /// What the tutorial waits for.
    enum class Moment { TurnBegins, RollSent, DieLanded, PickerOpened, MoveSent, PieceMoved, PieceCaptured };
    virtual void onMoment(Moment) {}

    TolvaneGameScene& scene_;
    SeatHead head_;

private:
    GameUser& room() const;
    bool isOwn() const { return seatId == 1; }
    bool isTurn() const;
    bool canRoll() const;

    void setUpUndo();
    void setCaptions();

    void onDieLanded(const Roll& roll, const Done& done);
    void awaitUndo();
    void endUndo();
    void offerHints();
    void reportNoChoice();
    void showHand();

    bool choosesHere() const;
    std::vector<int> getValues(int piece) const;
    void onPieceTouched(int piece);
    void openPicker(int piece, const std::vector<int>& values);

    void playHome(const MoveRow& move, const Done& done);
    void playEffect(const std::string& name, Vec2 place, std::function<void(Node& effect)> onComplete,
                    int movement = 1);
    void takeExp(Node& effect, int exp, const Done& done);

    Node& name_;
    SeatDice dice_;
    ChatBubble bubble_;
    // Only the own seat of an online match has these two.
    std::unique_ptr<UndoOffer> undo_;
    std::unique_ptr<AutoSwitch> auto_;

    std::vector<int> hand_; // as the dice show it: void sixes lie there until they cannot be taken back
    bool isLanding_ = false;
    int ranking_ = 0;
    int turns_ = 0;
    double lastRoll_ = -1;
    ActionRun undoPause_;
};

} // namespace ludo
