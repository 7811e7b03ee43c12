#include "app/product/yahtzee/views/hall/YahtzeePvpLayer.h"

#include "app/MyApp.h"
#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"
#include "app/product/yahtzee/model/Account.h"
#include "app/product/yahtzee/model/BattleSearch.h"
#include "app/product/yahtzee/views/common/YahtzeeAnimation.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/Layout.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/models/UserData.h"
#include "app/utils/views/lobby/AnteStepper.h"
#include "engine/nodes/Label.h"

#include <cmath>

namespace yahtzee {

namespace {

constexpr float kTitleWidth = 500, kTextWidth = 460, kButtonWidth = 280;
constexpr float kPlayLock = 2;

// During the search
constexpr float kTurn = 7.2f; // the seconds in which the little world turns once
constexpr float kVeil = 0.4f, kDot = 0.3f;
constexpr float kAsked = 1.2f; // scale of the question marks over the heads
constexpr int kMostDots = 3;
constexpr float kBeforeCancel = 3, kCancelLock = 2;

/// The seconds that each star takes to go out, and to come back.
constexpr float kStars[][2] = {{2, 3}, {1, 1}, {4, 2}, {5, 5}};

void lock(Node& button, float seconds)
{
    button.isClickable = false;
    delayCallBack(&button, seconds, [&button] { button.isClickable = true; });
}

} // namespace

void YahtzeePvpLayer::onEnter()
{
    open("layout/yahtzee/Layer_Yahtzee_Pvp_Battle.csb", "btn_close");
    spread("choice", part("choice").size().width);
    say("title_ttf", "YA_TITLE_BATTLE", kTitleWidth);
    say("challenge_ttf", "YA_TITLE_CHALLENGE", kTextWidth);
    say("btn_match", "YA_TITLE_MATCH", kButtonWidth);
    say("cancel_ttf", "YA_PVP_CANCEL");
    say("ttf_loading", "YA_PVP_SEARCHING");
    if (part<Label>("ttf_loading").text().find(' ') == std::string::npos)
        part("ttf_loading").setSize({}); // a text without blanks would wrap within a word
    showWins();
    stake_ = addStakes("stake", RankedHall, app->userData->of<Account>().lastAnte);
    stake_->onChosen = [this] { app->userData->of<Account>().lastAnte = stake_->step(); };
    animateSky();
    addPeople();
    addClickEventListener(&part("btn_match"), [this] { play(); });
    addClickEventListener(
        &part("btn_cancel"), [this] { cancel(); }, "cancel-click");
    GameEvent::addEventListener(Account::NEW_WINS, *this, [this](const Event&) { showWins(); });
    GameEvent::addEventListener(BattleSearch::CHANGED, *this, [this](const Event&) { showSearch(); });
    showSearch();
}

void YahtzeePvpLayer::onExit()
{
    ModeLayer::onExit();
    for (const char* figure : {"huhu", "huhuq", "bee", "Move_H", "Move_C", "Move_W", "anim_ann"})
        YahtzeeAnimation::removePngAnimation(figure);
}

void YahtzeePvpLayer::showWins() const
{
    constexpr float kCup = 68, kBetween = 26, kEdge = 20;
    say("win_ttf", "YA_TITLE_VICTORY");
    auto& number = part<Label>("win_num");
    number.setText(std::to_string(app->userData->of<Account>().won));
    Node& plate = part("win_bg");
    plate.setSize({kCup + part("win_ttf").size().width + kBetween + number.size().width + kEdge, plate.size().height});
}

void YahtzeePvpLayer::animateSky() const
{
    const auto sway = [](Node& node, float seconds, Vec2 way) {
        node.run(forever(sequence(ease(Ease::SineInOut, moveBy(seconds, way)),
                                  ease(Ease::SineInOut, moveBy(seconds, {-way.x, -way.y})))));
    };
    int star = 0;
    for (Node* node : part("veil").parent()->children())
        if (node->name() == "star") {
            const auto& [out, in] = kStars[star++ % 4];
            node->run(forever(sequence(fadeOut(out), fadeIn(in))));
        } else if (node->name() == "cloud")
            sway(*node, 11, {44, 0});
    float seconds = 1.9f;
    for (Node* die : part("dice").children())
        sway(*die, seconds += 0.2f, {0, 16});
}

void YahtzeePvpLayer::addPeople() const
{
    constexpr float kGround = 254, kHead = 360; // distances from the world's middle
    struct Resident {
        YahtzeeAnimation::Effect (*make)();
        float angle, height, scale;
        bool isPlayer;
    };
    const auto at = [](float degrees, float height) {
        const float turn = degrees * float(M_PI) / 180;
        return Vec2{height * std::sin(turn), height * std::cos(turn)};
    };
    for (const Resident& each : {Resident{YahtzeeAnimation::move_CAnimation, 322, kGround, 1, true},
                                 {YahtzeeAnimation::move_HAnimation, 38, kGround, 1, true},
                                 {YahtzeeAnimation::move_WAnimation, 110, kGround, 1, true},
                                 {YahtzeeAnimation::move_HAnimation, 180, kGround, 1, true},
                                 {YahtzeeAnimation::move_WAnimation, 250, kGround, 1, true},
                                 {YahtzeeAnimation::beeAnimation, 340, 390, 0.5f, false},
                                 {YahtzeeAnimation::beeAnimation, 84, 330, 0.6f, false}}) {
        Node* figure = part("people").add(each.make());
        figure->setAnchor({0.5f, 0});
        figure->setPosition(at(each.angle, each.height));
        figure->setRotation(each.angle);
        figure->setScale(each.scale);
        if (each.isPlayer) {
            Node* question = part("heads").add(Layout::loadNode("layout/yahtzee/Question.csb"));
            question->setPosition(at(each.angle, kHead));
        }
    }
}

void YahtzeePvpLayer::turnWorld(float degrees) const
{
    for (const char* name : {"bg_qiu", "people", "heads"})
        part(name).setRotation(-degrees);
    for (Node* question : part("heads").children())
        question->setRotation(degrees);
}

void YahtzeePvpLayer::play()
{
    if (isLeaving())
        return;
    Node& button = part("btn_match");
    Node* light = button.add(YahtzeeAnimation::annAnimation());
    light->setPosition(button.size().width / 2, button.size().height / 2);
    light->run(sequence(wait(kPlayLock), removeSelf()));
    lock(button, kPlayLock);
    if (app->userData->getGold() < stake_->ante())
        return AppBase::getRunningScene()->onNotEnoughCoinsHandle();
    BattleSearch::begin(stake_->ante());
}

void YahtzeePvpLayer::onBack()
{
    if (!BattleSearch::current())
        ModeLayer::onBack();
    else if (const Node& button = part("btn_cancel"); button.visible() && button.isClickable)
        cancel();
}

void YahtzeePvpLayer::cancel()
{
    lock(part("btn_cancel"), kCancelLock);
    if (const auto search = BattleSearch::current())
        search->cancel();
}

void YahtzeePvpLayer::showSearch()
{
    const bool isSearching = BattleSearch::current() != nullptr;
    for (const char* name : {"title_ttf", "choice", "btn_close", "win_bg", "dice"})
        part(name).setVisible(!isSearching);
    for (const char* name : {"veil", "night", "ttf_loading"})
        part(name).setVisible(isSearching);
    for (Node* question : part("heads").children()) {
        question->find("light")->setVisible(isSearching);
        question->setScale(isSearching ? kAsked : 1);
    }
    part("btn_cancel").setVisible(false);
    for (ActionRun* run : {&dots_, &offer_})
        run->stop();
    showVexo(isSearching);
    if (!isSearching)
        return turnHome();
    for (const char* name : {"veil", "night"}) {
        part(name).setOpacity(0);
        part(name).run(fadeIn(kVeil));
    }
    turnOn();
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

void YahtzeePvpLayer::turnOn()
{
    const float angle = -part("bg_qiu").rotation();
    turning_.stop();
    turning_ = run(forever(tween(kTurn, angle, angle + 360, [this](Node&, float degrees) { turnWorld(degrees); })));
}

/// Keeps turning the little world until Vexo stands on his island again.
void YahtzeePvpLayer::turnHome()
{
    const float angle = std::fmod(-part("bg_qiu").rotation(), 360.0f);
    turning_.stop();
    if (angle > 0)
        turning_ = run(ease(Ease::SineOut, tween(kTurn * (360 - angle) / 360, angle, 360,
                                                 [this](Node&, float degrees) { turnWorld(degrees); })));
}

void YahtzeePvpLayer::showDots(int dots)
{
    const auto& text = part<Label>("ttf_loading");
    const Rect end = text.caret(text.text().size());
    auto& label = part<Label>("dots");
    label.setText(std::string(size_t(dots), '.'));
    label.setAnchor({UserData::isArLanguage() ? 1.0f : 0.0f, 0.5f});
    label.setPosition(end.x, end.y + end.height / 2);
    dots_ = delayCallBack(this, kDot, [this, dots] { showDots((dots + 1) % (kMostDots + 1)); });
}

} // namespace yahtzee
