#pragma once

#include "app/utils/views/lobby/LobbyPopup.h"

#include <nlohmann/json.hpp>

namespace ludo {

/// A player's record in figures, out of what the server tells of him.
class LudoPlayInfoView : public LobbyPopup {
public:
    explicit LudoPlayInfoView(nlohmann::json player) : player_(std::move(player)) {}

protected:
    void onEnter() override;

private:
    const nlohmann::json player_;
};

} // namespace ludo
