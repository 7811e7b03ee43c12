#pragma once

#include "engine/io/Json.h"

#include <vector>

namespace server {

/// The numbers of the words that made-up players can draw.
const std::vector<int>& sketchedWords();
/// Returns a made-up player's drawing of a word, as the records of a guess::Picture.
json readSketch(int word);

} // namespace server
