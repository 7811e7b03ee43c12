#include "app/product/yahtzee/views/package/YahtzeePackageInfoView.h"

#include "app/MyApp.h"
#include "app/product/yahtzee/model/Account.h"
#include "app/product/yahtzee/model/Requests.h"
#include "app/product/yahtzee/views/YahtzeeHallScene.h"
#include "app/product/yahtzee/views/guaguaka/YahtzeeGuaGuaKaLayer.h"
#include "app/product/yahtzee/views/guaguaka/YahtzeeGuaGuaKaPlayLayer.h"
#include "app/product/yahtzee/views/shop/YahtzeeShopBigLayer.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/models/UserData.h"
#include "app/utils/views/common/AlertView.h"
#include "app/utils/views/lobby/Offer.h"
#include "engine/base/Errors.h"
#include "engine/nodes/Sprite.h"

namespace yahtzee {

namespace {

constexpr float kButtonWidth = 280;

/// Where a player can get a pet, as the pet's row says.
enum Address { ScratchCard = 1, FirstPurchase, Campaign, CampaignRoad, Stall, LeaguePrize, LevelPrize };

void toast(const char* key)
{
    AlertView::toast(YahtzeeConfigHelp::getTip(key));
}

} // namespace

void YahtzeePackageInfoView::onEnter()
{
    open("layout/yahtzee/Node_Yahtzee_Packet_Info.csb");
    const PetConfig* pet = YahtzeeConfigHelp::getPetConfig(item_);
    const SkillConfig* skill = pet ? YahtzeeConfigHelp::getSkillConfig(pet->skillId) : nullptr;
    const ItemConfig* row = YahtzeeConfigHelp::getItemConfig(item_);
    describe(skill ? "inner_bg_2" : "inner_bg", "YA_SHOP_DATA", row ? YahtzeeConfigHelp::getTip(row->desc) : "");
    if (skill)
        showSkill(*skill);
    showText(part("btn_shop"), "ttf", YahtzeeConfigHelp::getTip("YA_PVE_COLLECT"), kButtonWidth);
    click("btn_shop", [this] { lookForIt(); });
    showButton();
    GameEvent::addEventListener(Account::NEW_PETS, *this, [this](const Event&) {
        if (!isOwned_ && app->userData->of<Account>().hasPet(item_.number())) {
            isOwned_ = true;
            showButton();
        }
    });
}

void YahtzeePackageInfoView::showButton()
{
    part("btn_gold").setVisible(isOwned_);
    part("btn_shop").setVisible(!isOwned_);
    if (isOwned_)
        offerUse();
}

void YahtzeePackageInfoView::showSkill(const SkillConfig& skill) const
{
    describe("inner_bg_3", "YA_PVE_SKILL", YahtzeeConfigHelp::getTip(skill.desc));
    const char* ending = UserData::isArLanguage() ? "_ar.png" : ".png";
    part<Sprite>("skill").setPicture("#yahtzee_packace_pet_skill_" + std::to_string(skill.id) + ending);
}

void YahtzeePackageInfoView::offerUse()
{
    const bool isCard = YahtzeeConfigHelp::getCategory(item_) == ItemCategory::Card;
    showText(part("btn_gold"), "ttf", YahtzeeConfigHelp::getTip(isCard ? "YA_PACK_SCRATCH" : "YA_PACK_DISPLAY"),
             kButtonWidth);
    click("btn_gold", [this] { use(); });
    showCurrent();
    if (isCard)
        GameEvent::addEventListener(Account::NEW_CARDS, *this, [this](const Event&) {
            if (app->userData->of<Account>().countOf(item_.number()) <= 0)
                remove();
        });
}

void YahtzeePackageInfoView::showCurrent() const
{
    const int item = item_.number();
    const bool isCurrent = item == app->userData->of<Account>().petId || item == app->userData->of<Account>().skinId;
    allowClick(part("btn_gold"), !isCurrent);
    part("btn_gold").find("icon")->setVisible(isCurrent);
}

void YahtzeePackageInfoView::use()
{
    const auto then = whileAlive(this, [this] { showUsed(); });
    switch (YahtzeeConfigHelp::getCategory(item_)) {
    case ItemCategory::Pet: return Requests::choosePet(item_.number(), then);
    case ItemCategory::Skin: return Requests::chooseSkin(item_.number(), then);
    default: YahtzeeGuaGuaKaPlayLayer::play(*parent(), item_.number());
    }
}

void YahtzeePackageInfoView::showUsed() const
{
    showCurrent();
    notify(onUsed);
    GameEvent::dispatchEvent(Account::NEW_PETS);
    toast("YA_PVE_UPTOSCENE");
}

void YahtzeePackageInfoView::lookForIt()
{
    switch (YahtzeeConfigHelp::getPetConfig(item_)->address) {
    case ScratchCard: add(std::make_unique<YahtzeeGuaGuaKaLayer>(), kZ)->slideIn(); return;
    case FirstPurchase: Offer::openFirstPurchase(*this); return;
    case Campaign:
    case CampaignRoad:
        if (auto* hall = dynamic_cast<YahtzeeHallScene*>(AppBase::getRunningScene()))
            hall->openMode(CampaignHall);
        return parent()->remove(); // closes the backpack, which would cover the campaign
    case Stall: add(std::make_unique<YahtzeeShopBigLayer>(), kZ)->slideIn(); return;
    case LeaguePrize: return toast("LIANMENG_JIFEN_GONGNENG");
    case LevelPrize: return toast("YA_PVE_LEVEL_UP_CAN_REWARD");
    default: return;
    }
}

} // namespace yahtzee
