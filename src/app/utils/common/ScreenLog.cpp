#include "app/utils/common/ScreenLog.h"

#include "app/utils/views/common/AutoScrollView.h"
#include "engine/io/Preferences.h"
#include "engine/scene/Stage.h"
#include "packages/mvc/AppBase.h"

namespace {

constexpr size_t kLogLines = 51;
constexpr int kLogZ = 2320;
constexpr const char* kNoOverlay = "isQuillon";

/// Empty lines at the end, which keep the text clear of the screen's lower edge.
constexpr const char* kFoot = "\n\n\n\n\n\n";

AutoScrollView* logOverlay(ViewBase& scene)
{
    if (!scene.autoScroll && !Preferences::flag(kNoOverlay, false)) {
        const Size screen = Stage::get().size();
        AutoScrollView* overlay = scene.add(std::make_unique<AutoScrollView>(screen, 20), kLogZ);
        overlay->setPosition(screen.width / 2, screen.height / 2);
        scene.autoScroll = overlay;
    }
    return scene.autoScroll.get();
}

} // namespace

bool ScreenLog::add(const std::string& line)
{
    if (!isOn)
        return false;
    if (lines.size() == kLogLines)
        lines.pop_front();
    lines.push_back(line);

    ViewBase* scene = AppBase::getRunningScene();
    AutoScrollView* overlay = scene ? logOverlay(*scene) : nullptr;
    if (!overlay || !overlay->visible())
        return true;
    std::string text;
    for (auto recorded = lines.rbegin(); recorded != lines.rend(); ++recorded)
        text += *recorded + "\n";
    overlay->setString(text + kFoot);
    return true;
}
