#pragma once

#include "app/product/ludo/model/GameUser.h"
#include "app/utils/common/LayoutParts.h"
#include "app/utils/views/common/PopUpBase.h"

namespace ludo {

/// Base of the cards that lie over a match's result while it is shared. They take every touch, and whoever shows one
/// takes it away.
class ShareCard : public PopUpBaseMask, public LayoutParts {
protected:
    explicit ShareCard(const GameUser& room) : PopUpBaseMask(kDark), room_(room) {}

    /// The row of whoever plays here, first; an empty one when he has none.
    std::vector<ResultRow> ownFirst(const std::vector<ResultRow>& players) const;

    void load(const std::string& layout);
    /// What the player has achieved.
    void showOwnValues(const ResultRow& own);
    /// A player on the board, in the frame of his place.
    void showHero(Node& hero, const ResultRow& player, int place, bool isCrowned);
    void showOther(Node& head, const ResultRow& player);

    /// The text of a key, and a colon.
    void showLabel(const std::string& name, const std::string& key, float width = 0) const;

    const GameUser& room_;

private:
    void fitHero();
    void hideUncounted(const ResultRow& own);
};

} // namespace ludo
