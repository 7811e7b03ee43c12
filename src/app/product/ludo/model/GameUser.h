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

/// A Ludo room. It takes in what the server says (RoomMessages.h), one thing after the other, and knows at any time
/// what the player may do. Views only read it.
class GameUser : public RoomOf<PlayerInfo> {
public:
    GameUser(long long playerId, long long aid, const std::string& sessionId,
             std::shared_ptr<RoomLine> line = std::make_shared<PacedLine>());

    // ---- The room

    /// What the answer to the login says: 0 means that the player is in.
    int login_state = 0;
    int room_type = TwoPlayers;
    /// 0 while a private room waits for its start.
    int room_state = 0;
    /// How many play, once all are here.
    int playerCount = 0;
    /// Seats 1 and 3 play against 2 and 4.
    bool isTeam = false;
    /// What each further undo costs, in diamonds. There are no more than these.
    std::vector<int> undoPrices;
    /// The match is over. MATCH_OVER tells so at once, while the scene still plays how it came to that.
    std::optional<Result> getResultData;
    static constexpr const char* MATCH_OVER = "match_over";
    /// The first turn begins.
    static constexpr const char* MATCH_BEGINS = "match_begins";
    bool isOver() const override { return getResultData.has_value(); }
    /// In whose lobby he waits for its match, or 0.
    long long teamId = 0;
    Key getKey() const override;
    void setKey(const Key& key) override;
    std::optional<TcpFrame> getFarewell() const override;
    /// After a login, a server may speak of the match before it has told the room.
    void dataDispatch(int command, const json& data) override;
    /// He has come back to the match in a new room, and the host knows what has been said. True once.
    bool asksForHistory() { return std::exchange(lacksHistory_, false); }
    /// The newest message comes first.
    void takeHistory(const std::vector<json>& messages);

    void setRoomInfo(const json& room) override;
    void setRoomType(int type) override; // EVENT_ROOM_TYPE
    void setRoomState(int state);        // UPDATE_ROOM_STATE
    int getRoomState() const override { return room_state; }
    void setReconnection(bool reconnection) override;

    bool isPrivateRoom() const { return room_type == PrivateRoom; }
    /// He has left a private room before its start, and nobody has his seat yet.
    bool hasHostLeft = false;
    /// Played on one device, without a server.
    virtual bool isOffline() const { return false; }
    Mode getMode() const { return room_wanfa == Master || room_wanfa == Quick ? Mode(room_wanfa) : Classic; }
    std::vector<long long> getPrizes() const;

    // ---- Players

    PlayerInfo* getMyInfo() const { return getPlayerInfo(playerId); }
    /// By view seat; empty while the player himself is not in the room.
    std::map<int, PlayerInfo*> getRoomPlayers() const;
    /// Whoever sits opposite.
    PlayerInfo* getPartner(long long id) const;

    // ---- The turn

    /// Who throws the dice.
    long long operatorId = 0;
    PlayerInfo* getThrower() const { return getPlayerInfo(operatorId); }
    bool isOwnTurn() const { return operatorId == playerId; }
    /// At first and after a reconnection it is nobody's turn until the server has told it.
    bool isTurnOf(long long id) const { return isTurnTold_ && id == operatorId; }
    /// Seconds left of the turn when it was told, 0 for a full one.
    double turnSeconds = 0;
    /// Whose pieces he moves: his partner's, once his own are home.
    PlayerInfo* getMover() const;
    /// He has his place and rolls no more, not even for his partner.
    bool isDone(const PlayerInfo& player) const;

    /// He may roll: at first, and after every six but the third in a row.
    bool mayRoll = false;
    /// The server waits for the roll.
    bool isRollDue() const { return mayRoll && furtherRolls_.value_or(1) > 0; }
    /// What may move now, and whose it is.
    MovablePieces movable;
    /// It is the player's turn, and there is nothing that he could choose.
    bool isStuck() const;

    /// The player has used all his undos.
    bool hasNoUndosLeft() const;
    /// He wants to be offered undos, or not.
    void setUndosWanted(bool wanted);

    /// Everybody's pieces as they stand now, to ask what may move.
    Board getBoard() const;

    /// Leaves the room. The model hears nothing from then on.
    void roomClear() override;

protected:
    json getLogin(bool isBack) const override;
    bool isPlaying() const override;
    SeatNews readSeatNews(int command, const json& data) const override;

private:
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
    bool isRoomTold_ = false;     // since the last login
    std::vector<TcpFrame> early_; // what waits for that
    std::set<long long> told_;    // players of whom the room has told since then
    bool isTurnTold_ = false;
    bool hasComeBack_ = false;        // and has not heard yet whose turn it is
    std::optional<int> furtherRolls_; // that are due, as the last roll has said
    int voidSixes_ = 0;               // which the third in a row has taken out of the hand
    bool hasBonus_ = false;           // he has captured, or brought a piece home, and keeps his dice
};

} // namespace ludo
