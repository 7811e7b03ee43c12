#pragma once

#include "app/product/baloot/views/race/Standings.h"

namespace baloot {

/// The end of a tournament. First shows the player on a podium with their place, and then the gold that they have won,
/// if any. The list follows soon, or at the first tap.
class FinalStandings : public Standings {
public:
    using Standings::Standings;

    void onBack() override;

protected:
    void onEnter() override;
    void onTouchBeganHandle(bool inside) override;

private:
    void showPlace();
    void dropGold(const std::string& prize);
    void landGold();
    void showList();

    Node* stage_ = nullptr;
    ActionRun listComes_;
};

} // namespace baloot
