#pragma once

/// What a seat tells its match scene, on the seat's own event source.
namespace SceneEvent {

constexpr const char* request3 = "request3";
constexpr const char* request5 = "request5"; // args
constexpr const char* request7 = "request7";
constexpr const char* request13 = "request13"; // state
constexpr const char* request15 = "request15"; // status
constexpr const char* request18 = "request18"; // id
constexpr const char* request41 = "request41"; // playerId
constexpr const char* ludo_kill_enter_alert = "ludo_kill_enter_alert";
constexpr const char* ludo_done_complete = "ludo_done_complete"; // playerId
constexpr const char* ludo_invite_friends_alert = "ludo_invite_friends_alert";
constexpr const char* baloot_warning_alert = "baloot_warning_alert";
constexpr const char* baloot_head_click = "baloot_head_click"; // isMine, playerModel
constexpr const char* baloot_send_gift = "baloot_send_gift";   // id, playerId

} // namespace SceneEvent
