#pragma once

#include "app/utils/models/GameAccount.h"

#include <memory>
#include <nlohmann/json.hpp>
#include <stdexcept>
#include <string>
#include <vector>

/// The player's account for one login: `app->userData`.
///
/// What others show is set through setters that raise the event named beside them, also when the value stays the same;
/// everybody has heard it when the setter returns. The rest are plain members. Records that a single view reads are
/// kept as the server sent them. Times are in seconds, by the server's clock.
class UserData {
public:
    using json = nlohmann::json;

    UserData(long long playerId, long long aid, std::string sessionId);
    ~UserData();

    /// Takes over the `account` and `player` of a reply. Either may be null. What a whole record lacks counts as
    /// nothing.
    void updateInfo(const json& account, const json& player);
    /// Takes over what a reply names besides, such as `gold`, `items` or `matchInfo`. The rest stays.
    void updateParts(const json& reply);
    /// The own profile, under the keys of the profiles that the server sends of other players.
    json getMyInfo() const;
    /// What belongs to one game, by the record of its `Game::account`.
    template <class Account> Account& of() const
    {
        for (const auto& each : games_)
            if (auto* account = dynamic_cast<Account*>(each.get()))
                return *account;
        throw std::logic_error("no game has this account");
    }

    // ---- Who the player is

    const long long playerId;
    /// Who is let in without a server.
    static constexpr long long kOfflinePlayer = 888888;
    bool isOffline() const { return playerId == kOfflinePlayer; }
    /// The account at the host.
    const long long aid;
    const std::string sessionId;
    /// The session is over: game servers refuse it, and he has to log in again.
    bool hasEnded = false;
    /// The web server has told him so. Its other answers need not.
    bool knowsEnd = false;
    /// The game that the login was for: the account tells of its hall and its tournaments.
    int gameId = 0;
    std::string nickname;
    std::string accountIcon; // a file on the avatar server
    int sex = 0;             // 1 is male
    std::string country_id;
    long long registration_time;
    long long last_login_time;
    const long long login_time;
    /// What was typed into the desktop login.
    std::string defaultName;

    /// The address of the own avatar, or of another one.
    std::string getAccountIcon() const { return getAccountIcon(accountIcon); }
    std::string getAccountIcon(const std::string& icon) const;
    const std::string& getLanguage() const { return language_; }
    /// Takes English for a language that the client does not speak.
    void setLanguage(const std::string& language);
    static bool isArLanguage();

    // ---- Balances

    long long getGold() const { return gold_; }
    void setGold(long long gold); // EVENT_UPDATE_GOLD
    /// False, and nothing changes, when there is too little. It may all be spent.
    bool reduceGold(long long gold);
    long long getDiamonds() const { return diamonds_; }
    void setDiamonds(long long diamonds); // EVENT_UPDATE_DIAMONDS
    /// False, and nothing changes, when there are too few. They may all be spent.
    bool reduceDiamonds(long long diamonds);
    /// How many purchases and rewards it has taken in. What was read before one of them may lack it.
    int orders = 0;
    long long gold_consume = 0; // total earnings

    // ---- Level and league

    int getLevel() const { return level_; }
    void setLevel(int level); // ludo_player_level
    /// The level has risen and no view has shown it yet.
    bool isLevelUp = false;
    /// The level before the first rise that no view has shown yet.
    int levelBefore = 0;
    long long getExp() const { return exp_; }
    void setExp(long long exp); // ludo_player_exp

    /// The league, 0 to 5.
    int gold_ranking_index = 0;
    /// The leagues before and after the last season, 1 to 6, for a notice that is shown once. 7 is none; the setters
    /// take the league as it is, and 6 for none.
    int getLastRankingIndex() const { return lastRankingIndex_; }
    void setLastRankingIndex(int league) { lastRankingIndex_ = league + 1; }
    int getCurrentRrankingIndex() const { return currentRankingIndex_; }
    void setCurrentRrankingIndex(int league) { currentRankingIndex_ = league + 1; }
    /// The season: `league_start` and `league_end`.
    json league;

    // ---- Medals, and what others give

    int broze_num = 0, silver_num = 0, gold_num = 0, diamond_num = 0, crystal_num = 0, titan_num = 0;
    long long flower_num = 0;
    void setThumbsUpNum(long long likes); // BALOOT_UPDATE_THUMBS_UP_NUM
    /// Player ids.
    std::vector<long long> friends;

    // ---- Marks

    int getNewMailSign() const { return newMailSign_; }
    void setNewMailSign(int mails); // EVENT_NEW_MAIL

    // ---- The tutorial of the current game. The draw-and-guess and spy games have none.

    int getGuide() const { return guide_; }
    /// The step of who wants no tutorial.
    static constexpr int kRefusedGuide = 99;
    /// Near the end of the tutorial a step counts as its end. Unless `forced`, Ludo takes nothing but that and the
    /// player's refusal.
    void setGuide(int step, bool forced = true);
    /// Nobody explains anything to him before his first match: neither the tutorial nor the hints of Ludo's hall.
    void refuseGuide();
    void setNextGuide() { ++guide_; }
    bool isGuide() const;

    /// Hints that are shown once.
    std::vector<int> guide_no_force;
    void insertGuideNoForce(int stage);
    /// Whether the hint has been shown. Pass-and-play shows none.
    bool isGuideNoForce(int stage) const;

    // ---- Halls

    struct HallRow {
        int game_id = 0;
        int hid = 0;
        long long ante = 0;
        int hall_type = 0;
        /// The antes that can be chosen.
        json ante_config;
    };
    std::vector<HallRow> hall_data;
    /// Takes the rows of a reply.
    void setHallData(const json& rows);
    /// The halls of a game. Some servers do not say whose they are: then all of them.
    std::vector<HallRow> getHallData(int gameId) const;

    // ---- Offers and gifts

    /// 0 nothing bought yet, 1 bought and the reward waits, else done.
    int getIsGetFirstRecharge() const { return firstRecharge_; }
    void setIsGetFirstRecharge(int state); // FIRST_RECHARGE_EVENT
    /// The big gift pack: its product, 0 for none, and pairs of what it holds.
    int gift_id = 0;
    json gift_awards;
    int getIsBigGift() const { return bigGift_; }
    void setIsBigGift(int bought); // GAME_BIG_GIFT_STATE
    /// The festival's offer. The desktop never has it.
    bool getIsCorban() const;
    void setIsCorban(bool festival) { isCorban_ = festival; }
    bool getIsGetCorbanGift() const { return corbanGift_; }
    void setIsGetCorbanGift(int taken); // GAME_CORBAN_GIFT_STATE; 1 is taken

    long long online_gift_time = 0;
    long long getLeftOnlineGiftTime() const;
    void setBuffTime(long long end); // EVENT_UPDATE_BUFFTIME
    long long getLeftBuffTime() const;
    json dailyl_gift;
    int isTodayGift = 2;
    int dayIndex = 1;

private:
    /// One of each game: a friend's table may be another one's.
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
