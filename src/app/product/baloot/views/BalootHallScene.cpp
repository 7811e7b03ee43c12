#include "app/product/baloot/views/BalootHallScene.h"

#include "app/Call.h"
#include "app/GameIds.h"
#include "app/MyApp.h"
#include "app/Platform.h"
#include "app/product/baloot/BalootEntries.h"
#include "app/product/baloot/config/BalootConfigHelp.h"
#include "app/product/baloot/model/Account.h"
#include "app/product/baloot/model/GameUser.h"
#include "app/product/baloot/model/Requests.h"
#include "app/product/baloot/views/Animations.h"
#include "app/product/baloot/views/guide/BalootGuide.h"
#include "app/product/baloot/views/hall/PrivateTable.h"
#include "app/product/baloot/views/race/TournamentSignUp.h"
#include "app/product/baloot/views/rank/WeeklyRanking.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/ExitFlow.h"
#include "app/utils/common/Formats.h"
#include "app/utils/common/JsonValues.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/Placeholders.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/network/HttpRpcCode.h"
#include "app/utils/seats/Seats.h"
#include "app/utils/views/common/AlertView.h"
#include "app/utils/views/common/CommonAnimation.h"
#include "app/utils/views/lobby/Face.h"
#include "app/utils/views/lobby/HallHeader.h"
#include "app/utils/views/lobby/League.h"
#include "app/utils/views/lobby/MailBox.h"
#include "app/utils/views/lobby/Offer.h"
#include "app/utils/views/lobby/Profile.h"
#include "app/utils/views/lobby/Settings.h"
#include "app/utils/views/lobby/Store.h"
#include "engine/layout/Puppet.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/Sprite.h"

#include <algorithm>

namespace baloot {

namespace {

using nlohmann::json;

/// The titles of the rooms, in the order in which the account lists them.
constexpr const char* kRoomTitles[] = {"TRAINING_ROOM", "RRIMARY", "INTERMEDIATE", "ADVANCED", "INVITE_FRIENDS"};
constexpr size_t kFriends = 4;
/// The `hall_type` of the room where players open tables of their own.
constexpr int kPrivateTables = 2;

constexpr float kRefresh = 60; // seconds
constexpr float kBeforeGuide = 0.3f;

} // namespace

BalootHallScene::BalootHallScene(const GameEntryArgs& args) : HallScene("BalootHallScene", args)
{
    GuideController::begin<BalootGuide>();
}

void BalootHallScene::onEnter()
{
    layout_ = add(Layout::loadLayer("layout/baloot/Scene_Baloot_Hall.csb"));
    fitBar(part("top"));
    fitBar(part("bottom"));
    layout_->add<HallHeader>();
    if (app->userData->getIsCorban()) {
        part("sheep").add(CommonAnimation::actionZSJYang());
    }
    connectButtons();
    layout_->whenScreenChanges([this] { showTexts(); });
    followAccount();
    refreshAccount();
    showTournamentTime();
    every(kRefresh, [] {
        if (!isAtTable())
            HttpRpcCode::updatePlayerInfo();
    });
    GameEvent::addEventListener(GameEvent::UPDATE_SERVERTIME, *this, [this](const Event&) { onSecond(); });
    addSystemLogLudo();
    whenLeft(addSystemLogLudo);
    if (sendOn() != Bound::Hall)
        return;
    delayCallBack(this, kBeforeGuide, [] { BalootGuide::start(); });
}

void BalootHallScene::followAccount()
{
    showOn({GameEvent::EVENT_CHANGE_LANGUAGE}, [this] { showTexts(); });
    showOn({Account::NEW_HALL_PLAYERS}, [this] { showPlayerCounts(false); });
    showOn({Account::NEW_CHAMPIONS}, [this] { showChampions(); });
    showOn({GameEvent::EVENT_NEW_MAIL}, [this] { showNewMail(); });
    showOn({GameEvent::ludo_player_level}, [this] { showLeague(); });
    showOn({GameEvent::FIRST_RECHARGE_EVENT, GameEvent::GAME_BIG_GIFT_STATE, GameEvent::GAME_CORBAN_GIFT_STATE},
           [this] { showOffer(); });
}

void BalootHallScene::connectButtons()
{
    const std::vector<Room> all = rooms();
    for (size_t i = 0; i < std::min(all.size(), std::size(kRoomTitles)); ++i)
        addClickEventListener(&part("ck_" + std::to_string(i + 1)), [this, room = all[i]] { joinHall(room); });
    part("btn_vidio").find("icon_bg")->setVisible(false);
    const std::pair<const char*, std::function<void()>> buttons[] = {
        {"btn_exit", [] { leave(); }},
        {"btn_vidio", [] { Platform::openAdvertising(); }},
        {"ck_phb", [this] { add(std::make_unique<WeeklyRanking>(), LobbyPopup::kZ); }},
        {"btn_notice", [this] { MailBox::open(*this); }},
        {"ck_match", [this] { openTournament(); }},
        {"icon", [this] { League::open(*this); }},
        {"sign_gold_bg", [this] { Store::open(*this, Store::Gold); }},
        {"sign_diamonds_bg", [this] { Store::open(*this, Store::Diamonds); }},
        {"btn_gold", [this] { Store::open(*this, Store::Gold); }},
        {"btn_diamond", [this] { Store::open(*this, Store::Diamonds); }},
        {"btn_setting", [this] { openSettings(); }},
        {"head_win", [this] { Profile::open(*this); }},
    };
    for (const auto& [name, action] : buttons)
        addClickEventListener(&part(name), action);
    part("ck_1").setTag(BalootGuide::TrainingRoom);
    part("stakes").setTag(BalootGuide::Stakes);
    part("ck_5").setTag(BalootGuide::PrivateTables);
    part("btn_setting").setTag(BalootGuide::SettingsButton);
}

void BalootHallScene::showTexts() const
{
    constexpr float kMargin = 64;
    const auto& tip = BalootConfigHelp::getTip;
    const Node& stand = part("ck_phb");
    showText(stand, "ttf_thebest", tip("THE_BEST"), stand.size().width - kMargin);
    showText(stand, "ranninglist_ttf", tip("RANNING_LIST"), 190);
    const Node& banner = part("ck_match");
    for (const auto& [name, text] : {std::pair("touranment_ttf", "TOURANMENT"),
                                     {"reward_ttf", "REWARD"},
                                     {"ttf", "UP_TO"},
                                     {"race_ttf", "THE_DISTANCE"}})
        showText(banner, name, tip(text), banner.size().width - kMargin);
    showRooms();
}

void BalootHallScene::showNewMail() const
{
    part("btn_notice").find("icon_bg")->setVisible(app->userData->getNewMailSign() > 0);
}

void BalootHallScene::showLeague() const
{
    const UserData& user = *app->userData;
    const int league = user.getLevel() < LeagueLocked::kFirstLevel ? 0 : user.gold_ranking_index + 1;
    part("btn_ranking").find<Sprite>("icon")->setPicture("#baloot_hall_dan" + std::to_string(league) + ".png");
}

void BalootHallScene::showChampions() const
{
    const std::vector<json> champions = toList(app->userData->of<Account>().champions);
    for (size_t place = 0; place < 3 && place < champions.size(); ++place) {
        const json& player = champions[place];
        const Node& frame = part("phb_no" + std::to_string(place + 1) + "_kuang");
        showFace(*frame.find("face"), toInteger(player, "playerId"), toText(player, "icon"), frame.size().width);
    }
}

void BalootHallScene::showOffer()
{
    Node& place = part("first_recharge");
    place.removeChildren();
    if (!Offer::isDue())
        return;
    auto* box = place.add<Puppet>(animationFile("baloot_anim_Firstcharge_gift_fanti"));
    box->play(1);
    addClickEventListener(box, [this] { Offer::open(*this); });
}

void BalootHallScene::leave()
{
    if (Platform::isDesktop())
        app->enterLoginScene();
    else
        endToQelHandle();
}

HallScene::Bound BalootHallScene::sendOn()
{
    constexpr long long kSoon = 600; // seconds
    const long long left = app->userData->of<Account>().secondsToMatch();
    if (args_.isTournament && app->userData->of<Account>().getMatchInfo("is_enroll") == 1 && left <= kSoon) {
        if (left == 0) {
            enterTournament();
            return Bound::Match;
        }
        if (!Call::isBattleDue())
            app->userData->of<Account>().remindOfMatch();
    }
    if (!args_.get<HallEntry>().toTournament)
        return HallScene::sendOn();
    openTournament();
    return Bound::Hall;
}

void BalootHallScene::openTournament()
{
    add(std::make_unique<TournamentSignUp>(), LobbyPopup::kZ, TournamentSignUp::kTag);
}

/// The tutorial leads through the settings to the rules.
void BalootHallScene::openSettings()
{
    Settings* settings = Settings::open(*this);
    if (!GuideController::isLearning())
        return;
    Node* rules = settings->find("list")->children().back();
    rules->setTag(BalootGuide::RulesEntry);
    addClickEventListener(
        rules, [] { BalootGuide::reach(BalootGuide::InRules); }, "");
    settings->onOpened = [] { BalootGuide::reach(BalootGuide::InSettings); };
    settings->whenLeft([this] { delayCallBack(this, 0, [] { BalootGuide::reach(BalootGuide::BackInHall); }); });
}

bool BalootHallScene::needsNetwork() const
{
    return Platform::name() == "android";
}

bool BalootHallScene::isAtTable()
{
    return app->seats->isSeated();
}

// ---- The rooms

std::vector<BalootHallScene::Room> BalootHallScene::rooms()
{
    return app->userData->getHallData(GAME_BALOOT_ID);
}

void BalootHallScene::showRooms() const
{
    constexpr float kGap = 12, kCoin = 36;
    const auto& tip = BalootConfigHelp::getTip;
    const std::vector<Room> all = rooms();
    long long most = 0;
    for (const Room& room : all)
        most = std::max<long long>(most, room.ante);
    const std::string highest = std::to_string(most);
    for (size_t i = 0; i < std::min(all.size(), std::size(kRoomTitles)); ++i) {
        const Node& row = part("ck_" + std::to_string(i + 1));
        const Node& terms = *row.find("inner_bg");
        const float titleWidth =
            std::abs(terms.position().x - row.find("ttf")->position().x) - terms.size().width - kGap;
        showText(row, "ttf", tip(kRoomTitles[i]), titleWidth);
        if (i == kFriends) {
            showText(row, "touranment_ttf", tip("PRIVATE_TABLE"), terms.size().width - kGap);
            showText(terms, "ttf", tip("INVITE_FRIENDS_TO_PLAY"));
            continue;
        }
        const float half = terms.size().width / 2 - kGap;
        showText(terms, "ttf_01", tip("BET"), half);
        showText(terms, "ttf_02", tip("REWARD"), half);
        for (const char* stake : {"ttf_num_01", "ttf_num_02"}) {
            showText(terms, stake, highest, half - kCoin); // so all rows have the size that the highest stake needs
            terms.find<Label>(stake)->setText(std::to_string(all[i].ante));
        }
    }
    showPlayerCounts(true);
}

/// Shows how many play in each room. A room whose count is 0 or missing keeps its last text, unless all texts are
/// written anew (`isAllWritten`).
void BalootHallScene::showPlayerCounts(bool isAllWritten) const
{
    constexpr float kNameRises = 13;
    const std::vector<Room> all = rooms();
    for (size_t i = 0; i < std::min(all.size(), std::size(kRoomTitles)); ++i) {
        const int players = app->userData->of<Account>().playersIn(all[i].hid);
        const Node& row = part("ck_" + std::to_string(i + 1));
        Node &online = *row.find("online"), &name = *row.find("ttf");
        if (players <= 0 && !(isAllWritten && online.visible()))
            continue;
        if (!online.visible())
            name.setPosition(name.position() + Vec2{0, kNameRises});
        online.setVisible(true);
        showText(online, "people_nums_ttf",
                 fillMarkers(BalootConfigHelp::getTip("PLAYERS_ONLINE"), {{"nums", std::to_string(players)}}));
    }
}

void BalootHallScene::joinHall(const Room& room)
{
    BalootGuide::reach(BalootGuide::AtTable);
    if (room.hall_type == kPrivateTables)
        add(std::make_unique<PrivateTable>(room), LobbyPopup::kZ);
    else if (app->userData->getGold() < room.ante)
        onNotEnoughCoinsHandle();
    else
        HttpRpcCode::rpcJoinRoom(room.hid, room.ante, room.hall_type, std::nullopt);
}

/// Opens the private tables, also when the account lists no room for them.
void BalootHallScene::openPrivateTables()
{
    Room friends;
    for (const Room& room : rooms())
        if (room.hid == kPrivateHall)
            friends = room;
    add(std::make_unique<PrivateTable>(friends), LobbyPopup::kZ);
}

void BalootHallScene::openBattle()
{
    constexpr long long kLeastStake = 500;
    if (app->userData->getGold() < kLeastStake)
        AlertView::toast(BalootConfigHelp::getTip("COMMON_NOT_GOLD"));
    openPrivateTables();
}

std::map<int, std::function<void()>> BalootHallScene::links()
{
    constexpr int kPrivateTableLink = 5;
    return {{kPrivateTableLink, [this] { openPrivateTables(); }}};
}

// ---- The clock

void BalootHallScene::onSecond()
{
    constexpr int kPause = 10;
    if (untilCount_-- == 0) {
        untilCount_ = kPause - 1;
        Requests::countPlayers();
    }
    showTournamentTime();
}

/// Shows the time until the next tournament. When the tournament begins, reads the account, which then names another
/// tournament. Since the server's clock may be behind, reads it again after 2 s and 10 s. For players who have signed
/// up, reads the account only after 10 s: until then they are being led to the tournament.
void BalootHallScene::showTournamentTime()
{
    constexpr int kAgain = 2, kLast = 10;
    const Account& account = app->userData->of<Account>();
    const long long left = account.secondsToMatch();
    part<Label>("time_ttf").setText(serverFormatNumber1(left));
    sinceBegin_ = left > 0 ? -1 : sinceBegin_ + 1;
    const bool isKnown = account.getMatchInfo("begin_time") > 0, isEnrolled = account.getMatchInfo("is_enroll") == 1;
    const bool asks = sinceBegin_ == 0 || (isKnown && (sinceBegin_ == kAgain || sinceBegin_ == kLast));
    if (asks && !isAtTable() && (!isEnrolled || sinceBegin_ == kLast))
        HttpRpcCode::updatePlayerInfo();
}

REGISTER_VIEW("app.product.baloot.views.BalootHallScene", BalootHallScene);

} // namespace baloot
