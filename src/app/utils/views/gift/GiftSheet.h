#pragma once

#include "app/utils/views/common/PopUpBase.h"
#include "app/utils/views/gift/GiftStyle.h"

#include <string>
#include <vector>

class Label;
class NineSlice;
class ScrollView;

/// The sheet in which players of draw-and-guess and the spy game choose a gift for somebody in the room. The sheet
/// checks whether the player can pay; the view that opens it pays, and tells the others.
class GiftSheet : public PopUpBaseMask {
public:
    using Callback = std::function<void(int giftId, int count)>;

    GiftSheet(long long receiver, Callback onChosen) : receiver_(receiver), onChosen_(std::move(onChosen)) {}

    bool isPastime() const override { return true; }

protected:
    void onEnter() override;

private:
    void showReceiver() const;
    void addGifts();
    void placeGifts(ScrollView& strip) const;
    void addPresets();
    void connectButtons();
    void showBalances() const;

    void chooseGift(const GiftItem& gift);
    void chooseCount(int count);
    void send();

    void say(const std::string& name, const std::string& text, float width = 0) const;

    const long long receiver_;
    const Callback onChosen_;
    const GiftStyle& style_ = GiftStyle::current();
    Node* sheet_ = nullptr;
    std::vector<std::pair<const GiftItem*, NineSlice*>> frames_;
    std::vector<std::pair<int, Label*>> presets_;
    const GiftItem* gift_ = nullptr;
    int count_ = 1;
};
