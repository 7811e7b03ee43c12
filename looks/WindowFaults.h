#pragma once

#include <string>
#include <vector>

class Viewer;

/// What does not follow the window: opens the view in another one, which then takes on the shape of this one, and
/// compares it with the view as it is. One line for each part that is not there, stands elsewhere or has another size,
/// and for each text that no longer fits.
std::vector<std::string> findWindowFaults(Viewer& viewer);
