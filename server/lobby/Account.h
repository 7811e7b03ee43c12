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

/// A player as the server knows him. Requests and tables change what they like.
struct Account {
    // ---- Who he is

    long long playerId = 0;
    long long aid = 0; // at the host
    std::string username;
    std::string icon; // a picture in art/icons
    std::string country;
    int sex = 1; // 1 is male
    std::string language = "en";
    /// Of the last login. Made-up players have none: the table at which they sit moves for them.
    std::string sessionId;
    long long registered = 0;
    long long lastLogin = 0;
    /// When a client on a desktop has last asked for his news, which it does every second.
    long long lastSeen = 0;
    std::vector<long long> friends;

    /// Where he plays.
    std::weak_ptr<Table> table;

    // ---- What he has

    long long gold = 50000;
    long long diamonds = 1000;
    /// Experience by game.
    std::map<int, int> exp;
    /// Wins, medals and the like, by the names that they have in the player's record: `++counts["spy_win"]`.
    std::map<std::string, long long> counts;
    /// Pets, dice skins and tickets of the dice game, each with its number.
    std::map<int, int> items{{1001, 3}, {1002, 1}, {2001, 1}, {5001, 1}};
    int petId = 5001;
    int skinId = 2001;
    /// There are items that he has not looked at.
    bool newItem = false;
    /// Experience counts more until then.
    long long buffTime = 0;

    // ---- Leagues

    /// From 0, bronze, to 5, titan: this week's and last week's.
    int league = 1;
    int lastLeague = 0;
    long long weekGold = 0;
    long long weekPoints = 0;
    /// In the last one that he has played to its end.
    long long tournamentScore = 0;
    /// Last week's prize waits for him.
    bool leaguePrize = false;

    // ---- The campaign of the dice game

    /// The realm to play next by chapter; 0 when the chapter is cleared.
    std::map<int, int> realms;
    std::map<int, long long> lockedUntil;
    int campaignScore = 0;
    /// Scores whose awards he has taken.
    std::set<int> achievements;

    // ---- What he has done

    /// The step of the tutorial and the hints that he has seen, by game.
    std::map<int, int> guide;
    std::map<int, std::set<int>> hints;
    /// What there is only once, such as "mail 17", and he has had.
    std::set<std::string> rewarded;
    /// Challenges of others to him by their numbers, and whom he has challenged.
    std::map<int, long long> challengers;
    std::set<long long> challenged;
    /// The tournament that he has signed up for, until it is over for him.
    long long tournament = 0;
    /// The prize under the ticket that he scratches, by the ticket.
    std::map<int, std::pair<std::string, int>> scratching;
    long long onlineGiftTime = 0;
    /// The day of the last login gift, and how many days in a row there was one.
    long long loginGiftDay = 0;
    int loginGiftDays = 0;
    /// 0 nothing bought yet, 1 the first purchase's gift waits, 2 he has it.
    int firstPurchase = 0;
    /// What the host has taken money for, until the client asks for it.
    std::vector<std::string> paidProducts;
    /// What the player has taken out of the host's mails, until the host hears of it.
    std::vector<long long> claimedMails;
    bool festivalGift = false;
    bool giftPack = false;

    // ----

    int level(int gameId) const;
    void setLevel(int gameId, int level);

    /// False, and nothing changes, when he has too little.
    bool pay(long long gold, long long diamonds);
    /// Pays for it in the same way, and the receiver's profile counts it.
    bool sendGift(Account& receiver, const GiftItem& gift, long long count);
    /// Takes his stake: he may have spent some of it since he has sat down. Returns what he had left for it.
    long long stake(long long gold);
    /// He has won it in a match. What friends play for among themselves does not count in the leagues.
    void win(long long gold, bool amongFriends);

    /// What the last level has brought that he has reached just now. All of it is his already.
    struct LevelAward {
        int diamonds = 0;
        int pet = 0;
    };
    LevelAward addExp(int gameId, int exp);
    /// An award of the dice game: "gold", "diamonds", "exp" or an item.
    LevelAward give(const RowId& what, int count);
};

} // namespace server
