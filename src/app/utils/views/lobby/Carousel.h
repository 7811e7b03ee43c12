#pragma once

#include "engine/ui/ScrollView.h"

#include <vector>

/// Turns the cards in a scroll view into a carousel: side by side as one reads, `pitch` apart, each of them can be
/// scrolled into the middle of the screen. There it is large and bright, and the more it moves away the smaller it
/// gets; all others have the tint `aside`. Wherever a finger leaves them, the nearest one comes into the middle.
/// `onMiddle` hears which one has come there, from 0.
void makeCarousel(ScrollView& view, float pitch, std::function<void(size_t card)> onMiddle = nullptr,
                  Color aside = {127, 127, 127});

/// Brings a card into the middle.
void turnCarousel(ScrollView& view, size_t card, float seconds = 0.3f);
/// Lets the cards pass by, from the last one, until this one has come into the middle. A touch meanwhile brings it at
/// once, and chooses none: he cannot mean one that moves. Once it stands there, it can be tapped.
void rollCarousel(ScrollView& view, size_t card, float seconds);
