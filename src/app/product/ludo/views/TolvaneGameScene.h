#pragma once

#include "app/product/ludo/model/GameUser.h"
#include "app/product/ludo/views/match/Grids.h"
#include "app/product/ludo/views/match/MatchPanels.h"
#include "app/utils/views/match/Invitations.h"
#include "app/utils/views/match/MatchGifts.h"
#include "app/utils/views/match/MatchScene.h"

#include <array>
#include <optional>

class PrivateRoomTip;

namespace ludo {

class PlayerNode;

/// An online match of Ludo: "Tolvane" is just another name for the game. See MatchScene for how a match runs and gets
/// back in step.
///
/// RoomEntry opens the scene once the player is in the room.
class TolvaneGameScene : public MatchOf<GameUser> {
public:
    using Done = EventQueue::Done;

    explicit TolvaneGameScene(const GameEntryArgs& args, std::string name = "TolvaneGameScene");
    ~TolvaneGameScene() override;

    bool isAsked() const override { return room_->room_state != 0 && room_->isThrower() && !room_->isOver(); }

    // ---- For the seats

    Grids grids;
    /// The seat view of the player with this id, or null when they have none.
    PlayerNode* seatOf(long long playerId) const;
    PlayerNode* seatAt(int viewSeat) const { return seats_[size_t(viewSeat - 1)].get(); }

    /// Asks by which value to move a piece. The question lies above `place`, the piece's position on the screen, and
    /// has the colour of `seat`.
    void openPicker(const std::function<Vec2()>& place, const std::vector<int>& values, int seat,
                    std::function<void(int value)> onChosen);
    void closePicker();
    void offerPieces();
    /// Tells the player why a piece cannot go home yet.
    void explainBarrier();
    void inviteFriends();
    void offerHint(int hint);
    void openProfile(const PlayerInfo& player);

    // ---- For the panels

    void onMenuItemClick(const std::string& item) override;
    void onNotEnoughDiamondsHandle(bool gift) override;

protected:
    void onEnter() override;
    void onExit() override;
    int storePage() const override;
    void halt() override;

    /// Begins to show what happens in the room. Called once the scene's views are built.
    virtual void begin();
    virtual bool isSeatUsed(int viewSeat) const;
    virtual std::unique_ptr<PlayerNode> makeSeat(Node& target, int viewSeat);
    void listenToRoom();
    void updateDiamond();

    // ---- What the server says

    void showRoom() override;
    void showRoll(const Roll& roll, Done done);
    void showMoves(const MoveResult& result, Done done);
    void showUndo(const UndoResult& result);
    void showTurn(const Turn& turn);
    bool isWatching() const;
    bool isOut() const override { return MatchOf::isOut() && !isWatching(); }
    virtual void showDeparture(const PlayerLeft& departure);
    void showResult(const Result& result);

    virtual void openInfo() { panels_->openInfo(); }
    virtual void askWhetherToLeave();
    void onNoLogin() override;
    Ref<Node> alertExit_;

private:
    void initView();
    void decorate();
    /// Whether this is a private room whose match has not begun. Until the server has sent the room, only `args_` says
    /// that it is private.
    bool waitsForStart() const
    {
        return (args_.hid == PrivateRoom || room_->isPrivateRoom()) && room_->room_state == 0;
    }
    void makeSeats();
    void listenToClient();
    void showBoard();
    void refreshPrivateRoom();
    void offerPrizes();
    void changeLanguage();
    MatchGifts::Manner giftManner();

    EventQueue parts_; // plays the moves and captures of a message one after the other
    std::unique_ptr<MatchPanels> panels_;
    MatchGifts gifts_{*this, giftManner()};
    Invitations invitations_;
    Ref<Node> ludoPopUpGameView_;
    Ref<Node> profile_;
    bool mustShowPrizes_ = true;
    std::optional<long long> diamonds_;
    std::array<Ref<PlayerNode>, 4> seats_;
    Ref<Node> node_select_card_;
    Ref<PrivateRoomTip> privateRoomTip_;
};

} // namespace ludo
