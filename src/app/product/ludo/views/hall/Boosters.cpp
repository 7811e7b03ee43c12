#include "app/product/ludo/views/hall/Boosters.h"

#include "app/MyApp.h"
#include "app/product/ludo/config/LudoConfigHelp.h"
#include "app/product/ludo/model/Account.h"
#include "app/product/ludo/model/Requests.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/config/ClientTexts.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/HttpRpcCode.h"
#include "app/utils/network/NetworkNews.h"
#include "app/utils/views/common/AlertView.h"
#include "app/utils/views/common/Loading.h"
#include "app/utils/views/common/NetworkNotice.h"
#include "engine/base/Errors.h"

namespace ludo {

namespace {

void sayBought()
{
    AlertView::toast(clientTexts.get("PURCHASE_SUCCESS"));
}

/// Finds out whether a purchase without an answer has worked, and tells the player if so. If not, calls `missing`.
void findOut(const HttpRequest::Callback& missing = nullptr)
{
    const auto read = [missing] {
        auto& doubt = app->userData->of<Account>().boosterInDoubt;
        if (!doubt)
            return; // an earlier tap has settled it
        const bool hasWorked = app->userData->getBuffTime() > doubt->endBefore;
        if (hasWorked || missing)
            doubt.reset();
        if (!hasWorked)
            return notify(missing);
        NetworkNotice::takeBackUnreachable();
        sayBought();
    };
    const auto wait = missing ? std::make_shared<Wait>() : nullptr;
    HttpRpcCode::updatePlayerInfo(read, [wait](long long code) {
        if (!wait)
            return; // the player has just read that the server can't be reached
        wait->end();
        if (code != HttpRequest::kSuccess && code != Http::kSessionEnded)
            notify(NetworkNews::unreachable);
    });
}

void buy(Node& page, int booster)
{
    const auto& doubt = app->userData->of<Account>().boosterInDoubt;
    if (doubt && doubt->booster == booster)
        return findOut(whileAlive(&page, [&page, booster] { buy(page, booster); }));
    const auto answered = [booster, before = app->userData->getBuffTime(), session = Http::session()](long long code) {
        if (session != Http::session())
            return; // another player may have logged in
        auto& doubt = app->userData->of<Account>().boosterInDoubt;
        doubt.reset();
        if (code != 0)
            return;
        doubt = {booster, before};
        findOut();
    };
    Requests::buyBooster(booster, sayBought, answered);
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
        addClickEventListener(row->find("btn_price"), [&page = *page, id = booster.id] { buy(page, id); });
    }
    return page;
}

} // namespace ludo
