#pragma once

#include "app/utils/views/lobby/LobbyPopup.h"

namespace yahtzee {

/// All that a scratch card of a kind can hold.
class YahtzeeGuaguakaShowNode : public LobbyPopup {
public:
    explicit YahtzeeGuaguakaShowNode(int card) : card_(card) {}

protected:
    void onEnter() override;

private:
    void fill(const std::string& list, const std::vector<std::string>& items) const;

    const int card_;
};

} // namespace yahtzee
