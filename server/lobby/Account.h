#pragma once

#include "app/utils/config/GiftItem.h"
#include "app/utils/config/RowId.h"

#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

namespace server {

class Table;

/// What the server keeps of a player. Requests and tables change it directly.
struct Account {
    // ---- Who the player is

    long long playerId = 0;
    long long aid = 0; // the account's number in the host app
    std::string username;
    std::string icon; // a picture in art/icons
    std::string country;
    int sex = 1; // 1 is male
    std::string language = "en";
    /// The session of the last login. Made-up players have none.
    std::string sessionId;
    long long registered = 0;
    long long lastLogin = 0;
    /// When the player's client last asked for news. On a desktop it does so every second.
    long long lastSeen = 0;
    std::vector<long long> friends;

    /// The table where the player sits, if any. Never set for made-up players, who can sit at several tables.
    std::weak_ptr<Table> table;

    // ---- What the player has

    long long gold = 50000;
    long long diamonds = 1000;
    /// The player's experience. Key: the game's id.
    std::map<int, int> exp;
    /// Wins, medals and the like. Key: the name that the player's record has for them, as in `++counts["spy_win"]`.
    std::map<std::string, long long> counts;
    /// How many of each pet, dice skin and ticket of the dice game the player has. Key: the item's number.
    std::map<int, int> items{{1001, 3}, {1002, 1}, {2001, 1}, {5001, 1}};
    int petId = 5001;
    int skinId = 2001;
    /// Whether there are items that the player has not looked at.
    bool newItem = false;
    /// The time until which the player gets more experience in Ludo.
    long long buffTime = 0;

    // ---- Leagues

    /// This week's and last week's league, from 0 (bronze) to 5 (titan).
    int league = 1;
    int lastLeague = 0;
    long long weekGold = 0;
    long long weekPoints = 0;
    /// The games in which the player has won something that counts.
    std::set<int> leagueGames;
    /// The score in the last finished tournament that the player took part in.
    long long tournamentScore = 0;
    /// Whether last week's prize waits for the player.
    bool leaguePrize = false;

    // ---- The campaign of the dice game

    /// Key: the number of a realm; value: the stage to play next, or 0 when the realm is cleared.
    std::map<int, int> realms;
    std::map<int, long long> lockedUntil;
    int campaignScore = 0;
    /// Scores whose awards the player has taken.
    std::set<int> achievements;

    // ---- What the player has done

    /// The step of the tutorial, and the hints that the player has seen. Key: the game's id.
    std::map<int, int> guide;
    std::map<int, std::set<int>> hints;
    /// What the player has had and gets only once, such as the gift of "mail 17".
    std::set<std::string> rewarded;
    /// Whose challenges wait for the player's answer. Key: the challenge's number.
    std::map<int, long long> challengers;
    /// Whose answers the player waits for.
    std::set<long long> challenged;
    /// The number of the tournament that the player has signed up for. 0 for none, and once the player has played it or
    /// left it.
    long long tournament = 0;
    /// The prizes under tickets that the player has begun to scratch. Key: the ticket's number.
    std::map<int, std::pair<std::string, int>> scratching;
    long long onlineGiftTime = 0;
    /// The day of the last login gift, and how many days in a row there was one.
    long long loginGiftDay = 0;
    int loginGiftDays = 0;
    /// 0: nothing bought yet; 1: the gift for the first purchase waits; 2: the player has taken it.
    int firstPurchase = 0;
    /// Products that the host app has taken money for, until the client asks for them.
    std::vector<std::string> paidProducts;
    /// Mails from which the player has taken the gift. A client on a desktop hears of them again and again, since it
    /// forgets them when it ends.
    std::vector<long long> claimedMails;
    /// Whether the result of a challenge waits in the player's mail, until a client that runs the dice game hears of
    /// it: other games don't list challenges.
    bool hasNewMail = false;
    bool festivalGift = false;
    bool giftPack = false;

    // ---- Levels, payments and awards

    int level(int gameId) const;
    void setLevel(int gameId, int level);

    /// Takes the price. Returns false, and takes nothing, when the player has too little.
    bool pay(long long gold, long long diamonds);
    /// Pays for a gift, which the receiver's profile then counts. Returns false, and takes nothing, when the player has
    /// too little.
    bool sendGift(Account& receiver, const GiftItem& gift, long long count);
    /// Takes the stake of a match, or all that the player has if it is less. Returns how much it has taken.
    long long stake(long long gold);
    /// Adds what the player has won in a match. What friends play for among themselves does not count in the leagues.
    void win(int gameId, long long gold, bool amongFriends);

    /// The award for the highest level that the player has just reached.
    struct LevelAward {
        int diamonds = 0;
        int pet = 0;
    };
    LevelAward addExp(int gameId, int exp);
    /// Gives an award: "gold", "diamonds", the dice game's "exp", or one of its items.
    LevelAward give(const RowId& what, int count);
};

} // namespace server
