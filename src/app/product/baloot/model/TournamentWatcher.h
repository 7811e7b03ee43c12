#pragma once

#include <nlohmann/json.hpp>

namespace baloot {

/// Reminds the player of a tournament that they have signed up for. A login to Baloot gives the account a watcher.
class TournamentWatcher {
public:
    virtual ~TournamentWatcher() = default;
    virtual void updateMatchInfoHandle(const nlohmann::json& matchInfo) = 0;
    /// Shows the reminder now if the tournament begins soon.
    virtual void onBetweenViewToControllPopupAlertHandle() = 0;
};

} // namespace baloot
