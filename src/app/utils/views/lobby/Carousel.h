#pragma once

#include "engine/ui/ScrollView.h"

#include <vector>

/// Turns the cards in a scroll view into a carousel. They lie side by side in the direction in which one reads, `pitch`
/// apart, and each can be scrolled into the middle of the screen. The card there is large and bright. The others have
/// the tint `aside`, and get smaller with their distance. With each movement, `onMiddle` gets the number of the card in
/// the middle, from 0.
void makeCarousel(ScrollView& view, float pitch, std::function<void(size_t card)> onMiddle = nullptr,
                  Color aside = {127, 127, 127});

/// Brings a card into the middle.
void turnCarousel(ScrollView& view, size_t card, float seconds = 0.3f);
/// Lets the cards pass by, from the last one, until `card` is in the middle. A touch meanwhile ends that early and
/// chooses no card, since nobody can aim at a moving one.
void rollCarousel(ScrollView& view, size_t card, float seconds);
