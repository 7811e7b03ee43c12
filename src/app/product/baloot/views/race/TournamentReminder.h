#pragma once

#include "app/product/baloot/model/TournamentWatcher.h"
#include "engine/scene/Ref.h"
#include "engine/scene/Timer.h"

class Node;

namespace baloot {

/// Reminds the player, in the hall and at an ordinary table, of the tournament that he has signed up for: ten minutes,
/// three minutes and ten seconds before it begins, and leads him there from the hall. The host reminds everybody five
/// minutes before.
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
    /// Seconds, when it was last looked at.
    long long lastLeft_ = 0;
    /// He has yet to answer it. It makes room for his turn, and comes again.
    bool isDue_ = false;
    Ref<Node> reminder_;
};

} // namespace baloot
