#pragma once

#include <functional>
#include <nlohmann/json_fwd.hpp>
#include <string>
#include <vector>

class Node;

/// What a game's profiles tell of a player, out of the record that the server sends. What a game leaves out takes no
/// space.
struct ProfileStyle {
    using Value = std::function<std::string(const nlohmann::json& player)>;
    struct Figure {
        std::string caption;
        Value value;
        std::string picture{};
    };
    /// Figures at the top: four at most.
    std::vector<Figure> facts;
    /// Figures on cards of their own: four at most, together with `ownFigures`.
    std::vector<Figure> figures;
    /// More figures on cards, which players see only in their own profile.
    std::vector<Figure> ownFigures;

    struct Games {
        long long won = 0;
        long long played = 0;
    };
    std::function<Games(const nlohmann::json& player)> games;
    std::string gamesWon = "GAMES_WON", winRate = "WIN_RATE";
    /// Games won, for each way of playing: three at most.
    std::vector<Figure> wins;
    /// Shows something else in the place of `wins`.
    std::function<void(Node& place, const nlohmann::json& player)> treasures;

    /// Whether the medals show, and the signs of the level and the league.
    bool hasLeague = true;
    bool hasSex = false;

    /// Whose profile is closed by a tap beside it.
    enum Whose { Nobodys, Own, Everybodys } closesBeside = Nobodys;

    /// The record for the player's own profile, if it is not that of `UserData::getMyInfo`.
    std::function<nlohmann::json()> own;
    /// The tag by which the tutorial finds the button that asks for friendship.
    int friendTag = 0;

    // ---- The buttons
    std::string mute = "UNBLOCK", unmute = "REPORT"; // misleading text keys: players read BLOCK and UNBLOCK
    /// Whether players can be muted anywhere, not only at a table.
    bool mutesAnywhere = false;
    std::string gift = "GIFT";

    /// The share of games won, such as "67%".
    static std::string rateOf(const Games& games);
    /// The games won, and those played: "21 of 40".
    static std::string wonOf(const Games& games);
    static Value number(const char* field);
    /// The number in this field, in short form: "12.5 K".
    static Value amount(const char* field);
    /// The text whose key begins with `key` and ends with the number in this field.
    static Value name(const char* key, const char* field);
};
