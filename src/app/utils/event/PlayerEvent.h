#pragma once

/// What a player's record tells, on its own event source.
namespace PlayerEvent {

constexpr const char* PLAYER_STATE_UPDATE = "player_state_update";
constexpr const char* EVENT_EXIT_ROOM = "event_exit_room";

} // namespace PlayerEvent
