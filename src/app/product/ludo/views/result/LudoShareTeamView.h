#pragma once

#include "app/product/ludo/views/result/ShareCard.h"

namespace ludo {

/// The card with which the result of a team match is shared.
class LudoShareTeamView : public ShareCard {
public:
    LudoShareTeamView(const GameUser& room, const Result& result);

protected:
    void onEnter() override;

private:
    bool won_;
    std::vector<ResultRow> own_; // the player's team, the player first
    std::vector<ResultRow> others_;
};

} // namespace ludo
