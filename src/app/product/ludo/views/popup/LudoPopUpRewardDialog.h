#pragma once

#include "app/utils/views/lobby/PrizeBox.h"

namespace ludo {

/// Tells the player how much gold they have won or, if it is none, how many diamonds.
/// Reserved: the client never opens it.
class LudoPopUpRewardDialog : public PrizeBox {
public:
    LudoPopUpRewardDialog(long long gold, long long diamonds);
};

} // namespace ludo
