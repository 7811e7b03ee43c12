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

/// Somebody comes to play, with a device of his own.
struct Visit {
    enum Device { Desktop, Android, Ios };

    int gameId = 0;
    std::string player;
    Device device = Desktop;
    std::string language = "en";
    /// What a phone's host starts the client for besides: a link, or the number of a room or a team.
    nlohmann::json extra;
    bool isChallenge = false;
};

/// What people call themselves, and write.
std::string oddName();

/// A client, its server and the host app in one process. What happens there depends on nothing but Random: the time is
/// fed, all clocks show it, and lines reach the server without the network.
class World {
    const double begin_;

public:
    World();
    ~World();
    World(const World&) = delete;

    /// The player has a phone, and its host app is no good partner.
    bool isMoody;

    /// He has played this game before, and needs no lessons.
    void letKnow(const std::string& player, int gameId);
    /// The program starts, as on that device.
    void open(const Visit& visit);
    const Visit& visit() const { return visit_; }
    bool isOpen() const { return stage_.has_value(); }
    /// A phone ends the program, which has only heard that it leaves the screen.
    void kill();
    /// The player closes the window, and the client has a moment left.
    void closeWindow();

    void frame();
    /// The client does not run for a while; the server does. A phone tells it so, a desktop does not.
    void sleep(double seconds);

    /// Seconds since the beginning, those too in which the client slept.
    double time() const { return now_ - begin_; }
    Stage& stage() { return *stage_; }
    /// The player as the server has him. Null before his login.
    server::Account* account();
    /// Where he plays, or nothing.
    std::shared_ptr<server::Table> table();
    /// Its frames take up to 1.5 s.
    bool isSlow = false;

    /// What nobody has caught.
    std::vector<ErrorReport> errors;

    /// The host app takes the money for a gift.
    nlohmann::json giveItem(const nlohmann::json& gift);
    /// Hears when the client learns that a gift is paid, in the scene that has asked for it.
    std::function<void()> whenGiven;

    /// A friend waits for the player at a table of this hall. Returns the number of the room.
    long long inviteTo(const server::Hall& hall);

    server::DevServer dev;

private:
    void pass(double seconds);
    void releaseFriend();

    const int framesToRead_;
    int frames_ = 0;
    double now_;
    Visit visit_;
    server::Account* friend_ = nullptr; // who waits for the player
    std::optional<Stage> stage_;
    std::optional<Phone> phone_;
    std::optional<DesktopExchange> exchange_;
};

} // namespace robot
