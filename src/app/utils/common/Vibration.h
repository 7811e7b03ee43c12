#pragma once

/// Tells the player that he is awaited, unless he has switched it off in the settings of the game that runs.
void vibrate();
