#pragma once

#include "engine/io/Json.h"

#include <vector>

namespace server {

/// The words that made-up players can draw.
const std::vector<int>& sketchedWords();
/// How they draw one: the records of a guess::Picture.
json readSketch(int word);

} // namespace server
