#pragma once

#include "app/utils/views/lobby/OfferStyle.h"

namespace yahtzee {

/// The special offers of the dice game, which bring a pet.
OfferStyle describeOffers();

} // namespace yahtzee
