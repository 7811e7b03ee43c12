#include "app/product/yahtzee/views/pve/YahtzeePVELayer.h"

#include "app/Globals.h"
#include "app/MyApp.h"
#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"
#include "app/product/yahtzee/model/Account.h"
#include "app/product/yahtzee/model/Season.h"
#include "app/product/yahtzee/views/common/ItemPicture.h"
#include "app/product/yahtzee/views/common/YahtzeeAnimation.h"
#include "app/product/yahtzee/views/common/YahtzeeSound.h"
#include "app/product/yahtzee/views/guide/YahtzeeGuide.h"
#include "app/product/yahtzee/views/pve/SeasonClock.h"
#include "app/product/yahtzee/views/pve/YahtzeeLayerAchievement.h"
#include "app/product/yahtzee/views/pve/YahtzeePVEDevilLayer.h"
#include "app/product/yahtzee/views/pve/YahtzeePVEHelpNode.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/HttpRpcCode.h"
#include "app/utils/views/common/AlertView.h"
#include "app/utils/views/common/CheckBoxEx.h"
#include "app/utils/views/lobby/Carousel.h"
#include "app/utils/views/lobby/LobbyPopup.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/Progress.h"
#include "engine/nodes/Sprite.h"
#include "engine/ui/ScrollView.h"

#include <algorithm>
#include <utility>

namespace yahtzee {

namespace {

// The realms
constexpr float kStagePitch = 373, kRoll = 2;
constexpr float kStageNameWidth = 350;
constexpr Color kStageAside{184, 199, 224};
constexpr int kFirstRealmTag = 6017;

// The road
constexpr float kRoadWidth = 476, kPrize = 88;
constexpr int kRoadParts = 6;
constexpr float kStageTitleWidth = 440, kSaveWidth = 470, kGoWidth = 150;

constexpr float kBeforeRefresh = 2;

void showGuide()
{
    YahtzeeGuide::reach({YahtzeeGuide::Road, YahtzeeGuide::SeasonClock});
}

/// Lets the realms pass by until the first one is in the middle that the player has not cleared.
void rollToNext(ScrollView& realms)
{
    const std::vector<Node*> cards = realms.children();
    const auto next =
        std::find_if(cards.begin(), cards.end(), [](const Node* card) { return !card->find("crown")->visible(); });
    rollCarousel(realms, next == cards.end() ? 0 : size_t(next - cards.begin()), kRoll);
}

} // namespace

void YahtzeePVELayer::onEnter()
{
    open("layout/yahtzee/Layer_Yahtzee_Pve.csb", "top_back_btn");
    GlobalAutoSize(&part("bg_daojishi_jifen"));
    startSeasonClock(part("bg_daojishi"));
    whenLeft([] { YahtzeeAnimation::removeStroxAnimation("Alarm_Clock"); });
    showTexts();
    YahtzeeAnimation::twinkle(part("shine"));
    showRoad();
    addClickEventListener(&part("top_help_btn"),
                          [this] { add(std::make_unique<YahtzeePVEHelpNode>(), LobbyPopup::kZ); });
    addClickEventListener(
        &part("bg_daojishi_jifen"), [this] { openRoad(); }, {}, 0.99f);
    // The panel does not get the touches of this button, so the button has to open the road itself.
    addClickEventListener(&part("btn_enter"), [this] { openRoad(); });
    addRealms();
    rollToNext(part<ScrollView>("scrollview"));
    end_ = SERVERTIME + Season::secondsLeft();
    GameEvent::addEventListener(GameEvent::UPDATE_SERVERTIME, *this, [this](const Event&) { onSecond(); });
    if (const PveStage* stage = stage_ ? YahtzeeConfigHelp::getPveRealmInfoById(stage_) : nullptr)
        openRealm(stage->pveId, stage_);
    isQuiet_ = YahtzeeGuide::isLearning();
    onSeen = [this] {
        isQuiet_ = false;
        showGuide();
    };
}

void YahtzeePVELayer::showTexts() const
{
    say("ttf_title", "YA_HALL_STORY", kStageTitleWidth);
    showText(part("descript_bg"), "ttf", YahtzeeConfigHelp::getTip("YA_PVE_TITLE"));
    say("ttf_save", "YA_TITLE_SAVE", kSaveWidth);
    say("ttf_next", "YA_TITLE_NEXT");
    showText(part("btn_enter"), "ttf", YahtzeeConfigHelp::getTip("YA_PVE_ENTER"), kGoWidth);
}

void YahtzeePVELayer::openRoad()
{
    if (YahtzeeGuide::isLearning() && app->userData->getGuide() != YahtzeeGuide::Road)
        return;
    const Season season(app->userData->of<Account>());
    auto* road = add(YahtzeeGuide::isLearning() || season.steps().empty()
                         ? std::make_unique<YahtzeeLayerAchievement>()
                         : std::make_unique<YahtzeeLayerAchievement>(season.next()));
    road->slideIn();
    road->onClosed = [this] {
        showRoad();
        showGuide();
    };
}

void YahtzeePVELayer::showRoad() const
{
    const Season season(app->userData->of<Account>());
    part("bg_jifen").setVisible(!season.steps().empty());
    part("gift").setVisible(!season.steps().empty());
    if (season.steps().empty())
        return part("shine").setVisible(false);
    const Season::Step& step = season.steps()[season.next()];
    const int score = app->userData->of<Account>().seasonScore;
    showText(part("bg_jifen"), "ttf", std::to_string(score) + " / " + std::to_string(step.score));
    const int parts = step.isReached ? kRoadParts : score * kRoadParts / step.score;
    Node& bar = *part("bg_jifen").find("bar");
    bar.setVisible(parts > 0);
    bar.setSize({kRoadWidth * float(parts) / kRoadParts, bar.size().height});
    showItem(*part("gift").find<Sprite>("icon"), step.prize, kPrize);
    part("shine").setVisible(step.isReached && !step.isTaken);
}

/// Shows the next season as soon as the account has it. Reads the account when the season has ended: the server begins
/// the next one a moment later.
void YahtzeePVELayer::onSecond()
{
    if (const long long left = Season::secondsLeft(); left > 0) {
        isWaiting_ = false;
        if (std::exchange(end_, SERVERTIME + left) <= SERVERTIME)
            beginSeason();
        return;
    }
    if (std::exchange(isWaiting_, true))
        return;
    delayCallBack(this, kBeforeRefresh, [this] {
        HttpRpcCode::updatePlayerInfo(
            nullptr, whileAlive(this, [this](long long code) { isWaiting_ &= code == HttpRequest::kSuccess; }));
    });
}

void YahtzeePVELayer::beginSeason()
{
    if (app->userData->of<Account>().progress.empty()) { // the new season has no campaign
        const std::string news = YahtzeeConfigHelp::getTip("FBSHUAXIN");
        AlertView::show({news, news, whileAlive(this, [this] { remove(); }), nullptr, true}, AlertView::Message);
        return;
    }
    showRoad();
    addRealms();
    if (stages_)
        stages_->countDownEnd();
}

void YahtzeePVELayer::addRealms()
{
    auto& view = part<ScrollView>("scrollview");
    view.removeChildren();
    for (const PveInfo* realm : YahtzeeConfigHelp::getPveListById(app->userData->of<Account>().openRealms()))
        if (realm->id || YahtzeeGuide::isLearning())
            addRealm(*realm);
    const auto shine = [&view](size_t middle) {
        size_t i = 0;
        for (Node* card : view.children())
            card->find("glow")->setVisible(i++ == middle);
    };
    makeCarousel(view, kStagePitch, shine, kStageAside);
    view.setTouchEnabled(!YahtzeeGuide::isLearning());
}

void YahtzeePVELayer::addRealm(const PveInfo& realm)
{
    auto card = Layout::loadNode("layout/yahtzee/Node_Yahtzee_Pve_Realm.csb");
    auto* picture = card->add(std::make_unique<CheckBoxEx>(
                                  "#" + realm.icon, "",
                                  [this, id = realm.id] {
                                      YahtzeeSound::buttonClick();
                                      openRealm(id);
                                  },
                                  CheckBoxEx::Way::Horizontal),
                              -1);
    picture->setAnchor({0.5f, 0.5f});
    picture->setPosition(card->size().width / 2, card->size().height / 2);
    card->setTag(realm.id ? 0 : kFirstRealmTag);
    showText(*card, "ttf_name", nameOfRealm(realm.id), kStageNameWidth);
    const auto [cleared, all] = YahtzeeConfigHelp::getPlayerProgress(realm.id, app->userData->of<Account>().progress);
    const int percent = 100 * cleared / std::max(all, 1);
    card->find<Progress>("bar")->setPercent(float(percent));
    card->find<Label>("ttf")->setText(std::to_string(percent) + "%");
    card->find("crown")->setVisible(cleared == all);
    part<ScrollView>("scrollview").add(std::move(card));
}

void YahtzeePVELayer::openRealm(int realm, int stage)
{
    if (isQuiet_)
        return;
    stages_ = add(std::make_unique<YahtzeePVEDevilLayer>(realm, stage));
    stages_->onGoneOn = [this](int next) {
        stages_->remove();
        next ? openRealm(next) : openRoad();
    };
    if (!stage)
        stages_->slideIn();
}

} // namespace yahtzee
