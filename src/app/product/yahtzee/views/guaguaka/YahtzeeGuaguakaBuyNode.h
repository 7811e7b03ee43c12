#pragma once

#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"
#include "app/utils/views/lobby/LobbyPopup.h"

namespace yahtzee {

/// The popup that sells one kind of scratch card for diamonds.
class YahtzeeGuaguakaBuyNode : public LobbyPopup {
public:
    explicit YahtzeeGuaguakaBuyNode(int card) : card_(card) {}

protected:
    void onEnter() override;

private:
    void change(int by);
    void buy();
    void order();
    void finish();
    int price() const;

    const int card_;
    int count_ = 1;
};

} // namespace yahtzee
