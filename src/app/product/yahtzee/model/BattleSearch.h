#pragma once

#include "app/utils/network/Http.h"
#include "engine/scene/Timer.h"

#include <memory>
#include <nlohmann/json.hpp>
#include <string>

class BaseUser;
struct RoomEntry;

namespace yahtzee {

/// The search for an opponent in a ranked match: from the wish to play until the match opens or the player gives up. It
/// finds a room, waits there, and finds another one when the room is gone. It also ends when the player goes elsewhere.
/// GameEvent raises CHANGED when a search begins in the hall, or ends without a match.
class BattleSearch : public std::enable_shared_from_this<BattleSearch> {
public:
    static std::shared_ptr<BattleSearch> current();
    static void begin(long long ante);
    static constexpr const char* CHANGED = "battle_search_changed";

    /// Asks the server to end the search. If a match begins first, the player plays it.
    void cancel();

    /// Lets `entry` open a ranked match only once there is an opponent. `isLogin`: whether the player is led back to a
    /// room, as after a login. Then a new search begins.
    static void attend(RoomEntry& entry, bool isLogin);

private:
    static std::shared_ptr<BattleSearch> start();
    void run();
    bool stop();
    void lookAfterLine();
    void setOut();
    void join();
    void take(const nlohmann::json& reply);
    void tryAgain(const std::string& reason = {});
    bool isElsewhere() const;
    void end();
    void giveUp();

    bool hasOpponent();
    void await();

    static inline std::weak_ptr<BattleSearch> current_;

    const std::string session_ = Http::session();
    bool isRunning_ = false;
    bool isInHall_ = false; // the hall shows the search
    bool isAsking_ = false; // the web server has not answered the request for a room
    long long ante_ = 0;
    int joins_ = 0;
    OwnTimer pause_;
    OwnTimer watch_; // keeps the search alive until it ends
    int looks_ = 0;
    std::weak_ptr<BaseUser> room_; // the search's room; before there is one, the player's last room
    std::weak_ptr<BaseUser> seat_; // the last room in which the search has waited
};

} // namespace yahtzee
