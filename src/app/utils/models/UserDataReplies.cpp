#include "app/utils/common/Avatars.h"
#include "app/utils/common/JsonValues.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/models/UserData.h"

#include <functional>

using nlohmann::json;

namespace {

using Field = ReplyField<UserData>;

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

/// Adds the hints that the server knows to have been shown. The client may know of later ones, and keeps them.
void takeSeenHints(UserData& account, const json& stages)
{
    for (int stage : toIntegers(stages))
        account.insertGuideNoForce(stage);
}

/// The fields of a reply's `player`, in the order in which their events are raised.
const std::vector<Field>& playerFields()
{
    static const std::vector<Field> fields{
        always("lv", &UserData::setLevel),
        ifGiven("sex", &UserData::sex),
        always("gift_id", &UserData::gift_id),
        always("gift_awards", &UserData::gift_awards),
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
        always("dailyl_gift", &UserData::dailyl_gift),
        always("buff_time", &UserData::setBuffTime),
        ifGiven("thumbs_up_num", &UserData::setThumbsUpNum),
        ifGiven("language", &UserData::setLanguage),
        ifGiven("player_friends", &UserData::friends),
        {"guide", false, [](UserData& account, const json& step) { account.setGuide(int(toInteger(step)), false); }},
        {"stage_list", false, takeSeenHints},
        always("zsj_gift", &UserData::setIsGetCorbanGift),
    };
    return fields;
}

const std::vector<Field>& changedFields()
{
    static const std::vector<Field> fields{
        ifGiven("diamonds", &UserData::setDiamonds),
        ifGiven("gold", &UserData::setGold),
        ifGiven("buff_time", &UserData::setBuffTime),
    };
    return fields;
}

} // namespace

void UserData::updateInfo(const json& account, const json& player)
{
    if (account.is_object())
        takeFields(*this, account, accountFields(), true);
    if (player.is_object()) {
        takeFields(*this, player, playerFields(), true);
        for (const auto& game : games_)
            game->take(player, true);
    }
    if (toInteger(player, "icon_update") == 1)
        removePlayerHeadIcon(playerId);
}

void UserData::updateParts(const json& reply)
{
    takeFields(*this, reply, changedFields(), false);
    for (const auto& game : games_)
        game->take(reply, false);
}

json UserData::getMyInfo() const
{
    json info{{"playerId", playerId},
              {"aid", aid},
              {"username", nickname},
              {"icon", getAccountIcon()},
              {"country_id", country_id},
              {"sex", sex},
              {"lv", level_},
              {"exp", exp_},
              {"gold", gold_},
              {"diamonds", diamonds_},
              {"total_earning", gold_consume},
              {"gold_ranking_index", gold_ranking_index},
              {"bronze_num", broze_num},
              {"silver_num", silver_num},
              {"gold_num", gold_num},
              {"diamond_num", diamond_num},
              {"crystal_num", crystal_num},
              {"titan_num", titan_num},
              {"flower_num", flower_num},
              {"thumbs_up_num", thumbsUpNum_},
              {"glamour_num", 0},
              {"reg_time", registration_time},
              {"last_login_time", last_login_time},
              {"login_time", login_time}};
    for (const auto& game : games_)
        game->tell(info);
    return info;
}
