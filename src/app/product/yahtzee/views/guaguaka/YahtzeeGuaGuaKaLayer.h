#pragma once

#include "app/product/yahtzee/views/hall/ModeLayer.h"

namespace yahtzee {

struct TicketKind;

/// The player's scratch cards of both kinds: to scratch, to buy, and to look up what they can hold.
class YahtzeeGuaGuaKaLayer : public ModeLayer {
protected:
    void onEnter() override;
    void onExit() override;

private:
    void arrange() const;
    void turnUp() const;
    void connect(const TicketKind& kind);
    void showCounts() const;
};

} // namespace yahtzee
