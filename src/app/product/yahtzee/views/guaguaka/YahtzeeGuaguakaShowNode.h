#pragma once

#include "app/utils/views/lobby/LobbyPopup.h"

namespace yahtzee {

/// The popup that shows all that one kind of scratch card can hold.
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
