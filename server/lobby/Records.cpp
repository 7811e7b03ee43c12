#include "server/lobby/Records.h"

#include "app/GameIds.h"
#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"
#include "server/lobby/Season.h"

namespace server {

using nlohmann::json;

namespace {

template <class Key, class Value> Value valueOr0(const std::map<Key, Value>& values, const Key& key)
{
    auto found = values.find(key);
    return found == values.end() ? Value() : found->second;
}

json seasonRecord(long long now)
{
    json awards;
    for (const auto& [score, award] : achievements())
        awards[std::to_string(score)] = award;
    return {{"endTime", endOfWeek(now)}, {"achievement", awards}};
}

} // namespace

json accountRecord(const Account& account)
{
    return {{"aid", account.aid},
            {"username", account.username},
            {"icon", account.icon},
            {"country_id", account.country},
            {"sex", account.sex},
            {"gold", account.gold},
            {"diamonds", account.diamonds},
            {"gold_consume", valueOr0<std::string>(account.counts, "total_earning")},
            {"flower_num", valueOr0<std::string>(account.counts, "flower_num")},
            {"reg_time", account.registered},
            {"last_login_time", account.lastLogin}};
}

json playerRecord(const Account& account, int gameId, long long now)
{
    json realms = json::array();
    for (const auto& [realm, stage] : account.realms)
        realms.push_back(realm);
    json record{{"playerId", account.playerId},
                {"lv", account.level(gameId)},
                {"exp", valueOr0(account.exp, gameId)},
                {"language", account.language},
                {"gold_ranking_index", account.league},
                {"guide", valueOr0(account.guide, gameId)},
                {"stage_list", valueOr0(account.hints, gameId)},
                {"player_friends", account.friends},
                {"friend_num", account.friends.size()},
                {"first_recharge", account.firstPurchase},
                {"zsj_gift", int(account.festivalGift)},
                {"online_gift_time", account.onlineGiftTime},
                {"buff_time", account.buffTime},
                {"new_item_sign", int(account.newItem)},
                {"petId", account.petId},
                {"skinId", account.skinId},
                {"petList", ownedItems(account, YahtzeeConfigHelp::ITEM_PET)},
                {"skinList", ownedItems(account, YahtzeeConfigHelp::ITEM_SKIN)},
                {"items", ticketRecords(account)},
                {"pveList", realms},
                {"pveInfo", campaignRecords(account)},
                {"pve_score", account.campaignScore},
                {"achievement_award", account.achievements},
                {"currectPve", seasonRecord(now)}};
    constexpr int kGiftProduct = 13;
    if (!account.giftPack)
        record.update({{"gift_id", kGiftProduct}, {"gift_awards", giftPack(gameId)}});
    record.update(account.counts);
    return record;
}

json giftPack(int gameId)
{
    json awards = json::parse(R"([["gold", 20000], ["diamonds", 300]])");
    if (gameId == GAME_YAHTZEE_ID)
        awards.push_back({"5012", 1});
    return awards;
}

json playerUpdate(const Account& account, int gameId, long long now)
{
    json record = playerRecord(account, gameId, now);
    record.erase("guide");
    record.erase("items");
    return record;
}

json rowOf(const Account& account, int gameId)
{
    return {{"playerId", account.playerId},  {"aid", account.aid},   {"username", account.username},
            {"country_id", account.country}, {"icon", account.icon}, {"lv", account.level(gameId)}};
}

json profileRecord(const Account& account, int gameId)
{
    json record = accountRecord(account);
    record.update(rowOf(account, gameId));
    record.update({{"exp", valueOr0(account.exp, gameId)},
                   {"gold_ranking_index", account.league},
                   {"petList", ownedItems(account, YahtzeeConfigHelp::ITEM_PET)},
                   {"friend_num", account.friends.size()}});
    record.update(account.counts);
    return record;
}

std::vector<int> ownedItems(const Account& account, int kind)
{
    std::vector<int> owned;
    for (const auto& [item, count] : account.items)
        if (YahtzeeConfigHelp::itemType(item) == kind && count > 0)
            owned.push_back(item);
    return owned;
}

json ticketRecords(const Account& account)
{
    json tickets = json::array();
    for (int ticket : ownedItems(account, YahtzeeConfigHelp::ITEM_CARD))
        tickets.push_back({{"itemId", ticket}, {"itemNum", account.items.at(ticket)}});
    return tickets;
}

json campaignRecords(const Account& account)
{
    json realms = json::array();
    for (const auto& [realm, current] : account.realms) {
        json open = json::array();
        for (const PveStage* stage : YahtzeeConfigHelp::getPveRealmById(realm)) {
            open.push_back(stage->rid);
            if (stage->rid == current)
                break;
        }
        realms.push_back({{"pveId", realm},
                          {"currentId", current},
                          {"realmList", open},
                          {"lockedTime", valueOr0(account.lockedUntil, realm)}});
    }
    return realms;
}

json belongings(const Account& account)
{
    return {{"gold", account.gold},
            {"diamonds", account.diamonds},
            {"petList", ownedItems(account, YahtzeeConfigHelp::ITEM_PET)},
            {"skinList", ownedItems(account, YahtzeeConfigHelp::ITEM_SKIN)},
            {"items", ticketRecords(account)},
            {"newItem", int(account.newItem)}};
}

} // namespace server
