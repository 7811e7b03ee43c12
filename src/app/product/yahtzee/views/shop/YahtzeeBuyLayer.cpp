#include "app/product/yahtzee/views/shop/YahtzeeBuyLayer.h"

#include "app/MyApp.h"
#include "app/product/yahtzee/model/Account.h"
#include "app/product/yahtzee/model/Requests.h"
#include "app/product/yahtzee/views/common/YahtzeeAwardAlert.h"
#include "app/utils/common/Formats.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/HttpRpcCode.h"
#include "app/utils/views/common/NetworkNotice.h"
#include "app/utils/views/lobby/Shortage.h"

#include <algorithm>
#include <utility>

namespace yahtzee {

bool isOwned(int item)
{
    const Account& own = app->userData->of<Account>();
    return own.hasPet(item) || std::find(own.skins.begin(), own.skins.end(), item) != own.skins.end();
}

void YahtzeeBuyLayer::onEnter()
{
    open("layout/yahtzee/Node_Yahtzee_Buy.csb");
    describe("inner_bg", "YA_SHOP_DATA", YahtzeeConfigHelp::getTip(YahtzeeConfigHelp::getItemConfig(item_)->desc));
    showPrice("btn_gold", offer_.gold > 0 ? offer_.rebateGold : 0, false);
    showPrice("btn_diamond", offer_.diamond > 0 ? offer_.rebateDiamond : 0, true);
    isBought_ = isOwned(offer_.id);
    GameEvent::addEventListener(Account::NEW_CARDS, *this, [this](const Event&) {
        if (isOwned(offer_.id)) // the player has the thing now, even if the reply to the order was lost
            showBought();
    });
}

void YahtzeeBuyLayer::showPrice(const std::string& name, int price, bool forDiamonds)
{
    constexpr float kWidth = 160;
    Node& button = part(name);
    button.setVisible(price > 0 && !isOwned(offer_.id));
    showText(button, "ttf", NumberFormatInternational(price), kWidth);
    if (offer_.gold <= 0 || offer_.diamond <= 0)
        button.setPosition(panel().size().width / 2, button.position().y);
    click(name, [this, price, forDiamonds] { buy(price, forDiamonds); });
}

void YahtzeeBuyLayer::buy(int price, bool forDiamonds)
{
    HttpRpcCode::settleAccount(whileAlive(this, [=] {
        isOwned(offer_.id) ? showBought() : order(price, forDiamonds); // an earlier order may have worked
    }));
}

void YahtzeeBuyLayer::order(int price, bool forDiamonds)
{
    const UserData& user = *app->userData;
    if (price > (forDiamonds ? user.getDiamonds() : user.getGold()))
        Shortage::open(*this, forDiamonds ? Shortage::Diamonds : Shortage::Gold);
    else
        Requests::buyItem(offer_.id, forDiamonds, {}, whileAlive(this, [this] { showBought(); }));
}

void YahtzeeBuyLayer::showBought()
{
    if (std::exchange(isBought_, true))
        return;
    NetworkNotice::takeBackUnreachable();
    onBought_();
    add(std::make_unique<YahtzeeAwardAlert>(item_, 1, true, true), kZ);
}

} // namespace yahtzee
