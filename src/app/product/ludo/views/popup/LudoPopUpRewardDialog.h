#pragma once

#include "app/utils/views/lobby/PrizeBox.h"

namespace ludo {

/// Tells what has been won: gold, or else diamonds.
class LudoPopUpRewardDialog : public PrizeBox {
public:
    LudoPopUpRewardDialog(long long gold, long long diamonds);
};

} // namespace ludo
