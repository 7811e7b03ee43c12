#pragma once

#include <functional>
#include <string>

class Label;

/// Says in the label when the next game begins, as long as it is there: "Next game: 00:12". `words` has a "%s" for the
/// time, if there is one, and `left` knows the seconds, or 0 while nobody does.
void tellNextGame(Label& label, std::function<std::string()> words, std::function<double()> left);
