#pragma once

#include "app/host/DesktopExchange.h"
#include "engine/base/Errors.h"
#include "engine/scene/Stage.h"
#include "server/DevServer.h"
#include "tests/support/StandInHost.h"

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
};

/// A client, its server and the host app in one process. What happens there depends on nothing but Random: the time is
/// fed, all clocks show it, and lines reach the server without the network.
class World {
    const double begin_;

public:
    World();
    ~World();
    World(const World&) = delete;

    /// He has played this game before, and needs no lessons.
    void letKnow(const std::string& player, int gameId);
    /// The program starts, as on that device.
    void open(const Visit& visit);
    const Visit& visit() const { return visit_; }

    void frame();
    /// The client does not run for a while; the server does. A phone tells it so, a desktop does not.
    void sleep(double seconds);

    /// Seconds since the beginning, those too in which the client slept.
    double time() const { return now_ - begin_; }
    Stage& stage() { return *stage_; }
    /// The player as the server has him. Null before his login.
    server::Account* account();
    /// What nobody has caught.
    std::vector<ErrorReport> errors;

    server::DevServer dev;

private:
    void close();
    void pass(double seconds);
    nlohmann::json serve(const std::string& method, const nlohmann::json& values);
    nlohmann::json giveItem(int giftId, int count);

    class Desktop;

    double now_;
    Visit visit_;
    std::optional<Stage> stage_;
    std::optional<StandInHost> phone_;
    std::optional<DesktopExchange> exchange_;
};

} // namespace robot
