#pragma once

#include "app/product/ludo/views/panel/TopPanel.h"

#include <vector>

namespace ludo {

/// The panel with the prize for the first rank and, if there is one, that for the second.
class LudoGameWinRank : public TopPanel {
public:
    LudoGameWinRank(const Node& button, std::vector<long long> prizes);

protected:
    void onEnter() override;

private:
    std::vector<long long> prizes_;
};

} // namespace ludo
