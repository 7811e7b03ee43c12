// What the account takes from the server's replies, and its own profile in the form of such a reply.

#include "app/utils/common/Avatars.h"
#include "app/utils/common/Numbers.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/models/UserData.h"

#include <functional>

using nlohmann::json;

namespace {

template <class T> T as(const json& value);

template <> json as(const json& value)
{
    return decodedJson(value);
}
template <> int as(const json& value)
{
    return int(toInteger(value));
}
template <> long long as(const json& value)
{
    return toInteger(value);
}
template <> std::string as(const json& value)
{
    return toText(value);
}
template <> UserData::Item as(const json& value)
{
    return {int(toInteger(value, "itemId")), int(toInteger(value, "itemNum"))};
}
template <> std::vector<int> as(const json& value)
{
    return toIntegers(value);
}
template <> std::vector<long long> as(const json& value)
{
    std::vector<long long> ids;
    for (const json& each : toList(value))
        ids.push_back(toInteger(each));
    return ids;
}
template <> std::vector<UserData::Item> as(const json& value)
{
    std::vector<UserData::Item> items;
    for (const json& each : toList(value))
        items.push_back(as<UserData::Item>(each));
    return items;
}

/// A field of a reply, and where it goes.
struct Field {
    const char* key;
    /// Without the field the account keeps what it has. Else a missing one counts as 0 or nothing.
    bool optional;
    std::function<void(UserData&, const json&)> take;
};

template <class T> auto into(T UserData::*member)
{
    return [member](UserData& account, const json& value) { account.*member = as<T>(value); };
}
template <class T> auto into(void (UserData::*setter)(T))
{
    return [setter](UserData& account, const json& value) { (account.*setter)(as<std::decay_t<T>>(value)); };
}

template <class Target> Field always(const char* key, Target target)
{
    return {key, false, into(target)};
}
template <class Target> Field ifGiven(const char* key, Target target)
{
    return {key, true, into(target)};
}

const std::vector<Field>& accountFields()
{
    static const std::vector<Field> fields{
        always("gold", &UserData::setGold),
        always("username", &UserData::nickname),
        always("country_id", &UserData::country_id),
        always("gold_consume", &UserData::gold_consume),
        always("diamonds", &UserData::setDiamonds),
        ifGiven("icon", &UserData::accountIcon),
        always("reg_time", &UserData::registration_time),
        always("last_login_time", &UserData::last_login_time),
        ifGiven("sex", &UserData::sex),
        ifGiven("flower_num", &UserData::flower_num),
    };
    return fields;
}

void takeCards(UserData& account, const json& rows)
{
    account.items = as<std::vector<UserData::Item>>(rows);
    GameEvent::dispatchEvent(GameEvent::EVENT_NEW_CARD);
}

/// The server may not have heard of the last ones yet.
void takeSeenHints(UserData& account, const json& stages)
{
    for (int stage : toIntegers(stages))
        account.insertGuideNoForce(stage);
}

/// Events are raised in this order.
const std::vector<Field>& playerFields()
{
    static const std::vector<Field> fields{
        always("lv", &UserData::setLevel),
        ifGiven("sex", &UserData::sex),
        always("gift_id", &UserData::gift_id),
        always("gift_awards", &UserData::gift_awards),
        always("player2_win_num", &UserData::player2_win),
        always("player2_fail_num", &UserData::player2_fail),
        always("player4_win_num", &UserData::player4_win),
        always("player4_fail_num", &UserData::player4_fail),
        always("team_win_num", &UserData::player_team_win),
        always("team_fail_num", &UserData::player_team_fail),
        always("win_streak", &UserData::setPlayerWinStreak),
        always("gold_ranking_index", &UserData::gold_ranking_index),
        always("online_gift_time", &UserData::online_gift_time),
        always("exp", &UserData::setExp),
        always("bronze_num", &UserData::broze_num),
        always("silver_num", &UserData::silver_num),
        always("gold_num", &UserData::gold_num),
        always("diamond_num", &UserData::diamond_num),
        always("crystal_num", &UserData::crystal_num),
        always("titan_num", &UserData::titan_num),
        always("total_earning", &UserData::gold_consume),
        always("first_recharge", &UserData::setIsGetFirstRecharge),
        always("civilian_win", &UserData::civilian_win),
        always("spy_win", &UserData::spy_win),
        always("sum_count", &UserData::sum_count),
        ifGiven("pveList", &UserData::pveList),
        ifGiven("petList", &UserData::setPetList),
        ifGiven("skinList", &UserData::skinList),
        ifGiven("pveInfo", &UserData::setMyPevInfo),
        {"items", true, takeCards},
        ifGiven("currectPve", &UserData::currectPve),
        ifGiven("achievement_award", &UserData::achievement_award),
        always("pve_score", &UserData::pve_score),
        ifGiven("sum_play_num", &UserData::sum_play_num),
        ifGiven("win_play_num", &UserData::win_play_num),
        ifGiven("friend_ranking", &UserData::friend_ranking),
        ifGiven("friend_num", &UserData::friend_num),
        always("skinId", &UserData::skinId),
        always("dailyl_gift", &UserData::dailyl_gift),
        always("buff_time", &UserData::setBuffTime),
        always("petId", &UserData::petId),
        ifGiven("thumbs_up_num", &UserData::setThumbsUpNum),
        ifGiven("win_num", &UserData::win_num),
        ifGiven("fail_num", &UserData::fail_num),
        ifGiven("language", &UserData::setLanguage),
        ifGiven("player_friends", &UserData::friends),
        {"guide", true, [](UserData& account, const json& step) { account.setGuide(as<int>(step), false); }},
        ifGiven("new_item_sign", &UserData::setNewItemSign),
        {"stage_list", true, takeSeenHints},
        always("zsj_gift", &UserData::setIsGetCorbanGift),
    };
    return fields;
}

/// 0 says that nothing is new, not that the player has seen all.
void takeNewItemSign(UserData& account, const json& isNew)
{
    if (as<int>(isNew) == 1)
        account.setNewItemSign(1);
}

/// What replies name beside or without those records: the balances after a purchase, all that the player has now.
const std::vector<Field>& changedFields()
{
    static const std::vector<Field> fields{
        {"newItem", true, takeNewItemSign},
        ifGiven("diamonds", &UserData::setDiamonds),
        ifGiven("gold", &UserData::setGold),
        ifGiven("petList", &UserData::setPetList),
        ifGiven("skinList", &UserData::skinList),
        {"items", true, takeCards},
        ifGiven("achievement_award", &UserData::achievement_award),
        ifGiven("pveInfo", &UserData::setMyPevInfo),
        ifGiven("buff_time", &UserData::setBuffTime),
        ifGiven("matchInfo", &UserData::setMatchInfo),
        ifGiven("lastMatchRanking", &UserData::setBalootLastMatchRanking),
    };
    return fields;
}

void take(UserData& account, const json& record, const std::vector<Field>& fields)
{
    if (!record.is_object())
        return;
    for (const Field& field : fields)
        if (!field.optional || hasField(record, field.key))
            field.take(account, fieldOf(record, field.key));
}

/// What the profiles of all games show.
json commonInfo(const UserData& account)
{
    return {{"playerId", account.playerId},
            {"aid", account.aid},
            {"username", account.nickname},
            {"icon", account.getAccountIcon()},
            {"country_id", account.country_id},
            {"lv", account.getLevel()},
            {"exp", account.getExp()},
            {"gold", account.getGold()},
            {"total_earning", account.gold_consume},
            {"gold_ranking_index", account.gold_ranking_index},
            {"bronze_num", account.broze_num},
            {"silver_num", account.silver_num},
            {"gold_num", account.gold_num},
            {"diamond_num", account.diamond_num},
            {"crystal_num", account.crystal_num},
            {"titan_num", account.titan_num},
            {"sum_play_num", account.sum_play_num},
            {"win_play_num", account.win_play_num},
            {"flower_num", account.flower_num}};
}

} // namespace

void UserData::updateInfo(const json& account, const json& player)
{
    take(*this, account, accountFields());
    take(*this, player, playerFields());
    if (toInteger(player, "icon_update") == 1)
        removePlayerHeadIcon(playerId);
}

void UserData::updateParts(const json& reply)
{
    take(*this, reply, changedFields());
}

json UserData::getMyInfo() const
{
    json info = commonInfo(*this);
    info.update({{"sex", sex},
                 {"diamonds", diamonds_},
                 {"player2_win_num", player2_win},
                 {"player2_fail_num", player2_fail},
                 {"player4_win_num", player4_win},
                 {"player4_fail_num", player4_fail},
                 {"team_win_num", player_team_win},
                 {"team_fail_num", player_team_fail},
                 {"win_streak", winStreak_},
                 {"win_num", win_num},
                 {"fail_num", fail_num},
                 {"sum_num", win_num + fail_num},
                 {"spy_win", spy_win},
                 {"civilian_win", civilian_win},
                 {"sum_count", sum_count},
                 {"thumbs_up_num", thumbsUpNum_},
                 {"glamour_num", 0},
                 {"reg_time", registration_time},
                 {"last_login_time", last_login_time},
                 {"login_time", login_time}});
    return info;
}

json UserData::getYahtzeeMyInfo() const
{
    json info = commonInfo(*this);
    info.update({{"petList", petList_}, {"friend_num", friend_num}, {"friend_ranking", friend_ranking}});
    return info;
}
