#pragma once

#include <string>
#include <vector>

class Viewer;

/// Finds what does not follow when the window changes its shape: opens the view a second time in a window of another
/// shape, gives the window its first shape back, and compares the view with how it was the first time. Returns one line
/// for each node whose position, size or number of parts differs, and for each new fault in a text.
std::vector<std::string> findWindowFaults(Viewer& viewer);
