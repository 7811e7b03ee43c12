#pragma once

#include "app/utils/views/lobby/LobbyPopup.h"

namespace baloot {

/// The view that explains how tournaments work.
class TournamentRules : public LobbyPopup {
protected:
    void onEnter() override;
};

} // namespace baloot
