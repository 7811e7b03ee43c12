#include "app/Call.h"
#include "app/HostNews.h"
#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"
#include "app/product/yahtzee/model/Account.h"
#include "app/product/yahtzee/model/BattleSearch.h"
#include "app/product/yahtzee/model/GameUser.h"
#include "app/product/yahtzee/views/ChallengeReplay.h"
#include "app/product/yahtzee/views/friendsPlay/YahtzeeFriendsPlayLayer.h"
#include "app/product/yahtzee/views/hall/PetStage.h"
#include "app/product/yahtzee/views/hall/YahtzeePvpLayer.h"
#include "app/utils/network/RoomReply.h"
#include "app/utils/views/common/RotateChooseView.h"
#include "app/utils/views/common/UICheckBoxButtonGroup.h"
#include "app/utils/views/lobby/AnteStepper.h"
#include "app/utils/views/lobby/LeaguePages.h"
#include "app/utils/views/lobby/LevelUp.h"
#include "app/utils/views/lobby/MailBox.h"
#include "app/utils/views/lobby/Shortage.h"
#include "app/utils/views/lobby/Store.h"
#include "engine/layout/LayoutFile.h"
#include "engine/scene/Places.h"
#include "engine/ui/ScrollView.h"
#include "server/net/GameLine.h"
#include "support/DiceHallTest.h"
#include "support/EmptyTable.h"
#include "support/YahtzeeWay.h"

namespace yahtzee {

namespace {

class BattleSearchTest : public DiceHallTest {
protected:
    void lookForOpponent()
    {
        dev->lobby.makers[GAME_YAHTZEE_ID] = server::Table::make<EmptyTable>;
        app->userData->of<yahtzee::Account>().lastHall = RankedHall;
        enterHall();
        press("btn_match");
        ASSERT_TRUE(wait([this] { return account().table.lock() && app->gameUser && app->gameUser->getMyInfo(); }));
    }
};

TEST_F(DiceHallTest, EachWayToPlayOpensAlsoFromTheSide)
{
    enterHall();
    auto* chooser = shown<RotateChooseView>();
    EXPECT_EQ(chooser->front().name(), "mode_12");
    tap(running().find("mode_11"));
    ASSERT_TRUE(wait([] { return shown<YahtzeeFriendsPlayLayer>(); }));
    advance(0.5f);
    press("btn_back");
    EXPECT_FALSE(shown<YahtzeeFriendsPlayLayer>());

    chooser->turn(true);
    advance(0.5f);
    EXPECT_EQ(chooser->front().name(), "mode_11") << "it has come from the left";
    press("mode_12");
    EXPECT_TRUE(shown<YahtzeePvpLayer>());
    enterHall();
    EXPECT_TRUE(shown<YahtzeePvpLayer>()) << "the hall opens at the last way to play";
}

TEST_F(DiceHallTest, AfterALoginTheFirstTapOnlyStopsTheCards)
{
    GameEntryArgs login;
    login.isLogin = true;
    app->enterHall(login);
    advance(0.8f);
    press("mode_12");
    EXPECT_FALSE(shown<YahtzeePvpLayer>()) << "it was passing by";
    press("mode_12");
    EXPECT_TRUE(shown<YahtzeePvpLayer>());

    app->userData->of<yahtzee::Account>().lastHall = 0;
    app->enterHall(login);
    advance(2);
    EXPECT_EQ(shown<RotateChooseView>()->front().name(), "mode_12");
    press("mode_11");
    EXPECT_TRUE(wait([] { return shown<YahtzeeFriendsPlayLayer>(); }));
}

TEST_F(DiceHallTest, TheWaysToPlayBeginWhereReadingDoes)
{
    for (const char* language : {"en", "ar"}) {
        app->userData->setLanguage(language);
        enterHall();
        const bool isFromRight = UserData::isArLanguage();
        const Node &first = *running().find("mode_11"), &last = *running().find("mode_10");
        EXPECT_EQ(first.position().x > last.position().x, isFromRight);
        shown<RotateChooseView>()->turn(true);
        advance(0.5f);
        EXPECT_EQ(shown<RotateChooseView>()->front().name(), isFromRight ? "mode_10" : "mode_11");
    }
}

TEST_F(DiceHallTest, AfterAChangeOfTheLanguageTheHallRunsItsWay)
{
    enterHall();
    app->userData->of<yahtzee::Account>().pets = {5001, 5002};
    for (const char* language : {"ar", "en"}) {
        LANGUAGE = language;
        GameEvent::dispatchEvent(GameEvent::EVENT_CHANGE_LANGUAGE, {{"isChange", true}});
        const bool isFromRight = UserData::isArLanguage();
        EXPECT_EQ(running().find("mode_11")->position().x > running().find("mode_10")->position().x, isFromRight);
        const std::vector<Node*> pets = running().find("center_play_cw_ListView")->children();
        EXPECT_EQ(pets.front()->position().x > pets.back()->position().x, isFromRight);
    }
}

TEST_F(DiceHallTest, TheOwnPlayerStandsWhereReadingBegins)
{
    enterHall();
    for (const char* language : {"en", "ar"}) {
        app->userData->setLanguage(language);
        for (const std::string view : {"Layer_Yahtzee_Game_Welcome", "Layer_Yahtzee_Game_Result_New"}) {
            const Node& layout = *running().add(LayoutFile::load("layout/yahtzee/" + view));
            const auto placeOf = [&](const char* player) { return middleOf(*layout.find(player)->find("head")).x; };
            EXPECT_EQ(placeOf("node_player1") > placeOf("node_player2"), UserData::isArLanguage()) << view;
        }
    }
}

TEST_F(DiceHallTest, ThePlusBesideABalanceLeadsToTheStore)
{
    enterHall();
    const Node& purse = *running().find("recharge_diamond");
    tap(purse.toScreen({purse.size().width - 38, purse.size().height / 2}));
    advance(0.5f);
    EXPECT_TRUE(shown<Store>());
}

TEST_F(DiceHallTest, ThePlayerTakesAPetAlong)
{
    account().give(5001, 1);
    account().give(PetStage::kPebble, 1);
    HttpRpcCode::updatePlayerInfo();
    ASSERT_TRUE(wait([] { return app->userData->of<yahtzee::Account>().hasPet(PetStage::kPebble); }));
    enterHall();
    tap(running().search([](const Node& node) { return node.tag() == PetStage::kPebbleTag; }));
    advance(0.5f);
    EXPECT_EQ(running().find<Label>("petName")->text(), "Pebble");
    press("btn_pet_display");
    EXPECT_TRUE(wait([this] { return account().petId == PetStage::kPebble; }));
    EXPECT_TRUE(wait([] { return app->userData->of<yahtzee::Account>().petId == PetStage::kPebble; }));
}

TEST_F(DiceHallTest, ANewLevelIsCelebratedAndTheLeaguesExplained)
{
    enterHall();
    app->userData->setLevel(app->userData->getLevel() + 1);
    advance(1);
    ASSERT_TRUE(shown<LevelUp>());
    shown<LevelUp>()->remove();
    LeaguePages::open(running());
    for (int page = 1; page < 5; ++page) {
        advance(0.5f);
        press("btn_next");
    }
    EXPECT_TRUE(shown<LeaguePages>());
}

TEST_F(DiceHallTest, EachNewLevelBringsItsOwnGems)
{
    app->userData->setLevel(5);
    app->userData->isLevelUp = false;
    app->userData->setLevel(7); // reached in a match, before the hall opens
    enterHall();
    for (const auto& [level, gems] : {std::pair{7, "x130"}, {8, "x80"}}) {
        app->userData->setLevel(level);
        advance(1);
        ASSERT_TRUE(shown<LevelUp>());
        EXPECT_EQ(shown<LevelUp>()->find<Label>("ttf_const")->text(), gems) << level;
        shown<LevelUp>()->remove();
    }
}

TEST_F(DiceHallTest, WhoLacksGoldIsRemindedOfTheirCards)
{
    enterHall();
    const auto advice = [] { return Shortage::open(running())->find<Label>("content_ttf_content")->text(); };
    EXPECT_EQ(advice(), YahtzeeConfigHelp::getTip("JB_BUZU_CARDS"));
    app->userData->of<yahtzee::Account>().items.clear();
    EXPECT_EQ(advice(), YahtzeeConfigHelp::getTip("JB_BUZU_QIANWANG"));
}

TEST_F(DiceHallTest, AChallengeCanBeRefused)
{
    app->userData->of<yahtzee::Account>().lastHall = FriendsHall;
    enterHall();
    ASSERT_TRUE(wait([] { return shown<YahtzeeFriendsPlayLayer>(); }));
    advance(0.5f); // taps are ignored at first, since the page has opened by itself
    const auto* list = running().find<ScrollView>("challenge_list");
    const size_t challenges = list->childCount();
    ASSERT_GT(challenges, 1u);
    tap(list->children()[0]);
    advance(0.5f);
    press("btn_refuse");
    EXPECT_TRUE(wait([&] { return list->childCount() == challenges - 1; }));
    EXPECT_FALSE(running().find("btn_refuse"));
}

TEST_F(DiceHallTest, AFriendsAnswerIsMarkedUntilThePlayerHasSeenIt)
{
    dev->lobby.advance(1);
    dev->lobby.addPlayedChallenge(account(), *dev->lobby.findPlayer(account().friends[0]));
    enterHall();
    for (const int marked : {1, 0}) {
        MailBox* box = MailBox::open(running());
        EXPECT_TRUE(!marked || wait([&] { return box->find("dot"); })) << "the tab";
        dynamic_cast<UICheckBoxButtonGroup&>(*box->find("tabs")->children().front()).setDefaultItem(2);
        const Node& list = *box->find("list");
        ASSERT_TRUE(wait([&] { return list.childCount() == 2; })) << "a friend's challenge is there, too";
        int marks = 0;
        for (const Node* row : list.children())
            marks += row->find("new")->visible();
        EXPECT_EQ(marks, marked);
        box->remove();
    }
}

TEST_F(DiceHallTest, AChallengeThatCannotBePaidForIsForgotten)
{
    account().gold = 0;
    Call::current.isBattle = true;
    enterHall();
    EXPECT_TRUE(wait([] { return !Call::current.isBattle; })) << "else it would reach the next stranger's match";
}

TEST_F(DiceHallTest, TheHallTellsAfterARecordedMatchThatTheNetworkIsGone)
{
    enterHall();
    Node* match = running().add(std::make_unique<Node>(), 200, ChallengeReplay::kTag);
    HostNews::call("qelGlobalOnNetworkStateChanged", {{"state", 0}});
    advance(1);
    EXPECT_FALSE(running().network_loading);
    match->remove();
    advance(0.1f);
    EXPECT_TRUE(running().network_loading);
}

TEST_F(DiceHallTest, TheStakeIsTheOneThatWasChosenLast)
{
    const auto step = [] { return shown<AnteStepper>()->step(); };
    app->userData->of<yahtzee::Account>().lastHall = RankedHall;
    enterHall();
    press("btn_add");
    press("btn_add");
    press("btn_reduce");
    ASSERT_EQ(step(), 2);
    press("btn_close");
    ASSERT_FALSE(shown<YahtzeePvpLayer>());
    press("mode_12");
    EXPECT_EQ(step(), 2) << "after a look into the hall";
    press("btn_reduce");
    enterHall();
    EXPECT_EQ(step(), 1) << "after a way out that no button of the page has led";
}

/// The hall reopens the way to play that the player chose last, once the account has been read.
TEST_F(DiceHallTest, ATapThatWasMeantForTheHallCostsNoStake)
{
    app->userData->of<yahtzee::Account>().lastHall = RankedHall;
    GameEntryArgs args;
    args.isInGame = args.isUpdate = true;
    app->enterHall(args);
    advance(0.1f);
    ASSERT_FALSE(shown<YahtzeePvpLayer>());
    ASSERT_TRUE(wait([] { return shown<YahtzeePvpLayer>(); }));
    tap(running().find("btn_match"));
    EXPECT_FALSE(BattleSearch::current());
    advance(1);
    tap(running().find("btn_match"));
    EXPECT_TRUE(BattleSearch::current());
}

TEST_F(DiceHallTest, AQuickBattleFindsAnOpponent)
{
    app->userData->of<yahtzee::Account>().lastHall = RankedHall;
    enterHall();
    tap(running().find("btn_match"));
    EXPECT_TRUE(BattleSearch::current());
    EXPECT_TRUE(running().find("veil")->visible());
    ASSERT_TRUE(wait([] { return isIn("YahtzeeGameScene"); }));
    EXPECT_FALSE(BattleSearch::current());
}

TEST_F(BattleSearchTest, WhoGivesUpLeavesTheSeat)
{
    ASSERT_NO_FATAL_FAILURE(lookForOpponent());
    EXPECT_FALSE(running().find("btn_cancel")->visible()) << "not at once";
    advance(3);
    press("btn_cancel");
    EXPECT_TRUE(wait([this] { return !BattleSearch::current() && !account().table.lock(); }));
    EXPECT_TRUE(running().find("btn_match")->visibleOnStage());
    EXPECT_FALSE(running().network_loading);
}

TEST_F(BattleSearchTest, WhoGivesUpWithoutTheNetworkReadsSo)
{
    ASSERT_NO_FATAL_FAILURE(lookForOpponent());
    HostNews::call("qelGlobalOnNetworkStateChanged", {{"state", 0}});
    advance(1);
    dev->stop();
    advance(10);
    ASSERT_TRUE(running().network_loading);
    tap(running().network_loading->find("btn_give_up"));
    advance(1);
    EXPECT_FALSE(BattleSearch::current());
    EXPECT_TRUE(running().find("btn_match")->visibleOnStage());
}

/// The client must soon notice a dead line. Otherwise the match would begin and take the stake before the player is
/// back.
TEST_F(BattleSearchTest, ALineThatDiesDuringTheSearchIsNoticedSoon)
{
    ASSERT_NO_FATAL_FAILURE(lookForOpponent());
    const auto isHeard = [this] {
        const std::shared_ptr<server::Table> table = account().table.lock();
        const std::shared_ptr<server::GameLine> line = table ? table->players().front().line.lock() : nullptr;
        return line && line->isStanding();
    };
    ASSERT_TRUE(wait(isHeard));
    dev->trouble.linesDie = true;
    advance(0.1f);
    dev->trouble = {};
    ASSERT_FALSE(isHeard());
    const double died = stage.time();
    EXPECT_TRUE(wait(isHeard));
    EXPECT_LT(stage.time() - died, 20);
}

TEST_F(DiceHallTest, WhoOpensAnotherGameLooksForNoOpponentAnyMore)
{
    dev->lobby.makers[GAME_YAHTZEE_ID] = server::Table::make<EmptyTable>;
    dev->lobby.sitDown(account(), {GAME_YAHTZEE_ID, RankedHall, 200});
    Platform::gameId = GAME_LUDO_ID;
    const LoginReply login(ask(ACT_LOGIN_CODE, {{"accName", "layla"}, {"password", "any"}, {"gameId", GAME_LUDO_ID}}),
                           Call::prepareLogin());
    login.takeAccount();
    login.follow(login.route());
    ASSERT_TRUE(wait([] { return AppBase::getRunningScene() && isIn("LudoHallScene"); }));
    EXPECT_FALSE(BattleSearch::current());
    EXPECT_TRUE(wait([this] { return !account().table.lock(); }));
}

TEST_F(BattleSearchTest, ARefusalDoesNotBringBackASearchThatWasGivenUp)
{
    ASSERT_NO_FATAL_FAILURE(lookForOpponent());
    BattleSearch::current()->cancel();
    app->gameUser->dataDispatch(1, {9}); // a refusal that the server sent before it received the farewell
    EXPECT_FALSE(BattleSearch::current());
}

/// The room of the search is gone, and the request for another one fails.
TEST_F(BattleSearchTest, WhoseSearchHasFailedCanBeginAnother)
{
    ASSERT_NO_FATAL_FAILURE(lookForOpponent());
    dev->trouble.answers = server::Trouble::Wordless;
    app->gameUser->dataDispatch(1, {9});
    ASSERT_TRUE(wait([] { return !BattleSearch::current(); }));
    dev->trouble = {};
    advance(1);
    const std::shared_ptr<BaseUser> before = app->gameUser;
    press("btn_match");
    EXPECT_TRUE(wait([&] { return app->gameUser != before; }));
}

/// The answers to the search and to its end are lost, and its match begins.
TEST_F(DiceHallTest, WhoLooksForAnOpponentAgainPaysOnce)
{
    enterHall();
    const long long gold = account().gold;
    dev->trouble.answers = server::Trouble::Lost;
    BattleSearch::begin(1000);
    ASSERT_TRUE(wait([this] { return !account().table.expired(); }));
    dev->trouble.answers = server::Trouble::WebPage;
    const std::shared_ptr<server::Table> table = account().table.lock();
    server::Account& omar = *dev->lobby.logIn("omar");
    if (dev->lobby.sitDown(omar, *table))
        table->onArrive(*table->find(omar.playerId));
    ASSERT_TRUE(wait([&] { return table->hasBegun() && !table->hasJustBegun() && messages().size() == 3; }));
    dev->trouble = {};
    BattleSearch::begin(200);
    EXPECT_TRUE(wait([] { return isIn("YahtzeeGameScene"); }));
    EXPECT_EQ(account().table.lock(), table);
    EXPECT_EQ(account().gold, gold - 1000);
}

TEST_F(DiceHallTest, OnlyARankedMatchWaitsForItsOpponent)
{
    dev->lobby.makers[GAME_YAHTZEE_ID] = server::Table::make<EmptyTable>;
    for (RoomKind kind : {RoomKind::Stage, RoomKind::Challenge}) {
        enterHall();
        YahtzeeWay::open(account());
        const YahtzeeWay way{kind};
        gotoGameScene(ask(way.request(), way.terms()));
        EXPECT_TRUE(wait([] { return isIn("YahtzeeGameScene"); })) << way.name();
    }
}

TEST_F(DiceHallTest, WhoHasGoneToAFriendIsNotFetchedAway)
{
    const auto table =
        dev->lobby.sitDown(*dev->lobby.logIn("omar"), {GAME_YAHTZEE_ID, FriendsHall, 200, 1, false, true});
    enterHall();
    dev->trouble.answers = server::Trouble::Refused;
    BattleSearch::begin(200);
    ask(0); // waits until the search has been refused
    dev->trouble.answers = server::Trouble::Right;
    HttpRpcCode::rpcJoinOpenRoom(table->roomId);
    ASSERT_TRUE(wait([] { return isIn("YahtzeeGameScene"); }));
    advance(3);
    EXPECT_EQ(account().table.lock(), table);
    EXPECT_EQ(app->gameUser->room_id, table->roomId);
    EXPECT_FALSE(BattleSearch::current());
}

TEST_F(DiceHallTest, ASearchEndsAfterTheSixthAttempt)
{
    account().gold = 0; // the client still shows the old balance
    app->userData->of<yahtzee::Account>().lastHall = RankedHall;
    enterHall();
    const double start = stage.time();
    press("btn_match");
    ASSERT_TRUE(wait([] { return !BattleSearch::current(); }));
    EXPECT_GT(stage.time() - start, 5) << "a second between two attempts";
    EXPECT_FALSE(messages().empty());
}

} // namespace

} // namespace yahtzee
