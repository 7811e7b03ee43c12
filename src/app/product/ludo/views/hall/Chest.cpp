#include "app/product/ludo/views/hall/Chest.h"

#include "app/Game.h"
#include "app/MyApp.h"
#include "app/product/ludo/config/LudoConfigHelp.h"
#include "app/product/ludo/model/Requests.h"
#include "app/product/ludo/views/common/GameAnimation.h"
#include "app/product/ludo/views/common/TallLayout.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/Formats.h"
#include "app/utils/common/JsonValues.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/common/SoundType.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/HttpRpcCode.h"
#include "app/utils/views/common/NetworkNotice.h"
#include "engine/io/Json.h"

namespace ludo {

namespace {

constexpr float kSmallWidth = 190, kTextWidth = 510, kTitleWidth = 530;
constexpr float kTurn = 40;
constexpr float kOpening = 1.5f;
constexpr float kHurry = 3;

} // namespace

void Chest::onEnter()
{
    build();
    GlobalPopViewAction(&panel());
}

void Chest::build()
{
    removeChildren();
    Node* view = add(Layout::loadLayer("layout/ludo/Layer_Ludo_RewardView.csb"));
    fitToPhone(*view->find("phone"));
    rays_ = view->find("rays");
    rays_->run(forever(rotateBy(kTurn, 360)));
    layout_ = view->find("bg");
    addClickEventListener(
        &part("btn_back"), [this] { onCross(); }, Game::current().sounds.close);
    say("open_text", "OPEN_DAILY_MAGIC_CHEST_WIN_UPTO");
    say("coins_text", "50_K_COINS", kTitleWidth);
    say("top_text", "TOP_TO_OPEN");
    say("btn_back_ttf", "BACK", kSmallWidth);
    say("buy_text", "BUY_MAGIC_CHEST", kTextWidth);
    say("ttf_join_room", "49_INR", kSmallWidth);
    say("next_free_text", "NEXT_FREE_MAGIC_CHEST_IN");
    auto* asleep = part("Node_").add<Puppet>(GameAnimation::fileOf("ChestSleeps"));
    asleep->setAnchor({0.5f, 0});
    asleep->play(1);
    clock_.stop();
    clock_ = every(1, [this] { countDown(); });
    countDown();
}

void Chest::countDown()
{
    const long long left = app->userData->getLeftOnlineGiftTime();
    showText(panel(), "online_gift_time", serverFormatNumber1(left));
    part("top_text").setVisible(left <= 0);
    if (left > 0)
        return;
    clock_.stop();
    clock_ = every(1, [this] { goOnIfOpened(); });
    land();
}

void Chest::land()
{
    SoundType::LUDO_EFFECT(LudoSound::Mystery);
    part("time_bg").setVisible(false);
    Node& place = part("Node_");
    place.removeChildren();
    chest_ = place.add<Puppet>(GameAnimation::fileOf("ludo_baoxiangkai"));
    chest_->setAnchor({0.5f, 0});
    chest_->play("full");
    rays_->setVisible(true);
    addClickEventListener(chest_, [this] { claim(); });

    const Vec2 ground = place.position();
    place.setPosition(panel().size().width / 2 - 100, 0);
    place.run(sequence(ease(Ease::SineOut, ::moveTo(0.7f, ground + Vec2{0, 200})),
                       ease(Ease::SineIn, ::moveTo(0.4f, ground)), scaleTo(0.15f, 1.2f, 0.7f), scaleTo(0.1f, 1),
                       call([this] { part("circlesmall_circle").setVisible(true); })));
}

void Chest::claim()
{
    if (isBusy_)
        return;
    HttpRpcCode::settleAccount(whileAlive(this, [this] {
        if (!goOnIfOpened())
            askForGold();
    }));
}

/// Shows when the next chest comes if the player has had this one's gold, although the answer to their tap was lost.
bool Chest::goOnIfOpened()
{
    if (isBusy_ || app->userData->getLeftOnlineGiftTime() <= 0)
        return false;
    NetworkNotice::takeBackUnreachable();
    build();
    return true;
}

void Chest::askForGold()
{
    setBusy(true);
    Requests::openChest(whileAlive(this, [this](const json& reply) { playOpening(toInteger(reply, "add_gold")); }),
                        whileAlive(this, [this] { setBusy(false); }));
}

void Chest::setBusy(bool busy)
{
    isBusy_ = busy;
    chest_->setSpeed(busy ? kHurry : 1);
    for (const char* name : {"open_text", "coins_text", "top_text", "circlesmall_circle"})
        part(name).setVisible(!busy);
}

void Chest::playOpening(long long gold)
{
    clock_.stop();
    chest_->setSpeed(1);
    chest_->isClickable = false;
    chest_->play(1);
    delayCallBack(this, kOpening, [this, gold] { showGold(gold); });
}

void Chest::showGold(long long amount)
{
    SoundType::LUDO_EFFECT(LudoSound::OpenBox);
    Node& gold = part("Node_coin");
    gold.setZ(100);
    gold.setVisible(true);
    showText(gold, "reward_coin_text", timesText(amount, " "));
    Function_FadeOutIn(&gold, 0.5f);
    addClickEventListener(&panel(), [this] {
        isBusy_ = false;
        build();
    });
}

} // namespace ludo
