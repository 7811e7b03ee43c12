#pragma once

#include "app/product/ludo/views/result/ShareCard.h"

namespace ludo {

/// The card with which the result of a match without teams is shared.
class LudoShareView : public ShareCard {
public:
    LudoShareView(const GameUser& room, const Result& result);

protected:
    void onEnter() override;

private:
    void showRank(int place);
    void showOthers();

    std::vector<ResultRow> players_;
};

} // namespace ludo
