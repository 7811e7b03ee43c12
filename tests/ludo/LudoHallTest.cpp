#include "app/Call.h"
#include "app/HostNews.h"
#include "app/host/AndroidHost.h"
#include "app/product/ludo/config/LudoConfigHelp.h"
#include "app/product/ludo/model/Account.h"
#include "app/product/ludo/model/GameUser.h"
#include "app/product/ludo/model/GameUserOffline.h"
#include "app/product/ludo/views/guide/Hints.h"
#include "app/product/ludo/views/hall/Festival.h"
#include "app/product/ludo/views/hall/LudoCreateLayer.h"
#include "app/product/ludo/views/hall/LudoCreateOfflineLayer.h"
#include "app/product/ludo/views/hall/TeamPage.h"
#include "app/product/ludo/views/popup/PopUpLudoAlert.h"
#include "app/utils/common/Formats.h"
#include "app/utils/config/ClientTexts.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/views/LoginScene.h"
#include "app/utils/views/guide/GuideController.h"
#include "app/utils/views/guide/GuideOverlay.h"
#include "app/utils/views/guide/GuideSlide.h"
#include "app/utils/views/lobby/AnteStepper.h"
#include "app/utils/views/lobby/CodePopup.h"
#include "app/utils/views/lobby/League.h"
#include "app/utils/views/lobby/LeagueNotice.h"
#include "app/utils/views/lobby/LevelUp.h"
#include "app/utils/views/lobby/Rules.h"
#include "app/utils/views/lobby/Settings.h"
#include "app/utils/views/lobby/Shortage.h"
#include "app/utils/views/lobby/Store.h"
#include "engine/layout/LayoutFile.h"
#include "engine/nodes/Label.h"
#include "engine/ui/CheckBox.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/TextField.h"
#include "support/HallTest.h"

namespace ludo {

namespace {

class LudoHallTest : public HallTest {
protected:
    LudoHallTest() : HallTest(GAME_LUDO_ID) {}

    void enterHall(GameEntryArgs args = {})
    {
        args.isLogin = true;
        app->enterHall(args);
        advance(7); // until the hall's cards have stopped moving
    }
    static GameUser& room() { return dynamic_cast<GameUser&>(*app->gameUser); }
    void openCard(RoomKind kind)
    {
        auto* cards = running().find<ScrollView>("scrollview");
        const std::vector<Node*> all = cards->children();
        Node* card = cards->child(std::to_string(kind));
        const auto place = float(std::find(all.begin(), all.end(), card) - all.begin());
        cards->scrollTo({100 * place / float(all.size() - 1), 0});
        advance(0.1f);
        tap(card);
        advance(0.5f);
    }
    void comeBackToTeam()
    {
        const LoginReply login(
            ask(ACT_LOGIN_CODE, {{"accName", "layla"}, {"password", "any"}, {"gameId", GAME_LUDO_ID}}),
            Call::prepareLogin());
        login.takeAccount();
        hideNews();
        login.follow(login.route());
        ASSERT_TRUE(wait([] { return shown<TeamPage>() != nullptr; }));
    }
    void leaveTeam()
    {
        press("btn_back");
        tap(shown<PopUpLudoAlert>()->find("btn_sure"));
        EXPECT_FALSE(shown<TeamPage>());
    }
};

TEST_F(LudoHallTest, EachCardLeadsIntoItsMatch)
{
    for (const server::Hall& hall : server::halls()) {
        if (hall.gameId != GAME_LUDO_ID || hall.hid == TeamUp) // a team first waits for a partner
            continue;
        const auto kind = RoomKind(hall.hid);
        SCOPED_TRACE(kind);
        enterHall();
        ASSERT_TRUE(running().find("scrollview")->child(std::to_string(kind))) << "kRoomCards lacks this kind";
        openCard(kind);
        press("btn_play");
        EXPECT_TRUE(wait([] { return isIn("Tolvane"); }));
        EXPECT_EQ(room().room_type, kind);
        advance(1);
    }
}

TEST_F(LudoHallTest, ADotLeadsToItsCardAndTheMouseWheelOrAFlickToTheNext)
{
    enterHall();
    const Node* card = running().find("scrollview")->child("4");
    EXPECT_LT(card->scale(), 0.9f);
    tap(running().find("dots")->children()[3]);
    advance(1);
    EXPECT_NEAR(card->scale(), 1, 0.01f);
    EXPECT_FALSE(shown<LudoCreateLayer>());
    stage.wheelTurned(middleOf(*card), {0, -1});
    advance(1);
    EXPECT_NEAR(running().find("scrollview")->child("5")->scale(), 1, 0.01f);
    const Vec2 middle = middleOf(*running().find("scrollview"));
    drag(middle - Vec2{150, 0}, middle + Vec2{150, 0});
    advance(0.4f);
    EXPECT_NEAR(card->scale(), 1, 0.01f) << "a flick leads to the next card, too";
}

/// After the login, the cards move until the kind of match played last is in the middle.
TEST_F(LudoHallTest, ACardOpensOnceItStandsInTheMiddle)
{
    const struct {
        RoomKind last;
        float after;
        bool opens;
    } taps[] = {{TwoPlayers, 2, false}, {TwoPlayers, 5.7f, true}, {PassAndPlay, 0.5f, true}};
    for (const auto& [last, after, opens] : taps) {
        app->userData->of<Account>().lastHall = last;
        GameEntryArgs args;
        args.isLogin = true;
        app->enterHall(args);
        advance(after);
        const Node& cards = *running().find("scrollview");
        tap(&cards);
        advance(0.5f);
        EXPECT_EQ(shown<LudoCreateLayer>() || shown<LudoCreateOfflineLayer>(), opens) << last << " after " << after;
        EXPECT_NEAR(cards.child(std::to_string(last))->scale(), 1, 0.05f) << "it is the one that was to come";
    }
}

TEST_F(LudoHallTest, AWrongCodeCanBeMended)
{
    const server::Terms table{GAME_LUDO_ID, PrivateRoom, 100, Classic};
    const long long roomId = dev->lobby.sitDown(*dev->lobby.logIn("Omar"), table)->roomId;
    enterHall();
    openCard(PrivateRoom);
    press("btn_join");
    auto* code = shown<CodePopup>()->find("edix_bg")->find<TextField>("code");
    type("123");
    stage.textTarget()->submitText();
    ASSERT_TRUE(wait([this] { return !messages().empty(); })) << "there is no such table";
    advance(5);
    ASSERT_TRUE(shown<CodePopup>());
    code->setText(std::to_string(roomId));
    press("btn_sure");
    EXPECT_TRUE(wait([] { return isIn("TolvaneGameScene"); }));
}

/// A table's number must not open a team, nor a team's number a table: the player would pay a stake for the wrong
/// match.
TEST_F(LudoHallTest, ATableIsNoTeamAndATeamIsNoTable)
{
    for (const auto& [card, other] : {std::pair(TeamUp, PrivateRoom), {PrivateRoom, TeamUp}}) {
        const long long number =
            dev->lobby.sitDown(*dev->lobby.logIn("Omar"), {GAME_LUDO_ID, other, 100, Classic})->roomId;
        enterHall();
        openCard(card);
        press("btn_join");
        type(std::to_string(number));
        stage.textTarget()->submitText();
        ASSERT_TRUE(wait([this] { return !messages().empty(); })) << card;
        EXPECT_FALSE(account().table.lock()) << card;
    }
}

TEST_F(LudoHallTest, WhoHasFoundedATeamSeesTheFriendComeAndGo)
{
    enterHall();
    openCard(TeamUp);
    press("btn_play");
    ASSERT_TRUE(wait([this] { return account().table.lock() != nullptr; }));
    server::Account& omar = *dev->lobby.logIn("Omar");
    const std::shared_ptr<server::Table> team = account().table.lock();
    const auto canInvite = [] { return running().find("invite")->visibleOnStage(); };
    ASSERT_TRUE(wait([&] { return canInvite(); }));
    ASSERT_TRUE(dev->lobby.sitDown(omar, *team));
    team->onArrive(*team->find(omar.playerId));
    EXPECT_TRUE(wait([&] { return !canInvite(); }));
    dev->lobby.standUp(omar);
    EXPECT_TRUE(wait([&] { return canInvite(); }));
}

TEST_F(LudoHallTest, ATypedNameTakesThePlaceOfTheGivenOne)
{
    enterHall();
    openCard(PassAndPlay);
    auto* name = running().find<TextField>("editbox_ttf_1");
    tap(name);
    type("Sara");
    EXPECT_EQ(name->text(), "Sara");
    tap(running().find("editbox_ttf_2"));
    tap(name);
    type("h");
    EXPECT_EQ(name->text().size(), 5u) << "the player's own name is kept";
    tap(running().find("sign_2"));
    type("Omar");
    EXPECT_EQ(running().find<TextField>("editbox_ttf_2")->text(), "Omar") << "the pawn beside it leads there, too";
    LANGUAGE = "ar";
    EXPECT_EQ(running().add<LudoCreateOfflineLayer>()->find<TextField>("editbox_ttf_2")->text(), "اللاعب 2");
}

TEST_F(LudoHallTest, WithoutAServerThereIsThisDevice)
{
    app->userData = std::make_unique<UserData>(UserData::kOfflinePlayer, 777, "");
    enterHall();
    EXPECT_TRUE(shown<LudoCreateOfflineLayer>());
    press("btn_play");
    EXPECT_TRUE(wait([] { return isIn("TolvaneOfflineScene"); }));
}

TEST_F(LudoHallTest, TheLaunchLeadsWhereItWants)
{
    server::Account& friendly = *dev->lobby.logIn("Omar");
    const long long roomId = dev->lobby.sitDown(friendly, {GAME_LUDO_ID, PrivateRoom, 100, Classic})->roomId;
    const auto named = [&] {
        GameEntryArgs args;
        args.etype = "ludo_join_private_room";
        args.roomId = roomId;
        return args;
    };
    enterHall(named());
    EXPECT_TRUE(wait([] { return isIn("TolvaneGameScene"); }));
    EXPECT_EQ(app->gameUser->room_id, roomId);

    Call::current.isBattle = true;
    Call::current.roomId = roomId;
    enterHall();
    EXPECT_TRUE(wait([] { return isIn("TolvaneGameScene"); }));
    EXPECT_FALSE(Call::current.isBattle);

    Call::current.isBattle = true;
    Call::current.roomId = 0;
    enterHall();
    EXPECT_TRUE(shown<LudoCreateLayer>()) << "who invites friends sets up a table";
    EXPECT_TRUE(Call::current.isBattle);
    press("btn_exit");
    Call::current.isBattle = false;

    Call::current.link = 1;
    enterHall();
    EXPECT_TRUE(shown<LudoCreateLayer>());
    enterHall();
    EXPECT_FALSE(shown<LudoCreateLayer>()) << "a link is followed once";
}

/// The host app starts the client for a friend's table, though the player still has a match to finish.
TEST_F(LudoHallTest, AFriendWaitsUntilTheMatchUnderWayIsOver)
{
    useTable(GAME_YAHTZEE_ID);
    Host::set(std::make_unique<AndroidHost>([](auto&...) { return false; }));
    Platform::uid = "layla";
    struct Case {
        const char* friendly;
        int gameId, hid, isBattle;
    };
    for (const Case& c : {Case{"Omar", GAME_LUDO_ID, PrivateRoom, 0}, Case{"Huda", GAME_LUDO_ID, PrivateRoom, 1},
                          Case{"Sara", GAME_YAHTZEE_ID, 11, 0}, Case{"Zain", GAME_YAHTZEE_ID, 11, 1}}) {
        app->userData->gameId = GAME_LUDO_ID;
        enterHall();
        HttpRpcCode::rpcJoinRoom(FourPlayers, 100, Classic, false);
        ASSERT_TRUE(wait([] { return isIn("TolvaneGameScene"); }));
        const long long unfinished = app->gameUser->room_id;
        const long long table =
            dev->lobby.sitDown(*dev->lobby.logIn(c.friendly), {c.gameId, c.hid, 100, 1, false, true})->roomId;

        Platform::gameId = c.gameId;
        Call::current.isBattle = c.isBattle;
        Call::current.roomId = table;
        const std::string before = app->userData->sessionId;
        LoginScene::logIn();
        ASSERT_TRUE(wait([=] { return app->userData->sessionId != before && isIn("TolvaneGameScene"); }));
        EXPECT_EQ(app->gameUser->room_id, unfinished);
        app->enterHall();
        EXPECT_TRUE(wait([=] { return app->gameUser->room_id == table && !isIn("HallScene"); }));
        app->enterHall();
        advance(1);
        EXPECT_TRUE(isIn("HallScene")) << "the player has been there";
        EXPECT_FALSE(Call::current.isBattle);
    }
    Host::set(nullptr);
}

TEST_F(LudoHallTest, AfterTheUnfinishedMatchComesTheGameThatWasChosen)
{
    Host::set(std::make_unique<AndroidHost>([](auto&...) { return false; }));
    Platform::uid = "layla";
    useTable(GAME_GUESS_ID);
    for (const auto& [chosen, scene] :
         {std::pair{GAME_BALOOT_ID, "BalootHallScene"}, {GAME_GUESS_ID, "DrawGameScene"}}) {
        app->userData->gameId = GAME_LUDO_ID;
        enterHall();
        HttpRpcCode::rpcJoinRoom(FourPlayers, 100, Classic, false);
        ASSERT_TRUE(wait([] { return isIn("TolvaneGameScene"); }));
        Platform::gameId = chosen;
        const std::string before = app->userData->sessionId;
        LoginScene::logIn();
        ASSERT_TRUE(wait([=] { return app->userData->sessionId != before && isIn("TolvaneGameScene"); }));
        app->gameUser->ask(AskLeave{});
        ASSERT_TRUE(wait([&] { return !account().table.lock(); }));
        dev->trouble.answers = server::Trouble::WebPage;
        dev->trouble.answersTo = ACT_LOGIN_CODE;
        app->enterHall();
        advance(1);
        EXPECT_EQ(running().sceneName, Game::current().hall) << "the player can use the hall until the login works";
        dev->trouble = {};
        qelGlobalOnSessionExpired();
        advance(0.5f);
        tap(running().httpNetErrorAlert->find("btn_sure"));
        EXPECT_TRUE(wait([=] { return isIn(scene); }));
    }
    Host::set(nullptr);
}

/// The player has opened another game, and the hall has only led them back to a match, whose server says nothing.
TEST_F(LudoHallTest, WhoWaitsNoLongerGetsAHallWithItsOwnAccount)
{
    Host::set(std::make_unique<AndroidHost>([](auto&...) { return false; }));
    Platform::uid = "layla";
    for (const auto& [opened, hall] : {std::pair{GAME_BALOOT_ID, GAME_BALOOT_ID}, {GAME_GUESS_ID, GAME_LUDO_ID}}) {
        Platform::gameId = app->userData->gameId = GAME_LUDO_ID;
        enterHall();
        app->userData->gameId = opened;
        running().onConnectionGivenUp();
        EXPECT_TRUE(wait([id = hall] { return app->userData->gameId == id && Platform::gameId == id; })) << opened;
    }
    Host::set(nullptr);
}

TEST_F(LudoHallTest, WhoFindsNoRoomInAnotherGameGoesOnInTheHall)
{
    Host::set(std::make_unique<AndroidHost>([](auto&...) { return false; }));
    Platform::uid = "layla";
    enterHall();
    Platform::gameId = app->userData->gameId = GAME_GUESS_ID;
    app->enterHall(); // as after a login that has found no room
    EXPECT_TRUE(wait([] { return app->userData->gameId == GAME_LUDO_ID && Platform::gameId == GAME_LUDO_ID; }));
    Host::set(nullptr);
}

/// A friend's table or team opens at once, whether the tutorial is running, is being offered, or has yet to be offered.
TEST_F(LudoHallTest, AFriendDoesNotWaitForTheEndOfTheTutorial)
{
    const auto isAsked = [] { return shown<PopUpLudoAlert>() != nullptr; };
    for (const char* way : {"team", "table", "battle"}) {
        SCOPED_TRACE(way);
        const bool toTeam = way == std::string("team"), toBattle = way == std::string("battle");
        app->userData->setGuide(0);
        if (!toBattle) {
            enterHall();
            ASSERT_TRUE(isAsked());
        }
        if (toTeam) {
            press("btn_sure");
            ASSERT_TRUE(wait([] { return isIn("TolvaneOfflineScene"); }));
            ASSERT_TRUE(wait([] { return GuideController::current()->currentStep > 1; }));
        }
        const RoomKind kind = toTeam ? TeamUp : PrivateRoom;
        const std::shared_ptr<server::Table> table =
            dev->lobby.sitDown(*dev->lobby.logIn(way), {GAME_LUDO_ID, kind, 100, Classic, false, true});
        GameEntryArgs args;
        args.isLogin = true;
        args.etype = toTeam ? "ludo_join_team_room" : toBattle ? "" : "ludo_join_private_room";
        args.teamId = args.roomId = table->roomId;
        if (toBattle) {
            Call::current.isBattle = true;
            Call::current.roomId = table->roomId;
        }
        app->enterHall(args);
        ASSERT_TRUE(wait([&] { return toTeam ? shown<TeamPage>() != nullptr : isIn("TolvaneGameScene"); }));
        EXPECT_EQ(account().table.lock(), table);
        EXPECT_FALSE(isAsked());
        advance(0.5f);
        if (toTeam)
            leaveTeam();
        else
            enterHall();
        EXPECT_TRUE(wait(isAsked)) << "now there is time for it";
        if (account().table.lock() == table)
            table->leave(*table->find(app->userData->playerId));
    }
    EXPECT_LT(account().guide[GAME_LUDO_ID], 50) << "the server has heard of no end";
}

TEST_F(LudoHallTest, ALinkComesBeforeTheTutorial)
{
    app->userData->setGuide(0);
    Call::current.link = 1;
    enterHall();
    EXPECT_TRUE(shown<LudoCreateLayer>());
    EXPECT_FALSE(shown<PopUpLudoAlert>());
    tap(shown<LudoCreateLayer>()->find("btn_exit"));
    EXPECT_TRUE(wait([] { return shown<PopUpLudoAlert>() != nullptr; })) << "now there is time for it";
}

TEST_F(LudoHallTest, WhenTheOwnerHasLeftTheNextPlayerStartsTheMatch)
{
    server::Account& omar = *dev->lobby.logIn("Omar");
    const std::shared_ptr<server::Table> table = dev->lobby.sitDown(omar, {GAME_LUDO_ID, PrivateRoom, 100, Classic});
    enterHall();
    HttpRpcCode::rpcJoinPrivateRoom(table->roomId);
    ASSERT_TRUE(wait([] { return isIn("TolvaneGameScene") && running().find("btn_start"); }));
    EXPECT_FALSE(running().find("btn_start")->visible());
    table->leave(*table->find(omar.playerId));
    ASSERT_TRUE(wait([] { return running().find("btn_start")->visible(); }));
    ASSERT_TRUE(wait([&] { return room().roomPlayers.size() > 1; })) << "somebody else comes";
    const auto saysWhatLeavingCosts = [this] {
        advance(0.5f);
        press("btn_menu");
        advance(0.5f);
        press("bg_alpha_2");
        const Ref<PopUpLudoAlert> question = shown<PopUpLudoAlert>();
        if (!question)
            return false;
        const std::string text = question->find<Label>("ttf_content")->text();
        press("btn_cancel");
        return text.find(LudoConfigHelp::getTip("LOSE_ENTRY_FEE")) != std::string::npos;
    };
    EXPECT_FALSE(saysWhatLeavingCosts());
    const long long gold = account().gold;
    press("btn_start");
    ASSERT_TRUE(wait([] { return room().room_state == 1; }));
    EXPECT_TRUE(wait([&] { return app->userData->getGold() == gold - 100; })) << "the stake is paid";
    EXPECT_TRUE(saysWhatLeavingCosts());
}

TEST_F(LudoHallTest, NewsComesOneAfterTheOther)
{
    const auto reached = [this](int level) {
        app->userData->setLevel(level);
        app->userData->isLevelUp = true;
        app->userData->setLastRankingIndex(1);
        app->userData->setCurrentRrankingIndex(2);
        GameEntryArgs args;
        args.isInGame = true;
        enterHall(args);
    };
    reached(6);
    ASSERT_TRUE(shown<LevelUp>());
    EXPECT_FALSE(shown<LeagueNotice>());
    press("btn_sure");
    EXPECT_FALSE(shown<LevelUp>());
    ASSERT_TRUE(shown<LeagueNotice>());
    press("btn_sure");
    advance(1);
    EXPECT_FALSE(shown<LobbyPopup>());

    app->userData->setGuide(0);
    reached(7);
    press("btn_sure");
    press("btn_sure");
    EXPECT_TRUE(shown<PopUpLudoAlert>()) << "the tutorial is offered last";
}

TEST_F(LudoHallTest, TheBackKeyClosesWhatIsOpenBeforeItAsksWhetherToLeave)
{
    enterHall();
    const auto back = [this] {
        stage.keyReleased(Key::Back);
        advance(0.5f);
    };
    openCard(PrivateRoom);
    press("btn_join");
    ASSERT_TRUE(shown<CodePopup>());
    back();
    EXPECT_FALSE(shown<CodePopup>());
    EXPECT_TRUE(shown<LudoCreateLayer>());
    back();
    EXPECT_FALSE(shown<LudoCreateLayer>());
    press("touch_level");
    ASSERT_TRUE(shown<PopUpLudoAlert>());
    back();
    EXPECT_FALSE(shown<PopUpLudoAlert>());
    EXPECT_TRUE(messages().empty());
    bool isRefused = false;
    press("btn_setting");
    AlertView::show({"", "a friend invites you", nullptr, [&] { isRefused = true; }}, AlertView::Question);
    back();
    EXPECT_TRUE(!isRefused && messages().empty());
    EXPECT_TRUE(shown<Settings>()) << "which lie below it";
    back();
    back();
    EXPECT_FALSE(messages().empty());
}

TEST_F(LudoHallTest, InArabicItsHeadReadsFromTheRight)
{
    enterHall();
    const auto placeOf = [](const char* name) { return running().find(name)->toScreen({0, 0}).x; };
    const auto speak = [](const char* language) {
        LANGUAGE = language;
        LayoutFile::changeSides(running());
        GameEvent::dispatchEvent(GameEvent::EVENT_CHANGE_LANGUAGE, {{"isChange", true}});
    };
    const float exit = placeOf("btn_exit"), flag = placeOf("contry_sign");
    EXPECT_LT(exit, placeOf("btn_setting"));
    EXPECT_LT(placeOf("ttf_name"), flag);
    speak("ar");
    EXPECT_GT(placeOf("btn_exit"), placeOf("btn_setting"));
    EXPECT_GT(placeOf("ttf_name"), placeOf("contry_sign"));
    speak("en");
    EXPECT_NEAR(placeOf("btn_exit"), exit, 0.1f);
    EXPECT_NEAR(placeOf("contry_sign"), flag, 0.1f);
}

TEST_F(LudoHallTest, TheFestivalsSkyComesAndGoesWithArabic)
{
    enterHall();
    decorateHall(*running().find("bg"));
    for (const char* language : {"en", "ar", "in"}) {
        LANGUAGE = language;
        GameEvent::dispatchEvent(GameEvent::EVENT_CHANGE_LANGUAGE, {{"isChange", true}});
        EXPECT_EQ(running().find("festival_sky")->visible(), UserData::isArLanguage());
    }
}

TEST_F(LudoHallTest, NobodyPlaysForMoreThanTheyHave)
{
    enterHall();
    openCard(TwoPlayers);
    press("btn_add");
    press("item_2"); // another mode leaves the stake as it is
    app->userData->setGold(499);
    press("btn_play");
    EXPECT_TRUE(shown<Shortage>()) << "too little gold for 500";
    EXPECT_FALSE(app->gameUser);

    app->userData->setGold(500);
    enterHall();
    openCard(TwoPlayers);
    press("btn_play");
    EXPECT_TRUE(wait([] { return isIn("TolvaneGameScene"); }));
    EXPECT_EQ(app->gameUser->getAnte(), 500) << "the stake was remembered";
}

TEST_F(LudoHallTest, ATeamWaitsForItsSecondMember)
{
    stage.setWindow({1080, 2400}); // tall and narrow, so that popups shrink
    enterHall();
    openCard(TeamUp);
    press("btn_play");
    ASSERT_TRUE(wait([this] { return account().table.lock() && shown<TeamPage>(); }));
    advance(1);
    const Node& before = *running().find("btn_help3");
    EXPECT_LE(before.toScreen({before.size().width, 0}).x, 0) << "nothing is left of the page before";
    const std::shared_ptr<server::Table> team = account().table.lock();
    EXPECT_NE(running().find<Label>("ttf_room_name")->text().find(std::to_string(team->roomId)), std::string::npos);

    press("btn_back");
    press("btn_cancel");
    EXPECT_TRUE(shown<LudoCreateLayer>()) << "the player wants to stay";
    press("btn_back");
    press("btn_sure");
    EXPECT_FALSE(shown<LudoCreateLayer>());
    EXPECT_TRUE(wait([this] { return !account().table.lock(); }));
}

TEST_F(LudoHallTest, WhoHasJoinedATeamSeesWhatTheFounderSees)
{
    server::Account& founder = *dev->lobby.logIn("Omar");
    const std::shared_ptr<server::Table> team =
        dev->lobby.sitDown(founder, {GAME_LUDO_ID, TeamUp, 100, Classic, false, true});
    enterHall();
    openCard(TeamUp);
    press("btn_join");
    type(std::to_string(team->roomId));
    stage.textTarget()->submitText();
    ASSERT_TRUE(wait([] { return shown<TeamPage>() != nullptr; }));
    const Ref<TeamPage> page = shown<TeamPage>();
    const auto reads = [&](const char* key) {
        const std::string text = page ? page->find<Label>("ttf_detail")->text() : "";
        return text == LudoConfigHelp::getTip(key) + "\n" + entryFee(100) &&
               page->find("invite")->visible() == (key == std::string("INVITE_TO_FORM_TEAM"));
    };
    EXPECT_TRUE(reads("TEAM_AWAITS_OPPONENTS"));

    dev->lobby.standUp(founder);
    EXPECT_TRUE(wait([&] { return reads("INVITE_TO_FORM_TEAM"); })) << "nobody looks for opponents of half a team";
    server::Account& mia = *dev->lobby.logIn("Mia");
    ASSERT_TRUE(dev->lobby.sitDown(mia, *team));
    app->gameUser->resync();
    EXPECT_TRUE(wait([&] { return reads("TEAM_AWAITS_OPPONENTS"); })) << "she has come while the line was lost";

    leaveTeam();
    EXPECT_TRUE(wait([this] { return !account().table.lock(); }));
    advance(1);
    EXPECT_FALSE(shown<TeamPage>() || running().network_loading);
}

/// The player follows a friend's call, and so gives up the team. The friend's table then refuses them.
TEST_F(LudoHallTest, NobodySeesATeamThatTheyHaveLeftForAnotherTable)
{
    enterHall();
    openCard(TeamUp);
    press("btn_play");
    ASSERT_TRUE(wait([this] { return account().table.lock() && shown<TeamPage>(); }));
    Call call;
    call.gameId = GAME_LUDO_ID;
    call.roomId =
        dev->lobby.sitDown(*dev->lobby.logIn("Mia"), {GAME_LUDO_ID, PrivateRoom, 100, Classic, false, true})->roomId;
    dev->trouble.retell = [](nlohmann::json& data) {
        if (data == nlohmann::json::array({0}))
            data[0] = 6; // the login's answer: the table is full
    };
    Call::follow(call);
    EXPECT_TRUE(wait([this] { return !messages().empty(); }));
    EXPECT_FALSE(shown<TeamPage>());
}

TEST_F(LudoHallTest, WhoStartsTheClientAnewComesBackToTheTeam)
{
    for (const bool isCalled : {false, true}) {
        const auto team = dev->lobby.sitDown(account(), {GAME_LUDO_ID, TeamUp, 100, Classic, false, true});
        Call::current.teamId = isCalled ? team->roomId : 0; // the player opens an invitation to their own team
        ASSERT_NO_FATAL_FAILURE(comeBackToTeam());
        advance(1);
        EXPECT_EQ(account().table.lock(), team);
        leaveTeam();
        EXPECT_TRUE(wait([this] { return !account().table.lock(); }));
    }
}

TEST_F(LudoHallTest, WhoLogsInAnewStaysInAWaitingTeam)
{
    enterHall();
    openCard(TeamUp);
    press("btn_play");
    ASSERT_TRUE(wait([] { return app->gameUser && app->gameUser->getProgress() == BaseUser::Progress::Waiting; }));
    const auto team = account().table.lock();
    ASSERT_NO_FATAL_FAILURE(comeBackToTeam());
    advance(1);
    EXPECT_EQ(account().table.lock(), team);
}

TEST_F(LudoHallTest, AMatchThatWasPutAwayComesFirst)
{
    const std::string key = "offline" + std::to_string(app->userData->playerId);
    Preferences::setText(key, R"([{"person": 3, "model": 2}])");
    enterHall();
    openCard(PassAndPlay);
    press("btn_sure");
    EXPECT_TRUE(wait([] { return isIn("TolvaneOfflineScene"); }));
    EXPECT_EQ(app->gameUser->roomPlayers.size(), 3u);

    enterHall();
    openCard(PassAndPlay);
    press("btn_cancel");
    EXPECT_EQ(GameUserOffline::getSaved(app->userData->playerId), "");
    EXPECT_TRUE(running().find("img_choose_bg")) << "a new one is set up";
}

TEST_F(LudoHallTest, OnlyFourCanPlayInTeams)
{
    enterHall();
    openCard(PassAndPlay);
    const auto ticked = [](const char* box) { return running().find<CheckBox>(box)->ticked(); };
    press("btn_check");
    EXPECT_TRUE(ticked("btn_check") && ticked("btn_check_3"));
    press("btn_check_2");
    EXPECT_FALSE(ticked("btn_check") || ticked("btn_check_3"));
    press("btn_play");
    ASSERT_TRUE(wait([] { return isIn("TolvaneOfflineScene"); }));
    EXPECT_EQ(app->gameUser->roomPlayers.size(), 3u);
    EXPECT_FALSE(room().isTeam);
}

TEST_F(LudoHallTest, TheFirstHintLiesOverNothingElse)
{
    app->userData->guide_no_force.clear();
    GameEntryArgs args;
    args.isLogin = true;
    app->enterHall(args);
    advance(0);
    press("btn_setting");
    ASSERT_TRUE(shown<Settings>());
    EXPECT_FALSE(shown<GuideOverlay>());
    press("btn_back");
    ASSERT_FALSE(shown<Settings>());
    EXPECT_TRUE(shown<GuideOverlay>());

    running().find<ScrollView>("scrollview")->scrollTo({100, 0});
    LevelUp::open(running());
    advance(1);
    EXPECT_FALSE(shown<GuideOverlay>());
    press("btn_sure");
    EXPECT_FALSE(shown<LevelUp>());
    EXPECT_TRUE(shown<GuideOverlay>()) << "it comes again";
    tap(Vec2{360, 640});
    advance(0.5f);
    EXPECT_TRUE(shown<LudoCreateLayer>()) << "it still leads to the first card";
}

/// A tap beside the first hint ends all hints of the hall.
TEST_F(LudoHallTest, WhoNeedsNoLessonIsNotHeldUpByHints)
{
    GameEntryArgs args;
    args.isLogin = true;
    const auto comeAnew = [&] {
        app->userData->guide_no_force.clear();
        app->enterHall(args);
        advance(1);
    };
    comeAnew();
    ASSERT_TRUE(shown<GuideOverlay>());
    tap(Vec2{5, 640});
    advance(1);
    EXPECT_FALSE(shown<GuideOverlay>());
    openCard(TwoPlayers);
    advance(1);
    EXPECT_FALSE(shown<GuideOverlay>()) << "nor the next one";

    GuideController::current()->currentStage = GuideController::kNoStage;
    comeAnew();
    tap(Vec2{360, 640});
    advance(1);
    ASSERT_TRUE(shown<GuideOverlay>());
    press("item_3");
    EXPECT_TRUE(running().find("item_3")->find("mask")->visible()) << "the player can choose what is explained";
    advance(2);
    EXPECT_EQ(GuideController::current()->currentStage, AnteHint);

    GuideController::current()->currentStage = GuideController::kNoStage;
    app->userData->of<Account>().lostByFour = 1;
    comeAnew();
    EXPECT_FALSE(shown<GuideOverlay>()) << "the player has played";
}

TEST_F(LudoHallTest, WhoTapsTwiceASecondGetsThroughTheHintsIntoTheFirstMatch)
{
    app->userData->guide_no_force.clear();
    enterHall();
    tap(Vec2{360, 640});
    advance(0.5f);
    ASSERT_TRUE(shown<LudoCreateLayer>());
    const Vec2 play = middleOf(*running().find("btn_play"));
    for (int touch = 0; touch < 5; ++touch, advance(0.5f))
        tap(play);
    EXPECT_TRUE(wait([] { return isIn("TolvaneGameScene"); }));
}

TEST_F(LudoHallTest, ANewPlayerMayChooseAmongTheModesUntilTheyKnowThem)
{
    constexpr const char *kMaster = "item_2", *kQuick = "item_3", *kClassic = "item_1";
    const auto choose = [this](const std::vector<const char*>& buttons) {
        app->userData->guide_no_force.clear();
        enterHall();
        tap(Vec2{360, 640});
        advance(0.5f);
        for (const char* button : buttons) {
            tap(running().find(button));
            advance(0.5f);
        }
        return GuideController::current()->currentStage;
    };
    EXPECT_EQ(choose({kMaster, kQuick, kClassic, kQuick}), ModesHint);
    EXPECT_TRUE(running().find(kQuick)->find("mask")->visible());
    EXPECT_TRUE(wait([] { return GuideController::current()->currentStage == AnteHint; }));
    GuideController::current()->currentStage = GuideController::kNoStage;
    choose({"btn_help3"});
    advance(2);
    EXPECT_EQ(GuideController::current()->currentStage, ModesHint) << "who reads the rules has yet to choose";
    GuideController::current()->currentStage = GuideController::kNoStage;
    EXPECT_EQ(choose(std::vector(14, kQuick)), AnteHint) << "who taps on and on gets on";
}

TEST_F(LudoHallTest, WhoTapsOnWhereTheCardWasRaisesNoStake)
{
    enterHall();
    openCard(TwoPlayers);
    const Vec2 more = middleOf(*running().find("btn_add"));
    shown<LudoCreateLayer>()->onBack();
    advance(1);
    const auto tapOn = [this, more](int times) {
        for (int touch = 0; touch < times; ++touch, advance(0.5f))
            tap(more);
        return shown<AnteStepper>() ? shown<AnteStepper>()->step() : 0;
    };
    EXPECT_EQ(tapOn(5), 1);
    advance(0.5f);
    EXPECT_EQ(tapOn(2), 3) << "after a pause, taps count";
}

TEST_F(LudoHallTest, WhoTurnsToAnotherCardIsNotTurnedBack)
{
    app->userData->guide_no_force.clear();
    enterHall();
    ASSERT_TRUE(shown<GuideOverlay>());
    const Node& first = *running().find("scrollview")->child("1");
    for (int card = 0; card < 2; ++card, advance(1))
        stage.wheelTurned(middleOf(first), {0, -1});
    advance(10);
    EXPECT_FALSE(shown<GuideOverlay>());
    EXPECT_LT(first.scale(), 0.9f);
}

TEST_F(LudoHallTest, NobodyIsOfferedALessonInAMatchThatIsAboutToShow)
{
    constexpr int kBetweenLooks = 10; // frames between the hall's checks whether to offer a lesson
    GameEntryArgs args;
    args.isLogin = true;
    for (int frame = 0; frame < kBetweenLooks; ++frame) {
        app->userData->setGuide(0);
        app->enterHall(args);
        advance(0);
        // The offer of a lesson waits until this question closes.
        Ref<Node> open = running().add(std::make_unique<PopUpLudoAlert>("ExitRoom"), 2000);
        for (int i = 0; i < 100 + frame; ++i)
            stage.advance(1 / 30.0f);
        stage.later([&] {
            open->remove();
            app->enterScene("LoginSceneWin", {});
        });
        advance(0.2f);
        EXPECT_FALSE(shown<PopUpLudoAlert>()) << frame;
    }
}

TEST_F(LudoHallTest, TheCardsPassByAfterTheLoginUntilTheyAreTouched)
{
    constexpr Vec2 kMiddle{360, 640};
    const auto isInFront = [](RoomKind kind) {
        const Node& card = *running().find("scrollview")->find(std::to_string(kind));
        return std::abs(middleOf(card).x - kMiddle.x) < 2;
    };
    app->userData->of<Account>().lastHall = FourPlayers;
    GameEntryArgs args;
    args.isLogin = true;
    app->enterHall(args);
    advance(1);
    ASSERT_FALSE(isInFront(FourPlayers));
    tap(kMiddle);
    advance(0.5f);
    EXPECT_FALSE(shown<LudoCreateLayer>()) << "nobody could know which card this would open";
    EXPECT_TRUE(isInFront(FourPlayers));
    tap(kMiddle);
    EXPECT_TRUE(shown<LudoCreateLayer>());
    app->enterHall({});
    advance(0);
    EXPECT_TRUE(isInFront(FourPlayers)) << "from a match";
}

TEST_F(LudoHallTest, InArabicTheFirstHintLeadsToTheFirstCardToo)
{
    LANGUAGE = "ar";
    app->userData->guide_no_force.clear();
    GameEntryArgs args;
    args.isLogin = true;
    app->enterHall(args);
    advance(1);
    EXPECT_TRUE(shown<GuideOverlay>());
    tap(Vec2{360, 640});
    advance(0.5f);
    EXPECT_TRUE(shown<LudoCreateLayer>());
}

TEST_F(LudoHallTest, AHintWaitsBelowWhatThePlayerHasOpened)
{
    app->userData->guide_no_force.clear();
    GameEntryArgs args;
    args.isLogin = true;
    app->enterHall(args);
    advance(1);
    tap(Vec2{360, 640});
    advance(0.33f);
    press("btn_help1"); // before the hint shows
    ASSERT_TRUE(shown<Rules>());
    ASSERT_TRUE(GuideController::shown());
    EXPECT_FALSE(GuideController::shown()->visible());
    tap(shown<Rules>()->find("btn_back"));
    advance(0.5f);
    EXPECT_FALSE(shown<Rules>());
    EXPECT_TRUE(GuideController::shown()->visible());
}

TEST_F(LudoHallTest, ADragIsTaughtUntilThePlayerHasTriedIt)
{
    enterHall();
    const Node& control = *running().find("btn_setting");
    std::vector<std::string> heard;
    auto* hint = running().add<GuideSlide>(control, Rect{300, 600, 100, 100}, std::vector<std::string>{"OK"});
    hint->onDone = [&] { heard.push_back("done"); };
    hint->onFailed = [&] { heard.push_back("failed"); };
    press("btn_ranking");
    EXPECT_FALSE(shown<League>()) << "other controls are covered";
    EXPECT_TRUE(hint->endDrag({350, 650}));
    EXPECT_TRUE(heard.empty()) << "nothing has been dragged";
    hint->beginDrag();
    EXPECT_FALSE(hint->endDrag({10, 10}));
    EXPECT_TRUE(hint->endDrag({350, 650}));
    EXPECT_EQ(heard, (std::vector<std::string>{"failed", "done"}));
}

TEST_F(LudoHallTest, WhoTapsOnAndOnBuysOneBooster)
{
    constexpr int kPrice = 30;
    enterHall();
    Store::open(running(), Store::More);
    advance(1);
    const long long diamonds = app->userData->getDiamonds();
    const auto buy = [button = running().find("btn_price"), this] {
        tap(button);
        advance(0.1f);
    };
    ASSERT_TRUE(wait([&] {
        buy();
        return app->userData->getDiamonds() == diamonds - kPrice;
    }));
    for (int more = 0; more < 5; ++more)
        buy();
    bool isKnown = false;
    HttpRpcCode::updatePlayerInfo([&] { isKnown = true; });
    ASSERT_TRUE(wait([&] { return isKnown; }));
    EXPECT_EQ(account().diamonds, diamonds - kPrice);
}

/// The answer to the first tap is lost, and its match begins. The next tap must not cost the stake.
TEST_F(LudoHallTest, WhoJoinsAgainWithoutAnAnswerIsLedToTheMatchThatRuns)
{
    enterHall();
    const long long gold = account().gold;
    dev->trouble.answers = server::Trouble::Lost;
    HttpRpcCode::rpcJoinRoom(TwoPlayers, 100, Classic, false);
    ASSERT_TRUE(wait([this] { return !account().table.expired(); }));
    const std::shared_ptr<server::Table> table = account().table.lock();
    server::Account& omar = *dev->lobby.logIn("omar");
    ASSERT_TRUE(dev->lobby.sitDown(omar, *table));
    table->onArrive(*table->find(omar.playerId));
    ASSERT_TRUE(wait([&] { return table->hasBegun() && !table->hasJustBegun() && !HttpRequest::isJoining(); }));
    advance(2.1f);
    dev->trouble = {};
    dev->trouble.answersLate = 8; // the client would search again meanwhile
    HttpRpcCode::rpcJoinRoom(TwoPlayers, 500, Classic, false);
    EXPECT_TRUE(wait([] { return isIn("TolvaneGameScene"); }));
    EXPECT_EQ(account().table.lock(), table);
    EXPECT_EQ(account().gold, gold - 100);
}

/// Otherwise the player would go by the notice that the server can't be reached, and buy once more.
TEST_F(LudoHallTest, ABoosterWhoseAnswerIsLostIsConfirmedOnceTheServerAnswers)
{
    enterHall();
    Store::open(running(), Store::More);
    advance(1);
    dev->trouble.answers = server::Trouble::Lost;
    tap(running().find("btn_price"));
    ASSERT_TRUE(wait([this] { return !messages().empty(); }));
    dev->trouble = {};
    EXPECT_TRUE(wait([this] { return messages() == std::vector<std::string>{clientTexts.get("PURCHASE_SUCCESS")}; }));
}

TEST(AnteTest, OpenLevelByLevelInTheOrderOfTheirKeys)
{
    const std::vector<long long> some{100, 500, 1000};
    const std::pair<const char*, std::vector<long long>> cases[] = {
        {R"({"limit": {"10": [4, 5], "1": [1, 2], "5": [2, 3]},
             "ante_config": {"5": 10000, "1": 100, "3": 1000, "2": 500, "4": 5000}})",
         some},
        {R"({"limit": [["1", "2", "3"]], "ante_config": [100, "500", 1000]})", some},
        {R"({"2": 500, "10": 1000, "1": "100"})", some},
        {R"([100, 500, 1000])", some},
        {R"({"limit": {"1": [7]}, "ante_config": {"1": 100}})", {}},
        {"null", {}},
    };
    for (const auto& [config, antes] : cases)
        EXPECT_EQ(AnteStepper::antesOf(json::parse(config), 6), antes) << config;
}

} // namespace

} // namespace ludo
