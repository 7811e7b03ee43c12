#pragma once

#include "app/product/ludo/model/PlayerInfo.h"
#include "app/product/ludo/views/match/AutoSwitch.h"
#include "app/product/ludo/views/match/SeatDice.h"
#include "app/product/ludo/views/match/SeatHead.h"
#include "app/product/ludo/views/match/SeatPieces.h"
#include "app/product/ludo/views/match/SeatTitle.h"
#include "app/product/ludo/views/match/UndoOffer.h"
#include "app/utils/common/LayoutParts.h"
#include "app/utils/views/match/ChatBubble.h"

#include <optional>

namespace ludo {

class TolvaneGameScene;

/// The view of a seat in the match.
///
/// The scene lets the seat show one event after the other, and goes on when the seat calls `done`.
///
/// The head, the dice and the other parts are nodes of the scene's layout. The seat's own node is only for effects: its
/// origin is the screen's, so that they are placed in screen coordinates.
class PlayerNode : public Node, public LayoutParts {
public:
    using Done = std::function<void()>;

    /// `target` is the seat in the scene's layout. The player sits in view seat 1.
    PlayerNode(TolvaneGameScene& scene, Node& target, int viewSeat);

    /// The corner of the screen, 1 to 4.
    const int viewSeat;
    /// Whoever sits here. Null while the seat is free.
    Ref<const PlayerInfo> playerModel;
    SeatPieces pieces;

    /// If `player` already sat here, their turn goes on undisturbed.
    void show(const PlayerInfo& player);
    virtual void showLeft();
    /// Shows this corner in the colour of its seat, taken or free. `absoluteSeat` is the seat's number at the table. It
    /// can differ from `viewSeat`, since the board is turned so that the player sits in the same corner in each match.
    void showColour(int absoluteSeat);

    // ---- The turn

    void beginTurn();
    void endTurn();
    /// Starts the time for the turn anew. `secondsLeft`: 0 for a full turn.
    void startClock(double secondsLeft = 0);
    void stopClock() { head_.ring().pause(); }
    /// Ends what is being shown or chosen here, and puts the pieces where the room has them.
    void stop();

    // ---- Dice

    /// Shows a roll, and calls `done` when the die has landed. The roll may still be taken back then.
    void playRoll(const Roll& roll, Done done);
    /// Stops the die, which then shows the last roll that is not used yet, if there is one.
    void restDie();
    /// Lets the roll count: it cannot be taken back any more.
    void settleRoll();
    /// Removes the dice that this seat's player has used, for a piece of their own or of their partner.
    void showUsedDice();
    /// Shows the name, the dice, the undo and the auto-play switch, or hides them, as the turn requires.
    void refresh();

    // ---- Pieces

    /// Lights up the pieces that may move now. If only one may move, but by several values, asks for the value at once.
    void offerPieces();
    void playMove(const MoveRow& move, Done done);
    /// In a team match, tells both partners that this one is home, and rolls for the other from now on.
    void comeHome();
    /// Sends captured pieces of this seat back to their base. Calls `done` when the experience for them, if there is
    /// any, has reached `killer`.
    void playCapture(PlayerNode& killer, const Pieces& captured, int exp, Done done);

    // ---- Chat, auto-play, rank and free seats

    void setMessage(const ChatMessage& message);
    void showAutoPlay();
    bool isAutoPlay() const { return playerModel && playerModel->isAutoPlay; }
    /// Shows the rank that the player has just got, and celebrates it if the match goes on for others.
    void awardPlace(int place);
    void showInvitation();
    /// Removes the button that invites friends. In a private room, also hides the seat if it is free, since the match
    /// begins.
    void removeInvitation();
    Vec2 getHeadPosition() const { return head_.getScreenPosition(); }
    /// The face with its ring, and all that hangs on it.
    Node* getHead() const { return part("btn_head_bg").parent(); }
    virtual void onHead();

protected:
    void onEnter() override;

    /// Whether the dice of this seat are rolled on this device.
    virtual bool rollsHere() const { return viewSeat == 1; }
    void rollDice();
    void movePiece(int piece, int value);

    /// Whether the control with this tag (GuideAnchorTags) reacts to touches.
    virtual bool takesTouch(int) const { return true; }

    /// The moments of a turn for which the tutorial waits.
    enum class Moment { TurnBegins, RollSent, DieLanded, PickerOpened, MoveSent, PieceMoved, PieceCaptured };
    virtual void onMoment(Moment) {}

    TolvaneGameScene& scene_;
    SeatHead head_;

private:
    GameUser& room() const;
    bool isOwn() const { return viewSeat == 1; }
    bool isTurn() const;
    /// Whether what is played now happens now, so that it can be celebrated.
    bool isNews() const;
    bool canRoll() const;

    void setUpUndo();
    void setCaptions();

    void onDieLanded(const Roll& roll, const Done& done);
    void breakSixes();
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
    SeatTitle title_;
    ChatBubble bubble_;
    // Null, except at the player's own seat in an online match.
    std::unique_ptr<UndoOffer> undo_;
    std::unique_ptr<AutoSwitch> auto_;

    /// The dice on the screen. Three sixes in a row are void, but stay as long as an undo is possible.
    std::vector<int> hand_;
    Ref<Node> brokenSixes_;
    bool isLanding_ = false;
    int turns_ = 0;
    double lastRoll_ = -1;
    ActionRun undoPause_;
};

} // namespace ludo
