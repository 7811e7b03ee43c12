#include "app/product/yahtzee/views/giftBag/Offers.h"

#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"
#include "app/product/yahtzee/model/PetSkill.h"
#include "app/product/yahtzee/views/common/ColouredText.h"
#include "app/product/yahtzee/views/common/ItemPicture.h"
#include "app/product/yahtzee/views/common/YahtzeeAwardAlert.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/ShowText.h"
#include "engine/io/Json.h"
#include "engine/nodes/Sprite.h"
#include "packages/mvc/AppBase.h"

#include <utility>
#include <vector>

namespace yahtzee {

namespace {

constexpr int kDiamondPage = 2;
constexpr int kAwardZ = 102;
/// The pet and the dice that the first purchase brings.
constexpr int kGiftPet = 5029, kPetDice = 2012;

void showGoods(Node& panel, const OfferStyle::Goods& goods)
{
    constexpr float kPet = 1.1f, kDice = 92, kNameWidth = 300;
    constexpr float kBob = 0.5f, kBobWay = 30;
    for (const char* name : {"glow", "pet", "arrow", "pet_name", "skill"})
        panel.find(name)->setVisible(goods.pet);
    panel.find("arrow")->run(forever(sequence(moveBy(kBob, {kBobWay, 0}), moveBy(kBob, {-kBobWay, 0}))));
    if (goods.pet)
        standItem(*panel.find("pet"), goods.pet, kPet, true);
    showText(panel, "pet_name", nameOf(goods.pet), kNameWidth);
    const SkillConfig* skill = YahtzeeConfigHelp::getSkillConfig(skillOf(goods.pet));
    showColoured(panel, "skill", skill ? YahtzeeConfigHelp::getTip(skill->desc) : "");
    Node& dice = *panel.find("dice");
    dice.setVisible(goods.dice);
    if (!goods.dice)
        return;
    showItem(*dice.find<Sprite>("sign"), goods.dice, kDice);
    showText(dice, "ttf", "x1");
    panel.find("diamonds")->setPosition(panel.size().width - dice.position().x, dice.position().y);
}

PrizeBox& showAwards(std::vector<std::pair<ItemId, int>> awards)
{
    const auto [item, count] = awards.front();
    awards.erase(awards.begin());
    const auto next = [awards] {
        if (!awards.empty())
            showAwards(awards);
    };
    return *AppBase::getRunningScene()->add(std::make_unique<YahtzeeAwardAlert>(item, count, false, true, next),
                                            kAwardZ);
}

PrizeBox& unpack(const OfferStyle::Goods& goods)
{
    std::vector<std::pair<ItemId, int>> awards;
    if (goods.pet)
        awards.push_back({goods.pet, 1});
    if (goods.dice)
        awards.push_back({goods.dice, 1});
    if (goods.gold)
        awards.push_back({"gold", int(goods.gold)});
    if (goods.diamonds || awards.empty())
        awards.push_back({"diamonds", int(goods.diamonds)});
    return showAwards(std::move(awards));
}

} // namespace

OfferStyle describeOffers()
{
    OfferStyle style;
    style.pack = {"YA_LIBAO_NEWYEAR", "YA_LIBAO_MIAOSHU1", "#yahtzee_first_charge_nums.png", "YA_LIBAO_MIAOSHU2"};
    style.festival = style.pack;
    style.firstPurchase = {"YA_LIBAO_BIAOTI", "YA_GIFTBIG_SHOUCHONGTITLE"};
    style.firstPurchaseGoods = {0, 100, kGiftPet, kPetDice};
    style.storePage = kDiamondPage;
    style.show = showGoods;
    style.unpack = unpack;
    return style;
}

} // namespace yahtzee
