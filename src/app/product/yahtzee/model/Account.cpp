#include "app/product/yahtzee/model/Account.h"

#include "app/MyApp.h"
#include "app/utils/models/UserData.h"

#include <algorithm>

namespace yahtzee {

std::vector<Account::Field> Account::fields()
{
    /// Notes that the backpack has something new. A reply that brings nothing new leaves this note: the player may not
    /// have looked at earlier things yet.
    const auto takeNewItem = [](Account& account, const json& isNew) {
        if (toInteger(isNew) == 1)
            account.setNewItem(true);
    };
    return {
        {"newItem", false, takeNewItem},
        ifGiven("new_item_sign", &Account::setNewItem),
        ifGiven("petList", &Account::pets, NEW_PETS),
        ifGiven("skinList", &Account::skins),
        ifGiven("items", &Account::items, NEW_CARDS),
        always("petId", &Account::petId),
        always("skinId", &Account::skinId),
        ifGiven("pveList", &Account::realms),
        ifGiven("pveInfo", &Account::setProgress),
        ifGiven("currectPve", &Account::season),
        ifGiven("achievement_award", &Account::takenPrizes),
        always("pve_score", &Account::seasonScore),
        ifGiven("sum_play_num", &Account::played),
        ifGiven("win_play_num", &Account::won, NEW_WINS),
        ifGiven("friend_num", &Account::friends),
        ifGiven("friend_ranking", &Account::placeAmongFriends),
    };
}

bool Account::hasPet(int pet) const
{
    return std::find(pets.begin(), pets.end(), pet) != pets.end();
}

Account::Item Account::Item::read(const json& row)
{
    return {int(toInteger(row, "itemId")), int(toInteger(row, "itemNum"))};
}

json Account::Item::write() const
{
    return {{"itemId", itemId}, {"itemNum", itemNum}};
}

int Account::countOf(int itemId) const
{
    for (const Item& item : items)
        if (item.itemId == itemId)
            return item.itemNum;
    return 0;
}

void Account::spend(int itemId, int count)
{
    auto item = std::find_if(items.begin(), items.end(), [&](const Item& each) { return each.itemId == itemId; });
    if (item != items.end() && item->itemNum > count)
        item->itemNum -= count;
    else if (item != items.end())
        items.erase(item);
    GameEvent::dispatchEvent(NEW_CARDS);
}

void Account::setNewItem(bool isNew)
{
    hasNewItem = isNew;
    GameEvent::dispatchEvent(NEW_ITEM);
}

std::vector<int> Account::openRealms() const
{
    std::vector<int> open = realms;
    open.erase(std::remove(open.begin(), open.end(), 0), open.end());
    if (app->userData->isGuide())
        open.push_back(0);
    std::sort(open.begin(), open.end());
    return open;
}

void Account::setProgress(const json& rows)
{
    progress.clear();
    for (const json& row : toList(rows))
        progress[int(toInteger(row, "pveId"))] = {int(toInteger(row, "currentId")), toInteger(row, "lockedTime")};
}

} // namespace yahtzee
