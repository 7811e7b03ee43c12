#include "app/GameIds.h"
#include "app/product/ludo/config/LudoConfigHelp.h"
#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"
#include "server/lobby/Records.h"
#include "server/requests/Handlers.h"

#include <algorithm>
#include <utility>

namespace server {

namespace {

bool isUnique(int item)
{
    return YahtzeeConfigHelp::itemType(item) != YahtzeeConfigHelp::ITEM_CARD;
}

bool owns(const Account& account, int item)
{
    auto found = account.items.find(item);
    return found != account.items.end() && found->second > 0;
}

json choose(const Request& request, int item, int kind, int& chosen)
{
    if (YahtzeeConfigHelp::itemType(item) != kind || !owns(request.account, item))
        return refusal("You do not have this.");
    chosen = item;
    return {};
}

void creditPack(Account& account, const std::string& product)
{
    for (const auto* packs : {&LudoConfigHelp::getShopGoldList(), &LudoConfigHelp::getShopDiamondList()})
        for (const ShopPack& pack : *packs)
            if (pack.id == product)
                (pack.gold_num ? account.gold : account.diamonds) += pack.gold_num + pack.diamond_num + pack.give;
}

} // namespace

json buyBooster(const Request& request)
{
    const std::vector<LudoBooster>& boosters = LudoConfigHelp::getShopPhysicalList();
    auto booster = std::find_if(boosters.begin(), boosters.end(),
                                [&](const LudoBooster& row) { return row.id == request.number("itemId"); });
    if (booster == boosters.end())
        return refusal("The shop does not sell this.");
    if (!request.account.pay(0, booster->price))
        return refusalOf(request, "YA_ALERT_DIAMONDS_INSUFFICIENT");
    request.account.buffTime = std::max(request.account.buffTime, request.lobby.now()) + booster->cd;
    json reply = balances(request.account);
    reply["buff_time"] = request.account.buffTime;
    return reply;
}

json buyItem(const Request& request)
{
    Account& account = request.account;
    const int item = int(request.number("itemId"));
    const bool forDiamonds = request.number("buyType") == 1;
    const int count = hasField(request.fields, "itemNum") ? int(request.number("itemNum")) : 1;
    const ShopInfo* offer = YahtzeeConfigHelp::getShopInfoById(item);
    const long long price = !offer ? 0 : forDiamonds ? offer->rebateDiamond : offer->rebateGold;
    if (price <= 0 || count < 1 || count > 99 || (isUnique(item) && (count > 1 || owns(account, item))))
        return refusal("The shop does not sell this.");
    if (!account.pay(forDiamonds ? 0 : price * count, forDiamonds ? price * count : 0))
        return refusalOf(request, forDiamonds ? "YA_ALERT_DIAMONDS_INSUFFICIENT" : "YA_BUYSHOP_LACKOFGOLD");
    account.items[item] += count;
    json reply = balances(account);
    reply["items"] = ticketRecords(account);
    if (YahtzeeConfigHelp::itemType(item) == YahtzeeConfigHelp::ITEM_PET)
        reply["petList"] = ownedItems(account, YahtzeeConfigHelp::ITEM_PET);
    else
        reply["skinList"] = ownedItems(account, YahtzeeConfigHelp::ITEM_SKIN);
    return reply;
}

json choosePet(const Request& request)
{
    return choose(request, int(request.number("petId")), YahtzeeConfigHelp::ITEM_PET, request.account.petId);
}

json chooseSkin(const Request& request)
{
    return choose(request, int(request.number("skinId")), YahtzeeConfigHelp::ITEM_SKIN, request.account.skinId);
}

json lookAtItems(const Request& request)
{
    request.account.newItem = false;
    return {};
}

// ---- Buying things for money. The host app takes it and tells this server; then the client asks for the goods.

json creditPayment(const Request& request)
{
    for (const std::string& product : std::exchange(request.account.paidProducts, {})) {
        creditPack(request.account, product);
        request.account.firstPurchase = std::max(request.account.firstPurchase, 1);
    }
    json reply = balances(request.account);
    reply["first_recharge"] = request.account.firstPurchase;
    return reply;
}

json takeFirstPurchaseGift(const Request& request)
{
    Account& account = request.account;
    if (account.firstPurchase != 1)
        return refusal("No gift waits for you.");
    account.firstPurchase = 2;
    if (request.gameId == GAME_YAHTZEE_ID) {
        for (const char* item : {"5029", "2012"})
            account.give(item, 1);
        account.diamonds += 100;
    } else {
        account.gold += 20000;
        account.diamonds += 500;
    }
    json reply = balances(account);
    reply.update({{"first_recharge", account.firstPurchase},
                  {"petList", ownedItems(account, YahtzeeConfigHelp::ITEM_PET)},
                  {"skinList", ownedItems(account, YahtzeeConfigHelp::ITEM_SKIN)},
                  {"player", playerUpdate(account, request.gameId, request.lobby.now())}});
    return reply;
}

// Whoever asks for a pack gets it, even without having paid.

json takeFestivalPack(const Request& request)
{
    request.account.festivalGift = true;
    request.account.gold += 50000;
    request.account.diamonds += 1000;
    json reply = balances(request.account);
    reply["zsj_gift"] = 1;
    return reply;
}

json takeGiftPack(const Request& request)
{
    Account& account = request.account;
    account.giftPack = true;
    const json awards = giftPack(request.gameId);
    for (const json& award : awards)
        account.give(award[0].get<std::string>(), award[1]);
    json reply = balances(account);
    reply.update({{"gift_awards", awards}, {"petList", ownedItems(account, YahtzeeConfigHelp::ITEM_PET)}});
    return reply;
}

} // namespace server
