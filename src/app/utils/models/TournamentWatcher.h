#pragma once

#include <nlohmann/json.hpp>

/// Reminds the player of the tournament that he has signed up for. Baloot provides it; the account has one while that
/// game runs.
class TournamentWatcher {
public:
    virtual ~TournamentWatcher() = default;
    virtual void updateMatchInfoHandle(const nlohmann::json& matchInfo) = 0;
    /// Shows the reminder when the start is near.
    virtual void onBetweenViewToControllPopupAlertHandle() = 0;
};
