#include "app/product/yahtzee/views/common/YahtzeeAwardAlert.h"

#include "app/Platform.h"
#include "app/product/yahtzee/views/common/YahtzeeAnimation.h"
#include "app/product/yahtzee/views/common/YahtzeeSound.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/LanguageHandles.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/Screenshots.h"
#include "engine/io/Json.h"
#include "engine/nodes/Sprite.h"
#include "engine/render/Pictures.h"
#include "engine/ui/Button.h"

namespace {

constexpr const char* kLight = "yahtzee_sd/common_bg/yahtzee_award_guang.png";

bool isItem(ItemCategory category)
{
    return category != ItemCategory::Exp && category != ItemCategory::Gold && category != ItemCategory::Diamonds;
}

std::string iconOf(const ItemId& award)
{
    switch (YahtzeeConfigHelp::getCategory(award)) {
    case ItemCategory::Gold: return "yahtzee_award_gold.png";
    case ItemCategory::Diamonds: return "yahtzee_award_zs.png";
    default: return YahtzeeConfigHelp::getItemIcon(award);
    }
}

Button* addButton(const Node& layout, const std::string& name, const std::string& textKey,
                  std::function<void()> onClick)
{
    auto* button = layout.find<Button>(name);
    button->setPressZoom(-0.1f);
    GlobalLanguageHandle(button, textKey, false, true);
    button->onClick = [onClick = std::move(onClick)] {
        YahtzeeSound::buttonClick();
        onClick();
    };
    return button;
}

} // namespace

YahtzeeAwardAlert::YahtzeeAwardAlert(const ItemId& awardId, std::optional<int> awardNum, bool isCloseParent,
                                     bool hadEffect, Callback callback)
    : ColorLayer(Color::black(), 230),
      awardId_(awardId),
      awardNum_(awardNum),
      isCloseParent_(isCloseParent),
      hadEffect_(hadEffect),
      callback_(std::move(callback))
{
    TouchListener blocker;
    blocker.began = [](const Touch&) { return true; };
    listenTouch(std::move(blocker));
}

void YahtzeeAwardAlert::onEnter()
{
    Node* layout = add(Layout::loadLayer("layout/yahtzee/Layer_Yahtzee_Award.csb"), 1);
    showAward(*layout);
    addButtons(*layout);
    if (hadEffect_)
        addEffects(*layout);
    delayCallBack(this, 0.3f, [this] {
        if (fileName_.empty() && share_->enabled()) // else the player was faster
            takePicture();
    });
}

void YahtzeeAwardAlert::onExit()
{
    YahtzeeAnimation::removeStroxAnimation("anim_shengli");
    YahtzeeAnimation::removeStroxAnimation("anim_acquisition");
    Pictures::releaseFile(kLight);
    removeSceneScreenShotHad();
}

// ---- What it shows

/// "Ticket x3", "x500"; pets and dice are always one.
std::string YahtzeeAwardAlert::text() const
{
    const ItemConfig* item = YahtzeeConfigHelp::getItemConfig(awardId_);
    const std::string name = item ? YahtzeeConfigHelp::getTip(item->name) : "";
    const int type = YahtzeeConfigHelp::itemType(awardId_);
    if (!awardNum_ || type == YahtzeeConfigHelp::ITEM_PET || type == YahtzeeConfigHelp::ITEM_SKIN)
        return name;
    return name + (name.empty() ? "x" : " x") + std::to_string(*awardNum_);
}

void YahtzeeAwardAlert::showAward(Node& layout)
{
    const ItemCategory category = YahtzeeConfigHelp::getCategory(awardId_);
    layout.find("hua")->setVisible(!isItem(category));
    layout.find("hua_pink")->setVisible(isItem(category));
    if (isItem(category))
        YahtzeeSound::rewardPrecious();
    else
        YahtzeeSound::rewardGold();

    Node* place = layout.find("icon");
    place->setVisible(false);
    auto* icon = layout.add<Sprite>("#" + iconOf(awardId_));
    icon->setScale(place->scale());
    icon->setPosition(place->position() + Vec2{0, category == ItemCategory::Pet ? 30.0f : 0.0f});
    layout.find("bg")->setZ(2);
    GlobalLanguageHandle(layout.find("ttf"), text(), true, true);
}

void YahtzeeAwardAlert::addButtons(const Node& layout)
{
    addButton(layout, "btn_confirm", "CONFIRM", [this] { closeAwardLayer(); });
    share_ = addButton(layout, "btn_share", "YA_SHARE", [this] { onShareHandle(); });
}

void YahtzeeAwardAlert::addEffects(const Node& layout)
{
    for (const char* light : {"hua", "hua_pink"})
        layout.find(light)->run(forever(rotateBy(10, 360)));
    add(YahtzeeAnimation::winPiaoHua())->setPosition(size().width / 2, size().height / 2);
    add(YahtzeeAnimation::rankingAcquisitionAnimation(), 2)->setPosition(size().width / 2, size().height * 0.8f);
}

void YahtzeeAwardAlert::closeAwardLayer()
{
    if (isCloseParent_)
        return parent()->remove();
    Ref<Node> self = this;
    if (callback_)
        callback_();
    KW::remove(self);
}

// ---- Sharing

void YahtzeeAwardAlert::takePicture(std::function<void()> then)
{
    share_->setEnabled(false);
    sceneScreenshot(whileAlive(this, [this, then = std::move(then)](const std::string& path) {
        fileName_ = path;
        share_->setEnabled(true);
        if (then)
            then();
    }));
}

void YahtzeeAwardAlert::onShareHandle()
{
    if (fileName_.empty())
        takePicture([this] { onShareInviteHandlle(); });
    else
        onShareInviteHandlle();
}

void YahtzeeAwardAlert::onShareInviteHandlle()
{
    Platform::Share share;
    share.type = 3;
    share.img = Json::encode(json::array({fileName_}));
    share.title = HostText("105");
    Platform::shareToMoments(share);
}
