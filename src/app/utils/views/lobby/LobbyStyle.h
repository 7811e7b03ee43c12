#pragma once

#include "app/utils/config/PlayerLevel.h"
#include "app/utils/views/lobby/LeagueStyle.h"
#include "app/utils/views/lobby/MailStyle.h"
#include "app/utils/views/lobby/OfferStyle.h"
#include "app/utils/views/lobby/ProfileStyle.h"
#include "app/utils/views/lobby/RulesStyle.h"
#include "app/utils/views/lobby/SettingsStyle.h"
#include "app/utils/views/lobby/ShortageStyle.h"
#include "app/utils/views/lobby/StoreStyle.h"

#include <string>

/// What makes the views of this folder look and speak like the game that runs. Each game has one of these,
/// `Game::lobby`, and no views of its own: each view has its part here. Texts are keys of the game's tables.
struct LobbyStyle {
    /// Where the layouts are. "lobby" has those of Ludo; another game's take them over in its own colours.
    std::string layouts = "lobby";
    static std::string layout(const std::string& name);

    /// The head of a hall: what the layout calls its nodes. Those that it lacks are left out.
    struct Header {
        std::string name = "ttf_name", flag = "contry_sign";
        float nameWidth = 200;
        std::string face = "node";
        float faceSize = 108;
        /// Around the level, for "@count@".
        std::string levelText;
        std::string level = "ttf_level", exp = "ttf_xing", expBar = "bar", booster = "sign_fly";
        /// What the player owns. The first label in it is the amount.
        std::string gold = "sign_gold_bg", diamonds = "sign_diamond_bg";
        /// What a total experience means.
        LevelExp (*progress)(int experience) = nullptr;
        int lastLevel = 30;
    } header;

    /// The stake to choose.
    struct Ante {
        std::string amount = "ttf";
        std::string unit = "COINS"; // "" where a picture says it
    } ante;

    /// The number of a friend's room.
    struct Code {
        std::string join = "JOIN", hint = "ENTER_CODE_HERE";
        bool beginsWithZero = false;
    } code;

    SettingsStyle settings;
    RulesStyle rules;
    ProfileStyle profile;
    LeagueStyle league;
    LevelUpStyle levelUp;
    StoreStyle store;
    ShortageStyle shortage;
    OfferStyle offer;
    MailStyle mail;

    /// For who has been taken out of a match.
    std::string removed = "LUDO_TIP_LEFT";

    static const LobbyStyle& current();
    /// In the words of the game, or of the whole client where the game has none of its own.
    static const std::string& text(const std::string& key);
};
