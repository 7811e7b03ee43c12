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

/// What makes the views of this folder look and speak like the running game. Each game has such a record,
/// `Game::lobby`. Texts are keys of its tables.
struct LobbyStyle {
    /// The folder of the layouts. "lobby" has those of Ludo.
    std::string layouts = "lobby";
    static std::string layout(const std::string& name);

    /// The top of a hall: what differs from layout to layout, mostly the names of nodes.
    struct Header {
        std::string name = "ttf_name";
        float nameWidth = 200;
        std::string face = "node";
        float faceSize = 108;
        /// The text around the level, which takes the place of "@count@"; "" for the number alone.
        std::string levelText;
        std::string expBar = "bar";
        /// The nodes for what the player owns. The first label in each shows the amount.
        std::string gold = "sign_gold_bg", diamonds = "sign_diamond_bg";
        /// Works out how far the player is within a level, from the total experience.
        LevelExp (*progress)(int experience) = nullptr;
    } header;

    /// The control to choose a stake.
    struct Ante {
        std::string amount = "ttf";
        std::string unit = "COINS"; // the word after the amount; "" where a picture shows it
    } ante;

    /// The popup that asks for the number of a friend's table or team.
    struct Code {
        std::string hint = "ENTER_CODE_HERE";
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

    /// The text for a player who has been removed from a table.
    std::string removed = "LUDO_TIP_LEFT";

    static const LobbyStyle& current();
    /// A text of the game, or of the whole client if the game has none of its own.
    static const std::string& text(const std::string& key);
};
