#include "app/product/yahtzee/views/hall/YahtzeePvpLayer.h"

#include "app/MyApp.h"
#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"
#include "app/product/yahtzee/model/BattleSearch.h"
#include "app/product/yahtzee/views/common/YahtzeeAnimation.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/KW.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/models/UserData.h"
#include "app/utils/views/lobby/AnteStepper.h"
#include "engine/nodes/Label.h"

#include <cmath>

namespace yahtzee {

namespace {

constexpr float kTitleWidth = 520, kTextWidth = 560, kButtonWidth = 320;
constexpr float kPlayLock = 2;

// While he searches
constexpr float kTurn = 7.2f; // seconds for once around the world
constexpr float kDot = 0.3f;
constexpr int kMostDots = 3;
constexpr float kBeforeCancel = 3, kCancelLock = 2;

/// Of each star: seconds to go out and to come back.
constexpr float kStars[][2] = {{2, 3}, {1, 1}, {4, 2}, {5, 5}};

/// Keeps a button from being pressed again at once.
void lock(Node& button, float seconds)
{
    button.isTouched = false;
    delayCallBack(&button, seconds, [&button] { button.isTouched = true; });
}

} // namespace

void YahtzeePvpLayer::onEnter()
{
    open("layout/yahtzee/Layer_Yahtzee_Pvp_Battle.csb", "btn_close");
    GlobalAutoSize(&part("bg"));
    say("title_ttf", "YA_TITLE_BATTLE", kTitleWidth);
    say("challenge_ttf", "YA_TITLE_CHALLENGE", kTextWidth);
    say("btn_match", "YA_TITLE_MATCH", kButtonWidth);
    say("btn_cancel", "YA_PVP_CANCEL", kButtonWidth);
    say("win_ttf", "YA_TITLE_VICTORY", 80);
    part<Label>("win_num").setText(std::to_string(app->userData->win_play_num));
    stake_ = addStakes("stake", RankedHall, app->userData->currentAnte); // that which was played for last
    shine();
    people();
    addClickEventListener(&part("btn_match"), [this] { play(); });
    addClickEventListener(
        &part("btn_cancel"), [this] { cancel(); }, "cancel-click");
    GameEvent::addEventListener(BattleSearch::CHANGED, *this, [this](const Event&) { showSearch(); });
    showSearch();
}

void YahtzeePvpLayer::onExit()
{
    ModeLayer::onExit();
    for (const char* figure : {"huhu", "huhuq", "bee", "Move_H", "Move_C", "anim_ann"})
        YahtzeeAnimation::removePngAnimation(figure);
}

/// The stars go out and come back.
void YahtzeePvpLayer::shine() const
{
    int star = 0;
    for (Node* node : part("bg").parent()->children())
        if (node->name() == "star") {
            const auto& [out, in] = kStars[star++ % 4];
            node->run(forever(sequence(fadeOut(out), fadeIn(in))));
        }
}

/// Who lives on the little world turns with it.
void YahtzeePvpLayer::people() const
{
    constexpr float kGround = 238, kAir = 300; // from the middle
    struct Resident {
        YahtzeeAnimation::Effect (*make)();
        float angle, height, scale;
    };
    Node& world = part("bg_qiu");
    for (const Resident& each : {Resident{YahtzeeAnimation::move_HAnimation, 38, kGround, 0.55f},
                                 {YahtzeeAnimation::move_HAnimation, 126, kGround, 0.55f},
                                 {YahtzeeAnimation::move_CAnimation, 205, kGround, 0.55f},
                                 {YahtzeeAnimation::beeAnimation, 84, kAir, 0.7f},
                                 {YahtzeeAnimation::beeAnimation, 300, kAir, 0.7f}}) {
        Node* figure = world.add(each.make());
        const float turn = each.angle * float(M_PI) / 180;
        figure->setAnchor({0.5f, 0});
        figure->setPosition(world.size().width / 2 + each.height * std::sin(turn),
                            world.size().height / 2 + each.height * std::cos(turn));
        figure->setRotation(each.angle);
        figure->setScale(each.scale);
    }
}

void YahtzeePvpLayer::play()
{
    Node& button = part("btn_match");
    Node* light = button.add(YahtzeeAnimation::annAnimation());
    light->setPosition(button.size().width / 2, button.size().height / 2);
    light->run(sequence(wait(kPlayLock), removeSelf()));
    lock(part("btn_match"), kPlayLock);
    app->userData->currentAnte = stake_->step();
    if (app->userData->getGold() < stake_->ante())
        return AppBase::getRunningScene()->onNotEnoughCoinsHandle();
    BattleSearch::begin(stake_->ante());
}

void YahtzeePvpLayer::cancel()
{
    lock(part("btn_cancel"), kCancelLock);
    if (const auto search = BattleSearch::current())
        search->cancel();
}

/// While it runs, there is nothing to do but to give up, and that only after a moment.
void YahtzeePvpLayer::showSearch()
{
    const bool isSearching = BattleSearch::current() != nullptr;
    for (const char* name : {"title_ttf", "choice", "btn_close", "win_bg"})
        part(name).setVisible(!isSearching);
    for (const char* name : {"veil", "ttf_loading"})
        part(name).setVisible(isSearching);
    part("btn_cancel").setVisible(false);
    for (ActionRun* run : {&turning_, &dots_, &offer_})
        run->stop();
    showVexo(isSearching);
    if (!isSearching)
        return;
    turning_ = part("bg_qiu").run(forever(rotateBy(kTurn, -360)));
    offer_ = delayCallBack(this, kBeforeCancel, [this] { part("btn_cancel").setVisible(true); });
    showDots(1);
}

void YahtzeePvpLayer::showVexo(bool isSearching)
{
    KW::remove(vexo_);
    Node& place = part("huhu");
    vexo_ = place.add(isSearching ? YahtzeeAnimation::openingHuhuq() : YahtzeeAnimation::openingHuhu());
    vexo_->setAnchor({0.5f, 0});
    vexo_->setPosition(place.size().width / 2, 0);
}

/// They follow the text, which stays where it is.
void YahtzeePvpLayer::showDots(int dots)
{
    auto& text = part<Label>("ttf_loading");
    say("ttf_loading", "YA_PVP_SEARCHING", kTextWidth);
    const float width = text.size().width;
    const bool isArabic = UserData::isArLanguage();
    text.setText(text.text() + std::string(size_t(dots), '.'));
    text.setAnchor({isArabic ? 1.0f : 0.0f, 0.5f});
    text.setPosition(part("bg").size().width / 2 + (isArabic ? width : -width) / 2, text.position().y);
    dots_ = delayCallBack(this, kDot, [this, dots] { showDots((dots + 1) % (kMostDots + 1)); });
}

} // namespace yahtzee
