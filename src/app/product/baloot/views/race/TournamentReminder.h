#pragma once

#include "app/product/baloot/model/TournamentWatcher.h"
#include "engine/scene/Ref.h"
#include "engine/scene/Timer.h"

class InvitationStrip;
class Node;

namespace baloot {

/// Reminds the player of a tournament that they have signed up for, in the hall and at an ordinary table, several times
/// before it begins. When it begins, leads a player in the hall to the tournament's table, and tells a player in
/// another match. Five minutes before, the host app reminds the player, even if they have not signed up.
class TournamentReminder : public TournamentWatcher {
public:
    TournamentReminder();
    ~TournamentReminder() override;

    void updateMatchInfoHandle(const nlohmann::json& tournament) override;
    void onBetweenViewToControllPopupAlertHandle() override;

private:
    long long left() const;
    bool isEnrolled() const;
    void onSecond();
    void remind();
    void showStrip();
    void tellStart();
    void answer(int answer);

    OwnTimer clock_;
    nlohmann::json tournament_;
    /// The seconds until the tournament, as they were at the last look at the clock.
    long long lastLeft_ = 0;
    /// Whether a reminder still has to show, or waits for the player's answer.
    bool isDue_ = false;
    Ref<Node> reminder_;
    Ref<InvitationStrip> strip_; // the reminder during a match
    bool hasHung_ = false;       // since the last mark
};

} // namespace baloot
