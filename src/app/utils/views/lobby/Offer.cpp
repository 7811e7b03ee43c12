#include "app/utils/views/lobby/Offer.h"

#include "app/MyApp.h"
#include "app/utils/common/Ink.h"
#include "app/utils/common/JsonValues.h"
#include "app/utils/common/LanguageHandles.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/Claims.h"
#include "app/utils/views/common/NetworkNotice.h"
#include "app/utils/views/lobby/PrizeBox.h"
#include "app/utils/views/lobby/Store.h"
#include "engine/base/Errors.h"
#include "engine/io/Json.h"
#include "engine/nodes/NineSlice.h"
#include "engine/nodes/Sprite.h"
#include "engine/nodes/TextFlow.h"

using nlohmann::json;

namespace {

constexpr int kOfferClaimable = 1;
constexpr float kOfferTextSize = 32, kOfferButtonWidth = 320;
constexpr const char* kBuyKey = "LUDO_LIBAO_LIJIGOUMAI";

/// Whether the server has made up a pack for the player that they have not paid for yet.
bool hasPack()
{
    return app->userData->gift_id && !app->userData->getIsBigGift() && !Claims::isWaiting(ACT_BIGPACKAGE_PAY_CODE);
}

bool hasFestivalPack()
{
    return app->userData->getIsCorban() && !app->userData->getIsGetCorbanGift() &&
           !Claims::isWaiting(ACT_CORBAN_PAY_CODE);
}

/// Reads goods from pairs such as ["diamonds", 300]. If a pair begins with a number, it means the pet with that number.
OfferStyle::Goods goodsOf(const json& awards)
{
    OfferStyle::Goods goods;
    for (const json& award : toList(decodedJson(awards))) {
        if (toText(award, 0) == "diamonds")
            goods.diamonds = toInteger(award, 1);
        else if (const long long pet = toInteger(award, 0))
            goods.pet = int(pet);
        else
            goods.gold = toInteger(award, 1);
    }
    return goods;
}

} // namespace

bool Offer::isDue()
{
    return app->userData->getIsGetFirstRecharge() == kOfferClaimable || hasPack() || hasFestivalPack();
}

Offer::Kind Offer::current()
{
    if (app->userData->getIsGetFirstRecharge() == kOfferClaimable)
        return FirstPurchase;
    if (hasPack() && !toList(decodedJson(app->userData->gift_awards)).empty())
        return Pack;
    return hasFestivalPack() ? Festival : FirstPurchase;
}

std::string Offer::title()
{
    const OfferStyle& style = LobbyStyle::current().offer;
    const Kind kind = current();
    return LobbyStyle::text(kind == Pack       ? style.pack.title
                            : kind == Festival ? style.festival.title
                                               : style.firstPurchase.title);
}

void Offer::onEnter()
{
    constexpr float kTurn = 6;
    LobbyPopup::open(LobbyStyle::layout("Offer"));
    part("rays").run(forever(rotateBy(kTurn, 360)));
    switch (isFirstPurchase_ ? FirstPurchase : current()) {
    case FirstPurchase: offerFirstPurchase(); break;
    case Pack:
        describe(style_.pack);
        promise(goodsOf(app->userData->gift_awards));
        offer(kBuyKey, [this, pack = app->userData->gift_id, awards = app->userData->gift_awards] {
            if (pack == app->userData->gift_id && awards == app->userData->gift_awards)
                buy(pack);
            else if (!isPaying())
                renew();
        });
        break;
    case Festival:
        describe(style_.festival);
        promise(style_.festivalGoods);
        offer(kBuyKey, [this] { buy(style_.festivalProduct); });
    }
    if (app->userData->getIsCorban())
        decorate();
}

void Offer::offerFirstPurchase()
{
    describe(style_.firstPurchase);
    promise(style_.firstPurchaseGoods);
    if (app->userData->getIsGetFirstRecharge() != kOfferClaimable)
        return offer("SHOUCHONG_CHONGZHI", [this] { openStore(); });
    offer("GOT_IT", [this] { claim(); });
    GameEvent::addEventListener(GameEvent::FIRST_RECHARGE_EVENT, *this, [this](const Event&) {
        if (app->userData->getIsGetFirstRecharge() > kOfferClaimable) // also if the answer to the claim was lost
            receive();
    });
}

void Offer::describe(const OfferStyle::Words& words) const
{
    if (words.title[0] == '#')
        part<Sprite>("title").setPicture(words.title);
    else
        say("title", words.title, kTitleWidth);
    Node& place = part("describe");
    place.removeChildren();
    auto* text = place.add<TextFlow>(place.size().width);
    const TextFlow::Look look{kInk, kOfferTextSize, GlobalGetFont()};
    text->push(LobbyStyle::text(words.before), look);
    text->pushPicture(words.picture);
    text->push(LobbyStyle::text(words.after), look);
    text->setAlign(HAlign::Centre);
    text->setPosition(place.size().width / 2, place.size().height / 2);
    say("condition", words.condition, place.size().width);
}

void Offer::promise(const Goods& goods)
{
    goods_ = goods;
    const std::pair<Node&, long long> amounts[] = {{part("gold"), goods.gold}, {part("diamonds"), goods.diamonds}};
    for (const auto& [box, amount] : amounts) {
        box.setVisible(amount > 0);
        showText(box, "ttf", std::to_string(amount));
        if (!goods.gold || !goods.diamonds)
            box.setPosition(panel().size().width / 2, box.position().y);
    }
    if (style_.show)
        style_.show(panel(), goods);
}

void Offer::offer(const std::string& caption, std::function<void()> onClick)
{
    say("btn_sure", caption, kOfferButtonWidth);
    click("btn_sure", std::move(onClick));
}

void Offer::buy(int product)
{
    sell(
        product, [this]() -> PrizeBox& { return unpack(); }, true);
}

PrizeBox& Offer::unpack()
{
    return style_.unpack ? style_.unpack(goods_) : showGoods(goods_);
}

/// Shows what is on offer now, in the place of a pack that the server has replaced or taken back.
void Offer::renew()
{
    Node& over = *parent();
    remove();
    if (isDue())
        open(over);
}

void Offer::openStore()
{
    Store::open(*parent(), style_.storePage);
    remove();
}

void Offer::claim()
{
    const auto ask = [this] {
        HttpRpcCode::rpcTakeFirstPurchaseGift(whileAlive(this, [this](const json&) { receive(); }));
    };
    // If an earlier claim without an answer has worked, the account has the gift, which closes this popup.
    HttpRpcCode::settleAccount(whileAlive(this, ask));
}

void Offer::receive()
{
    NetworkNotice::takeBackUnreachable();
    unpack();
    remove();
}

void Offer::decorate()
{
    struct Ornament {
        const char* picture;
        float length, scale, x;
    };
    constexpr Ornament kOrnaments[] = {{"star", 150, 0.7f, 0.95f},  {"moon", 300, 0.5f, 0.8f},
                                       {"lamp", 150, 0.75f, 0.66f}, {"moon", 360, 0.33f, 0.52f},
                                       {"star", 260, 0.6f, 0.4f},   {"lamp", 210, 0.6f, 0.28f},
                                       {"star", 100, 0.5f, 0.2f},   {"lamp", 150, 1, 0.08f}};
    constexpr float kString = 7;
    for (const Ornament& ornament : kOrnaments) {
        auto* string = add<NineSlice>("update/baloot_update_zsj_line.png");
        string->setSize({kString, ornament.length});
        string->setAnchor({0.5f, 1});
        string->setPosition(size().width * ornament.x, size().height);
        string->setScale(ornament.scale);
        string->add<Sprite>(std::string("update/baloot_update_zsj_") + ornament.picture + ".png")
            ->setPosition(kString / 2, 0);
    }
}
