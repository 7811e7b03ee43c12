#include "app/product/yahtzee/views/guaguaka/YahtzeeGuaguakaBuyNode.h"

#include "app/MyApp.h"
#include "app/product/yahtzee/model/Account.h"
#include "app/product/yahtzee/model/Requests.h"
#include "app/product/yahtzee/views/common/ItemPicture.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Formats.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/HttpRpcCode.h"
#include "app/utils/views/common/AlertView.h"
#include "app/utils/views/common/NetworkNotice.h"
#include "app/utils/views/lobby/Shortage.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/Sprite.h"

namespace yahtzee {

namespace {

constexpr int kMost = 99;
constexpr float kCardPicture = 200, kBuyButtonWidth = 280;
constexpr std::pair<const char*, int> kSteps[] = {{"btn_sub5", -5}, {"btn_sub", -1}, {"btn_add", 1}, {"btn_add5", 5}};

} // namespace

void YahtzeeGuaguakaBuyNode::onEnter()
{
    open("layout/yahtzee/Node_Yahtzee_Ggk_Buy.csb");
    showItem(part<Sprite>("icon"), card_, kCardPicture);
    part<Label>("ttf_buycard").setText(nameOf(card_));
    say("ttf_total", "TOTAL");
    say("btn_buy", "YA_BUY", kBuyButtonWidth);
    click("btn_buy", [this] { buy(); });
    for (const auto& [button, step] : kSteps)
        click(button, [this, step = step] { change(step); });
    change(0);
    GameEvent::addEventListener(GameEvent::EVENT_UPDATE_DIAMONDS, *this, [this](const Event&) { change(0); });
    // Closes the popup once the cards are in the account, even if the answer to the order was lost: otherwise the
    // player might pay twice.
    GameEvent::addEventListener(Account::NEW_CARDS, *this,
                                [this, before = app->userData->of<Account>().countOf(card_)](const Event&) {
                                    if (app->userData->of<Account>().countOf(card_) > before)
                                        finish();
                                });
}

int YahtzeeGuaguakaBuyNode::price() const
{
    const ShopInfo* offer = YahtzeeConfigHelp::getShopInfoById(card_);
    return offer ? offer->diamond : 0;
}

void YahtzeeGuaguakaBuyNode::change(int by)
{
    count_ += by;
    part<Label>("ttf_num").setText(std::to_string(count_));
    part<Label>("ttf_gold").setText(NumberFormatInternational(price() * count_));
    for (const auto& [name, step] : kSteps) {
        const int next = count_ + step;
        const bool isOffered =
            next >= 1 && next <= kMost && (step < 0 || app->userData->getDiamonds() >= price() * next);
        allowClick(part(name), isOffered);
    }
}

void YahtzeeGuaguakaBuyNode::buy()
{
    // If an earlier order without an answer has worked, the account has the cards, which closes this popup.
    HttpRpcCode::settleAccount(whileAlive(this, [this] { order(); }));
}

void YahtzeeGuaguakaBuyNode::order()
{
    if (app->userData->getDiamonds() < price() * count_)
        Shortage::open(*this, Shortage::Diamonds);
    else
        Requests::buyItem(card_, true, count_, whileAlive(this, [this] { finish(); }));
}

void YahtzeeGuaguakaBuyNode::finish()
{
    NetworkNotice::takeBackUnreachable();
    AlertView::toast(YahtzeeConfigHelp::getTip("YA_ALERT_BUYSUCCESS"));
    remove();
}

} // namespace yahtzee
