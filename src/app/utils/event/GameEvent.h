#pragma once

#include "engine/scene/Event.h"

#include <string>

/// The events that parts of the client send each other. A view passes itself as the `node`, and the listener ends with
/// the view.
class GameEvent {
public:
    static EventSource::Listener addEventListener(const std::string& name, Node& node, EventCallback callback);
    /// Raises an event. All listeners have been called when this returns.
    static void dispatchEvent(const std::string& name, Event::Fields fields = {});

    /// The event of a message with command `id` from the game server. Listen with `BaseUser::listen`: only a
    /// heartbeat's is raised here.
    static std::string register_request_(int id) { return "register_request_" + std::to_string(id); }

    // ---- The room
    static constexpr const char* EVENT_SET_RECIVE_MESSAGE = "event_set_recive_message"; // data: the ChatMessage
    // Raised by the room itself: listen with room->addEventListener().
    static constexpr const char* EVENT_ROOM_TYPE = "event_room_type";
    static constexpr const char* UPDATE_ROOM_STATE = "update_room_state";

    // ---- The account. Listeners read the new value from UserData.
    static constexpr const char* EVENT_UPDATE_GOLD = "event_update_gold";
    static constexpr const char* EVENT_UPDATE_DIAMONDS = "event_update_diamonds";
    static constexpr const char* EVENT_UPDATE_BUFFTIME = "event_update_bufftime";
    static constexpr const char* ludo_player_level = "ludo_player_level";
    static constexpr const char* ludo_player_exp = "ludo_player_exp";
    static constexpr const char* FIRST_RECHARGE_EVENT = "first_recharge_event";
    static constexpr const char* GAME_CORBAN_GIFT_STATE = "game_corban_gift_state";
    static constexpr const char* GAME_BIG_GIFT_STATE = "game_big_gift_state";
    static constexpr const char* EVENT_NEW_MAIL = "event_new_mail";
    static constexpr const char* BALOOT_UPDATE_THUMBS_UP_NUM = "baloot_update_thumbs_up_num";

    // ---- Application
    /// Data: `isChange`, whether the reading direction has changed.
    static constexpr const char* EVENT_CHANGE_LANGUAGE = "change_language";
    static constexpr const char* UPDATE_SERVERTIME = "update_servertime";

    // ---- Games
    static constexpr const char* LUDO_GUIDE_STATE_13 = "ludo_guide_state_13"; // the opponent in the lesson has to roll
    static constexpr const char* BALOOT_UPDATE_PLAYER_GOLD = "baloot_update_player_gold"; // data: playerId, gold
};
