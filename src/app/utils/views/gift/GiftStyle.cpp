#include "app/utils/views/gift/GiftStyle.h"

#include "app/Game.h"
#include "app/MyApp.h"
#include "app/utils/models/BaseUser.h"
#include "app/utils/models/UserData.h"

#include <algorithm>

const GiftStyle& GiftStyle::current()
{
    return *Game::ownOrLudos([](const Game& game) { return game.gifts.gifts ? &game.gifts : nullptr; });
}

long long GiftStyle::spendableGold()
{
    const BaseUser* room = app->gameUser.get();
    return std::max(0LL, app->userData->getGold() - (room ? room->keptGold() : 0));
}

const std::string& GiftStyle::text(const std::string& key)
{
    return Game::current().text(key);
}

const GiftItem* GiftStyle::find(int id) const
{
    for (const GiftItem& gift : gifts())
        if (gift.id == id)
            return &gift;
    return nullptr;
}
