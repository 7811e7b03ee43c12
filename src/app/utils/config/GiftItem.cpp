#include "app/utils/config/GiftItem.h"

FlowerGift::operator GiftItem() const
{
    GiftItem gift;
    gift.id = gift.sort = id;
    gift.desc = name;
    gift.pic = icon;
    gift.amt_icon = amt_icon;
    gift.gold = gold;
    gift.price = diamonds;
    gift.value = flower_num;
    return gift;
}
