#include "app/product/ludo/views/hall/Boosters.h"

#include "app/product/ludo/config/LudoConfigHelp.h"
#include "app/product/ludo/model/Requests.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/config/ClientTexts.h"
#include "app/utils/views/common/AlertView.h"

namespace ludo {

namespace {

void sayBought()
{
    AlertView::toast(clientTexts.get("PURCHASE_SUCCESS"));
}

} // namespace

std::unique_ptr<Node> makeBoosters()
{
    constexpr float kTitleWidth = 400, kDaysWidth = 120;
    constexpr const char* kDays[] = {"1_DAY", "3_DAY", "7_DAY", "30_DAY"};
    const auto& tip = LudoConfigHelp::getTip;
    std::unique_ptr<Node> page = Layout::loadNode("layout/ludo/Boosters.csb");
    showText(*page, "ttf_title", tip("HOW_BOOSTER_WORK"), kTitleWidth);
    showText(*page, "ttf_explain", tip("BOOSTER_EXPLAIN"));
    int place = 0;
    for (const LudoBooster& booster : LudoConfigHelp::getShopPhysicalList()) {
        Node* row = page->find("item_" + std::to_string(place + 1));
        if (!row)
            break;
        showText(*row, "ttf_num", "X " + std::to_string(booster.buff_multiple));
        showText(*row, "ttf_day", tip(kDays[place++]), kDaysWidth);
        showText(*row, "price", std::to_string(booster.price));
        addClickEventListener(row->find("btn_price"), [id = booster.id] { Requests::buyBooster(id, sayBought); });
    }
    return page;
}

} // namespace ludo
