#pragma once

#include "app/product/ludo/common/RoomKind.h"
#include "app/product/ludo/model/Board.h"
#include "app/product/ludo/model/PlayerInfo.h"
#include "app/product/ludo/model/Questions.h"
#include "app/utils/models/BaseUser.h"
#include "app/utils/network/PacedLine.h"

#include <optional>
#include <set>
#include <utility>

namespace ludo {

/// A Ludo room. It takes in the server's messages (RoomMessages.h) one after the other, and knows at any time what the
/// player may do.
class GameUser : public RoomOf<PlayerInfo> {
public:
    GameUser(long long playerId, long long aid, const std::string& sessionId,
             std::shared_ptr<RoomLine> line = std::make_shared<PacedLine>());

    // ---- The room

    int room_type = TwoPlayers;
    /// The number of seats; once the match has begun, the number of players.
    int playerCount = 0;
    /// Whether seats 1 and 3 play against 2 and 4.
    bool isTeam = false;
    /// The prices of the undos that each player may buy in a match, in diamonds.
    std::vector<int> undoPrices;
    /// The result, once the match is over.
    std::optional<Result> getResultData;
    static constexpr const char* MATCH_BEGINS = "match_begins";
    bool isOver() const override { return getResultData.has_value(); }
    bool isPlaying() const override;
    /// The team with which the player waits for a match, or 0.
    long long teamId = 0;
    Key getKey() const override;
    void setKey(const Key& key) override;
    std::optional<TcpFrame> getFarewell() const override;
    void dataDispatch(int command, const json& data) override;
    /// Whether the chat has to be read from the host app. Returns true only once.
    bool asksForHistory() { return std::exchange(lacksHistory_, false); }
    /// Takes in the chat as the host app has it, with the newest message first.
    void takeHistory(const std::vector<json>& messages);

    void setRoomInfo(const json& room) override;
    void setRoomType(int type) override; // raises EVENT_ROOM_TYPE
    void setRoomState(int state);        // raises UPDATE_ROOM_STATE
    void setReconnection(bool reconnection) override;

    bool isPrivateRoom() const { return room_type == PrivateRoom; }
    /// Whether the owner has left a private room before the match began, and nobody has taken their seat yet.
    bool hasOwnerLeft = false;
    /// Whether the match is played on one device.
    virtual bool isOffline() const { return false; }
    Mode getMode() const { return room_wanfa == Master || room_wanfa == Quick ? Mode(room_wanfa) : Classic; }
    std::vector<long long> getPrizes() const;

    // ---- Players

    /// The players by view seat (see RoadType); empty while the player is not in the room.
    std::map<int, PlayerInfo*> getRoomPlayers() const;
    /// The player opposite the one with this id, or null.
    PlayerInfo* getPartner(long long id) const;

    // ---- The turn

    PlayerInfo* getThrower() const { return getPlayerInfo(operatorId); }
    bool isThrower() const { return operatorId == playerId; }
    /// It is nobody's turn until the server has said whose.
    bool isTurnOf(long long id) const { return turnState_ == TurnState::Known && id == operatorId; }
    /// Seconds that were left of the turn when the player came back to the match; 0 for a full turn.
    double turnSeconds = 0;
    /// The partner for whom a player rolls, once their own pieces are home; null otherwise.
    PlayerInfo* getHelpedPartner(const PlayerInfo& player) const;
    /// The player whose pieces the thrower moves: the partner, once the thrower has finished.
    PlayerInfo* getMover() const;
    /// Whether a player has a rank and rolls no more, not even for the partner.
    bool isDone(const PlayerInfo& player) const;

    /// Whether the rules let the thrower roll.
    bool mayRoll = false;
    /// Whether the thrower may roll, and the server has not said that no roll is due.
    bool isRollDue() const { return mayRoll && furtherRolls_.value_or(1) > 0; }
    MovablePieces movable;
    /// Whether it is the player's turn without a choice: nothing can move, or only a single piece, by one value.
    bool hasNoChoice() const;

    bool hasNoUndosLeft() const;
    void setUndosWanted(bool wanted);

    Board getBoard() const;

protected:
    json getLogin(bool isBack) const override;
    SeatNews readSeatNews(int command, const json& data) const override;

private:
    enum class TurnState {
        Open,   // it is nobody's turn, and the next one begins with a roll
        Missed, // the player has come back, and the thrower may have rolled already
        Known,  // it is the turn of `operatorId`
    };

    void takeRoom(const RoomInfo& info);
    void takeRoomInfo(const RoomInfo& info);
    void takePlayer(const PlayerRow& row);
    void forgetAbsent(const std::vector<PlayerRow>& present);
    void removePlayer(long long id);
    void reportFaults() const;
    void takeStart(const GameStart& start);
    void beginMatch();
    void freeSeat(int seat, long long newcomer);
    void takeDeparture(const PlayerLeft& departure);
    bool takeTurn(const Turn& turn);
    bool isLate(long long playing) const;
    void findMovablePieces();
    void takeRoll(const Roll& roll);
    bool takeMoves(const MoveResult& result);
    bool takeMove(const MoveRow& move);
    void takeUndo(const UndoResult& result);
    void takeAutoPlay(const AutoPlay& state);

    bool lacksHistory_ = false;
    bool isRoomTold_ = false;     // the server has sent the room since the last login
    std::vector<TcpFrame> early_; // messages that wait for the room
    std::set<long long> told_;    // players whom the server has described since the last login
    TurnState turnState_ = TurnState::Open;
    std::optional<int> furtherRolls_; // rolls that are due; nothing if the server has not said
    int voidSixes_ = 0;               // sixes that the third in a row has taken out of the hand
    bool keepsDice_ = false;          // the thrower has captured or brought a piece home, and keeps the unused dice
};

} // namespace ludo
