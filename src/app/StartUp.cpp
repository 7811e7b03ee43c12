#include "app/StartUp.h"

#include "app/ErrorReporter.h"
#include "app/Globals.h"
#include "app/MyApp.h"
#include "app/Platform.h"
#include "app/host/Host.h"
#include "app/utils/common/Avatars.h"
#include "app/utils/common/JsonValues.h"
#include "app/utils/common/ScreenLog.h"
#include "app/utils/views/common/FrameFigures.h"
#include "config/Config.h"
#include "engine/base/Log.h"
#include "engine/io/Files.h"
#include "engine/io/Json.h"
#include "engine/scene/Stage.h"
#include "update/AssetUpdate.h"
#include "update/UpdateScene.h"

#include <memory>
#include <utility>
#ifdef __GLIBC__
#include <malloc.h>
#endif

using nlohmann::json;

namespace {

void takeStartRecord(const json& start)
{
    cur_gameId = int(toInteger(start, "gameId"));
    if (auto language = start.find("language"); language != start.end() && language->is_string())
        PLATFORM_LANGUAGE = *language;
    if (auto activity = start.find("activity"); activity != start.end() && *activity != "")
        platform_activity = decodedJson(*activity);
}

void open(const json& start)
{
    int orientation = 1;
    if (start.is_object()) {
        takeStartRecord(start);
        orientation = int(toInteger(decodedJson(start.value("params", json())), "orientation"));
    }
    chooseDesign(orientation);
    if (config.SHOW_FPS)
        showFrameFigures();
    if (config.PRODUCT_MODE) {
        showUpdateScene();
        return;
    }
    startApplication();
}

} // namespace

/// Keeps pictures above 1 MB apart from smaller things in memory. Without a fixed limit, the C library would soon mix
/// them, and keep that memory.
void keepMemoryTogether()
{
#ifdef __GLIBC__
    mallopt(M_MMAP_THRESHOLD, 1 << 20);
    mallopt(M_TRIM_THRESHOLD, 16 << 20);
#endif
}

void findFiles(const std::string& writableFolder)
{
    Files::setWritableFolder(writableFolder);
    Files::setRoots({"res", "build/assets"});
}

void startApplication()
{
    removeOldHeadIcons();
    AssetUpdate::useDownloaded(kShippedManifest);
    app = std::make_unique<MyApp>();
    app->run();
}

void chooseDesign(int orientation)
{
    Stage& stage = Stage::get();
    if (orientation != 2) {
        stage.setDesign({720, 1280}, Stage::Fit::Height);
        return;
    }
    // Screens that are nearly square show the full width: with the full height, the sides would be cut off.
    constexpr float kNearlySquare = 1.34f;
    stage.setDesign({1280, 720}, Stage::Fit::Height);
    if (stage.size().width <= kNearlySquare * stage.size().height)
        stage.setDesign({1280, 720}, Stage::Fit::Width);
}

void startUp()
{
    installErrorReporter();
    ScreenLog::isOn |= config.DEBUG > 1;
    if (Platform::isDesktop()) {
        open({});
        return;
    }
    const auto answered = [isOpen = std::make_shared<bool>()](const json& start) {
        if (!std::exchange(*isOpen, true)) // some host apps answer twice
            open(decodedJson(start));
    };
    if (!Host::get().call(HostCall("gameStart").callback(answered)))
        logLine("ERROR: sdk gameStart error");
}
