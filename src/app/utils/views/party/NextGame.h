#pragma once

#include "engine/scene/Timer.h"

#include <functional>
#include <string>

class Label;
class Node;

/// Says in the label when the next game begins, as long as it is there: "Next game: 00:12". `words` has a "%s" for the
/// time, if there is one, and `left` knows the seconds, or 0 while nobody does.
void tellNextGame(Label& label, std::function<std::string()> words, std::function<double()> left);

/// Calls `close` once the player has had time to read how the last game has ended, and the next one begins shortly or
/// nobody knows when. `left` is as above.
Timer closeBeforeNextGame(Node& result, std::function<double()> left, std::function<void()> close);
