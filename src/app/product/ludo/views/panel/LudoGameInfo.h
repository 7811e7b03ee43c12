#pragma once

#include "app/product/ludo/model/Side.h"
#include "app/product/ludo/views/panel/TopPanel.h"

#include <vector>

namespace ludo {

/// The panel that says what is played: the mode and the teams.
class LudoGameInfo : public TopPanel {
public:
    LudoGameInfo(const Node& button, bool isTeam, std::function<void()> onRules);

    // ---- To call once the panel is on stage

    void showMode(Mode mode);
    /// Shows the colours of the player, the partner and the opponents, in this order; "" for an empty seat.
    void showColours(const std::vector<std::string>& colours);
    /// Names the teams. `ownIsA`: the player's team is called A.
    void nameTeams(bool ownIsA);

protected:
    void onEnter() override;
    void onExit() override;

private:
    bool isTeam_;
    std::function<void()> onRules_;
};

} // namespace ludo
