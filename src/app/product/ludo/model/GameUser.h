#pragma once

#include "app/product/ludo/common/RoomKind.h"
#include "app/product/ludo/model/Board.h"
#include "app/product/ludo/model/PlayerInfo.h"
#include "app/utils/models/BaseUser.h"

#include <optional>

namespace ludo {

/// A Ludo room. It takes in what the server says (RoomMessages.h), one thing after the other.
class GameUser : public BaseUser {
public:
    GameUser(long long playerId, long long aid, const std::string& sessionId);

    // ---- The room

    /// What the answer to the login says: 0 means that the player is in.
    int login_state = 0;
    int room_type = TwoPlayers;
    /// 0 while a private room waits for its start.
    int room_state = 0;
    /// How many play, once all are here.
    int room_renshu = 0;
    /// Seats 1 and 3 play against 2 and 4.
    bool isTeamModel = false;
    /// What each further undo costs, in diamonds. There are no more than these.
    std::vector<int> room_refresh_cost_list;
    /// The match is over. MATCH_OVER tells so at once, while the scene still plays how it came to that.
    std::optional<Result> getResultData;
    static constexpr const char* MATCH_OVER = "match_over";
    bool isOver() const override { return getResultData.has_value(); }
    /// The hall has resumed this match: the chat has to be fetched from the host.
    bool isReloadChatLudo = false;

    void setRoomInfo(const json& room) override;
    void setRoomType(int type) override; // EVENT_ROOM_TYPE
    void setRoomState(int state);        // UPDATE_ROOM_STATE
    int getRoomState() const override { return room_state; }

    bool isPrivateRoom() const { return room_type == PrivateRoom; }
    /// Played on one device, without a server.
    virtual bool isOffline() const { return false; }
    Mode getMode() const { return Mode(room_wanfa); }
    std::vector<long long> getPrizes() const;

    // ---- Players

    PlayerInfo* getPlayerInfo(long long id) const override;
    PlayerInfo* getMyInfo() const { return getPlayerInfo(playerId); }
    /// By view seat; empty while the player himself is not in the room.
    std::map<int, PlayerInfo*> getRoomPlayers() const;
    /// Whoever sits opposite.
    PlayerInfo* getTeamPlayer(long long id) const;
    /// Frees a seat before the match. The player himself stays.
    void removePlayer(long long id);

    // ---- The turn

    long long operatorId = 0;
    PlayerInfo* getOperatorPlayer() const { return getPlayerInfo(operatorId); }
    bool isOpenOperator() const { return operatorId == playerId; }
    /// The player has used all his undos.
    bool isEndCost() const;

    /// Everybody's pieces as they stand now, to ask what may move.
    Board getBoard() const;

    /// Leaves the room. The model hears nothing from then on.
    void roomClear() override;

private:
    void takeRoom(const RoomInfo& info);
    void removeMissing(const std::vector<PlayerRow>& rows);
    void takeDeparture(const PlayerLeft& departure);
};

} // namespace ludo
