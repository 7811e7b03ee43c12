#include "app/product/ludo/views/LudoHallScene.h"
#include "app/Call.h"
#include "app/product/ludo/model/Account.h"
#include "app/product/ludo/views/guide/GuideAnchorTags.h"
#include "app/product/ludo/views/guide/Hints.h"
#include "app/product/ludo/views/guide/LudoGuide.h"

#include "app/GameIds.h"
#include "app/MyApp.h"
#include "app/Platform.h"
#include "app/product/ludo/common/LudoEntries.h"
#include "app/product/ludo/config/LudoConfigHelp.h"
#include "app/product/ludo/model/GameUserOffline.h"
#include "app/product/ludo/views/common/GameAnimation.h"
#include "app/product/ludo/views/hall/Chest.h"
#include "app/product/ludo/views/hall/Festival.h"
#include "app/product/ludo/views/hall/LudoCreateLayer.h"
#include "app/product/ludo/views/hall/LudoCreateOfflineLayer.h"
#include "app/product/ludo/views/hall/TeamLobby.h"
#include "app/product/ludo/views/hall/TeamPage.h"
#include "app/product/ludo/views/popup/PopUpLudoAlert.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/ExitFlow.h"
#include "app/utils/common/JsonValues.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/common/SoundType.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/views/common/AlertView.h"
#include "app/utils/views/common/CheckBoxEx.h"
#include "app/utils/views/common/LightSweep.h"
#include "app/utils/views/guide/GuideController.h"
#include "app/utils/views/lobby/AnteStepper.h"
#include "app/utils/views/lobby/Carousel.h"
#include "app/utils/views/lobby/HallHeader.h"
#include "app/utils/views/lobby/League.h"
#include "app/utils/views/lobby/MailBox.h"
#include "app/utils/views/lobby/Offer.h"
#include "app/utils/views/lobby/Profile.h"
#include "app/utils/views/lobby/Settings.h"
#include "app/utils/views/lobby/SpeedTip.h"
#include "app/utils/views/lobby/Store.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/layout/LayoutFile.h"
#include "engine/nodes/Sprite.h"
#include "engine/scene/Stage.h"
#include "packages/mvc/Cover.h"

#include <algorithm>

namespace ludo {

namespace {

constexpr int kSetupZ = 1;

// The cards
constexpr float kPitch = 410;
constexpr Color kAside{112, 92, 178};
constexpr float kTitleHeight = 0.2f;
constexpr int kLastCardTag = 6002;
/// Seconds between two checks whether the tutorial or a hint can begin.
constexpr float kBeforeGuide = 0.3f;
constexpr float kDotsHeight = 0.22f, kDotPitch = 37;

// The button of the leagues
constexpr int kLeagueLevel = 5;
constexpr float kCaption = 0.36f, kCaptionWidth = 180;

constexpr int kTeamLink = 1;

} // namespace

LudoHallScene::LudoHallScene(const GameEntryArgs& args) : HallScene("LudoHallScene", args)
{
    GuideController::begin<LudoGuide>().askAgain();
}

// ---- Building

void LudoHallScene::onEnter()
{
    layout_ = add(Layout::loadLayer("layout/ludo/Scene_Ludo_Hall.csb"));
    if (app->userData->getIsCorban())
        decorateHall(part("bg"));
    fitBar(part("top"));
    fitBar(part("bottom"));
    layout_->add<HallHeader>();
    addCards();
    connectButtons();
    twinkle(1);
    showOn({GameEvent::EVENT_CHANGE_LANGUAGE}, [this] { changeLanguage(); });
    showOn({GameEvent::ludo_player_level}, [this] { showLeague(); });
    showOn({GameEvent::EVENT_NEW_MAIL}, [this] { showNewMail(); });
    showOn({GameEvent::FIRST_RECHARGE_EVENT, GameEvent::GAME_BIG_GIFT_STATE, GameEvent::GAME_CORBAN_GIFT_STATE,
            GameEvent::EVENT_CHANGE_LANGUAGE},
           [this] { showOffer(); });
    if (app->userData->isOffline())
        playWithoutServer();
    else
        welcome();
}

void LudoHallScene::connectButtons()
{
    const std::pair<const char*, std::function<void()>> buttons[] = {
        {"btn_exit", exitGame},
        {"btn_add_replay", [] { Platform::openAdvertising(); }},
        {"sign_gold_bg", [this] { Store::open(*this, Store::Gold); }},
        {"sign_diamond_bg", [this] { Store::open(*this, Store::Diamonds); }},
        {"touch_booster", [this] { toggleSpeedTip(); }},
        {"touch_level", [this] { explainLevels(); }},
        {"head_win", [this] { Profile::open(*this); }},
        {"btn_setting", [this] { Settings::open(*this); }},
        {"btn_add_friend", [this] { MailBox::open(*this); }},
        {"btn_ranking", [this] { League::open(*this); }},
    };
    for (const auto& [name, action] : buttons)
        addClickEventListener(&part(name), action);
    addClickEventListener(part("sign_gold_bg").find("btn"), [this] { Store::open(*this, Store::Gold); });
    addClickEventListener(part("sign_diamond_bg").find("btn"), [this] { Store::open(*this, Store::Diamonds); });
    constexpr float kShadow = 23;
    const Size league = part("btn_ranking").size();
    part("btn_ranking")
        .add<LightSweep>(LightSweep::Shape::Button, Size{league.width - kShadow, league.height - kShadow}, true);
}

void LudoHallScene::twinkle(int star)
{
    constexpr float kFade = 0.5f, kPause = 1.5f;
    constexpr int kStars = 3;
    part("start_0" + std::to_string(star))
        .run(sequence(fadeOut(kFade), fadeIn(kFade), fadeOut(kFade), wait(kPause),
                      call([this, star] { twinkle(star % kStars + 1); })));
}

void LudoHallScene::changeLanguage()
{
    for (Node* card : carousel().children())
        card->find<Sprite>("title")->setPicture("#ludo_lan_hall_" + card->name() + ".png");
    placeDots();
    showLeague();
}

void LudoHallScene::showLeague()
{
    Node& button = part("btn_ranking");
    const bool takesPart = app->userData->getLevel() >= kLeagueLevel;
    auto* sign = button.find<Sprite>("rank_sign");
    sign->setVisible(takesPart);
    sign->setPicture("#lhi_level_" + std::to_string(app->userData->gold_ranking_index + 1) + ".png");
    Node* caption = button.find("ttf");
    showText(button, "ttf", LudoConfigHelp::getTip("LEACUE"), kCaptionWidth);
    const float place = !takesPart ? 0.5f : UserData::isArLanguage() ? 1 - kCaption : kCaption;
    caption->setPosition(button.size().width * place, caption->position().y);
}

void LudoHallScene::showNewMail()
{
    constexpr const char* kDot = "new";
    Node& mail = part("btn_add_friend");
    KW::remove(mail.child(kDot));
    if (app->userData->getNewMailSign() <= 0)
        return;
    auto* dot = mail.add<Sprite>("#ludo_hall_mail_red_points.png");
    dot->setName(kDot);
    dot->setPosition(mail.size().width - 18, mail.size().height - 18);
}

void LudoHallScene::showOffer()
{
    constexpr const char* kFigure = "offer";
    constexpr float kChestScale = 0.42f;
    const bool isDue = Offer::isDue();
    Node& place = part("btn_reward");
    place.setVisible(false);
    KW::remove(place.parent()->child(kFigure));
    auto* figure =
        place.parent()->add<Puppet>(GameAnimation::fileOf(isDue ? "ludo_anim_Firstcharge_gift_1" : "ludo_baoxiangkai"));
    figure->setName(kFigure);
    figure->setPosition(place.position());
    if (isDue)
        figure->play(1);
    else
        figure->setScale(kChestScale);
    addClickEventListener(figure, [this, isDue] {
        if (isDue)
            Offer::open(*this);
        else
            add(std::make_unique<Chest>(), LobbyPopup::kZ);
    });
}

void LudoHallScene::toggleSpeedTip()
{
    if (speedTip_)
        speedTip_->remove();
    else
        speedTip_ = add<SpeedTip>(part("sign_fly"), [this] { Store::open(*this, Store::More); });
}

// ---- The cards

ScrollView& LudoHallScene::carousel() const
{
    return dynamic_cast<ScrollView&>(part("scrollview"));
}

/// Returns the kinds of match that the server offers. If it offers none, there is still the match on one device, which
/// needs no server.
std::vector<UserData::HallRow> LudoHallScene::halls()
{
    std::vector<UserData::HallRow> rows;
    for (const UserData::HallRow& row : app->userData->getHallData(GAME_LUDO_ID))
        if (findRoomCard(row.hid) && (row.game_id == GAME_LUDO_ID || !row.game_id))
            rows.push_back(row);
    if (rows.empty())
        rows.push_back({GAME_LUDO_ID, PassAndPlay});
    return rows;
}

void LudoHallScene::addCards()
{
    for (const UserData::HallRow& row : app->userData->hall_data)
        if (row.game_id == GAME_LUDO_ID && !findRoomCard(row.hid))
            logLine("not part of this client: Ludo's rooms of kind %d (see kRoomCards)", row.hid);
    carousel().removeChildren();
    for (const UserData::HallRow& row : halls()) {
        const std::string kind = std::to_string(row.hid);
        auto card = std::make_unique<CheckBoxEx>(
            "#lhi_item_" + kind + ".png", "", [this, row] { openCard(row); }, CheckBoxEx::Way::Horizontal);
        card->setName(kind);
        auto* title = card->add<Sprite>();
        title->setName("title");
        title->setPosition(card->size().width / 2, card->size().height * kTitleHeight);
        carousel().add(std::move(card));
    }
    const std::vector<Node*> cards = carousel().children();
    cards.front()->setTag(GuideAnchorTags::FirstCard);
    cards.back()->setTag(kLastCardTag);
    addDots(cards.size());
    makeCarousel(
        carousel(), kPitch, [this](size_t middle) { showDot(middle); }, kAside);
}

void LudoHallScene::addDots(size_t count)
{
    constexpr Size kTouched{kDotPitch, 2 * kDotPitch};
    dots_ = layout_->add<Node>();
    dots_->setName("dots");
    for (size_t i = 0; i < count; ++i) {
        auto* dot = dots_->add<Node>();
        dot->setSize(kTouched);
        dot->setAnchor({0.5f, 0.5f});
        dot->add<Sprite>()->setPosition(kTouched.width / 2, kTouched.height / 2);
        addClickEventListener(dot, [this, i] { turnCarousel(carousel(), i); });
    }
    dots_->fitToScreen([this] {
        const Size screen = Stage::get().size();
        dots_->setPosition(screen.width / 2, screen.height * kDotsHeight);
    });
    placeDots();
}

void LudoHallScene::placeDots() const
{
    const float pitch = LayoutFile::isFromRight() ? -kDotPitch : kDotPitch;
    float place = -float(dots_->childCount() - 1) / 2;
    for (Node* dot : dots_->children())
        dot->setPosition(place++ * pitch, 0);
}

void LudoHallScene::showDot(size_t middle) const
{
    size_t i = 0;
    for (Node* dot : dots_->children())
        dynamic_cast<Sprite*>(dot->children()[0])
            ->setPicture(i++ == middle ? "#ludo_hall_scoll_item1.png" : "#ludo_hall_scoll_item2.png");
}

void LudoHallScene::showLastCard()
{
    constexpr int kSlowest = 6, kFastest = 1; // seconds
    const std::vector<Node*> cards = carousel().children();
    const std::string last = std::to_string(app->userData->of<Account>().lastHall);
    const auto card =
        std::find_if(cards.begin(), cards.end(), [&last](const Node* node) { return node->name() == last; });
    const size_t place = card == cards.end() ? 0 : size_t(card - cards.begin());
    if (args_.isLogin)
        rollCarousel(carousel(), place, float(std::max(kFastest, kSlowest - int(place))));
    else
        turnCarousel(carousel(), place, 0);
}

void LudoHallScene::openCard(const UserData::HallRow& row)
{
    SoundType::LUDO_EFFECT(LudoSound::Click);
    GuideController::endStage(FirstCardHint);
    if (row.hid == PassAndPlay)
        offerSavedGame();
    else
        add(std::make_unique<LudoCreateLayer>(row), kSetupZ);
}

void LudoHallScene::openHall(RoomKind kind)
{
    for (const UserData::HallRow& row : halls())
        if (row.hid == kind)
            add(std::make_unique<LudoCreateLayer>(row), kSetupZ);
}

void LudoHallScene::offerSavedGame()
{
    const long long playerId = app->userData->playerId;
    const std::string saved = GameUserOffline::getSaved(playerId);
    if (saved.empty()) {
        add<LudoCreateOfflineLayer>();
        return;
    }
    PopUpLudoAlert::ask(*this, alertExit_, "SavedGame", [this, playerId, saved](int answer) {
        if (answer)
            return enterOffline(saved);
        GameUserOffline::forgetSaved(playerId);
        add<LudoCreateOfflineLayer>();
    });
}

void LudoHallScene::playWithoutServer()
{
    AlertView::toast(LudoConfigHelp::getTip("LOGIN_NO_SERVER_PLAY"));
    if (args_.isLogin)
        offerSavedGame();
}

// ---- Arrival

void LudoHallScene::welcome()
{
    refreshAccount();
    const Bound bound = sendOn();
    if (bound == Bound::Match)
        return;
    if (!knowsHall()) // new players are guided even on the way to a table, which may refuse them
        delayCallBack(this, kBeforeGuide, [this] { guide(); });
    else if (bound == Bound::Hall)
        showLastCard();
    if (bound == Bound::Hall)
        remindOfLeague();
}

HallScene::Bound LudoHallScene::sendOn()
{
    if (args_.etype == "ludo_team") {
        Call::current.teamId = 0; // the player may have been invited to this very team
        joinSoon([this] { TeamLobby::comeBack(args_); });
        return Bound::Table;
    }
    if (args_.etype != "ludo_join_team_room")
        return HallScene::sendOn();
    Call::current.teamId = 0;
    joinSoon([this] {
        const auto refused = whileAlive(this, [this] {
            if (knowsHall())
                showLastCard();
        });
        TeamLobby::join(args_.teamId, refused, whileAlive(this, [this] { onNotEnoughCoinsHandle(); }));
    });
    return Bound::Table;
}

/// Closes the view in which the player's team waits: with the connection, the player has also given up the team.
void LudoHallScene::onConnectionGivenUp()
{
    if (auto* team = dynamic_cast<TeamPage*>(
            search([](const Node& node) { return dynamic_cast<const TeamPage*>(&node) != nullptr; })))
        team->close();
    HallScene::onConnectionGivenUp();
}

std::map<int, std::function<void()>> LudoHallScene::links()
{
    return {{kTeamLink, [this] { openHall(TeamUp); }}};
}

bool LudoHallScene::knowsHall()
{
    return !GuideController::isLearning() && LudoGuide::knowsHall();
}

bool LudoHallScene::canPay()
{
    const UserData& user = *app->userData;
    const std::vector<long long> antes = AnteStepper::antesOf(halls().front().ante_config, user.getLevel());
    return !antes.empty() && antes.front() <= user.getGold();
}

/// Asks new players whether they would like to practise; later, a hint points at the first card. When something opens
/// over the hint, the hint goes, and comes back afterwards.
void LudoHallScene::guide()
{
    constexpr int kFirstPoint = 0;
    if (knowsHall())
        return GuideController::endStage(FirstCardHint); // the account may have changed while the hint was open
    // Nothing begins while the player is leaving the hall, for a friend's table of another game or for a match whose
    // scene has just been made.
    const bool isLeaving = !GuideController::current() || AppBase::getRunningScene() != this;
    if (isLeaving || Cover::isAnyOpen() || !(GuideController::isLearning() || canPay()))
        GuideController::postponeStage(FirstCardHint);
    else if (GuideController::isLearning())
        GuideController::current()->stepManage({kFirstPoint});
    else if (GuideController::current()->currentStage != FirstCardHint) {
        turnCarousel(carousel(), 0, 0);
        GuideController::offerStage(FirstCardHint);
    }
    delayCallBack(this, kBeforeGuide, [this] { guide(); });
}

/// Lets the host app remind the player of the league: when it ends, and ten hours after its start.
void LudoHallScene::remindOfLeague() const
{
    constexpr long long kReminder = 36000;
    const UserData& user = *app->userData;
    if (user.getLevel() < kLeagueLevel || std::exchange(user.of<Account>().isLeagueAnnounced, true))
        return;
    const long long start = toInteger(user.league, "league_start");
    const long long end = toInteger(user.league, "league_end");
    const auto now = static_cast<long long>(Clock::wall());
    if (now < start || now > end)
        return;
    Platform::sendNotification({1, HostText("106"), HostText("107"), end - now});
    if (start + kReminder >= now)
        Platform::sendNotification({2, HostText("108"), HostText("109"), start + kReminder - now});
}

// ---- Questions and notices

void LudoHallScene::explainLevels()
{
    if (app->userData->getLevel() < HallHeader::kLastLevel)
        PopUpLudoAlert::ask(*this, alertExit_, "LevelUp");
}

REGISTER_VIEW("app.product.ludo.views.LudoHallScene", LudoHallScene);

} // namespace ludo
