#pragma once

#include "app/utils/views/lobby/LobbyPopup.h"

#include <nlohmann/json.hpp>

namespace ludo {

/// A player's figures, such as wins and coins, as the server has sent them.
/// Reserved: the client never opens it.
class LudoPlayInfoView : public LobbyPopup {
public:
    explicit LudoPlayInfoView(nlohmann::json player) : player_(std::move(player)) {}

protected:
    void onEnter() override;

private:
    const nlohmann::json player_;
};

} // namespace ludo
