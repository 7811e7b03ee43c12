#include "app/utils/views/gift/GiftSheet.h"

#include "app/MyApp.h"
#include "app/utils/common/Avatars.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Formats.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/models/BaseUser.h"
#include "app/utils/models/UserData.h"
#include "app/utils/views/gift/InputGiftNumsViewBase.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/NineSlice.h"
#include "engine/nodes/Sheets.h"
#include "engine/nodes/Sprite.h"
#include "engine/scene/Stage.h"
#include "engine/ui/ScrollView.h"

namespace {

constexpr float kDesignWidth = 720;
constexpr float kSlide = 0.15f;
constexpr Size kPreset{70, 70};
constexpr float kPresetText = 28;
constexpr Color kQuiet{149, 144, 120}, kChosen{184, 100, 0};
constexpr float kPitch = 120;
constexpr Size kFrame{116, 176};
constexpr float kItemHeight = 0.2f; // how high a gift's layout lies in its frame, as a share of the frame's height

} // namespace

void GiftSheet::onEnter()
{
    Sheets::use(*this, "common/com_chat common/gift");
    Node* layout = add(Layout::loadNode(style_.picker));
    layout->fitToScreen([layout] {
        const float screen = Stage::get().size().width, scale = std::min(screen / kDesignWidth, 1.0f);
        layout->setSize({screen / scale, layout->size().height});
        layout->setScale(scale);
    });
    node_bg = sheet_ = layout->find("gift_bg");
    showReceiver();
    addPresets();
    addGifts();
    connectButtons();
    showBalances();
    for (const char* event : {GameEvent::EVENT_UPDATE_GOLD, GameEvent::EVENT_UPDATE_DIAMONDS})
        GameEvent::addEventListener(event, *this, [this](const Event&) { showBalances(); });
    const float height = sheet_->size().height;
    layout->setPosition(layout->position() - Vec2{0, height});
    layout->run(moveBy(kSlide, {0, height}));
}

void GiftSheet::say(const std::string& name, const std::string& text, float width) const
{
    showText(*sheet_, name, text, width);
}

void GiftSheet::showReceiver() const
{
    constexpr float kTipWidth = 86, kNameWidth = 130, kQuantityWidth = 170, kSendWidth = 190, kFace = 72;
    say("text_tip1", style_.text(style_.give), kTipWidth);
    say("gift_nums", style_.text("QUANTITY"), kQuantityWidth);
    say("btn_send", style_.text(style_.send.empty() ? style_.give : style_.send), kSendWidth);
    const BasePlayer* receiver = app->gameUser ? app->gameUser->getRoomPlayerInfo(receiver_) : nullptr;
    if (!receiver)
        return;
    showFitting(*sheet_->find<Label>("text_name"), receiver->nickname, kNameWidth);
    GlobalLoadHeadHandle(sheet_->find("head_icon"), receiver_, receiver->getIcon(), kFace);
}

void GiftSheet::addGifts()
{
    auto& strip = *sheet_->find<ScrollView>("scrollView");
    const std::vector<GiftItem>& gifts = style_.gifts();
    for (const GiftItem& gift : gifts) {
        auto* frame = strip.add<NineSlice>("#com_gift_chosen.png");
        frame->setSize(kFrame);
        Node* item = frame->add(Layout::loadNode(style_.sheetItem));
        item->setAnchor({0.5f, 0.5f});
        item->setPosition(kFrame.width / 2, kFrame.height * kItemHeight);
        item->find<Sprite>("img_gift")->setPicture(style_.picture(gift));
        showText(*item, "text_name", style_.text(gift.desc), kFrame.width - 8);
        if (gift.gold == 0)
            item->find<Sprite>("img_gold")->setPicture("#com_gift_diamonds.png");
        item->find<Label>("text_gold_num")->setText(std::to_string(gift.gold == 0 ? gift.price : gift.gold));
        addClickEventListener(frame, [this, &gift] { chooseGift(gift); });
        frames_.emplace_back(&gift, frame);
    }
    strip.fitToScreen([this, &strip] { placeGifts(strip); });
    if (UserData::isArLanguage())
        strip.scrollToRight();
    if (!gifts.empty())
        chooseGift(gifts.front());
}

void GiftSheet::placeGifts(ScrollView& strip) const
{
    const float count = float(frames_.size()), pitch = std::max(kPitch, strip.size().width / count);
    strip.setInnerSize({pitch * count, 0});
    float x = pitch / 2;
    for (const auto& [gift, frame] : frames_) {
        frame->setPosition(UserData::isArLanguage() ? strip.innerSize().width - x : x, strip.size().height / 2);
        x += pitch;
    }
}

void GiftSheet::chooseGift(const GiftItem& gift)
{
    gift_ = &gift;
    for (const auto& [item, frame] : frames_) {
        frame->setPicture(item == gift_ ? "#com_gift_chosen.png" : "#com_gift_inner_choose_bg.png");
        frame->setSize(kFrame);
    }
    const bool isPreset = std::count(std::begin(kGiftPresets), std::end(kGiftPresets), count_);
    chooseCount(style_.keepsPreset && isPreset ? count_ : 1);
}

void GiftSheet::addPresets()
{
    for (int preset : kGiftPresets) {
        Node* place = sheet_->find("num" + std::to_string(presets_.size() + 1));
        auto* area = place->add<Node>();
        area->setAnchor({0.5f, 0.5f});
        area->setSize(kPreset);
        auto* label = area->add<Label>(std::to_string(preset), kPresetText, "fonts/bold.ttf");
        label->setPosition(kPreset.width / 2, kPreset.height / 2);
        addClickEventListener(area, [this, preset] { chooseCount(preset); });
        presets_.emplace_back(preset, label);
    }
}

void GiftSheet::chooseCount(int count)
{
    count_ = count;
    for (const auto& [preset, label] : presets_)
        label->setColor(preset == count ? kChosen : kQuiet);
    const bool isSoldForGold = gift_->gold != 0;
    Node& sum = *sheet_->find("img_num_bg");
    sum.find<Label>("text_num")->setText(std::to_string(count));
    sum.find<Label>("text_cost")
        ->setText(NumberFormatInternational(double(count) * (isSoldForGold ? gift_->gold : gift_->price)));
    sum.find<Sprite>("img_gold")->setPicture(isSoldForGold ? "#com_gift_little_gold.png" : "#com_gift_diamonds.png");
    say("flower_nums", "+" + NumberFormatInternational(double(count) * gift_->value));
}

void GiftSheet::connectButtons()
{
    addClickEventListener(sheet_->find("btn_send"), [this] { send(); });
    addClickEventListener(sheet_->find("img_num_bg"),
                          [this] { add<InputGiftNumsViewBase>([this](int count) { chooseCount(count); }, count_); });
    addClickEventListener(sheet_->find("img_rechange"), [] {
        if (ViewBase* scene = AppBase::getRunningScene())
            scene->onChargeClickHandle();
    });
}

void GiftSheet::showBalances() const
{
    constexpr float kBesideSign = 66;
    say("text_gold", NumberFormatInternational(double(GiftStyle::spendableGold())), kBesideSign);
    say("text_diamond", NumberFormatInternational(double(app->userData->getDiamonds())), kBesideSign);
}

void GiftSheet::send()
{
    ViewBase* scene = AppBase::getRunningScene();
    if (!gift_ || !scene)
        return;
    if ((long long)gift_->gold * count_ > (gift_->gold ? GiftStyle::spendableGold() : 0))
        return scene->onNotEnoughCoinsHandle();
    if ((long long)gift_->price * count_ > app->userData->getDiamonds())
        return scene->onNotEnoughDiamondsHandle(true);
    const Callback onChosen = onChosen_; // a copy, since the call may remove the sheet
    onChosen(gift_->id, count_);
}
