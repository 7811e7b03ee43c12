#pragma once

#include "app/product/ludo/views/result/ShareCard.h"

namespace ludo {

/// The card to share of a match between two teams.
class LudoShareTeamView : public ShareCard {
public:
    LudoShareTeamView(const GameUser& room, const Result& result);

protected:
    void onEnter() override;

private:
    bool won_;
    std::vector<ResultRow> own_; // whoever plays here first
    std::vector<ResultRow> others_;
};

} // namespace ludo
