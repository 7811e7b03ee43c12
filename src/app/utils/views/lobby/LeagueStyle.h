#pragma once

#include "app/utils/config/GroupRank.h"
#include "app/utils/config/PlayerLevel.h"

#include <functional>
#include <string>
#include <vector>

class Node;

/// How a game speaks of its weekly leagues.
struct LeagueStyle {
    /// The beginning of the text keys for the names of the leagues. A key ends with the league's number, 0 to 5.
    std::string league = "LEAGUE_0";

    // ---- The board
    std::string endsIn = "ENDS_IN", days = "DAYS", hours = "HRS", minutes = "MIN";
    /// The word for seconds, which the countdown shows in the last hour of the week. Without this word, it never shows
    /// seconds.
    std::string seconds;

    /// The numbers under which the server notes what the player does in the leagues. 0 is not noted.
    struct Logs {
        int opened = 18, gift = 17, info = 19, points = 0, banner = 20;
        /// Whether `opened` is also noted for players whose level is still too low for the leagues.
        bool countsLocked = true;
    } logs;

    // ---- The pages about the leagues, and the prizes on them
    std::string prizesTitle = "PRIZES_WIN_GEMS", pointsTitle = "PRIZES_POINTS";
    const std::vector<GroupRank>& (*prizes)() = nullptr;
    const std::vector<GroupRank>& (*pointPrizes)() = nullptr;
    /// Whether a tap beside a page closes it.
    bool closesBeside = false;

    // ---- Last week's prize, and the notice of a new league
    std::string back = "BACK";
    /// Animate the two chests: `wake` the one with a prize, and `sleep` the one without.
    std::function<void(Node&chest)> sleep, wake;
};

/// How a game celebrates a new level.
struct LevelUpStyle {
    std::string sound = "sound/ludo/new_level.mp3";
    std::string reached = "YOU_ARE_NOW";
    const std::vector<PlayerLevel>& (*levels)() = nullptr;
    std::function<void(Node& place, int pet)> showPet;
    /// Shows the pet as a prize, once the player has closed the news of the level.
    std::function<void(int pet)> givePet;
    std::function<void(Node& scene)> celebrate;
};
