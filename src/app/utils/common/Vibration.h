#pragma once

/// Vibrates, unless the settings of the running game forbid it.
void vibrate();
