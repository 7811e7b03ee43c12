#include "app/utils/views/lobby/Store.h"

#include "app/Globals.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Formats.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/HttpRpcCode.h"
#include "app/utils/views/lobby/PrizeBox.h"
#include "app/utils/views/lobby/TextTabs.h"
#include "engine/base/Errors.h"
#include "engine/nodes/Sprite.h"
#include "engine/ui/ListView.h"

#include <cmath>
#include <cstdlib>
#include <utility>

namespace {

OfferStyle::Goods goodsOf(const ShopPack& pack)
{
    const int more = ISDISCOUNT ? pack.give : 0;
    return {pack.gold_num ? pack.gold_num + more : 0, pack.diamond_num ? pack.diamond_num + more : 0};
}

} // namespace

void Store::onEnter()
{
    HttpRpcCode::addPlayerLog(style_.log);
    LobbyPopup::open(LobbyStyle::layout("Store"), "bg", "btn_back");
    notify(style_.decorate, panel());
    addTabs();
}

void Store::addTabs()
{
    std::vector<TextTabs::Tab> tabs;
    for (const StoreStyle::Page& page : style_.pages)
        tabs.push_back({"", [this, &page] { showPage(page); }, page.sign});
    TextTabs::fill(part("tabs"), tabs)->setDefaultItem(first_);
}

void Store::showPage(const StoreStyle::Page& page)
{
    say("ttf_store", page.title, kTitleWidth);
    auto& list = part<ListView>("list");
    list.removeChildren();
    KW::remove(goods_);
    if (page.goods) {
        goods_ = panel().add(page.goods());
        goods_->setAnchor(list.anchor());
        goods_->setPosition(list.position());
        return;
    }
    for (const StoreStyle::Pack& pack : page.packs())
        list.add(makeRow(pack, list.childCount() % 2));
    list.scrollToTop();
}

std::unique_ptr<Node> Store::makeRow(const StoreStyle::Pack& pack, bool isBright)
{
    const ShopPack& terms = pack.terms;
    const long more = ISDISCOUNT ? std::lround(std::strtod(terms.discount.c_str(), nullptr) * 100) : 0;
    std::unique_ptr<Node> row = Layout::loadNode("layout/lobby/StoreRow.csb");
    row->find("band")->setVisible(isBright);
    row->find<Sprite>("icon")->setPicture(pack.picture);
    showText(*row, "ttf_num", std::to_string(terms.gold_num + terms.diamond_num));
    showText(*row, "ttf_youhui", "+" + std::to_string(more) + "%");
    showText(*row, "give", "+" + std::to_string(terms.give));
    showText(*row, "price", NumberFormatRounding(terms.price) + style_.currency);
    for (const char* bonus : {"youhui", "give"})
        row->find(bonus)->setVisible(more > 0);
    if (!more)
        row->find("ttf_num")->setPosition(row->find("ttf_num")->position().x, row->size().height / 2);
    addClickEventListener(row->find("btn_price"), [this, pack] { buy(pack); });
    return row;
}

void Store::buy(const StoreStyle::Pack& pack)
{
    const auto unpack = [this, terms = pack.terms]() -> PrizeBox& {
        PrizeBox& box = showGoods(goodsOf(terms));
        notify(style_.celebrate, box, terms);
        return box;
    };
    sell(pack.terms.id, unpack, style_.closesWhenPaid);
}
