/*
 * Drives the client against a development server that the test itself creates, damages and
 * replaces. Requests mostly go through ask(); the reply to a join names a room and a game server,
 * enter() opens a line there, and hear() waits for what the table sends. The tests also reach into
 * the server through dev->lobby and account(), to prepare a state or to see what a request has
 * left behind. Later tests spoil the line with dev->trouble or send damaged bytes, then show that
 * the server still answers. The last ones fetch avatars and update files.
 */
#include "app/product/ludo/model/Requests.h"
#include "app/product/yahtzee/model/Account.h"
#include "app/product/yahtzee/model/Requests.h"
#include "app/utils/models/BaseUser.h"
#include "app/utils/network/TcpFrame.h"
#include "engine/io/TcpSocket.h"
#include "engine/ui/TextField.h"
#include "server/lobby/Halls.h"
#include "server/requests/Protocols.h"
#include "support/Fuzz.h"
#include "support/ServerTest.h"
#include "support/TemporaryFiles.h"
#include "update/AssetUpdate.h"

namespace {

using Lines = std::vector<std::string>;
using server::EchoTable;
using server::Trouble;

// Adds the way to a table to ServerTest. A test has to log in before enter(), which copies the
// player's ids and session from app->userData, and has to call enter() before hear(), since only
// enter() registers the commands that hear() can wait for.
class DevServerTest : public ServerTest {
protected:
    static json hallFor(int hid, long long ante) { return {{"hid", hid}, {"ante", ante}, {"play_model", 1}}; }

    /// Connects to the game server that the reply to a join request names.
    void enter(const json& way)
    {
        app->gameUser =
            std::make_shared<BaseUser>(app->userData->playerId, app->userData->aid, app->userData->sessionId);
        app->gameUser->setRoomInfo(fieldOf(way, "room"));
        // Registered before connect(), so that not even the first message can arrive unheard. A
        // further command that a test wants to hear must be added to this list, or hear() returns
        // null for it.
        for (int command : {TcpFrame::Login, EchoTable::kRoom, EchoTable::kSaid, EchoTable::kLeft})
            app->gameUser->registerDataCallback(command, [=](const json& data) { heard_[command] = data; });
        // The login can only go out once the line is open. The callback captures nothing and looks
        // up app->gameUser when it runs, so the line doesn't hold a pointer to its own owner.
        app->gameUser->line->onConnected([] {
            const BaseUser& room = *app->gameUser;
            room.line->send(TcpFrame::Login, {room.sessionId, room.room_id, room.playerId, room.aid, 0});
        });
        const json& server = fieldOf(way, "gameServer");
        app->gameUser->line->connect(toText(server, "url"), int(toInteger(server, "port")));
    }
    /// Waits for a message with this command. Returns its data, or null when none comes.
    json hear(int command)
    {
        // Forgets what came earlier, so only a message that arrives during this call counts. Call
        // hear() right after the request, with no wait between, or the answer may come too soon
        // and be thrown away.
        heard_.erase(command);
        wait([&] { return heard_.count(command) > 0; });
        // After a wait in vain, this adds a null entry for the command and returns it. The next
        // call isn't misled by it, as it erases the entry first.
        return heard_[command];
    }

private:
    // The latest data for each command; a newer message replaces the one before.
    std::map<int, json> heard_;
};

// ---- Requests

TEST_F(DevServerTest, AnyNameAndPasswordLeadToTheHall)
{
    app->enterLoginScene();
    advance(0.1f);
    stage.scene()->find<TextField>("editbox_ttf_1")->setText("ليلى");
    auto* password = stage.scene()->find<TextField>("editbox_ttf_2");
    // With the password empty, the first tap must not log in but put the cursor into this field.
    // Only the second tap, after the text is there, leads to the hall.
    password->setText("");
    tap(stage.scene()->find("start_game"));
    EXPECT_TRUE(password->editing()) << "what is missing can be typed at once";
    password->setText("open sesame");
    advance(3); // until the toast has gone
    tap(stage.scene()->find("start_game"));
    ASSERT_TRUE(wait([&] { return app->userData != nullptr; }));
    EXPECT_EQ(app->userData->nickname, "ليلى");
    EXPECT_GT(app->userData->getGold(), 0);
    EXPECT_EQ(app->userData->getLevel(), 1) << "else the dice game would not teach the player";
    EXPECT_EQ(app->userData->hall_data.size(), 3u);
    EXPECT_NEAR(double(SERVERTIME), Clock::wall(), 60);
}

TEST_F(DevServerTest, NewsOfTheLeagueComeOnceAndOnlyInAGameInWhichThePlayerHasWonSomething)
{
    // One entry for each login. The first comes before the win: false. The second is for another
    // game: false. The third is for the game with the win: true. The fourth finds the news already
    // told: false.
    std::vector<bool> told;
    for (const int gameId : {GAME_LUDO_ID, GAME_BALOOT_ID, GAME_LUDO_ID, GAME_LUDO_ID}) {
        const json reply = ask(ACT_LOGIN_CODE, {{"accName", "mia"}, {"password", "any"}, {"gameId", gameId}});
        told.push_back(hasField(reply, "rankingNotice"));
        // True only in the first round, so the win falls between the first and the second login.
        if (told.size() == 1)
            dev->lobby.logIn("mia")->win(GAME_LUDO_ID, 100, false);
        dev->lobby.advance(60);
    }
    EXPECT_EQ(told, (std::vector<bool>{false, false, true, false}));
}

TEST_F(DevServerTest, TheLastSeatAmongFriendsWaitsForSomebodyWhoIsThere)
{
    useTable(GAME_LUDO_ID);
    logInAs("omar");
    // Kept now, because the next login puts layla's data into app->userData.
    const long long omar = app->userData->aid;
    logInAs("layla");
    const json way = ask(ACT_GET_PLAYER_BASE_CODE, hallFor(4, 500));
    enter(way);
    const auto table = dev->lobby.findTable(toInteger(fieldOf(way, "room"), "room_id"));
    // Lets the seconds pass one by one and speaks for omar in each, so that he counts as there all
    // the time. One long advance() would leave him silent. Returns how many sit at the table
    // afterwards.
    const auto pass = [&](int seconds) {
        for (; seconds > 0; --seconds) {
            dev->host.exchange({{"aid", omar}});
            advance(1);
        }
        return table->players().size();
    };
    EXPECT_EQ(pass(60), 3u);
    // A second minute shows that the seat is really kept for omar and not just filled late.
    EXPECT_EQ(pass(60), 3u);
    // Nobody speaks for omar now, and 15 seconds of silence are enough for the fourth seat to be
    // taken.
    advance(15);
    EXPECT_EQ(table->players().size(), 4u) << "omar has gone";
}

TEST_F(DevServerTest, RequestsChangeTheAccount)
{
    logInAs("layla", GAME_YAHTZEE_ID);
    struct Case {
        const char* what;
        int protocolNo;
        json fields;
        json expected; // fields that the reply must have, or null if ask() must return null
    };
    const json refused{{"code", 500}};
    // Put straight into the account: a payment to be collected and a prize to be fetched. The
    // cases below ask for each twice, and the second time must bring nothing more.
    account().paidProducts = {"1"};
    account().leaguePrize = true;
    // The cases share one account and build on each other, so their order matters. Diamonds: 970
    // after the booster, minus 3 tickets at 100 each is 670, plus the prize of 50 is 720, plus the
    // gift of 100 is 820. Gold: 30000 after the pet, plus the payment of 5000 is 35000. A new case
    // that buys something changes the numbers of those after it and of the checks at the end.
    const Case cases[] = {
        {"a booster", ludo::Requests::kBuyBooster, {{"shopType", "item"}, {"itemId", "3001"}}, {{"diamonds", 970}}},
        {"a pet for gold", yahtzee::Requests::kBuyItem, {{"itemId", 5013}, {"buyType", 0}}, {{"gold", 30000}}},
        {"the same again", yahtzee::Requests::kBuyItem, {{"itemId", 5013}, {"buyType", 0}}, refused},
        {"one too dear", yahtzee::Requests::kBuyItem, {{"itemId", 5016}, {"buyType", 0}}, refused},
        {"tickets",
         yahtzee::Requests::kBuyItem,
         {{"itemId", 1002}, {"buyType", 1}, {"itemNum", 3}},
         {{"diamonds", 670}}},
        {"less than none", yahtzee::Requests::kBuyItem, {{"itemId", 1002}, {"buyType", 1}, {"itemNum", -3}}, refused},
        {"the new pet", yahtzee::Requests::kChoosePet, {{"petId", 5013}}, {{"code", 200}}},
        {"a pet of others", yahtzee::Requests::kChoosePet, {{"petId", 5016}}, refused},
        {"a skin as a pet", yahtzee::Requests::kChoosePet, {{"petId", 2001}}, refused},
        {"a language", ACT_LANGUAGE_SETTING, {{"language", "ar"}}, {{"code", 200}}},
        {"no language", ACT_LANGUAGE_SETTING, {{"language", "xx"}}, refused},
        {"the league's prize", ACT_RANKING_DICE_CODE, {}, {{"diamonds_add", 50}, {"diamonds", 720}}},
        {"and no second one", ACT_RANKING_DICE_CODE, {}, refused},
        {"a payment", ACT_RECHARGE_CALLBACK_CODE, {}, {{"gold", 35000}, {"first_recharge", 1}}},
        {"which comes once", ACT_RECHARGE_CALLBACK_CODE, {}, {{"gold", 35000}}},
        {"its gift", ACT_GET_FIRST_RECHARGE_GIFT_CODE, {}, {{"diamonds", 820}, {"first_recharge", 2}}},
        {"a step of the tutorial", ACT_GUIDE_NEXT_CODE, {{"step", 7}}, {{"code", 200}}},
        {"a number for which nobody is there", ACT_GET_ROOM_DATA_CODE, {}, nullptr},
    };
    for (const Case& c : cases) {
        const json reply = ask(c.protocolNo, c.fields);
        // Compares only the fields that a case names; the reply may hold more. For a null
        // expectation this loop has no rounds, and the check after it does the work.
        for (const auto& [name, value] : c.expected.items())
            EXPECT_EQ(fieldOf(reply, name.c_str()), value) << c.what << ": " << reply;
        if (c.expected.is_null())
            EXPECT_TRUE(reply.is_null()) << c.what;
    }
    // The list must match as a whole, so the refusals above may not have left a message either.
    EXPECT_EQ(messages(), (Lines{"The server does not know request 1100 yet."}));

    // Logs in afresh so that the values come from the server's account and not from what the
    // client remembers. They must equal the last results in the table.
    logInAs("layla", GAME_YAHTZEE_ID);
    EXPECT_EQ(app->userData->getGold(), 35000);
    EXPECT_EQ(app->userData->getDiamonds(), 820);
    EXPECT_EQ(app->userData->getLanguage(), "ar");
    EXPECT_EQ(app->userData->of<yahtzee::Account>().petId, 5013);
    EXPECT_EQ(app->userData->getGuide(), 7);
}

TEST_F(DevServerTest, EveryRequestHasAnAnswerWhateverIsInIt)
{
    logInAs("layla");
    // One valid session for all requests, so that they aren't turned away for lack of a login
    // before their fields are looked at.
    const std::string session = app->userData->sessionId;
    // Fields of the wrong shape: nothing, a bare number, JSON text that breaks off, an array, an
    // object where an id belongs, and numbers that are negative or, like 1e300, fit no integer
    // type.
    const json odd[] = {nullptr,
                        5,
                        "{\"a\":",
                        json::array({1, json::object()}),
                        {{"playerId", {{"a", 1}}}},
                        {{"hid", 1e300}, {"ante", -1}, {"itemId", "x"}, {"itemNum", 1e18}, {"type", true}}};
    // The numbers 1001 to 2109 with 6 kinds of fields make 6654 requests. They go to
    // answerRequest() directly, as a line for each would only cost time.
    for (int protocolNo = 1001; protocolNo < 2110; ++protocolNo)
        for (const json& fields : odd) {
            const json reply = server::answerRequest(
                dev->lobby, {{"protocolNo", protocolNo}, {"sessionId", session}, {"requestData", fields}});
            EXPECT_GT(toInteger(fieldOf(reply, "responseData"), "code"), 0);
            EXPECT_EQ(toText(fieldOf(reply, "responseData"), "msg").find("mistake"), std::string::npos) << reply;
        }
}

TEST_F(DevServerTest, ASessionEndsWithTheNextLoginAndWithTheServer)
{
    const Lines relogin{"No login for a long time, or logined in another device"};
    logInAs("layla");
    // Through ask(), the new session stays in the reply, and the client goes on with the old one.
    // Its next request must therefore be refused.
    ask(ACT_LOGIN_CODE, {{"accName", "layla"}, {"password", "x"}});
    HttpRpcCode::updatePlayerInfo();
    ASSERT_TRUE(wait([&] { return !messages().empty(); }));
    EXPECT_EQ(messages(), relogin);
    // Otherwise the second wait below would end at once on the message of the first half.
    AlertView::clear();

    logInAs("layla");
    // Destroys the server and builds another, which knows none of the earlier sessions. Its
    // address may differ, so the client has to be told the new one.
    dev.emplace();
    config.SERVER_URL = dev->url();
    HttpRpcCode::updatePlayerInfo();
    ASSERT_TRUE(wait([&] { return !messages().empty(); }));
    EXPECT_EQ(messages(), relogin);
}

// ---- The way to a table

TEST_F(DevServerTest, ALoginLeadsBackToAMatchInEachMode)
{
    struct Case {
        int hid;
        int gameId;
        LoginRoute::Way way;
        const char* etype;
    };
    const Case cases[] = {
        {1, GAME_LUDO_ID, LoginRoute::Hall, "ludo"},
        {server::kLudoTeamHall, GAME_LUDO_ID, LoginRoute::Hall, "ludo_team"},
        {4, GAME_LUDO_ID, LoginRoute::Hall, "ludo"},
        {server::kDiceCampaignHall, GAME_YAHTZEE_ID, LoginRoute::Match, ""},
        {server::kDiceFriendsHall, GAME_YAHTZEE_ID, LoginRoute::Match, ""},
        {12, GAME_YAHTZEE_ID, LoginRoute::Match, ""},
        {20, GAME_BALOOT_ID, LoginRoute::Hall, "baloot"},
        {25, GAME_BALOOT_ID, LoginRoute::Hall, "baloot"},
        {server::kTournamentHall, GAME_BALOOT_ID, LoginRoute::Hall, "balootMatch"},
        {server::kGuessHall, GAME_GUESS_ID, LoginRoute::Match, ""},
        {28, GAME_SPY_ID, LoginRoute::Match, ""},
        {0, GAME_LUDO_ID, LoginRoute::Hall, ""},
    };
    for (const Case& c : cases) {
        // Makes the lobby put the player into a match of this hall at login; 0, in the last case,
        // stands for no match.
        dev->lobby.matchAtLogin = c.hid;
        // A name of its own for each hall, so that no player brings along the match of an earlier
        // case.
        const json fields{{"accName", "player " + std::to_string(c.hid)}, {"password", "x"}, {"gameId", c.gameId}};
        const LoginReply reply(ask(ACT_LOGIN_CODE, fields), {c.gameId});
        EXPECT_TRUE(reply.succeeded()) << c.hid;
        const LoginRoute route = reply.route();
        EXPECT_EQ(route.way, c.way) << c.hid;
        EXPECT_EQ(route.args.etype, c.etype) << c.hid;
        // A port is expected only if there is a match and the way leads through the hall. Hall 20
        // gives gamePort; hall 12, whose way is Match, gives 0, and so does the last case, which
        // has no match.
        EXPECT_EQ(route.args.port, c.hid && c.way == LoginRoute::Hall ? dev->lobby.gamePort : 0) << c.hid;
    }
}

TEST_F(DevServerTest, PlayersMeetInAHallAndByARoomsNumber)
{
    auto roomOf = [](const json& way) { return toInteger(fieldOf(way, "room"), "room_id"); };
    logInAs("layla");
    const json first = ask(ACT_GET_PLAYER_BASE_CODE, hallFor(1, 500));
    const json table = ask(ACT_GET_PLAYER_BASE_CODE, hallFor(4, 500));
    EXPECT_NE(roomOf(first), roomOf(table));
    logInAs("omar");
    // The same hall and ante as layla's table, yet omar must get another one. Her table is reached
    // only by its number, as the next request does.
    EXPECT_NE(roomOf(ask(ACT_GET_PLAYER_BASE_CODE, hallFor(4, 500))), roomOf(table)) << "private tables are private";
    EXPECT_EQ(roomOf(ask(ACT_JOIN_PRIVATE_ROOM_CODE, {{"roomId", roomOf(table)}})), roomOf(table));
    EXPECT_EQ(roomOf(ask(ACT_GET_PLAYING_ROOM_INFO_CODE)), roomOf(table));
    EXPECT_EQ(ask(ACT_JOIN_PRIVATE_ROOM_CODE, {{"roomId", 5}})["code"], 500);
    EXPECT_EQ(ask(ACT_GET_PLAYER_BASE_CODE, hallFor(1, 499))["code"], 500);
    // One less than the table's ante of 500. Lack of gold has its own code, 600, unlike the 500
    // for a room that isn't there.
    account().gold = 499;
    EXPECT_EQ(ask(ACT_JOIN_PRIVATE_ROOM_CODE, {{"roomId", roomOf(table)}})["code"], 600);

    dev->lobby.makers.clear();
    // Just enough for the ante, so that the refusal comes from the missing table maker and not
    // from lack of gold.
    account().gold = 500;
    EXPECT_EQ(ask(ACT_GET_PLAYER_BASE_CODE, hallFor(3, 500))["msg"], "The server has no table for game 2 yet.");
}

// ---- Matches, lines and ports

TEST_F(DevServerTest, APlayerSitsPlaysAndLeaves)
{
    logInAs("layla");
    enter(ask(ACT_GET_PLAYER_BASE_CODE, hallFor(1, 500)));
    EXPECT_EQ(hear(TcpFrame::Login), json::array({0}));
    // A batch with one useful entry, a heartbeat, a command that means nothing here and an entry
    // that isn't even a pair. The odd ones must not keep "hi" from being handled.
    app->gameUser->line->send(TcpFrame::Batch,
                              {{EchoTable::kSay, "hi"}, {TcpFrame::Heartbeat, json::object()}, {77, 5}, 5});
    EXPECT_EQ(hear(EchoTable::kSaid), json::array({app->userData->playerId, "hi"}));
    // Taken right after the player's own words have come back, so the difference below is the
    // delay of the repetition, about one second.
    const double before = stage.time();
    EXPECT_NE(hear(EchoTable::kSaid)[0], app->userData->playerId) << "the made-up player repeats it";
    EXPECT_NEAR(stage.time() - before, 1, 0.3);

    app->gameUser->line->send(EchoTable::kLeave, json::object());
    EXPECT_EQ(hear(EchoTable::kLeft), json::array({app->userData->playerId}));
    // The account doesn't own the table. That the pointer has expired shows that the table is
    // gone, and that the made-up player alone doesn't keep it.
    EXPECT_TRUE(account().table.expired());
}

TEST_F(DevServerTest, NothingIsLostOnABadLine)
{
    std::vector<Trouble> troubles(2);
    troubles[0].piece = 1;
    troubles[1].late = 0.5;
    // Bytes 0 to 117 in steps of 3 are 40 places, each with 3 kinds of trouble. With the two
    // above, that makes 122 rounds.
    for (size_t byte = 0; byte < 120; byte += 3) {
        troubles.emplace_back().breakAfterSent = byte;
        troubles.emplace_back().breakAfterReceived = byte;
        troubles.emplace_back().damage = byte;
    }
    logInAs("layla");
    enter(ask(ACT_GET_PLAYER_BASE_CODE, hallFor(1, 500)));
    json said = json::array();
    for (const Trouble& trouble : troubles) {
        dev->trouble = trouble;
        // Cutting the line makes the client connect anew, this time under the trouble. The second
        // cut, after the trouble has been lifted, gives it a good line again.
        cutLines();
        advance(1);
        dev->trouble = {};
        cutLines();
        // Sent by the table when the client is back. Its second field lists what was said as pairs
        // of player and words; only the player's own are compared, since the made-up player
        // repeats them.
        const json room = hear(EchoTable::kRoom);
        json found = json::array();
        for (const json& entry : fieldOf(room, 1))
            if (entry[0] == app->userData->playerId)
                found.push_back(entry[1]);
        ASSERT_EQ(found, said);
        // Each round says the next number. In the third round, for example, [0, 1] must be found
        // before 2 is said, so a lost, doubled or swapped entry shows at once.
        said.push_back(said.size());
        app->gameUser->line->send(EchoTable::kSay, said.back());
        // Listens until this very number comes back, as a late repetition of an earlier one may
        // arrive first. Only then may the next round cut the line.
        ASSERT_TRUE(wait([&] { return fieldOf(hear(EchoTable::kSaid), 1) == said.back(); }));
    }
}

TEST_F(DevServerTest, EveryRequestEndsOnceOnABadLine)
{
    logInAs("layla");
    // 45 places, from byte 0 to 396, with 3 kinds of trouble each: 135 requests. The member
    // pointer selects which field of Trouble gets the number.
    for (size_t byte = 0; byte < 400; byte += 9)
        for (size_t Trouble::*kind : {&Trouble::breakAfterSent, &Trouble::breakAfterReceived, &Trouble::damage}) {
            dev->trouble = {};
            dev->trouble.*kind = byte;
            // Counts success and failure together. Either is fine on such a line, but exactly one
            // of them must come.
            int ends = 0;
            Http::post(
                ACT_GET_MYINFO_CODE, {{"playerId", 2001}}, [&](const json&) { ++ends; }, [&](bool) { ++ends; }, false);
            ASSERT_TRUE(wait([&] { return ends > 0; })) << byte;
            // Gives a second callback the time to show itself; without this, the check for 1 could
            // pass too early.
            advance(0.1f);
            ASSERT_EQ(ends, 1) << byte;
            AlertView::clear();
        }
    dev->trouble = {};
    EXPECT_EQ(ask(ACT_GET_MYINFO_CODE, {{"playerId", 2001}})["baseInfo"]["username"], "Layla");
}

TEST_F(DevServerTest, NoBytesBringItDown)
{
    logInAs("layla");
    const json way = ask(ACT_GET_PLAYER_BASE_CODE, hallFor(1, 500));
    // Real ids and a real session, so that damaged copies get past the first checks and reach the
    // code behind them.
    const json login{app->userData->sessionId, way["room"]["room_id"], app->userData->playerId, app->userData->aid};
    const std::string envelope =
        Deflate::pack(Json::encode({{"parameter", {{"protocolNo", 1002}, {"sessionId", app->userData->sessionId}}}}));
    const std::string texts[] = {
        TcpFrame{TcpFrame::Login, login}.pack() + TcpFrame{EchoTable::kSay, "hi"}.pack(),
        TcpFrame{TcpFrame::Batch, {{101, {1, 2}}, {110, {1, 2}}, {55, {{55, 5}}}}}.pack(),
        "POST /public/index.php HTTP/1.1\r\nContent-Length: " + std::to_string(envelope.size()) + "\r\n\r\n" + envelope,
        "GET /icons/cat.png HTTP/1.1\r\n\r\n"};
    Fuzz fuzz;
    auto make = [&] { return fuzz.damaged(texts[fuzz.below(std::size(texts))]); };
    fuzz.run(make, [&](const std::string& data) {
        // Both ports get the same bytes, so each also meets messages in the form meant for the
        // other.
        for (int port : {dev->lobby.gamePort, dev->port()}) {
            TcpSocket socket("127.0.0.1", port);
            ASSERT_TRUE(eventually([&] { return socket.connect() == TcpSocket::State::Connected; }));
            socket.send(data);
            // Several turns, because the server has to accept the connection and read the data
            // before it can stumble over it.
            for (int turn = 0; turn < 3; ++turn)
                dev->advance(0.1);
        }
    });
    EXPECT_EQ(ask(ACT_GET_PLAYING_ROOM_INFO_CODE)["code"], 200);
    errors.clear(); // as expected, tables have reported messages that make no sense
}

TEST_F(DevServerTest, RefusesAPortThatThereIsNot)
{
    // 99999 is no port at all. 65530 is one, but 65530 + 10 = 65540 is beyond 65535, the highest
    // there is.
    for (int port : {99999, 65530}) // matches use a second port, whose number is 10 higher
        EXPECT_THROW(server::DevServer{port}, std::system_error) << port;
}

// ---- Downloads

TEST_F(DevServerTest, HandsOutAvatarsAndNothingElse)
{
    TemporaryFiles files;
    files.write("icons/cat.png", "a cat");
    files.write("secret", "a secret");
    // Returns the body, or the status as text if the request failed, so that one comparison covers
    // both.
    auto get = [&](const std::string& path) {
        std::optional<HttpReply> reply;
        HttpClient::get(dev->url() + path, [&](const HttpReply& whole) { reply = whole; });
        wait([&] { return reply.has_value(); });
        return reply->ok() ? reply->body : std::to_string(reply->status);
    };
    EXPECT_EQ(get("icons/cat.png"), "a cat");
    // The size in the name is ignored: the same picture is handed out.
    EXPECT_EQ(get("icons/cat_128x128.png"), "a cat");
    // An icon that isn't there, a way out of the folder with an encoded slash, a file outside it,
    // a folder, an empty path, and the update's path while nothing is offered.
    for (const char* path : {"icons/dog.png", "icons/..%2Fsecret", "secret", "icons/", "", "update/..%2Fsecret"})
        EXPECT_EQ(get(path), "404") << path;
}

TEST_F(DevServerTest, OffersFilesToTheUpdateHoweverSlowTheLineIs)
{
    TemporaryFiles files;
    // Space, percent, plus and hash all have a meaning in URLs. The name arrives whole only if one
    // side escapes it and the other undoes that exactly once.
    const std::string name = "sound/50% off + #1.mp3";
    files.write("offered/" + name, "click");
    for (int i = 0; i < 30; ++i)
        files.write("offered/" + std::to_string(i), "for a manifest that takes minutes");
    files.write("offered/project.manifest", "where somebody has built a client");
    for (const char* name : {"a:b", "a\\b", "\xff"})
        files.write(std::string("offered/") + name, "by a name that the client doesn't take");
    files.write("project.manifest", Manifest{"1", dev->url() + "update/", {}}.text());
    auto last = AssetUpdate::News::Progress;
    AssetUpdate update("project.manifest", [&](AssetUpdate::News news, float) { last = news; });
    dev->update.offer(Files::writableFolder() + "offered");
    // Changed after offer(), so the update must deliver what the file holds when it is fetched,
    // not what it held when it was offered.
    files.write("offered/" + name, "a later click");
    dev->trouble.piece = 20;
    update.start();
    // Each turn moves the stage on by a whole second, so a download that takes minutes of game
    // time is over much sooner.
    ASSERT_TRUE(eventually([&] {
        stage.advance(1);
        return last != AssetUpdate::News::Progress;
    }));
    EXPECT_EQ(last, AssetUpdate::News::Finished);
    AssetUpdate::useDownloaded("project.manifest");
    // Under this name the file exists only as a download; the test itself wrote it below
    // "offered/".
    EXPECT_EQ(Files::read(name), "a later click");
    // The replacements are shared by the whole program. Left in place, they would point later
    // tests to files of this one.
    Files::setReplacements({});
}

} // namespace
