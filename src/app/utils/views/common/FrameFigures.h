#pragma once

/// Shows the frames per second in a corner of whatever scene runs.
void showFrameFigures();
