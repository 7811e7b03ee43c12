#pragma once

#include "app/utils/views/lobby/OfferStyle.h"

namespace yahtzee {

OfferStyle describeOffers();

} // namespace yahtzee
