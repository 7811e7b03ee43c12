#pragma once

#include "tests/ways/Friends.h"
#include "tests/ways/Player.h"
#include "tests/ways/Truth.h"
#include "tests/ways/Way.h"

#include <functional>
#include <map>
#include <optional>

namespace ways {

/// Somebody goes one of the ways, in a world of his own.
class Journey {
public:
    explicit Journey(const Way& way);

    /// Returns what he has lost, or nothing.
    std::string go();
    /// What has happened, with the seconds.
    const std::string& story() const { return player_.story(); }
    Stage* stage() { return world_.isOpen() ? &world_.stage() : nullptr; }

private:
    // ---- The player
    void come();
    void open(int gameId, long long room = 0);
    void follow(long long room);
    void leave();
    void goOn();
    // ---- The others, and the line
    void letOthersCome(const std::shared_ptr<server::Table>& table);
    void breakLine();
    void tellNetwork(int state) const;
    void after(double seconds, std::function<void()> event);
    void lookAround();

    const Way& way_;
    robot::World world_;
    Player player_{world_};
    Friends friends_{world_.dev};
    server::Account* account_ = nullptr;
    std::optional<Truth> truth_;
    long long room_ = 0;                                 // a friend's table
    std::multimap<double, std::function<void()>> plans_; // by the time when they are due
    std::string seen_;
};

} // namespace ways
