#pragma once

#include "app/utils/models/GameAccount.h"

#include <memory>
#include <nlohmann/json.hpp>
#include <stdexcept>
#include <string>
#include <vector>

/// The player's account for one login: `app->userData`.
///
/// A setter raises the event that is named beside it, even when the value stays the same. Times are in seconds, by the
/// server's clock, except for `login_time`: by the device's.
class UserData {
public:
    using json = nlohmann::json;

    UserData(long long playerId, long long aid, std::string sessionId);
    ~UserData();

    /// Takes over the `account` and `player` of a reply. Either may be null. Most fields that a record lacks become 0
    /// or empty.
    void updateInfo(const json& account, const json& player);
    /// Takes over the fields of a reply outside `account` and `player`. What the reply lacks stays as it is.
    void updateParts(const json& reply);
    /// The player's profile, under the keys that the server uses for the profiles of other players.
    json getMyInfo() const;
    /// The player's account in one game, by its type: see `Game::account`.
    template <class Account> Account& of() const
    {
        for (const auto& each : games_)
            if (auto* account = dynamic_cast<Account*>(each.get()))
                return *account;
        throw std::logic_error("no game has this account");
    }

    // ---- Who the player is

    const long long playerId;
    /// The id of a player who plays without a server.
    static constexpr long long kOfflinePlayer = 888888;
    bool isOffline() const { return playerId == kOfflinePlayer; }
    /// The player's account in the host app.
    const long long aid;
    const std::string sessionId;
    /// Whether the session has ended, and the player has been told.
    bool hasEnded = false;
    /// Whether the web server has ended the session, as it does when the player logs in with another device.
    bool mayBeElsewhere = false;
    /// The game that the login was for. The account has the halls and tournaments of this game.
    int gameId = 0;
    std::string nickname;
    std::string accountIcon; // a file on the avatar server
    int sex = 0;             // 1 is male
    std::string country_id;
    long long registration_time;
    long long last_login_time;
    const long long login_time;
    /// The account name that the player has typed into the desktop's login.
    std::string defaultName;

    /// The address of the player's avatar, or of the avatar in the file `icon`.
    std::string getAccountIcon() const { return getAccountIcon(accountIcon); }
    std::string getAccountIcon(const std::string& icon) const;
    const std::string& getLanguage() const { return language_; }
    void setLanguage(const std::string& language);
    static bool isArLanguage();

    // ---- Balances

    long long getGold() const { return gold_; }
    void setGold(long long gold); // raises EVENT_UPDATE_GOLD
    bool reduceGold(long long gold);
    long long getDiamonds() const { return diamonds_; }
    void setDiamonds(long long diamonds); // raises EVENT_UPDATE_DIAMONDS
    /// Takes off diamonds that the player spends. Returns false, and changes nothing, when there are too few, or for 0.
    bool reduceDiamonds(long long diamonds);
    /// How many purchases, rewards and choices the account has taken in, or may have without an answer. If the number
    /// has risen since a request was sent, the reply may lack the newest one.
    int orders = 0;
    /// When the newest reading that the account has taken in was sent, by the stage's clock.
    double readAt = 0;
    /// Whether an order has got no answer, and settleAccount() has not read the account since.
    bool isInDoubt = false;
    long long gold_consume = 0; // total earnings in gold

    // ---- Level and league

    int getLevel() const { return level_; }
    void setLevel(int level); // raises ludo_player_level
    /// Whether the level has risen and no view has shown it yet.
    bool isLevelUp = false;
    /// The level before the first rise that no view has shown yet.
    int levelBefore = 0;
    long long getExp() const { return exp_; }
    void setExp(long long exp); // raises ludo_player_exp

    /// The league, 0 to 5.
    int gold_ranking_index = 0;
    /// The leagues before and after the last season, from 1 to 6, for a notice that is shown once; 7 for none. The
    /// setters take the numbers of the server, which begin with 0.
    int getLastRankingIndex() const { return lastRankingIndex_; }
    void setLastRankingIndex(int league) { lastRankingIndex_ = league + 1; }
    int getCurrentRrankingIndex() const { return currentRankingIndex_; }
    void setCurrentRrankingIndex(int league) { currentRankingIndex_ = league + 1; }
    /// The season: `league_start` and `league_end`.
    json league;

    // ---- Medals, flowers, likes and friends

    int broze_num = 0, silver_num = 0, gold_num = 0, diamond_num = 0, crystal_num = 0, titan_num = 0;
    long long flower_num = 0;
    void setThumbsUpNum(long long likes); // raises BALOOT_UPDATE_THUMBS_UP_NUM
    std::vector<long long> friends;

    // ---- Mail

    int getNewMailSign() const { return newMailSign_; }
    void setNewMailSign(int mails); // raises EVENT_NEW_MAIL

    // ---- The tutorial of the current game

    int getGuide() const { return guide_; }
    static constexpr int kRefusedGuide = 99;
    /// Sets the step that the player has reached. From `Game::Tutorial::lastSteps` on, the tutorial counts as over.
    /// Ludo counts its steps itself: unless `forced`, it takes only the tutorial's end and kRefusedGuide.
    void setGuide(int step, bool forced = true);
    /// Skips the tutorial, and the hints of Ludo's hall.
    void refuseGuide();
    void setNextGuide() { ++guide_; }
    bool isGuide() const;

    /// The hints that have been shown.
    std::vector<int> guide_no_force;
    void insertGuideNoForce(int stage);
    bool isGuideNoForce(int stage) const;

    // ---- Halls

    struct HallRow {
        int game_id = 0;
        int hid = 0;
        long long ante = 0;
        int hall_type = 0;
        /// The stakes that can be chosen.
        json ante_config;
    };
    std::vector<HallRow> hall_data;
    void setHallData(const json& rows);
    /// The halls of a game. All halls if none is of this game, since some servers do not say to which game a hall
    /// belongs.
    std::vector<HallRow> getHallData(int gameId) const;

    // ---- Offers and gifts

    /// The gift for the first purchase. 0: nothing has been bought yet; 1: the gift can be claimed; else it has been.
    int getIsGetFirstRecharge() const { return firstRecharge_; }
    void setIsGetFirstRecharge(int state); // raises FIRST_RECHARGE_EVENT
    /// The big gift pack: its product, 0 for none; and what it holds, as a list of pairs of kind and amount.
    int gift_id = 0;
    json gift_awards;
    int getIsBigGift() const { return bigGift_; }
    void setIsBigGift(int bought); // raises GAME_BIG_GIFT_STATE
    /// Whether there is a festival. Never on the desktop.
    bool getIsCorban() const;
    void setIsCorban(bool festival) { isCorban_ = festival; }
    bool getIsGetCorbanGift() const { return corbanGift_; }
    void setIsGetCorbanGift(int taken); // raises GAME_CORBAN_GIFT_STATE; 1: the gift has been taken

    long long online_gift_time = 0;
    long long getLeftOnlineGiftTime() const;
    void setBuffTime(long long end); // raises EVENT_UPDATE_BUFFTIME
    long long getBuffTime() const { return buffTime_; }
    long long getLeftBuffTime() const;
    json dailyl_gift;
    int isTodayGift = 2;
    int dayIndex = 1;

private:
    /// The player's accounts in all games, since a friend's table may lead into another game.
    std::vector<std::unique_ptr<GameAccount>> games_;
    std::string language_ = "en";
    long long gold_ = 0;
    long long diamonds_ = 0;
    int level_ = 0;
    long long exp_ = 0;
    int lastRankingIndex_ = 7;
    int currentRankingIndex_ = 7;
    long long thumbsUpNum_ = 0;
    int newMailSign_;
    int guide_ = 0;
    int firstRecharge_ = 0;
    int bigGift_ = 0;
    bool isCorban_;
    bool corbanGift_ = false;
    long long buffTime_ = 0;
};
