#pragma once

#include "app/utils/views/lobby/LobbyPopup.h"

namespace baloot {

class TournamentRules : public LobbyPopup {
protected:
    void onEnter() override;
};

} // namespace baloot
