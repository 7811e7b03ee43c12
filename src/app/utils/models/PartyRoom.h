#pragma once

#include "app/utils/models/BaseUser.h"
#include "app/utils/models/PartyPlayer.h"

#include <algorithm>
#include <utility>

/// A room in which one game follows another: some sit at the table, the others look on.
///
/// When the player comes into a running game, the server sends what they have missed. `isReconnection` stays true until
/// the room has caught up, not just until the client sends something (see `RoomLine::onTakingPart`).
class PartyRoom : public RoomOf<PartyPlayer> {
public:
    PartyRoom(long long playerId, long long aid, std::string sessionId, std::shared_ptr<RoomLine> line);

    // ---- The stage of the game

    int operatorState = 0;
    // Seconds that the stage still had when the server last named them, and that it has in all
    int operatorStageLeftTime = 0;
    int operatorStageSumTime = 0;

    // ---- The people in the room

    /// Returns the id of a player who has come in, or has come back, so that they are greeted.
    long long greetNewcomer() { return std::exchange(newPlayerId_, 0); }

    PartyPlayer* getViewerInfo(long long id) const;
    PartyPlayer* getPlayerBySeatId(int seat) const;
    bool isSeated(long long id) const { return roomPlayers.count(id) > 0; }
    void removePlayer(long long id);

    /// Clears what belongs to a game that is over. All keep their seats.
    virtual void reset();

    std::optional<TcpFrame> getFarewell() const override { return frameOf(party::AskLeave{}); }
    bool isOver() const override { return isOut(); }
    bool isPlaying() const override { return room_state > 0 && isSeated(playerId); }

protected:
    json getLogin(bool isBack) const override;
    SeatNews readSeatNews(int command, const json& data) const override;

    void takeRoom(const party::RoomHead& head);
    /// Takes in who sits where. Keeps the record of everybody who stays, since seat views refer to it. `isComplete`:
    /// players who are missing in `rows` have left; otherwise they keep their seat until somebody else has it.
    template <class Player, class Row> void takeSeats(const std::vector<Row>& rows, bool isComplete = true)
    {
        for (auto it = roomPlayers.begin(); it != roomPlayers.end();) {
            const bool stays = std::none_of(rows.begin(), rows.end(),
                                            [&](const Row& row) {
                                                return row.playerId != it->first && row.seat == it->second->seatId;
                                            }) &&
                               (!isComplete || std::any_of(rows.begin(), rows.end(),
                                                           [&](const Row& row) { return row.playerId == it->first; }));
            it = stays ? std::next(it) : roomPlayers.erase(it);
        }
        for (const Row& row : rows) {
            std::unique_ptr<BasePlayer>& player = roomPlayers[row.playerId];
            if (!player)
                player = std::make_unique<Player>();
            static_cast<Player&>(*player).update(row);
        }
    }
    template <class Player> void takeViewers(const std::vector<party::PersonRow>& rows)
    {
        viewerInfo.clear();
        for (const party::PersonRow& row : rows) {
            auto viewer = std::make_unique<Player>();
            viewer->PartyPlayer::update(row);
            viewerInfo[row.playerId] = std::move(viewer);
        }
    }

    long long newPlayerId_ = 0;
};
