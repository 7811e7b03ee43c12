#pragma once

#include <nlohmann/json.hpp>
#include <string>

/// The room that the player is in: seats, turn, chat. Each game derives its own, and the newest one is `app->gameUser`.
class BaseUser {
public:
    BaseUser(long long playerId, long long aid, std::string sessionId);
    virtual ~BaseUser() = default;
    BaseUser(const BaseUser&) = delete;

    /// Who plays here.
    const long long playerId;
    const long long aid;
    const std::string sessionId;

    long long room_id = 0;
    int hid = 0;
    long long room_ante = 0;
    /// The play mode.
    int room_wanfa = 0;

    /// Takes over what a reply says of the room.
    virtual void setRoomInfo(const nlohmann::json& room);

    // ---- The chat. Not there yet: a message is logged and dropped, and nobody else is in the room.

    void setReciveMessage(const nlohmann::json& hostMessage);
    /// The host accounts of everybody else, as a JSON list.
    std::string getMembers() const { return "[]"; }

    // ---- For the games that tell their rooms apart. The others leave these as they are.

    virtual void setRoomType(int type) {}
    /// The player comes back to a match that is under way.
    virtual void setReconnection(bool reconnection) {}
};
