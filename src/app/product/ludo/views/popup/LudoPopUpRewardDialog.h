#pragma once

#include "app/utils/views/lobby/LobbyPopup.h"

namespace ludo {

/// Tells what has been won: gold, or else diamonds.
class LudoPopUpRewardDialog : public LobbyPopup {
public:
    LudoPopUpRewardDialog(long long gold, long long diamonds) : gold_(gold), diamonds_(diamonds) {}

protected:
    void onEnter() override;
    void onCross() override;

private:
    const long long gold_, diamonds_;
};

} // namespace ludo
