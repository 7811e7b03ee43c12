#pragma once

#include "app/product/baloot/model/TournamentWatcher.h"
#include "engine/scene/Ref.h"
#include "engine/scene/Timer.h"

class Node;

namespace baloot {

/// Reminds the player of a tournament that they have signed up for, in the hall and at an ordinary table, several times
/// before it begins. When it begins, leads a player in the hall to the tournament's table, and asks a player in another
/// match once more. Five minutes before, the host app reminds the player, even if they have not signed up.
class TournamentReminder : public TournamentWatcher {
public:
    TournamentReminder();
    ~TournamentReminder() override;

    void updateMatchInfoHandle(const nlohmann::json& tournament) override;
    void onBetweenViewToControllPopupAlertHandle() override;

private:
    /// Where the player is still to be asked whether to go to the tournament.
    enum class Asks {
        Nowhere, // it is not yet time, or the player has answered
        Anywhere,
        OutsideMatches, // the player has let the question pass during a match
    };

    long long left() const;
    bool isEnrolled() const;
    int timesReached() const;
    void onSecond();
    void ask();
    void askInMatch();
    void answer(int answer);

    OwnTimer clock_;
    nlohmann::json tournament_;
    int reached_ = 0; // how many of the reminder's times have been reached for this tournament
    Asks asks_ = Asks::Nowhere;
    Ref<Node> question_;
};

} // namespace baloot
