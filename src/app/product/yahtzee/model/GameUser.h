#pragma once

#include "app/product/yahtzee/model/PlayerInfo.h"
#include "app/product/yahtzee/model/RoomKind.h"
#include "app/utils/models/BaseUser.h"
#include "app/utils/network/DirectLine.h"

#include <optional>

namespace yahtzee {

/// A room of the dice game.
class GameUser : public RoomOf<PlayerInfo> {
public:
    GameUser(long long playerId, long long aid, const std::string& sessionId,
             std::shared_ptr<RoomLine> line = std::make_shared<DirectLine>(DirectLine::Pulse{25, 65}));

    // ---- The room

    RoomKind getKind() const { return roomKindOf(hid, room_wanfa); }
    /// The stage of the campaign, or -1.
    int stage = -1;
    /// The owner of a friends' room, who may begin the match.
    long long creatorId = 0;
    /// The result, once the match is over.
    std::optional<Result> result;
    /// Whether the player has left. The server still sends the result of a ranked match.
    bool hasLeft = false;
    bool isOver() const override { return result || hasLeft; }
    bool isPlaying() const override;
    std::optional<TcpFrame> getFarewell() const override;

    // ---- Players

    bool isMe(const BasePlayer& player) const { return player.playerId == playerId; }
    bool isPet(const BasePlayer& player) const { return getKind() == RoomKind::Stage && !isMe(player); }
    PlayerInfo* getOpponent() const;
    /// The player who has scored more in a category. Null on a draw, or until both have scored there.
    PlayerInfo* getLeader(int category) const;
    void removePlayer(long long id);

    // ---- The turn

    bool isMyTurn() const { return room_state != 0 && operatorId == playerId; }
    /// Whether it is the player's turn, and the server has answered their last roll or score.
    bool mayAct() const;

    // Questions to the server. They do nothing unless mayAct().
    void askRoll();
    /// Holds a die, or lets go of it. This shows at once, but the server may refuse it.
    void toggle(int die);
    void askScore(int category);
    /// Tells the server to stop playing for the player, who acts again. Otherwise the server would refuse what the
    /// player does, and play on.
    void takeOver();

    void setReconnection(bool reconnection) override;

protected:
    SeatNews readSeatNews(int command, const json& data) const override;

private:
    void takeRoom(const RoomInfo& info);
    void takeHolds(const Holds& holds);
    void takeRoll(const Roll& roll);
    void takeTurn(const Turn& turn);
    void takeResult(const Result& result);
    void takeDeparture(PlayerLeft departure);

    /// Whether the server has sent the state of the match since the line was lost.
    bool isInStep_ = false;
    int scoresToCome_ = 0;       // how many of the player's scores have arrived, but have not been played yet
    std::vector<int> toldHolds_; // the held dice, as the server has them
};

} // namespace yahtzee
