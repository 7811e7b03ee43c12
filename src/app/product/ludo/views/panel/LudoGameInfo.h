#pragma once

#include "app/product/ludo/model/Side.h"
#include "app/product/ludo/views/panel/TopPanel.h"

#include <vector>

namespace ludo {

/// What is played here: the mode, who is with whom, and the way to the rules.
class LudoGameInfo : public TopPanel {
public:
    LudoGameInfo(const Node& button, bool isTeam, std::function<void()> onRules);

    // ---- Once it is on stage

    void showMode(Mode mode);
    /// The colours of the own seat, the partner's and the opponents'. An empty seat has none.
    void showColours(const std::vector<std::string>& colours);
    /// Whether the own team is called A.
    void nameTeams(bool ownIsA);

protected:
    void onEnter() override;
    void onExit() override;

private:
    bool isTeam_;
    std::function<void()> onRules_;
};

} // namespace ludo
