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
    void onTouchBeganHandle(bool inside) override { showList(); }

    // ---- For subclasses to celebrate in another way

    virtual const char* stageLayout() const { return "layout/baloot/TournamentEnd.csb"; }
    /// Shows what the player has won, which may be nothing.
    virtual void celebrate(const std::string& prize);
    /// Called when what drop() lets fall has landed.
    virtual void land();

    // ---- For subclasses to call

    /// Lets the prize fall to where it stands. It lands as the sound reaches its last chord.
    void drop(Node& prize);
    void showGold(const std::string& prize) const;
    /// Moves the podium up, and opens the list below it.
    void showList();

    Node* stage_ = nullptr; // what shows before the list

private:
    void showPlace(int place);

    ActionRun listComes_;
};

} // namespace baloot
