#pragma once

#include "app/utils/common/Sounds.h"

#include <functional>
#include <string>
#include <vector>

/// What a game lets its players switch, and where its settings lead.
struct SettingsStyle {
    struct Switch {
        /// The preference that keeps it: on, until the player has switched it off.
        std::string key;
        std::string caption;
        /// Its picture, as in lobby_set_SIGN.png.
        std::string sign;
        /// What else a change does.
        std::function<void(bool on)> changed = nullptr;
    };
    std::vector<Switch> switches;
    /// Heard at each change, by the switch as it was before.
    std::function<void()> click = [] { playLudoEffect("sound/ludo/checkbox.mp3"); };

    /// The caption of the way to the rules. Without one the rules are opened from elsewhere.
    std::string rules;
    /// The title of the help page. Without one there is no way to it.
    std::string help;
    /// A tap beside the languages closes them.
    bool closesLanguagesBeside = false;
};
