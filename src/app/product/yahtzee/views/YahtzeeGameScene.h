#pragma once

#include "app/product/yahtzee/model/GameUser.h"
#include "app/utils/views/match/Invitations.h"
#include "app/utils/views/match/MatchGifts.h"
#include "app/utils/views/match/MatchScene.h"

class PrivateRoomTip;

namespace yahtzee {

class Board;
class ResultLayer;
class Seat;

/// A match of the dice game on a game server. The board plays what happens; the scene adds what lies around it: friends
/// who wait for each other, the chat, gifts, leaving and the result.
class YahtzeeGameScene : public MatchOf<GameUser> {
public:
    explicit YahtzeeGameScene(const GameEntryArgs& args);

    Board& board() const { return *board_; }
    bool isAsked() const override { return isLive(room_->getKind()) && room_->isMyTurn() && !room_->isOver(); }

    void onMenuItemClick(const std::string& item) override;

protected:
    void onEnter() override;

    RoomEntry::Refusal refusalBack() const override;
    void tellHall(GameEntryArgs& args) override;
    int storePage() const override;
    void showRoom() override;
    void halt() override;

private:
    void setUpBoard();
    void listenToRoom();
    void introduce();
    void refreshWaiting();
    void showClock(bool shown);

    void showTurn();
    void showDeparture(const PlayerLeft& departure);
    void showResult();

    void onBack();
    void onSeatTouched(const Seat& seat);
    void openChat();
    MatchGifts::Manner giftManner();

    Board* board_ = nullptr;
    MatchGifts gifts_{*this, giftManner()};
    Invitations invitations_;
    Ref<PrivateRoomTip> waiting_;
    Ref<Node> clock_;
    Ref<Node> chat_;
    Ref<Node> question_;
    Ref<ResultLayer> result_;
    bool hasMet_ = false;
    bool hasBegun_ = false;
};

} // namespace yahtzee
