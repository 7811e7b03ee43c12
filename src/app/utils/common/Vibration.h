#pragma once

/// Vibrates, to remind the player that others wait for them. Does nothing if the settings of the running game forbid
/// it.
void vibrate();
