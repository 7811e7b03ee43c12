#pragma once

#include "engine/scene/Timer.h"

#include <functional>
#include <string>

class Label;
class Node;

/// Keeps a label saying when the next game begins: "Next game: 00:12". `words` returns its text, which may have a "%s"
/// for the time. `left` returns the seconds, or 0 while the time is not known.
void tellNextGame(Label& label, std::function<std::string()> words, std::function<double()> left);

/// Calls `close` shortly before the next game, but not before the player has had time to read the result. `left`
/// returns the seconds until that game, or 0 while the time is not known: then only the time to read counts.
Timer closeBeforeNextGame(Node& result, std::function<double()> left, std::function<void()> close);
