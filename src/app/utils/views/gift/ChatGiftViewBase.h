#pragma once

#include "app/utils/views/common/PopUpBase.h"
#include "app/utils/views/gift/GiftStyle.h"

#include <string>
#include <vector>

class GiftCell;
class ScrollView;

/// The panel in which the player chooses a gift for another player at the table, and how many. The panel checks whether
/// the player can pay; the view that opens it pays, and tells the others:
///
///     add<ChatGiftViewBase>(playerId, [this](int giftId, int count) { giftPanel->remove(); pay(giftId, count); });
class ChatGiftViewBase : public PopUpBaseMask {
public:
    using Callback = std::function<void(int giftId, int count)>;

    ChatGiftViewBase(long long playerId, Callback callback, const GiftStyle& style = GiftStyle::current());

    bool isPastime() const override { return true; }

protected:
    void onEnter() override;

private:
    void mirror();
    void refreshText();
    void initHead();
    void initView();
    void initNumbers();
    void fillCellsInSight();
    void onFaceClickHandle(GiftCell& cell);
    void choose(int count, int preset);
    void onChooseNumsClickHandle();
    void onSendClickHandle();
    void showSum();
    void updateGoldHandle();
    void updateDiamondsHandle();
    void onGoldHandle();
    void onGoldNotEnoughHandle();
    void onDiamondsNotEnoughHandle();
    void show(const char* label, const std::string& text);

    const GiftStyle& style_;
    long long playerId_;
    Callback callback_;
    Node* panel_ = nullptr;
    ScrollView* strip_ = nullptr;
    std::vector<GiftCell*> gift_list_;
    GiftCell* present_ = nullptr;
    int nums_ = 1;
};
