#pragma once

#include <string>
#include <vector>

/// Reads all layout and animation files and says what is wrong with them, a line each: what cannot be read, and
/// pictures that do not exist (once the sheets have been built). Needs a stage.
std::vector<std::string> checkLayouts();
