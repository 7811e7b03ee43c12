#pragma once

#include "engine/scene/Timer.h"

#include <memory>
#include <nlohmann/json.hpp>
#include <string>

class BaseUser;
struct RoomEntry;

namespace yahtzee {

/// The search for an opponent in a ranked match: from the wish to play until the match opens or the player gives up. It
/// finds a room, waits there, and finds another one when the room is gone. Who goes elsewhere meanwhile looks no
/// longer. Views show the `current()` one, and hear of CHANGED on the client's bus when it begins or ends.
class BattleSearch : public std::enable_shared_from_this<BattleSearch> {
public:
    /// Nothing while nobody is being looked for.
    static std::shared_ptr<BattleSearch> current();
    static void begin(long long ante);
    static constexpr const char* CHANGED = "battle_search_changed";

    /// The server confirms it. A match that begins meanwhile is played.
    void cancel();

    /// Lets the way into a ranked match wait for an opponent. A player who has logged in while he waited gets a new
    /// search, which the hall shows.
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

    bool isRunning_ = false;
    bool isInHall_ = false; // which shows it
    bool isAsking_ = false; // for a room
    long long ante_ = 0;
    int joins_ = 0;
    OwnTimer pause_;
    OwnTimer watch_; // holds the search, until that has ended by itself
    int looks_ = 0;
    std::weak_ptr<BaseUser> room_; // before there is one, that which he was in last
    std::weak_ptr<BaseUser> seat_; // where he waits
};

} // namespace yahtzee
