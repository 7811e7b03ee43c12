#include "app/utils/common/ExitFlow.h"

#include "app/Globals.h"
#include "app/MyApp.h"
#include "app/Platform.h"
#include "app/utils/models/UserData.h"
#include "app/utils/views/common/AlertView.h"
#include "engine/base/Clock.h"
#include "engine/io/Files.h"
#include "engine/render/Pictures.h"

#include <ctime>
#include <filesystem>

namespace {

void appendWithTime(const std::string& file, const std::string& text)
{
    const std::tm now = Clock::local(Clock::wall());
    char time[32];
    std::strftime(time, sizeof time, "%Y-%m-%d %H:%M:%S", &now);
    Files::append(file, std::string(time) + "\n" + text + "\n");
}

} // namespace

Node* endToQelHandle()
{
    constexpr int kQuestionZ = 1500;
    ViewBase* scene = AppBase::getRunningScene();
    if (NOT_ALERT_EXIT || (scene && scene->onEndToQelFunc()))
        return nullptr;
    return AlertView::show({}, AlertView::LeaveGame, kQuestionZ);
}

void endToQelHallHandle()
{
    if (NOT_ALERT_EXIT == 0)
        Platform::finishGame();
}

void exitGame()
{
    if (Platform::isDesktop())
        app->enterLoginScene();
    else
        endToQelHallHandle();
}

std::function<void()> wayOutOfSplash()
{
    return AppBase::getRunningScene() ? std::function<void()>() : endToQelHallHandle;
}

void addSystemErrorLog(const std::string& text)
{
    const std::string file = Files::writableFolder() + "ErrorLog.xml";
    if (Platform::isDesktop() && Files::exists(file))
        appendWithTime(file, text);
}

void addSystemLogLudo()
{
    const std::string folder = Files::writableFolder() + "zlog/baloot";
    const long long playerId = app && app->userData ? app->userData->playerId : 0;
    std::error_code ignored;
    if (Platform::isDesktop() && std::filesystem::is_directory(folder, ignored))
        appendWithTime(folder + "/SystemLog_" + std::to_string(playerId) + ".xml", Pictures::report());
}
