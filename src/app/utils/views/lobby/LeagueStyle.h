#pragma once

#include "app/utils/config/GroupRank.h"
#include "app/utils/config/PlayerLevel.h"

#include <functional>
#include <string>
#include <vector>

class Node;

/// How a game speaks of its weekly leagues and of levels.
struct LeagueStyle {
    /// Keys that end in a league, 0 to 5, and in a level.
    std::string league = "LEAGUE_0", levelTitle = "CHENG_HAO";

    // ---- The board
    std::string endsIn = "ENDS_IN", days = "DAYS", hours = "HRS", minutes = "MIN";
    /// Below an hour; without this key seconds are never told.
    std::string seconds;
    std::string gold = "EARNING", points = "POINTS";

    /// Numbers under which the server notes what the player does there. 0 is not noted.
    struct Logs {
        int opened = 18, gift = 17, info = 19, points = 0, banner = 20;
        /// `opened` also notes who is still too low a level for the leagues.
        bool countsLocked = true;
    } logs;

    // ---- The pages about the leagues, and the prizes on them
    std::string prizesTitle = "PRIZES_WIN_GEMS", pointsTitle = "PRIZES_POINTS";
    const std::vector<GroupRank>& (*prizes)() = nullptr;
    const std::vector<GroupRank>& (*pointPrizes)() = nullptr;
    /// A tap beside a page closes it, as its cross does.
    bool closesBeside = false;

    // ---- Last week's prize, and the notice of a new league
    std::string claim = "CLAIM", back = "BACK";
    /// Shows that the chest sleeps while there is no prize in it, and what rises from it while there is one.
    std::function<void(Node&chest)> sleep, wake;
};

/// How a game celebrates a new level.
struct LevelUpStyle {
    std::string sound = "sound/ludo/new_level.mp3";
    std::string praise = "WELL_DONE", reached = "YOU_ARE_NOW", newTitle = "LUDO_NOVICE";
    std::string ok = "OK", share = "SHARE";
    const std::vector<PlayerLevel>& (*levels)() = nullptr;
    /// Puts a pet that the level brings in the place of the diamonds.
    std::function<void(Node& place, int pet)> showPet;
    /// Once he has read that, he gets it.
    std::function<void(int pet)> givePet;
    /// Something that bursts over it all.
    std::function<void(Node& scene)> celebrate;
};
