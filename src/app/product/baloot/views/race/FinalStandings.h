#pragma once

#include "app/product/baloot/views/race/Standings.h"
#include "app/utils/views/match/ResultShare.h"

namespace baloot {

/// The end of a tournament. First shows the player on a podium with their place, and then the gold that they have won,
/// if any. The winner gets the cup instead, over the whole screen, and can share it. The list follows soon, or at the
/// first tap.
class FinalStandings : public Standings {
public:
    using Standings::Standings;

    void onBack() override;

protected:
    void onEnter() override;
    void onTouchBeganHandle(bool inside) override;

private:
    void showPlace();
    void showGold(const std::string& prize);
    void showCup();
    void drop(Node& prize);
    void land();
    void showList();

    Node* stage_ = nullptr;
    bool isChampion_ = false;
    ActionRun drop_, listComes_;
    ResultShare share_{*this};
};

} // namespace baloot
