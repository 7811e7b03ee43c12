#include "app/utils/views/gift/ChatGiftViewBase.h"

#include "app/MyApp.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Formats.h"
#include "app/utils/common/LanguageHandles.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/models/BaseUser.h"
#include "app/utils/models/UserData.h"
#include "app/utils/views/common/PlayerSlot.h"
#include "app/utils/views/gift/GiftCell.h"
#include "app/utils/views/gift/InputGiftNumsViewBase.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/Sheets.h"
#include "engine/nodes/Sprite.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"

#include <stdexcept>

namespace {

// The tags by which Baloot's tutorial finds the send button, and the panel, which its hint leaves in sight.
constexpr int kSendTag = 3014, kPanelTag = 3020;
constexpr int kNoPreset = -1;
constexpr float kChatTitleWidth = 300;
constexpr float kChatNameWidth = 340;

} // namespace

ChatGiftViewBase::ChatGiftViewBase(long long playerId, Callback callback, const GiftStyle& style)
    : style_(style), playerId_(playerId), callback_(std::move(callback))
{
}

void ChatGiftViewBase::onEnter()
{
    Sheets::use(*this, "common/com_chat common/gift");
    panel_ = add(Layout::loadPopup(style_.picker))->find("bg");
    if (!panel_) {
        remove();
        throw std::logic_error("this game has no gift picker");
    }
    node_bg = panel_;
    panel_->setTag(kPanelTag);
    if (LANGUAGE == "ar")
        mirror();
    refreshText();
    initHead();
    initNumbers();
    initView();
    updateGoldHandle();
    updateDiamondsHandle();
    GameEvent::addEventListener(GameEvent::EVENT_UPDATE_GOLD, *this, [this](const Event&) { updateGoldHandle(); });
    GameEvent::addEventListener(GameEvent::EVENT_UPDATE_DIAMONDS, *this,
                                [this](const Event&) { updateDiamondsHandle(); });
}

void ChatGiftViewBase::mirror()
{
    GlobalViewFlipping(panel_, {"send_bg", "shop_bg"}, {"scrollview"});
    GlobalViewFlipping(panel_->find("sum"));
}

void ChatGiftViewBase::refreshText()
{
    showText(*panel_, "give_ttf", style_.text(style_.give), kChatTitleWidth);
    showText(*panel_, "btn_send", style_.text(style_.give));
    showText(*panel_, "gift_nums", style_.text("QUANTITY"));
    panel_->find("btn_send")->setTag(kSendTag);
}

void ChatGiftViewBase::initHead()
{
    const BasePlayer* receiver = app->gameUser ? app->gameUser->getPlayerInfo(playerId_) : nullptr;
    showPlayerInSlot(*panel_->find("icon_bg"), playerId_, receiver ? receiver->getIcon() : "");
    show("name_ttf", receiver ? receiver->nickname : "");
    panel_->find<Label>("name_ttf")->fit(kChatNameWidth);
}

void ChatGiftViewBase::initNumbers()
{
    for (int i = 0; i < int(std::size(kGiftPresets)); ++i) {
        auto* preset = panel_->find<Button>("gift_nums_0" + std::to_string(i + 1));
        preset->title().setText(std::to_string(kGiftPresets[i]));
        addClickEventListener(preset, [this, i] { choose(kGiftPresets[i], i); });
    }
    addClickEventListener(panel_->find("send_bg"), [this] { onChooseNumsClickHandle(); });
    addClickEventListener(panel_->find("btn_send"), [this] { onSendClickHandle(); });
    addClickEventListener(panel_->find("shop_bg"), [this] { onGoldHandle(); });
    panel_->find("send_bg")->find("sum")->setVisible(false);
}

void ChatGiftViewBase::initView()
{
    strip_ = panel_->find<ScrollView>("scrollview");
    const std::vector<GiftItem>& gifts = style_.gifts();
    strip_->setInnerSize({float(gifts.size()) * style_.pitch, 0});
    for (const GiftItem& gift : gifts) {
        GiftCell* cell = strip_->add<GiftCell>(gift, style_);
        const float fromStart = (float(gift_list_.size()) + 0.5f) * style_.pitch;
        cell->setPosition(LANGUAGE == "ar" ? strip_->innerSize().width - fromStart : fromStart,
                          strip_->size().height / 2);
        cell->setChosen(false);
        addClickEventListener(cell, [this, cell] { onFaceClickHandle(*cell); });
        gift_list_.push_back(cell);
    }
    if (LANGUAGE == "ar")
        strip_->scrollToRight();
    strip_->onScroll = [this] { fillCellsInSight(); };
    fillCellsInSight();
    if (!gift_list_.empty())
        onFaceClickHandle(*gift_list_[0]);
}

void ChatGiftViewBase::fillCellsInSight()
{
    const float left = -strip_->offset().x - style_.pitch, right = left + strip_->size().width + 2 * style_.pitch;
    for (GiftCell* cell : gift_list_)
        if (cell->position().x > left && cell->position().x < right)
            cell->fill();
}

void ChatGiftViewBase::onFaceClickHandle(GiftCell& cell)
{
    if (present_ == &cell)
        return;
    if (present_)
        present_->setChosen(false);
    present_ = &cell;
    present_->setChosen(true);
    choose(1, kNoPreset);
}

void ChatGiftViewBase::choose(int count, int preset)
{
    if (!present_)
        return;
    nums_ = count;
    for (int i = 0; i < int(std::size(kGiftPresets)); ++i)
        panel_->find<Button>("gift_nums_0" + std::to_string(i + 1))
            ->setPicture(i == preset ? "#kit_small_yellow.png" : "#kit_tab_off.png");
    showSum();
}

void ChatGiftViewBase::showSum()
{
    const GiftItem& gift = present_->gift;
    Node* box = panel_->find("send_bg");
    box->find("sum")->setVisible(true);
    box->find<Label>("gift_nums")->setText(std::to_string(nums_));
    box->find<Sprite>("icon")->setPicture(gift.gold == 0 ? "#com_gift_diamonds.png" : "#com_gift_little_gold.png");
    const long long price = gift.gold == 0 ? gift.price : gift.gold;
    box->find<Label>("gold_nums")->setText(NumberFormatInternational(double(nums_ * price)));
    show("flowers_nums", "+" + NumberFormatInternational(double(nums_ * (long long)gift.value)));
}

void ChatGiftViewBase::onChooseNumsClickHandle()
{
    if (present_)
        add<InputGiftNumsViewBase>([this](int count) { choose(count, kNoPreset); });
}

void ChatGiftViewBase::onSendClickHandle()
{
    if (!present_)
        return;
    const GiftItem& gift = present_->gift;
    if (gift.price == 0 && GiftStyle::spendableGold() < (long long)nums_ * gift.gold)
        return onGoldNotEnoughHandle();
    if (gift.price != 0 && gift.gold != 0)
        return; // nobody can pay with gold and diamonds at once
    if (gift.price != 0 && app->userData->getDiamonds() < (long long)nums_ * gift.price)
        return onDiamondsNotEnoughHandle();
    if (const Callback callback = callback_) // a copy, since the call may remove the panel
        callback(gift.id, nums_);
}

void ChatGiftViewBase::updateGoldHandle()
{
    show("gold_ttf", NumberFormatInternational(double(GiftStyle::spendableGold())));
}

void ChatGiftViewBase::updateDiamondsHandle()
{
    show("diamonds_ttf", NumberFormatInternational(double(app->userData->getDiamonds())));
}

void ChatGiftViewBase::onGoldHandle()
{
    if (ViewBase* scene = AppBase::getRunningScene())
        scene->onChargeClickHandle();
}

void ChatGiftViewBase::onGoldNotEnoughHandle()
{
    if (ViewBase* scene = AppBase::getRunningScene())
        scene->onNotEnoughCoinsHandle();
}

void ChatGiftViewBase::onDiamondsNotEnoughHandle()
{
    if (ViewBase* scene = AppBase::getRunningScene())
        scene->onNotEnoughDiamondsHandle(true);
}

void ChatGiftViewBase::show(const char* label, const std::string& text)
{
    panel_->find<Label>(label)->setText(text);
}
