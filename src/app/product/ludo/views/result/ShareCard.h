#pragma once

#include "app/product/ludo/model/GameUser.h"
#include "app/utils/common/LayoutParts.h"
#include "app/utils/views/common/PopUpBase.h"

namespace ludo {

/// Base of the cards that lie over a match's result while it is shared. They take every touch, and stay until
/// ResultShare removes them.
class ShareCard : public PopUpBaseMask, public LayoutParts {
protected:
    explicit ShareCard(const GameUser& room) : PopUpBaseMask(kDark), room_(room) {}

    /// The players' rows with the player's own first, which is empty if there is none.
    std::vector<ResultRow> ownFirst(const std::vector<ResultRow>& players) const;

    void load(const std::string& layout);
    /// Shows what the player has achieved.
    void showOwnValues(const ResultRow& own);
    /// Shows a player as a piece, in the frame of their rank.
    void showHero(Node& hero, const ResultRow& player, int place, bool isCrowned);
    void showOther(Node& head, const ResultRow& player);

    /// Shows a text and a colon.
    void showLabel(const std::string& name, const std::string& key, float width = 0) const;

    const GameUser& room_;

private:
    void fitHero();
    void hideUncounted(const ResultRow& own);
};

} // namespace ludo
