#pragma once

#include "app/utils/views/gift/GiftStyle.h"
#include "engine/scene/Node.h"

class NineSlice;

/// A gift in the picker, with its name and price. It is empty until it comes into sight.
class GiftCell : public Node {
public:
    GiftCell(const GiftItem& gift, const GiftStyle& style);

    void fill();
    void setChosen(bool chosen);

    const GiftItem& gift;

private:
    void addPrice(bool diamonds);

    const GiftStyle& style_;
    NineSlice* frame_ = nullptr;
};
