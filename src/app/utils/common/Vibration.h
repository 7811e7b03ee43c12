#pragma once

/// Vibrates, since others wait for the player, unless the settings of the game that runs forbid it.
void vibrate();
