#pragma once

#include "tests/ways/Friends.h"
#include "tests/ways/Player.h"
#include "tests/ways/Truth.h"
#include "tests/ways/Way.h"

#include <functional>
#include <map>
#include <optional>

namespace ways {

/// Tries one way to leave a table, with a client and a server of its own.
class Journey {
public:
    explicit Journey(const Way& way);

    /// Returns what is wrong in the end, or an empty text.
    std::string go();
    const std::string& story() const { return player_.story(); }

private:
    // ---- The player
    void come();
    void open(int gameId, long long room = 0);
    void follow(long long room);
    void leave();
    void goOut(const std::string& lastTouch);
    bool startsMatch() const;
    void beginAndLeave();
    void goOn();
    void goTo(const std::string& names);
    void giveUp();
    void followCall();
    void lendPhone();
    // ---- The others, and the line
    void letOthersCome();
    void breakLine();
    void awaitNetwork();
    void tellNetwork(int state) const;
    void after(double seconds, std::function<void()> event);
    void lookAround();

    const Way& way_;
    robot::World world_;
    Player player_{world_};
    Friends friends_{world_.dev};
    server::Account* account_ = nullptr;
    std::optional<Truth> truth_;
    long long room_ = 0;     // a friend's table, where the way begins
    long long calledTo_ = 0; // another friend's table, to which the player is called later
    long long stake_ = 0;
    std::multimap<double, std::function<void()>> plans_; // key: the time at which the event is due
    bool hasLeft_ = false;
    std::string seen_;
};

} // namespace ways
