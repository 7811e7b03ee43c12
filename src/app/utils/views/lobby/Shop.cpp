#include "app/utils/views/lobby/Shop.h"

#include "app/Game.h"
#include "app/Platform.h"
#include "app/utils/common/Effects.h"
#include "app/utils/views/common/AlertView.h"
#include "app/utils/views/lobby/PrizeBox.h"
#include "engine/nodes/TextFlow.h"
#include "packages/mvc/AppBase.h"

#include <algorithm>

namespace {

std::string plus(long long amount)
{
    return "+" + std::to_string(amount);
}

void showBoth(Node& place)
{
    constexpr float kAside = 84, kScale = 0.75f;
    const std::pair<const char*, float> pictures[] = {{"gold", -kAside}, {"gems", kAside}};
    for (const auto& [name, x] : pictures) {
        auto* half = place.add<Node>();
        half->setPosition(x, 0);
        half->setScale(kScale);
        Prize::picture(name)(*half);
    }
}

/// Writes both amounts on the box's ribbon, each with its sign.
void nameBoth(const Node& box, const OfferStyle::Goods& goods)
{
    constexpr Color kEdge{184, 107, 0};
    constexpr float kTextSize = 40, kSign = 48, kOutline = 4, kWidth = 430;
    const TextFlow::Look look{Color::white(), kTextSize, "fonts/bold.ttf", 255, kEdge, kOutline};
    Node& ribbon = *box.find("ribbon");
    auto* amounts = ribbon.add<TextFlow>();
    amounts->setPosition(ribbon.find("ttf")->position());
    amounts->push(plus(goods.gold) + " ", look);
    amounts->pushPicture("#lobby_coin.png", {kSign, kSign});
    amounts->push("   " + plus(goods.diamonds) + " ", look);
    amounts->pushPicture("#lobby_gem.png", {kSign, kSign});
    amounts->setScale(std::min(1.0f, kWidth / amounts->size().width));
}

} // namespace

void Shop::sell(const nlohmann::json& product, std::function<PrizeBox&()> unpack, bool closes)
{
    if (isPaying())
        return;
    paying_ = delayCallBack(this, kLongestPayment, nullptr);
    Platform::startPay(product, [shop = Ref<Shop>(this), unpack = std::move(unpack), closes](bool isPaid) {
        if (shop)
            shop->paying_.stop();
        if (!isPaid)
            return;
        const std::string& thanks = LobbyStyle::text("PURCHASE_SUCCESS");
        const ViewBase* scene = AppBase::getRunningScene();
        if (shop && scene && !scene->isMatch())
            unpack().thank(thanks);
        else
            AlertView::toast(thanks);
        if (shop && closes)
            shop->remove();
    });
}

PrizeBox& Shop::showGoods(const Goods& goods)
{
    const bool hasBoth = goods.gold && goods.diamonds;
    Prize prize{hasBoth ? showBoth : Prize::picture(goods.gold ? "gold" : "gems"),
                hasBoth ? "" : plus(goods.gold + goods.diamonds), LobbyStyle::text("OK"), "", goods.gold > 0};
    PrizeBox& box = *parent()->add(std::make_unique<PrizeBox>(std::move(prize)), z());
    if (hasBoth)
        nameBoth(box, goods);
    Game::current().sounds.play(LobbyStyle::current().levelUp.sound);
    return box;
}
