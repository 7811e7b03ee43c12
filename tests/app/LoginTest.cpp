#include "app/Call.h"
#include "app/Game.h"
#include "app/host/AndroidHost.h"
#include "app/host/DesktopPlayer.h"
#include "app/utils/views/LoginReply.h"
#include "app/utils/views/LoginScene.h"
#include "engine/io/FileLock.h"
#include "engine/io/Secrets.h"
#include "engine/ui/TextField.h"
#include "support/AppTest.h"
#include "support/StandInHost.h"

namespace {

using Lines = std::vector<std::string>;

json accountReply(json more = json::object())
{
    json reply{{"code", 401},
               {"sessionId", "fresh"},
               {"account", {{"aid", 42}, {"gold", 500}}},
               {"player", {{"playerId", "7001"}, {"lv", 3}, {"language", "ar"}}}};
    reply.update(more);
    return reply;
}

struct Room : BaseUser {
    using BaseUser::BaseUser;
    void setReconnection(bool back) override { reconnection = back; }
    bool reconnection = false;
};

class LoginTest : public AppTest {
protected:
    /// Makes the games only note which match they would enter.
    LoginTest()
    {
        for (int gameId : {GAME_YAHTZEE_ID, GAME_LUDO_ID, GAME_BALOOT_ID, GAME_GUESS_ID, GAME_SPY_ID}) {
            Game game = *Game::find(gameId);
            game.room = Game::makeRoom<Room>;
            game.match = [this, name = game.name](const GameEntryArgs& args) {
                entered.push_back(name + " " + args.url + ":" + std::to_string(args.port) + " " +
                                  std::to_string(args.hid) + (args.isLogin ? " login" : ""));
            };
            Game::replace(game);
        }
    }

    Lines entered;
};

const json kServer{{"url", "game.server"}, {"port", "9000"}, {"game_id", 3}};

json roomOf(int gameId)
{
    return {{"room", {{"game_id", std::to_string(gameId)}, {"hid", 12}}}, {"gameServer", kServer}};
}

std::string describe(const LoginRoute& route)
{
    if (route.way != LoginRoute::Hall)
        return route.way == LoginRoute::Match ? "match" : "stay";
    const GameEntryArgs& args = route.args;
    std::string text = "hall " + args.etype;
    for (auto [name, number] : {std::pair<const char*, long long>("hid", args.hid),
                                {"team", args.teamId},
                                {"room", args.roomId},
                                {"game", args.gameId},
                                {"port", args.port}})
        if (number)
            text += std::string(" ") + name + std::to_string(number);
    return text + (route.rejoins ? " rejoins" : "") + (args.isTournament ? " match" : "");
}

TEST_F(LoginTest, LeadsToTheFirstPlaceThatApplies)
{
    const json team{{"teamInfo", {{"gameServer", kServer}, {"teamId", 5}, {"team_players", json::array()}}},
                    {"teamId", 6}};
    const json halfTeam{{"teamInfo", {{"teamId", 5}}}};
    const json tournament{{"matchInfo", {{"hid", 30}, {"gameServer", kServer}}}};
    const json none = json::array(), nothing{{"room", none},
                                             {"gameServer", none},
                                             {"teamInfo", none},
                                             {"matchInfo", {{"hid", 30}, {"gameServer", none}}}};
    json everything = roomOf(GAME_LUDO_ID);
    everything.update(team);
    everything.update(tournament);
    json teamAndTournament = team;
    teamAndTournament.update(tournament);

    struct Case {
        const char* what;
        json reply;
        Call call;
        const char* phone;
        const char* desktop;
    };
    const Call ludo{GAME_LUDO_ID}, bothNamed{GAME_LUDO_ID, 77, 88}, roomNamed{GAME_LUDO_ID, 0, 88},
        challenge{GAME_LUDO_ID, 0, 88, true};
    const Case cases[] = {
        {"nothing special", json::object(), ludo, "hall ", "hall "},
        {"a Ludo match goes on", everything, bothNamed, "hall ludo hid12 game2 port9000 rejoins", nullptr},
        {"a Baloot match goes on", roomOf(3), ludo, "hall baloot hid12 game3 port9000 rejoins", nullptr},
        {"a spy match goes on", roomOf(5), ludo, "hall spy hid12 game5 port9000 rejoins", "match"},
        {"a dice match goes on", roomOf(1), ludo, "match", "match"},
        {"a drawing goes on", roomOf(4), ludo, "match", "match"},
        {"a match of a game that we lack", roomOf(9), ludo, "stay", "stay"},
        {"a room without a server", {{"room", {{"room_id", 5}}}}, bothNamed, "hall ", "hall "},
        {"empty lists where nothing is", nothing, ludo, "hall ", "hall "},
        {"the same, and a friend's room", nothing, roomNamed, "hall ludo_join_private_room hid4 room88", nullptr},
        {"a team before a room", teamAndTournament, bothNamed, "hall ludo_join_team_room hid2 team77", nullptr},
        {"a private room", teamAndTournament, roomNamed, "hall ludo_join_private_room hid4 room88", nullptr},
        {"a private Baloot table", {}, {GAME_BALOOT_ID, 0, 8}, "hall balote_join_private_room hid25 room8", nullptr},
        {"a private dice room", {}, {GAME_YAHTZEE_ID, 0, 8}, "hall join_room room8", nullptr},
        {"a private spy room", {}, {GAME_SPY_ID, 0, 8}, "hall spy_join_room room8", nullptr},
        {"a challenge is the hall's matter", {}, challenge, "hall ", nullptr},
        {"a team that waits", teamAndTournament, ludo, "hall ludo_team hid2 team6 port9000", nullptr},
        {"a team without a server", halfTeam, ludo, "hall ", "hall "},
        {"a tournament", tournament, ludo, "hall balootMatch hid30 game3 port9000 match", nullptr},
    };
    for (const Case& c : cases) {
        if (c.desktop)
            EXPECT_EQ(describe(LoginReply(c.reply, c.call).route()), c.desktop) << c.what << ", on the desktop";
        const StandInHost phone(StandInHost::Android);
        EXPECT_EQ(describe(LoginReply(c.reply, c.call).route()), c.phone) << c.what;
    }
}

TEST_F(LoginTest, NewsOfTheLeagueNameBothLeagues)
{
    constexpr int kNoNews = 7;
    for (const json& notice : {json::object(), json{{"current_ranking_index", 2}}}) {
        LoginReply(accountReply({{"rankingNotice", notice}}), {GAME_LUDO_ID}).takeAccount();
        EXPECT_EQ(app->userData->getLastRankingIndex(), kNoNews) << notice;
    }
}

TEST_F(LoginTest, OnlyWhoIsCalledElsewhereGoesThereAfterTheMatchUnderWay)
{
    json reply = accountReply(roomOf(GAME_YAHTZEE_ID));
    reply["room"]["room_id"] = 88;
    reply["teamId"] = 77;
    struct Case {
        const char* what;
        long long teamId, roomId;
        bool isCalledAway;
    };
    for (const Case& c :
         {Case{"the same table", 0, 88, false}, Case{"another table", 0, 89, true}, Case{"the same team", 77, 0, false},
          Case{"the same team, by its room", 88, 0, false}, Case{"another team", 79, 0, true}}) {
        const LoginReply login(reply, {GAME_LUDO_ID, c.teamId, c.roomId});
        login.takeAccount();
        login.follow(login.route());
        EXPECT_EQ(std::exchange(Call::current, {}).isPostponed, c.isCalledAway) << c.what;
    }
}

TEST_F(LoginTest, AnInvitationWaitsForWhomItCalled)
{
    json reply = accountReply(roomOf(GAME_YAHTZEE_ID));
    const auto logIn = [&](const Call& call) {
        const LoginReply login(reply, call);
        login.takeAccount();
        login.follow(login.route());
        return Call::current.roomId;
    };
    EXPECT_EQ(logIn({GAME_LUDO_ID, 0, 89}), 89);
    EXPECT_EQ(logIn({GAME_LUDO_ID}), 89) << "the player logs in anew";
    reply["player"]["playerId"] = "7002";
    EXPECT_EQ(logIn({GAME_LUDO_ID}), 0) << "somebody else does";
}

class PhoneLoginTest : public LoginTest {
protected:
    PhoneLoginTest()
    {
        Host::set(std::make_unique<AndroidHost>([](auto&...) { return false; }));
        Platform::uid = "u1";
        Platform::sessionId = "host session";
        Platform::gameId = GAME_YAHTZEE_ID;
    }
    ~PhoneLoginTest() override { Host::set(nullptr); }
};

TEST_F(PhoneLoginTest, TradesTheHostsSessionForAnAccountAndGoesOn)
{
    Call::current.teamId = 5;
    Call::current.roomId = 6;
    json reply = roomOf(GAME_YAHTZEE_ID);
    reply.update({{"rankingNotice", {{"current_ranking_index", 2}, {"last_ranking_index", 1}}},
                  {"hall", {{{"game_id", 1}, {"hid", 12}}}}});
    answer({accountReply(reply)});
    app->enterLoginScene();
    EXPECT_EQ(sent()["requestData"],
              (json{{"sid", "host session"}, {"uid", "u1"}, {"gameId", 1}, {"warPlayer", 0}, {"teamId", 5}}));
    ASSERT_TRUE(wait([&] { return !entered.empty(); }));
    EXPECT_EQ(entered, (Lines{"yahtzee game.server:9000 12 login"}));
    EXPECT_EQ(app->userData->sessionId, "fresh");
    EXPECT_EQ(app->userData->getGold(), 500);
    EXPECT_EQ(app->userData->getCurrentRrankingIndex(), 3);
    EXPECT_EQ(app->userData->hall_data.size(), 1u);
    EXPECT_EQ(app->gameUser->playerId, 7001);
    EXPECT_EQ(app->gameUser->hid, 12);
    EXPECT_EQ(LANGUAGE, "ar");
    EXPECT_EQ(Preferences::text("playerId"), "7001");
}

TEST_F(PhoneLoginTest, ACallOutlivesAMatchThatIsOverAtTheNextLogin)
{
    constexpr int kJoin = 1006;
    Platform::gameId = GAME_LUDO_ID;
    Call::current.roomId = 88;
    answer({accountReply(roomOf(GAME_YAHTZEE_ID)), accountReply()});
    app->enterLoginScene();
    ASSERT_TRUE(wait([&] { return !entered.empty(); }));
    app->enterLoginScene();
    EXPECT_EQ(sent(1)["requestData"]["gameId"], GAME_LUDO_ID);
    const json join = sent(2);
    EXPECT_EQ(join["protocolNo"], kJoin);
    EXPECT_EQ(join["requestData"]["roomId"], 88);
    EXPECT_FALSE(Call::current.isPostponed);
}

TEST_F(PhoneLoginTest, WhoIsAskedTwiceLogsInOnce)
{
    answer({accountReply(roomOf(GAME_YAHTZEE_ID))});
    app->enterLoginScene();
    app->enterLoginScene();
    ASSERT_TRUE(wait([&] { return !entered.empty(); }));
    advance(1);
    EXPECT_EQ(server.requests().size(), 1u);
    app->enterLoginScene();
    EXPECT_TRUE(wait([&] { return entered.size() == 2; })) << "the first login is over";
}

TEST_F(PhoneLoginTest, AChallengeOutlivesABusyServer)
{
    Platform::gameId = GAME_GUESS_ID;
    Call::current.isBattle = true;
    Call::current.roomId = 6;
    answer({{{"code", 1000}, {"msg", "Busy"}}, accountReply(roomOf(GAME_GUESS_ID))});
    app->enterLoginScene();
    ASSERT_TRUE(wait([&] { return !messages().empty(); }));
    EXPECT_FALSE(Call::current.isBattle);
    const double before = stage.time();
    ASSERT_TRUE(wait([&] { return !entered.empty(); }));
    EXPECT_GE(stage.time() - before, 2.9);
    for (size_t attempt : {0, 1}) {
        EXPECT_EQ(sent(attempt)["requestData"]["warPlayer"], 1);
        EXPECT_EQ(sent(attempt)["requestData"]["roomId"], 6);
    }
    EXPECT_TRUE(Call::current.isUntold);
}

/// The hall has only led the player back to an unfinished match, so it still lacks its own game's account.
TEST_F(PhoneLoginTest, WhoIsNotLetIntoAnotherGameGoesOnInTheHall)
{
    logIn();
    Platform::gameId = GAME_LUDO_ID;
    app->enterHall();
    app->userData->gameId = GAME_BALOOT_ID;
    advance(0.1f);
    Call::current = {GAME_GUESS_ID, 0, 6};
    Call::current.isPostponed = true;
    const json refusal{{"code", 1000}, {"msg", "Closed"}};
    answer({refusal, refusal});
    app->enterLoginScene();
    ASSERT_TRUE(wait([&] { return !messages().empty(); }));
    EXPECT_TRUE(Call::current.isPostponed) << "the server may only be busy";
    EXPECT_TRUE(wait([&] { return !Call::current.isPostponed; }))
        << "it would lead the player out of each table where they wait";
    const size_t before = server.requests().size();
    EXPECT_EQ(sent(before)["requestData"]["gameId"], GAME_LUDO_ID);
}

/// They have left a match for the hall of another game, whose account the client still lacks.
TEST_F(PhoneLoginTest, WhoLeavesALostMatchIsLetInOnceTheNetworkIsBack)
{
    struct LostMatch : ViewBase {
        bool isMatch() const override { return true; }
    };
    Views::add("app.product.LostMatch", [](const GameEntryArgs&) { return std::make_unique<LostMatch>(); });
    app->enterScene("LostMatch");
    advance(0);
    server.stop();
    app->enterLoginScene();
    ASSERT_TRUE(wait([&] { return !messages().empty(); }));
    server.start();
    answer({accountReply()});
    tap(stage.scene()->find("btn_sure"));
    EXPECT_TRUE(wait([] { return Http::session() == "fresh"; }));
    EXPECT_FALSE(stage.ended());
}

TEST_F(PhoneLoginTest, APlayerWhoCannotComeInIsToldOnce)
{
    server.stop();
    for (int attempt = 0; attempt < 2; ++attempt) {
        LoginScene::logIn();
        advance(0.3f);
        ASSERT_TRUE(wait([&] { return messages().size() == 2; }));
        EXPECT_EQ(messages()[0], "Login failed");
    }
    server.start();
    AlertView::clear();
    for (const json& refusal : {json{{"code", 402}}, json{{"code", 409}}, json{{"code", 410}}, json{{"code", 600}},
                                json{{"code", 401}, {"player", 5}}, json{{"code", 99}}}) {
        answer({refusal});
        LoginScene::logIn();
        ASSERT_TRUE(wait([&] { return messages().size() == 2; })) << refusal;
        EXPECT_FALSE(app->userData);
        AlertView::clear();
    }
}

class DesktopLoginTest : public LoginTest {
protected:
    DesktopLoginTest()
    {
        for (const char* key : {"gameId", "openid", "isQuillon", "qz_login_index"})
            Preferences::remove(key);
        Secrets::setKeyring(nullptr);
        open();
    }

    void open()
    {
        app->enterLoginScene();
        advance(0.1f);
    }
    Node* find(const char* name) { return stage.scene()->find(name); }
    void fill(const char* name, const std::string& text) { stage.scene()->find<TextField>(name)->setText(text); }
    void start() { tap(find("start_game")); }
};

TEST_F(DesktopLoginTest, LogsInWithAnAccountAndRemembersIt)
{
    testing::internal::CaptureStderr();
    EXPECT_EQ(Platform::gameId, GAME_YAHTZEE_ID) << "the game at first";
    tap(find("ck_5"));
    fill("editbox_ttf_1", "layla");
    start();
    EXPECT_EQ(messages(), (Lines{"Enter an account and a password."}));
    advance(2);
    fill("editbox_ttf_2", "open sesame");
    answer({accountReply(roomOf(GAME_SPY_ID))});
    start();
    start();
    ASSERT_TRUE(wait([&] { return !entered.empty(); }));
    EXPECT_EQ(sent()["requestData"], (json{{"accName", "layla"}, {"password", "open sesame"}, {"gameId", 5}}));
    EXPECT_EQ(server.requests().size(), 1u);

    Platform::gameId = 0;
    open();
    EXPECT_EQ(Platform::gameId, GAME_SPY_ID);
    EXPECT_EQ(stage.scene()->find<TextField>("editbox_ttf_1")->text(), "layla");
    EXPECT_EQ(stage.scene()->find<TextField>("editbox_ttf_2")->text(), "open sesame");
    Preferences::save();
    EXPECT_EQ(Files::read(Files::writableFolder() + "preferences.txt").value_or("").find("sesame"), std::string::npos);
    EXPECT_EQ(testing::internal::GetCapturedStderr().find("sesame"), std::string::npos);
}

TEST_F(DesktopLoginTest, NamesWhoWasHereLastAndPlaysInNoOtherWindow)
{
    std::vector<std::unique_ptr<FileLock>> windows;
    for (const std::string name : {"omar", "layla", "mia", ""}) {
        Preferences::setText("openids", R"(["mia","layla","omar"])");
        Preferences::setText("openid", "omar");
        open();
        EXPECT_EQ(stage.scene()->find<TextField>("editbox_ttf_1")->text(), name);
        DesktopPlayer::note("somebody else");
        windows.push_back(std::make_unique<FileLock>("player_" + name + ".lock"));
    }
}

TEST_F(DesktopLoginTest, TheWindowThatClosesLastIsNamedFirst)
{
    logIn();
    app->userData->defaultName = "layla";
    DesktopPlayer::note("layla");
    Files::append("preferences.txt", R"({"openid":"omar"})"); // a second client has saved its own player's name
    app->leaveWaitingRooms();
    Preferences::load();
    app->userData.reset();
    open();
    EXPECT_EQ(stage.scene()->find<TextField>("editbox_ttf_1")->text(), "layla");
}

TEST_F(DesktopLoginTest, NeedsNoMouse)
{
    type("layla");
    stage.textTarget()->passKeyboardOn(false);
    type("any");
    answer({accountReply(roomOf(GAME_SPY_ID))});
    stage.textTarget()->submitText();
    EXPECT_EQ(sent()["requestData"], (json{{"accName", "layla"}, {"password", "any"}, {"gameId", GAME_YAHTZEE_ID}}));
}

TEST_F(DesktopLoginTest, GamesThatAreNotPartOfTheClientLookClosed)
{
    EXPECT_TRUE(find("ck_6")->find("lock"));
    EXPECT_FALSE(find("ck_5")->find("lock"));
}

TEST_F(DesktopLoginTest, StaysUsableAfterARefusalAndWithoutAServer)
{
    fill("editbox_ttf_1", "layla");
    fill("editbox_ttf_2", "x");
    answer({{{"code", 402}}});
    start();
    ASSERT_TRUE(wait([&] { return !messages().empty(); }));
    EXPECT_FALSE(app->userData);
    AlertView::clear();
    advance(0);

    server.stop();
    tap(find("ck_4"));
    start();
    ASSERT_TRUE(wait([&] { return !messages().empty(); }));
    EXPECT_NE(messages().back().find(config.SERVER_URL), std::string::npos) << "it says who does not answer";
    tap(find("btn_cancel"));
    ASSERT_TRUE(app->userData);
    EXPECT_EQ(app->userData->playerId, 888888);
    EXPECT_EQ(Platform::gameId, GAME_LUDO_ID) << "which can be played without one";
    open();
    tap(find("ck_4"));
    server.start();
    answer({accountReply(roomOf(GAME_GUESS_ID))});
    start();
    EXPECT_TRUE(wait([&] { return !entered.empty(); }));
}

TEST_F(DesktopLoginTest, AGameThatIsAddedLaterFindsRoomBesideTheOthers)
{
    constexpr int kNewGame = 900, kPlace = 8;
    Game added{kNewGame, "added"};
    added.hall = "added/Hall";
    added.button = {kPlace, "added/login", "NEW", true};
    added.texts.get = [](const std::string& key) -> const std::string& {
        static const std::string texts[] = {"", "A new game"};
        return texts[key == "NEW"];
    };
    Game::replace(added);
    open();
    std::vector<Node*> rooms;
    for (int place = 1; place <= kPlace; ++place)
        rooms.push_back(find(("ck_" + std::to_string(place)).c_str()));
    for (Node* room : rooms)
        for (Node* other : rooms)
            EXPECT_EQ(other->covers(room->toScreen({room->size().width / 2, room->size().height / 2})), other == room);
    EXPECT_EQ(rooms.back()->find<Label>("ttf")->text(), "A new game") << "in its own words";
    tap(rooms.back());
    EXPECT_EQ(Platform::gameId, kNewGame);
}

TEST_F(DesktopLoginTest, DevelopersPickFromTheirTestAccounts)
{
    Preferences::setFlag("isQuillon", true);
    Preferences::setText("qz_login_index", "9");
    Secrets::set("country_login_data",
                 R"([["a","1","Ann",11,"Red",3,""],["b","2","Bob",12,"Blue",4,"leader"],["broken"],null])");
    open();
    auto* account = stage.scene()->find<TextField>("editbox_ttf_1");
    EXPECT_EQ(account->text(), "") << "there is no row 9";
    Node* bob = stage.scene()->search([](const Node& node) {
        auto* label = dynamic_cast<const Label*>(&node);
        return label && label->text() == "12 Bob Blue(leader)  [ID:4]";
    });
    tap(bob);
    EXPECT_EQ(account->text(), "b");
    EXPECT_EQ(Platform::uid, "12");
    open();
    EXPECT_EQ(stage.scene()->find<TextField>("editbox_ttf_1")->text(), "b");
}

} // namespace
