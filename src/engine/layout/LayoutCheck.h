#pragma once

#include <string>
#include <vector>

/// Reads all layout and animation files and returns their mistakes, a line each. Finds missing pictures only if the
/// sheets have been built.
std::vector<std::string> checkLayouts();
