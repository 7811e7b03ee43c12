#include "app/utils/models/UserData.h"

#include "app/Game.h"
#include "app/Globals.h"
#include "app/Platform.h"
#include "app/utils/common/JsonValues.h"
#include "app/utils/event/GameEvent.h"
#include "config/Config.h"
#include "engine/base/Clock.h"
#include "packages/mvc/AppBase.h"

#include <algorithm>
#include <utility>

namespace {

long long now()
{
    return (long long)Clock::wall();
}

long long leftUntil(long long serverTime)
{
    return std::max(0LL, serverTime - SERVERTIME);
}

template <class T> bool contains(const std::vector<T>& list, T value)
{
    return std::find(list.begin(), list.end(), value) != list.end();
}

template <class T> void change(T& member, T value, const char* event)
{
    member = std::move(value);
    GameEvent::dispatchEvent(event);
}

} // namespace

UserData::UserData(long long playerId, long long aid, std::string sessionId)
    : playerId(playerId),
      aid(aid),
      sessionId(std::move(sessionId)),
      registration_time(now()),
      last_login_time(registration_time),
      login_time(registration_time),
      newMailSign_(Platform::newMailNum),
      isCorban_(config.isCorban)
{
    for (const auto& [id, game] : Game::all())
        if (game.account)
            games_.push_back(game.account());
}

UserData::~UserData() = default;

std::string UserData::getAccountIcon(const std::string& icon) const
{
    return config.URL_HEAD_ICON_FILE + icon;
}

void UserData::setLanguage(const std::string& language)
{
    language_ = contains(LANGUAGE_LIST, language) ? language : "en";
}

bool UserData::isArLanguage()
{
    return LANGUAGE == "ar";
}

void UserData::setGold(long long gold)
{
    change(gold_, gold, GameEvent::EVENT_UPDATE_GOLD);
}

bool UserData::reduceGold(long long gold)
{
    if (gold < 0 || gold > gold_)
        return false;
    setGold(gold_ - gold);
    return true;
}

void UserData::setDiamonds(long long diamonds)
{
    change(diamonds_, diamonds, GameEvent::EVENT_UPDATE_DIAMONDS);
}

bool UserData::reduceDiamonds(long long diamonds)
{
    if (diamonds <= 0 || diamonds > diamonds_)
        return false;
    setDiamonds(diamonds_ - diamonds);
    return true;
}

void UserData::setLevel(int level)
{
    if (level_ > 0 && level > level_ && !std::exchange(isLevelUp, true))
        levelBefore = level_;
    change(level_, level, GameEvent::ludo_player_level);
}

void UserData::setExp(long long exp)
{
    change(exp_, exp, GameEvent::ludo_player_exp);
}

void UserData::setThumbsUpNum(long long likes)
{
    change(thumbsUpNum_, likes, GameEvent::BALOOT_UPDATE_THUMBS_UP_NUM);
}

void UserData::setNewMailSign(int mails)
{
    Platform::newMailNum = mails; // kept for the next login, which makes a new UserData
    change(newMailSign_, mails, GameEvent::EVENT_NEW_MAIL);
}

void UserData::setGuide(int step, bool forced)
{
    const Game::Tutorial& tutorial = Game::current().tutorial;
    if (step >= tutorial.lastSteps && step <= tutorial.end)
        guide_ = tutorial.end;
    else if (tutorial.end && (forced || !tutorial.ownSteps || step == kRefusedGuide))
        guide_ = step;
}

void UserData::refuseGuide()
{
    constexpr int kLastHint = 73; // once this hint counts as shown, the earlier ones do not come again
    setGuide(kRefusedGuide);
    insertGuideNoForce(kLastHint);
}

bool UserData::isGuide() const
{
    return guide_ < Game::current().tutorial.end;
}

void UserData::insertGuideNoForce(int stage)
{
    if (!contains(guide_no_force, stage))
        guide_no_force.push_back(stage);
}

bool UserData::isGuideNoForce(int stage) const
{
    return contains(guide_no_force, stage);
}

void UserData::setHallData(const json& rows)
{
    hall_data.clear();
    for (const json& row : toList(rows))
        hall_data.push_back({int(toInteger(row, "game_id")), int(toInteger(row, "hid")), toInteger(row, "ante"),
                             int(toInteger(row, "hall_type")), decodedJson(fieldOf(row, "ante_config"))});
}

std::vector<UserData::HallRow> UserData::getHallData(int gameId) const
{
    std::vector<HallRow> rows;
    for (const HallRow& row : hall_data)
        if (row.game_id == gameId)
            rows.push_back(row);
    return rows.empty() ? hall_data : rows;
}

void UserData::setIsGetFirstRecharge(int state)
{
    change(firstRecharge_, state, GameEvent::FIRST_RECHARGE_EVENT);
}

void UserData::setIsBigGift(int bought)
{
    change(bigGift_, bought, GameEvent::GAME_BIG_GIFT_STATE);
}

bool UserData::getIsCorban() const
{
    return isCorban_ && !Platform::isDesktop();
}

void UserData::setIsGetCorbanGift(int taken)
{
    change(corbanGift_, taken == 1, GameEvent::GAME_CORBAN_GIFT_STATE);
}

long long UserData::getLeftOnlineGiftTime() const
{
    return leftUntil(online_gift_time);
}

void UserData::setBuffTime(long long end)
{
    change(buffTime_, end, GameEvent::EVENT_UPDATE_BUFFTIME);
}

long long UserData::getLeftBuffTime() const
{
    return leftUntil(buffTime_);
}
