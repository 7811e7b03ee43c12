#include "app/CommandLine.h"
#include "app/Globals.h"
#include "app/HostNews.h"
#include "app/MyApp.h"
#include "app/StartUp.h"
#include "app/host/DesktopExchange.h"
#include "app/host/DesktopHost.h"
#include "app/utils/common/ScreenLog.h"
#include "config/Config.h"
#include "engine/base/Log.h"
#include "engine/io/Files.h"
#include "engine/platform/Window.h"
#include "engine/scene/Stage.h"
#include "engine/text/Fonts.h"

#include <cstdlib>
#include <future>
#include <stdexcept>

namespace {

std::string writableFolder()
{
    if (const char* data = getenv("XDG_DATA_HOME"); data && *data)
        return std::string(data) + "/vexo-games";
    const char* home = getenv("HOME");
    return std::string(home ? home : ".") + "/.local/share/vexo-games";
}

/// Keeps the client from starting a message bus if the desktop has none. Opening a window would start one, and that can
/// hang for ever when other threads are running.
void startNoBus()
{
    constexpr int kKeepKnown = 0;
    setenv("DBUS_SESSION_BUS_ADDRESS", "unix:runtime=yes", kKeepKnown);
}

/// Writes a line to the log when the first picture is on the screen: in the next frame. The benchmark measures the time
/// until then.
void reportFirstPicture(Stage& stage)
{
    stage.whenDrawn([&stage](Renderer&) { stage.later([] { logLine("the first picture shows"); }); });
}

} // namespace

int main(int count, char** words)
{
    CommandLine called;
    if (const std::optional<int> answered = called.read(count, words))
        return *answered;
    keepMemoryTogether();
    startNoBus();
    ScreenLog::isOn = called.showsLog;
    try {
        findFiles(writableFolder());
        if (Files::find("config/client.json").empty())
            throw std::runtime_error("it finds its files only in the project's folder. Start ./play there");
        config = Config::load(called.server);

        const auto fonts = std::async(std::launch::async, Fonts::prepare);
        Window window("Games", {720, 1280});
        Stage stage;
        if (called.reportsFirstPicture)
            reportFirstPicture(stage);
        startUp();
        DesktopHost::answersAll = !called.isHostAway;
        DesktopExchange exchange;
        window.run(stage);
        if (app)
            app->leaveWaitingRooms();
        qelGlobalfunctionOnPause(); // saves an offline match
        app.reset();
        return 0;
    } catch (const std::exception& error) {
        logLine("the client cannot run: %s", error.what());
        return 1;
    }
}
