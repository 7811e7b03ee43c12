#include "app/product/yahtzee/views/shop/YahtzeeShopBigLayer.h"

#include "app/MyApp.h"
#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"
#include "app/product/yahtzee/views/common/ItemPicture.h"
#include "app/product/yahtzee/views/common/Purse.h"
#include "app/product/yahtzee/views/shop/YahtzeeBuyLayer.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Formats.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/HttpRpcCode.h"
#include "app/utils/views/lobby/TextTabs.h"
#include "engine/nodes/Sprite.h"
#include "engine/ui/ScrollView.h"

#include <algorithm>

namespace yahtzee {

namespace {

constexpr int kLog = 13;
constexpr float kTitleWidth = 260, kNameWidth = 250, kPriceWidth = 90, kOwnedWidth = 110;
constexpr Size kPitch{316, 371};
constexpr float kAbove = 24;
constexpr float kPet = 0.82f, kDice = 1.15f;
constexpr float kFaded = 110, kOnlyPrice = 70;

void showPrice(Node& line, int price, int sale)
{
    line.setVisible(price > 0);
    showText(line, "price", NumberFormatInternational(price), kPriceWidth);
    line.find("sale")->setVisible(sale < price);
    showText(*line.find("sale"), "ttf", NumberFormatInternational(sale), kPriceWidth);
}

} // namespace

void YahtzeeShopBigLayer::onEnter()
{
    open("layout/yahtzee/Layer_Yahtzee_Shop_Pet.csb", "btn_close");
    stretch("bg");
    GlobalAutoSize(&part("bg_right"));
    fillPurse(part("bg_right"));
    part("scrollView").whenScreenChanges([this] { layOut(); });
    say("store_ttf", "YA_SHOP_SHOP", kTitleWidth);
    const auto tab = [this](const char* caption, const char* kind) {
        return TextTabs::Tab{YahtzeeConfigHelp::getTip(caption), [this, kind] { showWares(kind); }};
    };
    TextTabs::fill(part("tabs"), {tab("YA_SHOP_HERO", "pet"), tab("YA_SHOP_SKIN", "skin")})->setDefaultItem();
    HttpRpcCode::addPlayerLog(kLog);
}

void YahtzeeShopBigLayer::showWares(const std::string& kind)
{
    kind_ = kind;
    std::vector<const ShopInfo*> offers = YahtzeeConfigHelp::getShopInfo(kind);
    std::stable_sort(offers.begin(), offers.end(), [](const ShopInfo* a, const ShopInfo* b) {
        return std::pair(isOwned(a->id), a->index) < std::pair(isOwned(b->id), b->index);
    });
    auto& view = part<ScrollView>("scrollView");
    view.removeChildren();
    for (const ShopInfo* offer : offers)
        view.add(makeWare(*offer));
    layOut();
}

void YahtzeeShopBigLayer::layOut()
{
    layInLines(part<ScrollView>("scrollView"), 2, kPitch, kAbove);
}

std::unique_ptr<Node> YahtzeeShopBigLayer::makeWare(const ShopInfo& offer)
{
    auto ware = Layout::loadNode("layout/yahtzee/Node_Yahtzee_Shop_Ware.csb");
    if (offer.index == 1)
        ware->find<Sprite>("bg")->setPicture("#yahtzee_shop_big_bg_gold.png");
    const bool isPet = YahtzeeConfigHelp::getCategory(offer.id) == ItemCategory::Pet;
    standItem(*ware->find("ware"), offer.id, isPet ? kPet : kDice);
    showText(*ware, "name_ttf", nameOf(offer.id), kNameWidth);

    Node *gold = ware->find("gold"), *diamonds = ware->find("diamond");
    showPrice(*gold, offer.gold, offer.rebateGold);
    showPrice(*diamonds, offer.diamond, offer.rebateDiamond);
    if (!gold->visible() || !diamonds->visible())
        for (Node* line : {gold, diamonds})
            line->setPosition(line->position().x, kOnlyPrice);

    const bool hasIt = isOwned(offer.id);
    ware->find("owned")->setVisible(hasIt);
    showText(*ware->find("owned"), "ttf", YahtzeeConfigHelp::getTip("ON_SALE"), kOwnedWidth);
    if (hasIt)
        for (Node* line : {gold, diamonds}) {
            line->setCascadesOpacity(true);
            line->find("sale")->setCascadesOpacity(true);
            line->setOpacity(kFaded);
        }
    addClickEventListener(ware.get(), [this, &offer] {
        add(std::make_unique<YahtzeeBuyLayer>(offer, [this] { showWares(kind_); }), LobbyPopup::kZ);
    });
    return ware;
}

} // namespace yahtzee
