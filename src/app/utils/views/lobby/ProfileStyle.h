#pragma once

#include <functional>
#include <nlohmann/json_fwd.hpp>
#include <string>
#include <vector>

class Node;

/// What a game's profiles tell of a player, out of the record that the server sends. What a game leaves out takes no
/// room.
struct ProfileStyle {
    using Value = std::function<std::string(const nlohmann::json& player)>;
    struct Figure {
        std::string caption;
        Value value;
        std::string picture{};
    };
    /// At the top, four of them.
    std::vector<Figure> facts;
    /// Each on a card with its picture: four at most.
    std::vector<Figure> figures;
    /// More of them, which a player sees only on his own card.
    std::vector<Figure> ownFigures;

    struct Games {
        long long won = 0;
        long long played = 0;
    };
    std::function<Games(const nlohmann::json& player)> games;
    std::string gamesWon = "GAMES_WON", winRate = "WIN_RATE";
    /// Games won by way of playing: three at most.
    std::vector<Figure> wins;
    /// Takes their place, and may leave it empty.
    std::function<void(Node& place, const nlohmann::json& player)> treasures;

    /// The player's league and his medals.
    bool hasLeague = true;
    /// Whether a man or a woman plays, at the face.
    bool hasSex = false;

    /// Whose card a tap beside it closes. The others go with their cross alone.
    enum Whose { Nobodys, Own, Everybodys } closesBeside = Nobodys;

    /// The record of who plays here, where it is not that of `UserData::getMyInfo`.
    std::function<nlohmann::json()> own;
    /// By which the tutorial finds the button to ask for the friendship.
    int friendTag = 0;

    // ---- What the buttons say. Who is muted is neither heard nor seen to give anything.
    std::string mute = "UNBLOCK", unmute = "REPORT";
    /// Not only at a table.
    bool mutesAnywhere = false;
    std::string gift = "GIFT";

    /// "67%". Without any win it is "0%".
    static std::string rateOf(const Games& games);
    /// "21 of 40"
    static std::string wonOf(const Games& games);
    /// The number of this field, 0 when there is none.
    static Value number(const char* field);
    /// The same, short: "12.5 K".
    static Value amount(const char* field);
    /// The text of the key that ends in this field's number.
    static Value name(const char* key, const char* field);
};
