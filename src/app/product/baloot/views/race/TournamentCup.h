#pragma once

#include "app/product/baloot/views/race/FinalStandings.h"
#include "app/utils/views/match/ResultShare.h"

namespace baloot {

/// The end of a tournament for its winner. The cup of the sign-up falls onto the table, with the player's face on it,
/// and the gold leaps out. The player can share that, and opens the list with OK.
class TournamentCup : public FinalStandings {
public:
    using FinalStandings::FinalStandings;

protected:
    void onTouchBeganHandle(bool) override {}
    const char* stageLayout() const override { return "layout/baloot/TournamentWon.csb"; }
    void celebrate(const std::string& prize) override;
    void land() override;

private:
    ResultShare share_{*this};
};

} // namespace baloot
