#include "app/Globals.h"
#include "app/MyApp.h"
#include "app/StartUp.h"
#include "config/Config.h"
#include "engine/base/Log.h"
#include "engine/io/Files.h"
#include "engine/platform/Window.h"
#include "engine/scene/Stage.h"

#include <cstdlib>
#include <cstring>

namespace {

/// Where the client may write: XDG's place for a program's own data.
std::string writableFolder()
{
    if (const char* data = getenv("XDG_DATA_HOME"))
        return std::string(data) + "/vexo-games";
    const char* home = getenv("HOME");
    return std::string(home ? home : ".") + "/.local/share/vexo-games";
}

int serverFrom(int count, char** words)
{
    for (int i = 1; i + 1 < count; ++i)
        if (!strcmp(words[i], "--server"))
            return atoi(words[i + 1]);
    return 0;
}

} // namespace

int main(int count, char** words)
{
    try {
        Files::setWritableFolder(writableFolder());
        Files::setRoots({Files::writableFolder() + "update", "res", "build/assets"});
        config = Config::load(serverFrom(count, words));

        Window window("Games", {720, 1280});
        Stage stage;
        startUp();
        window.run(stage);
        app.reset();
        return 0;
    } catch (const std::exception& error) {
        logLine("the client cannot run: %s", error.what());
        return 1;
    }
}
