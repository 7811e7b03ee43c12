#pragma once

/// Says in a corner of whatever scene runs how many frames a second are played, as long as the stage stands.
void showFrameFigures();
