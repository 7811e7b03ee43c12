#include "app/product/yahtzee/views/common/YahtzeeAwardAlert.h"

#include "app/Platform.h"
#include "app/product/yahtzee/views/common/ItemPicture.h"
#include "app/product/yahtzee/views/common/PetAnimation.h"
#include "app/product/yahtzee/views/common/YahtzeeAnimation.h"
#include "app/product/yahtzee/views/common/YahtzeeSound.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/Screenshots.h"
#include "engine/io/Json.h"
#include "engine/nodes/Sheets.h"
#include "engine/nodes/Sprite.h"

namespace {

std::string textOf(const ItemId& award, std::optional<int> count)
{
    const std::string name = yahtzee::nameOf(award);
    const int type = YahtzeeConfigHelp::itemType(award);
    if (!count || type == YahtzeeConfigHelp::ITEM_PET || type == YahtzeeConfigHelp::ITEM_SKIN)
        return name;
    return name + (name.empty() ? "x" : " x") + std::to_string(*count);
}

void showPet(Node& place, const ItemId& pet, bool isAlive)
{
    constexpr float kScale = 1.46f, kFeet = -180, kCheer = 3.5f;
    auto* figure = place.add<PetAnimation>(pet);
    figure->setScale(kScale);
    figure->setPosition(0, kFeet);
    if (isAlive)
        figure->run(forever(sequence(call([figure] { figure->winAnimation(); }), wait(kCheer))));
}

std::function<void(Node&)> showing(const ItemId& award, bool isAlive)
{
    switch (YahtzeeConfigHelp::getCategory(award)) {
    case ItemCategory::Gold: return Prize::picture("gold");
    case ItemCategory::Diamonds: return Prize::picture("gems");
    case ItemCategory::Pet: return [=](Node& place) { showPet(place, award, isAlive); };
    default:
        return [=](Node& place) {
            Sheets::use(place, "yahtzee_sd/yahtzee_prize");
            place.add<Sprite>("#yahtzee_prize_" + award.text() + ".png");
        };
    }
}

bool isItem(const ItemId& award)
{
    const ItemCategory category = YahtzeeConfigHelp::getCategory(award);
    return category != ItemCategory::Exp && category != ItemCategory::Gold && category != ItemCategory::Diamonds;
}

} // namespace

YahtzeeAwardAlert::YahtzeeAwardAlert(const ItemId& awardId, std::optional<int> awardNum, bool isCloseParent,
                                     bool hadEffect, Callback callback)
    : PrizeBox({showing(awardId, hadEffect), textOf(awardId, awardNum), YahtzeeConfigHelp::getTip("CONFIRM"),
                YahtzeeConfigHelp::getTip("YA_SHARE"), YahtzeeConfigHelp::getCategory(awardId) == ItemCategory::Gold},
               hadEffect),
      awardId_(awardId),
      isCloseParent_(isCloseParent),
      hadEffect_(hadEffect),
      callback_(std::move(callback))
{
}

void YahtzeeAwardAlert::onEnter()
{
    PrizeBox::onEnter();
    if (hadEffect_) {
        part("stage").add(YahtzeeAnimation::winPiaoHua())->setPosition(size().width / 2, size().height / 2);
        part("banner").add(YahtzeeAnimation::rankingAcquisitionAnimation());
    }
    delayCallBack(this, hadEffect_ ? kLidFlies : 0,
                  isItem(awardId_) ? YahtzeeSound::rewardPrecious : YahtzeeSound::rewardGold);
    delayCallBack(this, hadEffect_ ? kOpened : 0.3f, [this] {
        if (fileName_.empty() && part("btn_share").isClickable) // sharing early may have taken the picture already
            takePicture();
    });
}

void YahtzeeAwardAlert::onExit()
{
    removeSceneScreenShotHad();
    PrizeBox::onExit();
}

void YahtzeeAwardAlert::onConfirm()
{
    if (isCloseParent_)
        return parent()->remove();
    Ref<Node> self = this;
    if (callback_)
        callback_();
    KW::remove(self);
}

void YahtzeeAwardAlert::takePicture(std::function<void()> then)
{
    Node& button = part("btn_share");
    button.isClickable = false;
    sceneScreenshot(whileAlive(this, [this, &button, then = std::move(then)](const std::string& path) {
        fileName_ = path;
        button.isClickable = true;
        if (then)
            then();
    }));
}

void YahtzeeAwardAlert::onShare()
{
    if (fileName_.empty())
        takePicture([this] { sharePicture(); });
    else
        sharePicture();
}

void YahtzeeAwardAlert::sharePicture() const
{
    if (fileName_.empty())
        return sayNotSaved();
    Platform::Share share;
    share.type = 3;
    share.img = Json::encode(json::array({fileName_}));
    share.title = HostText("105");
    Platform::shareToMoments(share);
}
