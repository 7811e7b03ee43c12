#pragma once

#include "app/utils/views/lobby/LobbyPopup.h"

namespace baloot {

/// How tournaments work.
class TournamentRules : public LobbyPopup {
protected:
    void onEnter() override;
};

} // namespace baloot
