#pragma once

#include "app/product/ludo/views/panel/TopPanel.h"

#include <vector>

namespace ludo {

/// What the first and, with more players, the second win.
class LudoGameWinRank : public TopPanel {
public:
    LudoGameWinRank(const Node& button, std::vector<long long> prizes);

protected:
    void onEnter() override;

private:
    std::vector<long long> prizes_;
};

} // namespace ludo
