#pragma once

#include "engine/io/Json.h"

#include <vector>

namespace server {

/// The numbers of the words that made-up players can draw.
const std::vector<int>& sketchedWords();
/// How made-up players draw a word: the records of a guess::Picture.
json readSketch(int word);

} // namespace server
