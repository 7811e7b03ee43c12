#pragma once

#include "app/host/DesktopExchange.h"
#include "engine/base/Errors.h"
#include "engine/scene/Stage.h"
#include "server/DevServer.h"
#include "tests/robot/Phone.h"

#include <optional>
#include <string>
#include <vector>

namespace robot {

struct Visit {
    enum Device { Desktop, Android, Ios };

    int gameId = 0;
    std::string player;
    Device device = Desktop;
    std::string language = "en";
    /// What the host app on a phone wants opened: a link, or a room or team by its number. Null for nothing.
    nlohmann::json extra;
    bool isChallenge = false;
};

std::string oddName();

/// A client, its server and the host app in one process. What happens in it depends on nothing but Random: the world
/// sets the time for all clocks, and lines reach the server without the network.
class World {
    const double begin_;

public:
    World();
    ~World();
    World(const World&) = delete;

    /// Whether the player always uses a phone, and the host app on it is moody: see Phone.
    bool isMoody;

    /// Gives the player's account what it has after some matches of this game: a higher level, and no tutorial.
    void letKnow(const std::string& player, int gameId);
    void open(const Visit& visit);
    const Visit& visit() const { return visit_; }
    bool isOpen() const { return stage_.has_value(); }
    /// Ends the program as a phone does: the client has only been told that it leaves the screen.
    void kill();
    /// Ends the program as a closed window does: the client has a moment left.
    void closeWindow();

    void frame();
    /// Lets time pass in which the server runs, and the client does not. A phone tells the client that it leaves the
    /// screen and comes back, a desktop does not.
    void sleep(double seconds);

    /// Seconds since the beginning, also those in which the client did not run.
    double time() const { return now_ - begin_; }
    Stage& stage() { return *stage_; }
    /// The player's account on the server. Null before the login.
    server::Account* account();
    std::shared_ptr<server::Table> table();
    /// Whether the device is so slow that frames take up to 1.5 s.
    bool isSlow = false;

    std::vector<ErrorReport> errors;

    /// Takes the price of a gift from the player's account, and returns the host app's answer.
    nlohmann::json giveItem(const nlohmann::json& gift);
    /// Called when the host app on a phone has told the client that a gift is paid. Not called if another scene runs by
    /// then.
    std::function<void()> whenGiven;

    /// Lets a friend wait for the player at a table of this hall. Returns the number of the room.
    long long inviteTo(const server::Hall& hall);

    server::DevServer dev;

private:
    void pass(double seconds);
    void releaseFriend();

    const int framesToRead_;
    int frames_ = 0;
    double now_;
    Visit visit_;
    server::Account* friend_ = nullptr;
    std::optional<Stage> stage_;
    std::optional<Phone> phone_;
    std::optional<DesktopExchange> exchange_;
};

} // namespace robot
