#pragma once

#include "app/product/baloot/model/GameUser.h"
#include "app/utils/common/LayoutParts.h"
#include "app/utils/views/common/PopUpBase.h"

namespace baloot {

/// The card with which the player shares the result of a game. ResultShare removes the card.
class ShareCard : public PopUpBaseMask, public LayoutParts {
public:
    ShareCard(const GameUser& room, const GameResult& result) : room_(room), result_(result) {}

protected:
    void onEnter() override;

private:
    void showFigure(const std::string& name, const std::string& key, const std::string& figure);
    void showGold(long long gold);
    void showPlayer(const std::string& name, const ResultPlayer* player, bool won);
    std::vector<ResultPlayer> ownFirst() const;

    const GameUser& room_;
    const GameResult result_;
};

} // namespace baloot
