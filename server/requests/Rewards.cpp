#include "app/GameIds.h"
#include "app/product/ludo/config/LudoConfigHelp.h"
#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"
#include "app/utils/config/ContentTable.h"
#include "engine/base/Random.h"
#include "server/lobby/Records.h"
#include "server/requests/Handlers.h"

#include <algorithm>
#include <optional>

namespace server {

namespace {

struct OnlineGift {
    int min_gold = field("min_gold");
};
const ContentTable<OnlineGift> onlineGifts("ludo", "onlineGift");

/// Draws one of the table's larger gifts. With the table's chances, nearly all chests would hold less than 40 gold, and
/// nobody opens enough of them here to see more.
int drawOnlineGift()
{
    constexpr int kLeast = 100;
    std::vector<int> gifts;
    for (const OnlineGift& gift : onlineGifts.rows())
        if (gift.min_gold >= kLeast)
            gifts.push_back(gift.min_gold);
    return Random::oneOf(gifts);
}

using Prize = std::pair<std::string, int>;

/// Draws one of the prizes that the client's preview shows for the ticket. The preview has three rows for each ticket:
/// pets, dice skins and other prizes.
Prize drawPrize(int ticket)
{
    constexpr int kClassicTicket = 1001;
    const size_t firstRow = ticket == kClassicTicket ? 0 : 3;
    const int worth = ticket == kClassicTicket ? 1 : 10;
    const int chance = Random::whole(1, 20);
    const size_t row = firstRow + (chance == 1 ? 0 : chance == 2 ? 1 : 2);
    const std::vector<std::string>& keys = YahtzeeConfigHelp::guaguaka_show_list().at(row).icon;
    const std::string& key = Random::oneOf(keys);
    return {key, key == "gold" ? 100 * worth : key == "diamonds" || key == "exp" ? 5 * worth : 1};
}

/// Returns the prize of the tutorial's mega ticket: the pet that the tutorial points at next.
std::optional<Prize> lessonPrize(const Account& account, int ticket)
{
    constexpr int kMegaTicket = 1002, kPebble = 5031, kLastStep = 18;
    const auto step = account.guide.find(GAME_YAHTZEE_ID);
    const bool isLearning = step == account.guide.end() || step->second <= kLastStep;
    if (ticket != kMegaTicket || !isLearning || account.items.count(kPebble))
        return std::nullopt;
    return Prize(std::to_string(kPebble), 1);
}

std::set<Prize> drawOthers(int ticket, const Prize& won)
{
    std::set<Prize> others;
    while (others.size() < 3)
        if (Prize prize = drawPrize(ticket); prize != won)
            others.insert(prize);
    return others;
}

} // namespace

json openOnlineGift(const Request& request)
{
    constexpr long long kPause = 3600;
    Account& account = request.account;
    if (request.lobby.now() < account.onlineGiftTime)
        return refusal("The chest is not ready yet.");
    const int gold = drawOnlineGift();
    account.gold += gold;
    account.onlineGiftTime = request.lobby.now() + kPause;
    return {{"gold", account.gold}, {"add_gold", gold}, {"online_gift_time", account.onlineGiftTime}};
}

json openLoginGift(const Request& request)
{
    Account& account = request.account;
    const long long today = request.lobby.now() / (24 * 3600);
    if (account.loginGiftDay == today)
        return refusal("You have had today's gift.");
    account.loginGiftDays = account.loginGiftDay == today - 1 ? account.loginGiftDays + 1 : 1;
    account.loginGiftDay = today;
    const std::vector<DailyGift>& gifts = LudoConfigHelp::getDailyGift();
    const DailyGift& gift = gifts.at(size_t(account.loginGiftDays - 1) % gifts.size());
    account.gold += gift.gold;
    account.diamonds += gift.diamonds;
    json reply = balances(account);
    reply["isTodayGift"] = 1;
    return reply;
}

json openMail(const Request& request)
{
    // The host app keeps the mails, and does not tell this server what is in them. So each mail brings the same gift.
    if (!request.account.rewarded.insert("mail " + std::to_string(request.number("mailId"))).second)
        return refusal("You have taken this already.");
    request.account.claimedMails.push_back(request.number("mailId"));
    request.account.give("gold", 500);
    return belongings(request.account);
}

// ---- Scratch tickets. The prize is drawn first, and given when the player has scratched enough.

json scratchTicket(const Request& request)
{
    const int ticket = int(request.number("itemId"));
    const std::vector<int> owned = ownedItems(request.account, YahtzeeConfigHelp::ITEM_CARD);
    if (std::find(owned.begin(), owned.end(), ticket) == owned.end())
        return refusal("You have no such ticket.");
    // A ticket that the player has put away still has the same prize when they take it up again.
    auto [drawn, isNew] = request.account.scratching.try_emplace(ticket);
    if (isNew)
        drawn->second = lessonPrize(request.account, ticket).value_or(drawPrize(ticket));
    return {{"award_item", drawn->second}, {"award_other", drawOthers(ticket, drawn->second)}};
}

json takeScratched(const Request& request)
{
    Account& account = request.account;
    const auto drawn = account.scratching.find(int(request.number("itemId")));
    if (drawn == account.scratching.end())
        return refusal("You have scratched no such ticket.");
    const auto [ticket, prize] = *drawn;
    account.scratching.erase(drawn);
    --account.items[ticket];
    const Account::LevelAward level = account.give(prize.first, prize.second);
    json reply = belongings(account);
    reply["player"] = playerUpdate(account, request.gameId, request.lobby.now());
    reply["levelAward"] = {{"levelPet", level.pet}, {"levelDiamonds", level.diamonds}};
    return reply;
}

} // namespace server
