#pragma once

#include "app/utils/views/lobby/OfferStyle.h"

namespace yahtzee {

/// The special offers of the dice game.
OfferStyle describeOffers();

} // namespace yahtzee
