#pragma once

#include "app/product/baloot/model/TournamentWatcher.h"
#include "engine/scene/Ref.h"
#include "engine/scene/Timer.h"

class Node;

namespace baloot {

/// Reminds the player of a tournament that they have signed up for, in the hall and at an ordinary table, several times
/// before it begins. When it begins, leads a player in the hall to the tournament's table. Five minutes before, the
/// host app reminds the player, even if they have not signed up.
class TournamentReminder : public TournamentWatcher {
public:
    TournamentReminder();

    void updateMatchInfoHandle(const nlohmann::json& tournament) override;
    void onBetweenViewToControllPopupAlertHandle() override;

private:
    long long left() const;
    bool isEnrolled() const;
    void onSecond();
    void remind();
    void answer(int answer);

    OwnTimer clock_;
    nlohmann::json tournament_;
    /// The seconds until the tournament, as they were at the last look at the clock.
    long long lastLeft_ = 0;
    /// Whether the player still has to answer a reminder. It closes when their turn comes, and opens again later.
    bool isDue_ = false;
    Ref<Node> reminder_;
};

} // namespace baloot
