#pragma once

#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"
#include "app/utils/views/lobby/LobbyPopup.h"

namespace yahtzee {

/// Base of the popups about one item, which stands in the light above its name.
class ItemPopup : public LobbyPopup {
protected:
    explicit ItemPopup(const ItemId& item) : item_(item) {}

    void open(const std::string& layout);
    void describe(const std::string& box, const std::string& heading, const std::string& text) const;

    const ItemId item_;
};

} // namespace yahtzee
