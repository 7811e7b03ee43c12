#pragma once

#include <string>
#include <vector>

class Viewer;

/// Finds what does not follow when the window changes its shape. Opens the view in another window, gives that the shape
/// of this one, and compares the view with how it is here. One line for each part that is not there, stands elsewhere
/// or has another size, and for each text that no longer fits.
std::vector<std::string> findWindowFaults(Viewer& viewer);
