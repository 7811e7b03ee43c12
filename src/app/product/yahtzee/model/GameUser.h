#pragma once

#include "app/product/yahtzee/model/PlayerInfo.h"
#include "app/product/yahtzee/model/RoomKind.h"
#include "app/utils/models/BaseUser.h"
#include "app/utils/network/DirectLine.h"

#include <optional>

namespace yahtzee {

/// A room of the dice game. It takes in what the server says (RoomMessages.h), one thing after the other.
class GameUser : public RoomOf<PlayerInfo> {
public:
    GameUser(long long playerId, long long aid, const std::string& sessionId,
             std::shared_ptr<RoomLine> line = std::make_shared<DirectLine>(DirectLine::Pulse{25, 65}));

    // ---- The room

    RoomKind getKind() const { return roomKindOf(hid, room_wanfa); }
    /// 0 until the match begins. It does not go back.
    int room_state = 0;
    /// Of the campaign, or -1.
    int realm = -1;
    /// Who has made the room, and may begin the match.
    long long creatorId = 0;
    /// The match is over. MATCH_OVER tells so at once, while the scene still plays how it came to that.
    std::optional<Result> result;
    static constexpr const char* MATCH_OVER = "match_over";
    /// The player has left, and a ranked match still brings him its result.
    bool hasLeft = false;
    bool isOver() const override { return result || hasLeft; }
    std::optional<TcpFrame> getFarewell() const override;

    int getRoomState() const override { return room_state; }

    // ---- Players

    PlayerInfo* getMyInfo() const { return getPlayerInfo(playerId); }
    /// Whether this is who plays here, or who watches a record of himself.
    bool isMe(const BasePlayer& player) const { return player.playerId == playerId; }
    /// Of the campaign: it plays for itself.
    bool isPet(const BasePlayer& player) const { return getKind() == RoomKind::Stage && !isMe(player); }
    /// Nothing while the player is alone.
    PlayerInfo* getOpponent() const;
    /// Who has scored more in a category. Nobody unless both have scored it, nor on a draw.
    PlayerInfo* getLeader(int category) const;
    void removePlayer(long long id);

    // ---- The turn

    long long operatorId = 0;
    bool isMyTurn() const { return room_state != 0 && operatorId == playerId; }
    /// It is his turn, and he has had the answer to what he has asked last.
    bool mayAct() const;

    // What he asks of the server, while he may
    void askRoll();
    /// Shows at once; the server has the last word.
    void toggle(int die);
    void askScore(int category);

    void setReconnection(bool reconnection) override;
    /// Leaves the room. The model hears nothing from then on.
    void roomClear() override;

protected:
    bool isPlaying() const override;
    SeatNews readSeatNews(int command, const json& data) const override;

private:
    void takeRoom(const RoomInfo& info);
    void takeHolds(const Holds& holds);
    void takeRoll(const Roll& roll);
    void takeTurn(const Turn& turn);
    void takeResult(const Result& result);
    void takeDeparture(PlayerLeft departure);

    void takeOver();

    /// The server has told how the player stands since the line was lost.
    bool isInStep_ = false;
    int scoresToCome_ = 0;       // of turns that the server has ended, and he sees it only when they are played
    std::vector<int> toldHolds_; // as the server has them
};

} // namespace yahtzee
