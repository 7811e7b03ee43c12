#pragma once

#include "app/product/ludo/views/result/ShareCard.h"

namespace ludo {

/// The card to share of a match in which everybody played for himself.
class LudoShareView : public ShareCard {
public:
    LudoShareView(const GameUser& room, const Result& result);

protected:
    void onEnter() override;

private:
    void showRank(int place);
    void showOthers();

    std::vector<ResultRow> players_; // whoever plays here first
};

} // namespace ludo
