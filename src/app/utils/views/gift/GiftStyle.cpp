#include "app/utils/views/gift/GiftStyle.h"

#include "app/Game.h"
#include "app/utils/config/ClientTexts.h"

const GiftStyle& GiftStyle::current()
{
    return Game::current().gifts;
}

const std::string& GiftStyle::text(const std::string& key)
{
    return Game::current().text(key);
}

const std::string& GiftStyle::noticeText() const
{
    return picker.empty() ? text(give) : clientTexts.get("GIVES");
}

const GiftItem* GiftStyle::find(int id) const
{
    for (const GiftItem& gift : gifts())
        if (gift.id == id)
            return &gift;
    return nullptr;
}
