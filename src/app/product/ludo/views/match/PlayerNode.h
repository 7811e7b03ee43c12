#pragma once

#include "app/product/ludo/model/RoomMessages.h"
#include "app/product/ludo/views/match/AutoSwitch.h"
#include "app/product/ludo/views/match/SeatDice.h"
#include "app/product/ludo/views/match/SeatHead.h"
#include "app/product/ludo/views/match/SeatPieces.h"
#include "app/product/ludo/views/match/UndoOffer.h"
#include "app/utils/event/EventObject.h"
#include "app/utils/views/match/ChatBubble.h"

#include <optional>

namespace ludo {

class TolvaneGameScene;

/// A seat of the match. Its head, dice, pieces and the rest are parts that only show; what happens in a turn, and what
/// the player may do, is decided here.
///
/// The scene tells it what happens, one thing at a time, and goes on when the seat calls `done`. What the player wants
/// it raises as a SceneEvent on itself. What can be seen follows from a few facts (whose turn it is, what he holds,
/// whether he may roll): who changes one of them calls refresh().
///
/// The layout's nodes are as large as the design has them; the seat itself lies over the whole screen, so that its
/// effects are placed in screen coordinates.
class PlayerNode : public Node, public EventObject {
public:
    using Done = std::function<void()>;

    /// `target` is the seat in the scene's layout. The own player sits in view seat 1.
    PlayerNode(TolvaneGameScene& scene, Node& target, int viewSeat);

    /// The corner of the screen, 1 to 4.
    const int seatId;
    /// Nothing while the seat is free.
    Ref<PlayerInfo> playerModel;
    SeatPieces pieces;

    /// Shows a player as his record has him, in the place of whatever was being played here.
    void onShow(PlayerInfo& player);
    /// He has left. Before a private match begins, the seat is free again.
    virtual void register_request_42();

    // ---- The turn

    void updateRunning(bool isCanRoll);
    void clearRunning();
    /// The time for the turn begins anew.
    void onProgressHandle_20(double secondsLeft = 0);
    /// The match is over: no more seconds are counted.
    void stopClock() { head_.ring().pause(); }

    // ---- Dice

    /// Done when the die has landed. The player may still take the roll back.
    void register_request_4(const Roll& roll, Done done);
    /// The roll has failed.
    void onRollErrorHandle();
    /// The answer to an undo: it has been paid for, or the roll stays.
    void register_request_8(int refreshCount);
    void oncancelPayCoinAndGold();
    /// A value has been used, by this player or for his partner.
    void reduceHandCards(int value);

    // ---- Pieces

    /// They may move now: the player sees it, and whoever throws the dice can touch them.
    void register_request_10(const Pieces& movable);
    /// Done when the piece has arrived.
    void register_request_6(const MoveRow& move, Done done);
    /// Some of his pieces have been captured. Done when the killer has got his experience.
    void register_request_killing(PlayerNode& killer, const Pieces& captured, int exp, Done done);

    // ---- What the players say

    void setMessage(const ChatMessage& message);

    // ---- The rest

    void register_request_14(std::optional<bool> autoPlay);
    bool isAutoPlay() const { return auto_state_; }
    void register_request_18(int place);
    /// Frees the seat, and offers it to friends.
    void addInviteButton();
    void onIsGameStartHandle();
    void onStopActions();
    Vec2 getHeadPosition() const { return head_.getScreenPosition(); }
    virtual void onHeadClickHandle();

protected:
    void onEnter() override;

    /// The dice of this seat are rolled on this device.
    virtual bool rollsHere() const { return seatId == 1; }
    void requestTouchRollShaiZiHandle();
    /// Asks for a move, which the player has chosen.
    void sendRequest5(int piece, int value);

    /// What the tutorial waits for.
    enum class Moment { TurnBegins, DieLanded, PickerOpened, MoveSent, PieceMoved, PieceCaptured };
    virtual void onMoment(Moment) {}

    Node& part(const char* name) const;
    TolvaneGameScene& scene_;
    Node& target_;
    SeatHead head_;

private:
    GameUser& room() const;
    bool isOwn() const { return seatId == 1; }
    bool canRoll() const { return isTurn_ && mayRoll_ && !isUndoing_ && !auto_state_ && rollsHere(); }
    void refresh();

    void setUpUndo();
    void setCaptions();
    void showBoardInColour();

    void onDieLanded(const Roll& roll, const Done& done);
    void awaitUndo();
    void burnSixes();
    void offerHints();
    void reportNoChoice();
    void drawHand();

    bool choosesHere() const;
    PlayerInfo* mover() const;
    void relight();
    void onGridClickHandle(int piece);
    void openSelectCardHandle(int piece, const std::vector<int>& values);

    void playHome(const MoveRow& move, const Done& done);
    void playEffect(const std::string& name, Vec2 place, std::function<void(Node& effect)> onComplete);
    void takeExp(Node& effect, int exp, const Done& done);

    Node& name_;
    SeatDice dice_;
    ChatBubble bubble_;
    // Only the own seat of an online match has these two.
    std::unique_ptr<UndoOffer> undo_;
    std::unique_ptr<AutoSwitch> auto_;

    bool isTurn_ = false;
    bool mayRoll_ = false;
    bool isUndoing_ = false; // the server has not said yet whether the last roll is taken back
    bool auto_state_ = false;
    bool sixesAreVoid_ = false; // the third in a row, until it can no longer be taken back
    int ranking_ = 0;
    int turns_ = 0;
    double lastRoll_ = -1;
    ActionRun undoPause_;
};

} // namespace ludo
