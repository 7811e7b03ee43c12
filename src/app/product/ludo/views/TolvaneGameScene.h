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

/// An online match of Ludo. It turns what the server says into what the seats do, and what the seats ask for into
/// commands; see MatchScene for how a match runs and gets back in step.
///
/// The room's entry opens it once the player is in. From then on it owns the connection, and with its end the player
/// has left the room.
class TolvaneGameScene : public MatchOf<GameUser> {
public:
    using Done = EventQueue::Done;

    explicit TolvaneGameScene(const GameEntryArgs& args, std::string name = "TolvaneGameScene");
    ~TolvaneGameScene() override;

    bool isAsked() const override { return room_->room_state != 0 && room_->isThrower() && !room_->isOver(); }

    // ---- For the seats

    Grids grids;
    /// Nothing for somebody who has no seat.
    PlayerNode* seatOf(long long playerId) const;
    PlayerNode* seatAt(int viewSeat) const { return seats_[size_t(viewSeat - 1)].get(); }

    bool isOver() const { return room_->isOver(); }
    bool isTeam() const;

    /// Asks by which value a piece is to move, above its place on the screen and in the colour of a seat.
    void openPicker(const std::function<Vec2()>& place, const std::vector<int>& values, int seat,
                    std::function<void(int value)> onChosen);
    void closePicker();
    /// Lights up what may move now.
    void offerPieces();
    /// Why a piece cannot go home yet.
    void explainBarrier();
    void inviteFriends();
    /// Unless the player is busy with something that he has opened.
    void offerHint(int hint);
    /// Somebody's head has been touched.
    void openProfile(const PlayerInfo& player);

    // ---- For the panels

    void onMenuItemClick(const std::string& item) override;
    void onNotEnoughDiamondsHandle(bool gift) override;

protected:
    void onEnter() override;
    void onExit() override;
    int storePage() const override;
    void halt() override;

    /// All animations are there, and the match may begin.
    virtual void begin();
    /// Whether people sit at this corner of the screen in this kind of room.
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
    /// In a private room. The entry knows that it is one before the room has said so.
    bool waitsForStart() const
    {
        return (args_.hid == PrivateRoom || room_->isPrivateRoom()) && room_->room_state == 0;
    }
    void makeSeats();
    void listenToClient();
    void refreshPrivateRoom();
    void offerPrizes();
    void changeLanguage();
    MatchGifts::Manner giftManner();

    EventQueue parts_; // of the message that is being played
    std::unique_ptr<MatchPanels> panels_;
    MatchGifts gifts_{*this, giftManner()};
    Invitations invitations_;
    Ref<Node> ludoPopUpGameView_;
    Ref<Node> profile_;
    bool isFirst_ = true;               // the prizes have not been shown
    std::optional<long long> diamonds_; // as the counter shows them
    std::array<Ref<PlayerNode>, 4> seats_;
    Ref<Node> node_select_card_;
    Ref<PrivateRoomTip> privateRoomTip_;
};

} // namespace ludo
