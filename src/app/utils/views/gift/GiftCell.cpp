#include "app/utils/views/gift/GiftCell.h"

#include "app/utils/common/Ink.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/NineSlice.h"
#include "engine/nodes/Sprite.h"

namespace {

constexpr Color kAmount{184, 107, 0};
constexpr Size kPriceTag{108, 34};

} // namespace

GiftCell::GiftCell(const GiftItem& item, const GiftStyle& style) : gift(item), style_(style)
{
    setAnchor({0.5f, 0.5f});
    setSize(style.cell);
    frame_ = add<NineSlice>();
    frame_->setPosition(style.cell.width / 2, style.cell.height / 2);
}

void GiftCell::fill()
{
    if (childCount() > 1)
        return;
    const float middle = size().width / 2;
    add<Sprite>(style_.picture(gift))->setPosition(middle, size().height / 2 + 30);
    auto* name = add<Label>(style_.text(gift.desc), 22);
    name->setColor(kInk);
    name->setPosition(middle, 62);
    name->fit(size().width - 12);
    if (gift.gold == 0)
        addPrice(true);
    else if (gift.price == 0)
        addPrice(false);
}

void GiftCell::addPrice(bool diamonds)
{
    auto* icon = add<Sprite>(diamonds ? "#com_gift_diamonds.png" : "#com_gift_little_gold.png");
    icon->setPosition(size().width / 2 - 30, 30);
    icon->setScale(0.85f);
    auto* price = add<Label>(std::to_string(diamonds ? gift.price : gift.gold), 22);
    price->setColor(kAmount);
    price->setAnchor({0, 0.5f});
    price->setPosition(size().width / 2 - 12, 30);
}

void GiftCell::setChosen(bool chosen)
{
    frame_->setPicture(chosen ? "#com_gift_chosen.png" : "#com_gift_inner_choose_bg.png");
    frame_->setSize(size());
}
