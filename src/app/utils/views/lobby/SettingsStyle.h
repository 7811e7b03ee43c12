#pragma once

#include "app/utils/common/Sounds.h"

#include <functional>
#include <string>
#include <vector>

/// What a game lets its players switch, and where its settings lead.
struct SettingsStyle {
    struct Switch {
        /// The preference that keeps the switch. It is on until the player has switched it off.
        std::string key;
        std::string caption;
        /// The word for SIGN in its picture's name, lobby_set_SIGN.png.
        std::string sign;
        std::function<void(bool on)> changed = nullptr;
    };
    std::vector<Switch> switches;
    /// Plays the sound of a change. It is called before the change, so that switching off the sound can still be heard.
    std::function<void()> click = [] { playLudoEffect("sound/ludo/checkbox.mp3"); };

    /// The caption of the button that opens the rules. Without a caption, the settings have no such button.
    std::string rules;
    /// The title of the help page. Without a title, the settings have no button for that page.
    std::string help;
    /// Whether a tap beside the choice of languages closes it.
    bool closesLanguagesBeside = false;
};
