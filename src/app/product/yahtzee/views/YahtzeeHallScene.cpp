#include "app/product/yahtzee/views/YahtzeeHallScene.h"

#include "app/Call.h"
#include "app/GameIds.h"
#include "app/MyApp.h"
#include "app/Platform.h"
#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"
#include "app/product/yahtzee/model/Account.h"
#include "app/product/yahtzee/model/BattleSearch.h"
#include "app/product/yahtzee/model/Requests.h"
#include "app/product/yahtzee/views/ChallengeReplay.h"
#include "app/product/yahtzee/views/common/ItemPicture.h"
#include "app/product/yahtzee/views/common/YahtzeeAnimation.h"
#include "app/product/yahtzee/views/common/YahtzeeSound.h"
#include "app/product/yahtzee/views/friendsPlay/YahtzeeFriendsPlayLayer.h"
#include "app/product/yahtzee/views/guaguaka/YahtzeeGuaGuaKaLayer.h"
#include "app/product/yahtzee/views/guide/YahtzeeGuide.h"
#include "app/product/yahtzee/views/hall/PetStage.h"
#include "app/product/yahtzee/views/hall/YahtzeePvpLayer.h"
#include "app/product/yahtzee/views/package/YahtzeePackageLayer.h"
#include "app/product/yahtzee/views/pve/YahtzeePVELayer.h"
#include "app/product/yahtzee/views/shop/YahtzeeShopBigLayer.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/ExitFlow.h"
#include "app/utils/common/JsonValues.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/Placeholders.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/HttpRpcCode.h"
#include "app/utils/seats/Seats.h"
#include "app/utils/views/common/AlertView.h"
#include "app/utils/views/common/Loading.h"
#include "app/utils/views/common/Pastimes.h"
#include "app/utils/views/common/RotateChooseView.h"
#include "app/utils/views/lobby/HallHeader.h"
#include "app/utils/views/lobby/League.h"
#include "app/utils/views/lobby/LeagueNotice.h"
#include "app/utils/views/lobby/MailBox.h"
#include "app/utils/views/lobby/Offer.h"
#include "app/utils/views/lobby/Profile.h"
#include "app/utils/views/lobby/Settings.h"
#include "app/utils/views/lobby/Store.h"
#include "engine/base/Clock.h"
#include "engine/layout/Puppet.h"
#include "packages/mvc/Cover.h"

#include <algorithm>

namespace yahtzee {

namespace {

constexpr const char* kGroups[] = {"stageWall", "bg_center_play", "center_top_menu"};

constexpr int kModeZ = 100;
constexpr float kTitleWidth = 270, kMenuWidth = 108, kLeagueWidth = 200, kOfferWidth = 150;
constexpr long long kBattleStake = 500;

// The menu that folds away: how far it moves, in how many seconds, and in how many its button turns
constexpr float kFolded = 592, kFold = 1, kTurn = 0.5f;

constexpr float kBeforeReminder = 2;
constexpr int kReminder = 4;

enum Link { BattleLink = 2, CampaignLink = 3, FriendsLink = 4, ScratchLink = 5 };

} // namespace

YahtzeeHallScene::YahtzeeHallScene(const GameEntryArgs& args)
    : HallScene("YahtzeeHallScene", args, BattleSearch::current() != nullptr),
      guide_(GuideController::begin<YahtzeeGuide>())
{
    if (const auto search = BattleSearch::current(); search && args.isLogin)
        search->cancel();
}

// ---- Building

void YahtzeeHallScene::onEnter()
{
    layout_ = add(Layout::loadLayer("layout/yahtzee/Scene_Yahtzee_Hall.csb"));
    for (const char* group : kGroups)
        GlobalAutoSize(&part(group));
    for (const char* bar : {"bg_top", "bg_bottom"})
        fitBar(part(bar));
    addScenery();
    layout_->add<HallHeader>();
    pets_ = layout_->add<PetStage>();
    addModes();
    connectButtons();
    const Bound bound = sendOn();
    stays_ = bound == Bound::Hall;
    followAccount();
    delayCallBack(this, kBeforeReminder, [this] { remindOfSeason(); });
    if (bound == Bound::Table)
        teachOnceStaying();
    if (!stays_)
        return;
    LeagueNotice::open(*this);
    if (args_.isUpdate)
        return goOnWithAccount();
    reopenMode();
    teach();
    if (args_.isInGame)
        HttpRpcCode::updatePlayerInfo();
}

/// Reads the account before the hall goes on, since the last match may have changed it. With the old account, the
/// campaign would lack a new stage, and the lesson about scratch cards would end, as if the player had none.
void YahtzeeHallScene::goOnWithAccount()
{
    const auto lesson = YahtzeeGuide::isLearning() ? std::make_shared<Wait>() : nullptr;
    HttpRpcCode::updatePlayerInfo(whileAlive(this, [this] { reopenMode(); }),
                                  whileAlive(this, [this, lesson](long long) {
                                      if (lesson)
                                          lesson->end();
                                      teach();
                                  }));
}

void YahtzeeHallScene::teach()
{
    guide_.onOver = whileAlive(this, [this] {
        chooser_->canTurn = true;
        tellLevel();
    });
    guide_.resume();
}

/// Begins the lesson if the player stays in the hall after all. Called when they are on the way to friends or to
/// another game, which may fail.
void YahtzeeHallScene::teachOnceStaying()
{
    constexpr float kLook = 0.25f;
    constexpr int kQuiet = 4; // checks in a row that must find the player staying, since a single one may be wrong
    lessonTimer_ = every(kLook, [this, looks = 0]() mutable {
        const bool isLeaving = Cover::isAnyOpen() || HttpRequest::isJoining() || app->seats->isSeated() ||
                               AppBase::getRunningScene() != this || GuideController::current() != &guide_;
        looks = isLeaving ? 0 : looks + 1;
        if (looks < kQuiet)
            return;
        lessonTimer_.stop();
        stays_ = true;
        LeagueNotice::open(*this);
        teach();
        tellLevel();
    });
}

void YahtzeeHallScene::addScenery()
{
    for (const char* name : {"sky", "island"})
        part(name).add<Puppet>(std::string("yahtzee_sd/animate/hall/") + name + ".ExportJson")->play(1);
    addFish({92, 14}, 0.5f, 10, 0);
    addFish({610, 196}, 0.45f, 20, -1);
}

void YahtzeeHallScene::addFish(Vec2 place, float scale, float seconds, int z) const
{
    constexpr Color kFar{180, 200, 220};
    Node* fish = part("stageWall").add(YahtzeeAnimation::fishAnimation(seconds), z);
    fish->setAnchor({0.5f, 0});
    fish->setPosition(place);
    fish->setScale(scale);
    if (z < 0)
        fish->setColor(kFar);
}

void YahtzeeHallScene::connectButtons()
{
    const std::pair<const char*, std::function<void()>> buttons[] = {
        {"center_top_menu_tagButtton", [this] { foldMenu(); }},
        {"center_top_menu_scrathButtton", [this] { openCards(); }},
        {"center_top_menu_shopButtton", [this] { add(std::make_unique<YahtzeeShopBigLayer>(), kModeZ)->slideIn(); }},
        {"center_top_menu_newsButtton", [] { Platform::openAdvertising(); }},
        {"center_top_menu_packaceButtton", [this] { add(std::make_unique<YahtzeePackageLayer>(), kModeZ)->slideIn(); }},
        {"center_top_menu_mallButtton", [this] { MailBox::open(*this); }},
        {"node_head_kuang", [this] { Profile::open(*this); }},
        {"exp", [this] { explainLevel(); }},
        {"recharge_gold", [this] { Store::open(*this, Store::Gold); }},
        {"recharge_diamond", [this] { Store::open(*this, Store::Diamonds); }},
        {"node_firstCharge", [this] { Offer::open(*this); }},
        {"bottom_league_wall", [this] { League::open(*this); }},
        {"bottom_set", [this] { Settings::open(*this); }},
    };
    for (const auto& [name, action] : buttons)
        addClickEventListener(&part(name), [this, action = action] {
            hasChosen_ = true;
            action();
        });
    addClickEventListener(&part("bottom_back"), exitGame, "cancel-click");
}

void YahtzeeHallScene::followAccount()
{
    showOn({GameEvent::EVENT_CHANGE_LANGUAGE}, [this] {
        showTexts();
        showSigns();
    });
    showOn({GameEvent::EVENT_NEW_MAIL, Account::NEW_ITEM, Account::NEW_CARDS, GameEvent::FIRST_RECHARGE_EVENT,
            GameEvent::GAME_BIG_GIFT_STATE, GameEvent::GAME_CORBAN_GIFT_STATE},
           [this] { showSigns(); });
    showOn({GameEvent::ludo_player_level}, [this] { tellLevel(); });
}

void YahtzeeHallScene::showTexts() const
{
    struct Text {
        const char *place, *name, *key;
        float width;
    };
    constexpr Text kTexts[] = {
        {"mode_10", "ttf", "YA_HALL_STORY", kTitleWidth},
        {"mode_11", "ttf", "YA_HALL_FRIENDS", kTitleWidth},
        {"mode_12", "ttf", "YA_TITLE_BATTLE", kTitleWidth},
        {"center_top_menu_scrathButtton", "ttf", "YA_TITLE_SCRATCHER", kMenuWidth},
        {"center_top_menu_shopButtton", "ttf", "YA_SHOP_SHOP", kMenuWidth},
        {"center_top_menu_newsButtton", "ttf", "YA_HALL_VIDEO", kMenuWidth},
        {"center_top_menu_packaceButtton", "ttf", "YA_TITLE_KNAPSACK", kMenuWidth},
        {"center_top_menu_mallButtton", "ttf", "YA_TITLE_MAIL", kMenuWidth},
        {"bottom_league_wall", "league_ttf", "YA_TITLE_LEAGUE", kLeagueWidth},
    };
    for (const Text& text : kTexts)
        showText(part(text.place), text.name, YahtzeeConfigHelp::getTip(text.key), text.width);
    pets_->showTexts();
}

// ---- The ways to play

/// The ways to play, in reading order. During the tutorial, which points at them by their positions, the order is
/// fixed.
std::array<Hall, 3> YahtzeeHallScene::modes() const
{
    if (YahtzeeGuide::isLearning())
        return {FriendsHall, CampaignHall, RankedHall};
    std::array<Hall, 3> modes{CampaignHall, FriendsHall, RankedHall};
    const int last = app->userData->of<Account>().lastHall;
    const Hall front = last == FriendsHall || last == CampaignHall ? Hall(last) : RankedHall;
    while (modes[args_.isLogin ? 2 : 1] != front)
        std::rotate(modes.begin(), modes.begin() + 1, modes.end());
    return modes;
}

void YahtzeeHallScene::addModes()
{
    std::array<RotateChooseView::Card, 3> cards;
    const std::array<Hall, 3> order = modes();
    for (size_t i = 0; i < order.size(); ++i)
        cards[i] = {&part("mode_" + std::to_string(order[i])), [this, mode = order[i]] {
                        YahtzeeSound::buttonClick();
                        hasChosen_ = true;
                        openMode(mode, true);
                    }};
    chooser_ = part("modes").add<RotateChooseView>(std::move(cards));
    chooser_->canTurn = !YahtzeeGuide::isLearning();
    if (args_.isLogin && !YahtzeeGuide::isLearning())
        chooser_->spin();
}

void YahtzeeHallScene::openMode(Hall mode, bool slides)
{
    if (mode_)
        return;
    app->userData->of<Account>().lastHall = mode;
    switch (mode) {
    case CampaignHall: return openCampaign(0, slides);
    case RankedHall: return show(std::make_unique<YahtzeePvpLayer>(), slides);
    case FriendsHall:
        const auto showPeople = [this, slides](const nlohmann::json& people) {
            if (slides || !hasChosen_)
                show(std::make_unique<YahtzeeFriendsPlayLayer>(people), slides);
        };
        Requests::getChallenges(whileAlive(this, showPeople), slides);
    }
}

/// Opens the campaign. `stage`: the one from which the player comes back, or 0.
void YahtzeeHallScene::openCampaign(int stage, bool slides)
{
    if (app->userData->of<Account>().progress.empty())
        AlertView::toast(YahtzeeConfigHelp::getTip("YA_PEV_CLOSE"));
    else
        show(std::make_unique<YahtzeePVELayer>(stage), slides);
}

void YahtzeeHallScene::openCards()
{
    auto* cards = add(std::make_unique<YahtzeeGuaGuaKaLayer>(), kModeZ);
    cards->onClosed = [this] { guide_.resume(); };
    if (!YahtzeeGuide::isLearning()) // the lesson points at a card at once
        cards->slideIn();
}

/// Opens the screen of a way to play, unless one is open already. `slides`: it slides in. Otherwise it appears at once,
/// and ignores taps for a moment: they were meant for the hall, and could cost a stake here.
void YahtzeeHallScene::show(std::unique_ptr<ModeLayer> layer, bool slides)
{
    if (mode_)
        return;
    ModeLayer* shown = add(std::move(layer), kModeZ);
    mode_ = shown;
    if (slides)
        shown->slideIn();
    else
        catchLateFinger(*this);
}

void YahtzeeHallScene::reopenMode()
{
    const int last = app->userData->of<Account>().lastHall;
    const std::optional<int> stage = std::exchange(app->userData->of<Account>().lastStage, std::nullopt);
    if (YahtzeeGuide::isLearning() || hasChosen_)
        return;
    if (last == CampaignHall && stage)
        openCampaign(*stage, false);
    else if (last == FriendsHall || last == RankedHall)
        openMode(Hall(last));
}

// ---- Calls and the network

void YahtzeeHallScene::joinRoom(long long roomId)
{
    HttpRpcCode::rpcJoinOpenRoom(roomId, whileAlive(this, [this] { onNotEnoughCoinsHandle(); }));
}

void YahtzeeHallScene::openBattle()
{
    Requests::playWithFriends(kBattleStake, Call::giveUpBattle);
}

std::map<int, std::function<void()>> YahtzeeHallScene::links()
{
    return {{BattleLink, [this] { openMode(RankedHall); }},
            {CampaignLink, [this] { openMode(CampaignHall); }},
            {FriendsLink, [this] { openMode(FriendsHall, true); }},
            {ScratchLink, [this] { openCards(); }}};
}

bool YahtzeeHallScene::needsNetwork() const
{
    return !child(ChallengeReplay::kTag);
}

void YahtzeeHallScene::qelGlobalOnNetworkStateChanged(int state)
{
    HallScene::qelGlobalOnNetworkStateChanged(state);
    isOffline_ = state == 0;
    const auto tell = [this] {
        if (isOffline_)
            qelGlobalOnNetworkStateChanged(0);
    };
    if (Node* replay = child(ChallengeReplay::kTag); replay && isOffline_)
        replay->whenLeft(whileAlive(this, [this, tell] { delayCallBack(this, 0, tell); }));
}

void YahtzeeHallScene::onConnectionGivenUp()
{
    HallScene::onConnectionGivenUp();
    if (const auto search = BattleSearch::current())
        search->cancel();
}

// ---- The menu, signs and notices

void YahtzeeHallScene::foldMenu()
{
    Node& menu = part("center_top_menu");
    isFolded_ = !isFolded_;
    const float way = isFolded_ ? kFolded * menu.scale() : 0;
    const float x = UserData::isArLanguage() ? layout_->size().width + way : -way;
    menu.stopActions();
    menu.run(ease(Ease::BounceOut, ::moveTo(kFold, {x, menu.position().y})));
    Node& button = part("center_top_menu_tagButtton");
    button.stopActions();
    button.run(rotateTo(kTurn, isFolded_ ? 540 : 0));
}

void YahtzeeHallScene::showSigns() const
{
    const Account& own = app->userData->of<Account>();
    const auto sign = [this](const char* button, bool isNew) { part(button).find("new")->setVisible(isNew); };
    sign("center_top_menu_mallButtton", app->userData->getNewMailSign() > 0);
    sign("center_top_menu_packaceButtton", own.hasNewItem);
    sign("center_top_menu_scrathButtton", !own.items.empty());
    part("node_firstCharge").setVisible(Offer::isDue());
    showText(part("node_firstCharge"), "ttf_bg_sc", Offer::title(), kOfferWidth);
}

void YahtzeeHallScene::tellLevel()
{
    if (stays_ && !YahtzeeGuide::isLearning() && !YahtzeeGuide::shown())
        celebrateLevel();
}

void YahtzeeHallScene::explainLevel() const
{
    const PlayerLevel* next = YahtzeeConfigHelp::getDiamondsByLevel(app->userData->getLevel() + 1);
    if (!next)
        return;
    const auto text = [](const std::string& key) { return YahtzeeConfigHelp::getTip(key); };
    const int experience = int(app->userData->getExp());
    const std::string level = std::to_string(next->level);
    AlertView::show({text("HOW_LEVEL_UP"),
                     fillMarkers(text(next->pet ? "LEVEL_UP_INSTRUCT_PET" : "LEVEL_UP_INSTRUCT"),
                                 {{"XP_COUNT", std::to_string(YahtzeeConfigHelp::getCurExp(experience).missing)},
                                  {"LEVEL", level},
                                  {"RANK", text("CHENG_HAO" + level)},
                                  {"PET", nameOf(next->pet)},
                                  {"DIAMONDS", std::to_string(next->diamonds)}})},
                    AlertView::Message);
}

void YahtzeeHallScene::remindOfSeason() const
{
    const long long left =
        toInteger(app->userData->of<Account>().season, "endTime") - static_cast<long long>(Clock::wall());
    if (left > 0)
        Platform::sendNotification({kReminder, HostText("118"), HostText("119"), left});
}

REGISTER_VIEW("app.product.yahtzee.views.YahtzeeHallScene", YahtzeeHallScene);

} // namespace yahtzee
