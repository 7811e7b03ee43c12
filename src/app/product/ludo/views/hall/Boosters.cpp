#include "app/product/ludo/views/hall/Boosters.h"

#include "app/MyApp.h"
#include "app/product/ludo/config/LudoConfigHelp.h"
#include "app/product/ludo/model/Account.h"
#include "app/product/ludo/model/Requests.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/config/ClientTexts.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/HttpRpcCode.h"
#include "app/utils/views/common/AlertView.h"
#include "app/utils/views/common/NetworkNotice.h"

namespace ludo {

namespace {

void sayBought()
{
    AlertView::toast(clientTexts.get("PURCHASE_SUCCESS"));
}

std::optional<Account::Doubt>& doubt()
{
    return app->userData->of<Account>().boosterInDoubt;
}

/// Tells the player that a purchase without an answer has worked, if the account shows it by now.
void confirm()
{
    if (!doubt() || app->userData->getBuffTime() <= doubt()->endBefore)
        return;
    doubt().reset();
    NetworkNotice::takeBackUnreachable();
    sayBought();
}

void order(int booster)
{
    const auto answered = [booster, before = app->userData->getBuffTime(), session = Http::session()](long long code) {
        if (code != 0 || session != Http::session()) // another player may have logged in
            return;
        doubt() = {booster, before};
        // After an order without an answer, the account is read until the server answers: see Claims.
        GameEvent::addEventListener(GameEvent::EVENT_UPDATE_BUFFTIME, *AppBase::getRunningScene(),
                                    [](const Event&) { confirm(); });
        confirm();
    };
    Requests::buyBooster(booster, sayBought, answered);
}

void buy(Node& page, int booster)
{
    const bool isInDoubt = doubt() && doubt()->booster == booster;
    HttpRpcCode::settleAccount(whileAlive(&page, [booster, isInDoubt] {
        confirm();
        if (isInDoubt && !doubt())
            return; // the player has it, and has just read so
        doubt().reset();
        order(booster);
    }));
}

} // namespace

std::unique_ptr<Node> makeBoosters()
{
    constexpr float kTitleWidth = 400, kDaysWidth = 120;
    constexpr const char* kDays[] = {"1_DAY", "3_DAY", "7_DAY", "30_DAY"};
    confirm(); // otherwise the next purchase would pass for the one without an answer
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
        addClickEventListener(row->find("btn_price"), [&page = *page, id = booster.id] { buy(page, id); });
    }
    return page;
}

} // namespace ludo
