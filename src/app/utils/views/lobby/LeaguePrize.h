#pragma once

#include "app/utils/views/lobby/LobbyPopup.h"

#include <nlohmann/json.hpp>

/// What last week's league has brought. The player's answer goes to the click handle.
class LeaguePrize : public LobbyPopup {
public:
    explicit LeaguePrize(nlohmann::json prize) : prize_(std::move(prize)) {}

protected:
    void onEnter() override;
    void onCross() override;

private:
    const nlohmann::json prize_;
};
