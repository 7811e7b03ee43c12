#include "app/utils/common/Vibration.h"

#include "app/Game.h"
#include "app/Platform.h"
#include "engine/io/Preferences.h"

#include <algorithm>

void vibrate()
{
    constexpr int kMilliseconds = 600;
    const std::vector<SettingsStyle::Switch>& switches = Game::current().lobby.settings.switches;
    const bool isWanted = std::all_of(switches.begin(), switches.end(), [](const SettingsStyle::Switch& each) {
        return each.sign != "vibration" || Preferences::flag(each.key, true);
    });
    if (isWanted)
        Platform::vibrator(kMilliseconds);
}
