/*
 * Puts the player through refused or lost replies, ended sessions, repeated host answers and odd
 * logins, and checks that the client recovers. BadDaysTest and OrdersTest draw on tables of Wish
 * entries, whose `ask` starts something and whose `isDone` tells whether it came about.
 * dev->trouble sets how the server replies, and BusyHost sits in front of DesktopHost, where it
 * can hold back or repeat answers. OrdersTest also watches the server's account to count how often
 * an order changes it. BadStartTest stands apart: it gives one login reply to a client that has no
 * scene yet.
 */
#include "app/host/AndroidHost.h"
#include "app/host/DesktopExchange.h"
#include "app/host/DesktopHost.h"
#include "app/product/baloot/model/Account.h"
#include "app/product/baloot/model/Requests.h"
#include "app/product/ludo/model/Requests.h"
#include "app/product/spy/model/Requests.h"
#include "app/product/yahtzee/model/BattleSearch.h"
#include "app/product/yahtzee/model/Requests.h"
#include "app/utils/network/Claims.h"
#include "app/utils/views/common/Loading.h"
#include "support/HallTest.h"

namespace {

// Whatever goes wrong, the player must end in a scene that can be played, or at a message with a way out.

class BadDaysTest;

// One thing a player can ask for. The members are plain function pointers, so the lambdas in the
// tables cannot capture and get all they need from `player`. `ask` may run several times in one
// test, and `isDone` must be false as long as it is worth asking again.
struct Wish {
    const char* what;
    int game;
    void (*ask)(BadDaysTest& player);
    bool (*isDone)(BadDaysTest& player);
};

// GoogleTest finds this overload by the type of its argument and prints the name instead of the
// bytes of the struct.
void PrintTo(const Wish& wish, std::ostream* out)
{
    *out << wish.what;
}

/// A host app that agrees to all payments.
class BusyHost : public DesktopHost {
public:
    explicit BusyHost(server::DevServer& server) : server_(server) {}

    // Counts answers other than the refusal, once per answer even if `repeats` delivers it more
    // often.
    int payments = 0;
    int repeats = 1;
    // Keeps the answers queued until a test calls speak(), so that something else, such as another
    // login, can happen first.
    bool isSlow = false;
    // The queue is emptied before the first callback runs. An answer that a callback adds
    // therefore waits for the next speak() and is not lost or delivered twice in this one.
    void speak()
    {
        for (const auto& answer : std::exchange(answers_, {}))
            for (int i = 0; i < repeats; ++i)
                answer();
    }

    // A payment goes on to DesktopHost, with its callback wrapped so that the reply passes through
    // the queue. A gift is answered right here, and other calls go on unchanged.
    bool call(const HostCall& call) override
    {
        if (call.method() == "startPay")
            return DesktopHost::call(
                HostCall("startPay").record("product_id", call.arguments().front().value).callback(answering(call)));
        if (call.method() != "giveUserItem")
            return DesktopHost::call(call);
        // On a bad day the gift is refused and give() is not called, so the server's account keeps
        // its gold.
        answering(call)(server_.trouble.answers == server::Trouble::Right ? give() : refusal_);
        return true;
    }

private:
    // Wraps the callback that the call carries as its last argument. The callback is copied into
    // the lambda, because the answer may be delivered long after `call` is gone.
    HostReply answering(const HostCall& call)
    {
        return [this, callback = call.arguments().back().callback](const json& reply) {
            payments += reply != refusal_;
            answers_.push_back([=] { callback(reply); });
            if (!isSlow)
                speak();
        };
    }
    // Takes the price from the server's account, the same 100 by which BadDaysTest::give() has
    // lowered the client's gold, so the two agree again after a successful gift.
    json give()
    {
        server::Account& giver = *server_.lobby.findSession(app->userData->sessionId);
        giver.gold -= 100;
        return {{"params", {{"result", 1}, {"gold", giver.gold}, {"diamond", giver.diamonds}}}};
    }

    const json refusal_{{"params", {{"result", 0}}}};
    server::DevServer& server_;
    std::vector<std::function<void()>> answers_;
};

class BadDaysTest : public HallTest, public testing::WithParamInterface<Wish> {
public:
    BadDaysTest() : HallTest(GetParam().game)
    {
        Host::set(std::make_unique<BusyHost>(*dev));
        DesktopHost::answersAll = true;
    }
    ~BadDaysTest() override
    {
        // The host and the flag are static and would otherwise reach into the next test.
        Host::set(nullptr);
        DesktopHost::answersAll = false;
    }

    using HallTest::account;
    using HallTest::isIn;
    using HallTest::press;

    // The first call seats omar at a new table, and later calls return that same table whatever
    // `hid` they pass. A wish that is asked again after a bad day thus leads to the same room.
    long long friendsTable(int hid)
    {
        if (!friendsTable_)
            friendsTable_ =
                dev->lobby.sitDown(*dev->lobby.logIn("omar"), {GetParam().game, hid, 100, 1, false, true})->roomId;
        return friendsTable_;
    }
    void give()
    {
        app->userData->reduceGold(100);
        Platform::sendPlayerGift(42, 1, 1, [this] { ++gifts; });
    }
    int gifts = 0;
    // True when none of the three kinds of payment claim is waiting and the client shows the same
    // gold and diamonds as the server's account. It says nothing about whether anything was
    // bought, so tests combine it with other checks.
    bool isSettled()
    {
        const bool waits = Claims::isWaiting(ACT_RECHARGE_CALLBACK_CODE) || Claims::isWaiting(ACT_CORBAN_PAY_CODE) ||
                           Claims::isWaiting(ACT_BIGPACKAGE_PAY_CODE);
        return !waits && app->userData->getGold() == account().gold &&
               app->userData->getDiamonds() == account().diamonds;
    }

protected:
    static BusyHost& host() { return static_cast<BusyHost&>(Host::get()); }
    void enterHall()
    {
        GameEntryArgs args;
        args.isLogin = true;
        app->enterHall(args);
        advance(1);
    }
    /// Waits until all earlier requests have been answered or have failed.
    void waitForAnswers()
    {
        bool isOver = false;
        // An empty request that serves as a marker: when its callback runs, the requests sent
        // before it are over.
        Http::post(0, nullptr, nullptr, nullptr, false, [&](long long) { isOver = true; });
        ASSERT_TRUE(wait([&] { return isOver; }));
    }
    bool isCovered() const
    {
        return stage.scene()->search([](const Node& node) { return dynamic_cast<const Loading*>(&node); });
    }
    // Closing one message may bring up the next, so it goes on until no btn_sure is left. The half
    // second gives each of them time to change the scene.
    void readMessages()
    {
        while (Node* button = stage.scene()->find("btn_sure")) {
            tap(button);
            advance(0.5f);
        }
    }

private:
    DesktopExchange host_;
    long long friendsTable_ = 0;
};

// `isTold` is false where the server refuses without words: then no message is demanded, but the
// player must still get back to a usable hall.
struct BadDay {
    const char* what;
    server::Trouble::Answers answers;
    bool isTold;
};

constexpr BadDay kBadDays[] = {
    {"refused", server::Trouble::Refused, true},
    {"refused without a word", server::Trouble::Wordless, false},
    {"a hotel's page", server::Trouble::WebPage, true},
    {"the answer is lost", server::Trouble::Lost, true},
};

TEST_P(BadDaysTest, WhoWaitsIsToldAndCanTryAgain)
{
    const Wish& wish = GetParam();
    dev->lobby.tournaments.pause = 1LL << 40; // the next tournament is far away, so the player can sign up
    enterHall();
    // All bad days follow each other in one session, so whatever one of them leaves behind would
    // disturb the next.
    for (const BadDay& day : kBadDays) {
        SCOPED_TRACE(day.what);
        dev->trouble.answers = day.answers;
        wish.ask(*this);
        if (day.isTold)
            EXPECT_TRUE(wait([this] { return !messages().empty(); }));
        waitForAnswers();
        advance(1);
        // A loading cover that stays would keep the player from trying again.
        EXPECT_FALSE(isCovered());
        // The server recovers before the messages are closed, so that a request set off by closing
        // one is answered properly.
        dev->trouble.answers = server::Trouble::Right;
        readMessages();
        EXPECT_TRUE(isIn("HallScene"));
        advance(31);
        Claims::claimAfterLogin(); // stands for the player's next login
        EXPECT_TRUE(wait([this] { return isSettled(); })) << app->userData->getGold() << " of " << account().gold;
    }
    if (!wish.isDone(*this)) // a request may have succeeded although its reply was lost
        wish.ask(*this);
    EXPECT_TRUE(wait([&] { return wish.isDone(*this); }));
}

TEST_P(BadDaysTest, WhoseSessionHasEndedLogsInAnew)
{
    enterHall();
    dev->trouble.answers = server::Trouble::SessionEnded;
    // The session ends on the first request after the hall was entered. The player must get a
    // message, and closing it must lead to the login scene.
    GetParam().ask(*this);
    ASSERT_TRUE(wait([this] { return !messages().empty(); }));
    waitForAnswers();
    readMessages();
    EXPECT_TRUE(isIn("LoginSceneWin"));
}

// Wishes that mostly end in another scene. The two with a friend's code ask for the table inside
// `ask`, so omar already sits there when the request for the room goes out.
const Wish kWishes[] = {
    {"a match of Ludo", GAME_LUDO_ID, [](BadDaysTest&) { HttpRpcCode::rpcJoinRoom(1, 100, 1, false); },
     [](BadDaysTest& player) { return player.isIn("TolvaneGameScene"); }},
    {"a Baloot table", GAME_BALOOT_ID, [](BadDaysTest& player) { player.press("ck_1"); },
     [](BadDaysTest& player) { return player.isIn("BalootGameScene"); }},
    {"a spy game", GAME_SPY_ID, [](BadDaysTest&) { spy::Requests::playAnywhere(); },
     [](BadDaysTest& player) { return player.isIn("SpyGameScene"); }},
    {"a friend's dice", GAME_YAHTZEE_ID, [](BadDaysTest&) { yahtzee::Requests::playWithFriends(500); },
     [](BadDaysTest& player) { return player.isIn("YahtzeeGameScene"); }},
    {"a quick battle", GAME_YAHTZEE_ID, [](BadDaysTest&) { yahtzee::BattleSearch::begin(500); },
     [](BadDaysTest& player) { return player.isIn("YahtzeeGameScene"); }},
    {"an item", GAME_LUDO_ID, [](BadDaysTest&) { ludo::Requests::buyBooster(3001); },
     [](BadDaysTest& player) { return app->userData->getLeftBuffTime() > 0; }},
    {"a tournament", GAME_BALOOT_ID, [](BadDaysTest&) { baloot::Requests::signUp(); },
     [](BadDaysTest&) { return toInteger(app->userData->of<baloot::Account>().getMatchInfo(), "is_enroll") == 1; }},
    {"a friend's code", GAME_LUDO_ID,
     [](BadDaysTest& player) { HttpRpcCode::rpcJoinPrivateRoom(player.friendsTable(4)); },
     [](BadDaysTest& player) { return player.isIn("TolvaneGameScene"); }},
    {"a friend's code at dice", GAME_YAHTZEE_ID,
     [](BadDaysTest& player) { HttpRpcCode::rpcJoinOpenRoom(player.friendsTable(11)); },
     [](BadDaysTest& player) { return player.isIn("YahtzeeGameScene"); }},
};

INSTANTIATE_TEST_SUITE_P(Wishes, BadDaysTest, testing::ValuesIn(kWishes));

// ---- What the player must get exactly once, whatever happens on the way

bool isSettled(BadDaysTest& player)
{
    return player.isSettled();
}

// Orders that move gold or diamonds. For the plain payments `isDone` is no more than isSettled(),
// which also holds when nothing has happened, so OrdersTest needs its count of changes to prove
// the delivery.
const Wish kOrders[] = {
    {"gold", GAME_LUDO_ID, [](BadDaysTest&) { Platform::startPay("1", nullptr); }, isSettled},
    {"gems", GAME_LUDO_ID, [](BadDaysTest&) { Platform::startPay("7", nullptr); }, isSettled},
    {"a festival's pack", GAME_LUDO_ID, [](BadDaysTest&) { Platform::startPay(14, nullptr); }, isSettled},
    {"the pack on offer", GAME_LUDO_ID, [](BadDaysTest&) { Platform::startPay(13, nullptr); }, isSettled},
    {"the first purchase's gift", GAME_LUDO_ID,
     [](BadDaysTest& player) {
         // Set on the server with each ask: 1 makes the gift available, and `isDone` expects 2
         // once it has been taken. Asking again therefore offers it anew, which is why OrdersTest
         // repeats an order only if the first one had no effect.
         player.account().firstPurchase = 1;
         HttpRpcCode::rpcTakeFirstPurchaseGift(nullptr);
     },
     [](BadDaysTest& player) { return player.account().firstPurchase == 2 && player.isSettled(); }},
    {"a gift", GAME_LUDO_ID, [](BadDaysTest& player) { player.give(); },
     [](BadDaysTest& player) { return player.gifts > 0 && player.isSettled(); }},
    {"a mail's reward", GAME_LUDO_ID, [](BadDaysTest&) { HttpRpcCode::rpcTakeMailAwards(1, nullptr); },
     [](BadDaysTest& player) { return player.account().rewarded.count("mail 1") && player.isSettled(); }},
    {"a league's prize", GAME_LUDO_ID,
     [](BadDaysTest& player) {
         player.account().leaguePrize = true;
         HttpRpcCode::rpcTakeLeaguePrize(nullptr);
     },
     [](BadDaysTest& player) { return !player.account().leaguePrize && player.isSettled(); }},
    {"a chest", GAME_LUDO_ID, [](BadDaysTest&) { ludo::Requests::openChest(nullptr); },
     [](BadDaysTest& player) { return player.account().onlineGiftTime > 0 && player.isSettled(); }},
};

INSTANTIATE_TEST_SUITE_P(Orders, BadDaysTest, testing::ValuesIn(kOrders));

// Runs each order through the kTurns. It makes `dev` and `host` public, since the functions in
// that table are not members.
class OrdersTest : public BadDaysTest {
public:
    using BadDaysTest::dev;
    using BadDaysTest::host;

    void order()
    {
        GetParam().ask(*this);
        for (int step = 0; step < 3; ++step) // a payment is made, reported to the server, and then claimed
            waitForAnswers();
    }
    // The trouble stays on after the order, so later attempts by the client meet it too until the
    // test or startAnew() clears it.
    void orderOn(server::Trouble::Answers day)
    {
        dev->trouble.answers = day;
        order();
    }
    // The host's answer is held back over a login and arrives when a different session is active.
    // If `name` is somebody else, the client must not show that player gold that belongs to the
    // one who ordered.
    void orderAndLogIn(const std::string& name)
    {
        host().isSlow = true;
        order();
        logInAs(name);
        host().speak();
        EXPECT_TRUE(wait([this] { return isSettled(); })) << name;
    }
    // Stands for a restart of the client: the preferences are loaded again, the server is well,
    // and the same player logs in. An open order can go on only from what was saved.
    void startAnew()
    {
        Preferences::load();
        dev->trouble = {};
        logInAs(name_);
    }
    // Goes in steps of one second instead of one long jump, so that timers and the replies to them
    // can follow each other as in real play.
    void rest(int seconds)
    {
        for (; seconds > 0; --seconds)
            stage.advance(1);
    }
    const std::string& name() const { return name_; }

protected:
    // Each turn gets an account of its own, named after the turn, so what an earlier turn bought
    // cannot be counted here. The login comes first, because the lines after it read that account.
    void meet(const std::string& name)
    {
        name_ = name;
        startAnew();
        host().payments = changes_ = gifts = 0;
        host().repeats = 1;
        host().isSlow = false;
        // `me` refers to the server's account of this player and stays with it while omar is
        // logged in. `before` lives in the lambda and always holds the last sum seen: from 5000 to
        // 5100 adds one change, and a sum that stays adds none.
        const auto count = [this, &me = account(), before = account().gold + account().diamonds]() mutable {
            const long long now = me.gold + me.diamonds;
            changes_ += std::exchange(before, now) != now;
        };
        // With an interval of 0 the sum is compared on each step of the stage, so a second
        // delivery in a later step is noticed.
        watch_ = stage.scheduler().schedule(count, 0);
    }
    int changes_ = 0;

private:
    std::string name_;
    OwnTimer watch_;
};

struct Turn {
    const char* what;
    void (*takes)(OrdersTest& player);
};

const Turn kTurns[] = {
    {"nothing", [](OrdersTest& player) { player.order(); }},
    {"a slow server",
     [](OrdersTest& player) {
         player.dev->trouble.late = 3;
         player.order();
     }},
    {"a lost answer", [](OrdersTest& player) { player.orderOn(server::Trouble::Lost); }},
    {"two refusals",
     [](OrdersTest& player) {
         // The server still refuses during the rest, so an attempt that the client repeats in that
         // time fails as well.
         player.orderOn(server::Trouble::Refused);
         player.rest(31);
     }},
    {"a lost answer and a new start",
     [](OrdersTest& player) {
         // The server has handled the order, but the client never learns it. After the restart it
         // must find out without ordering a second time.
         player.orderOn(server::Trouble::Lost);
         player.startAnew();
     }},
    {"a refusal and a new start",
     [](OrdersTest& player) {
         player.orderOn(server::Trouble::Refused);
         player.startAnew();
     }},
    {"a host that says it twice",
     [](OrdersTest& player) {
         player.host().repeats = 2;
         player.order();
     }},
    {"another login", [](OrdersTest& player) { player.orderAndLogIn(player.name()); }},
    {"somebody else",
     [](OrdersTest& player) {
         // omar is logged in when the host answers. The first player comes back afterwards and
         // must then have the order, exactly once.
         player.orderAndLogIn("omar");
         player.startAnew();
     }},
};

TEST_P(OrdersTest, AreCarriedOutOnceWhateverComesBetween)
{
    for (const Turn& turn : kTurns) {
        SCOPED_TRACE(turn.what);
        meet(turn.what);
        turn.takes(*this);
        waitForAnswers();
        dev->trouble = {};
        // Time with a working server, so that the client can finish by itself what it still has
        // open.
        rest(61);
        ASSERT_TRUE(wait([this] { return isSettled(); }));
        // Asking again is right only if neither the host was paid nor the account changed.
        // Otherwise a second order would be a second delivery, and the count below would be 2.
        if (!host().payments && !changes_)
            order(); // the order has failed without a cost: the player can try again
        EXPECT_TRUE(wait([this] { return GetParam().isDone(*this); }));
        rest(31);
        // One more start after everything is done: an order that was not struck off in the
        // preferences would be claimed again and show up as a second change.
        startAnew();
        waitForAnswers();
        EXPECT_EQ(changes_, 1);
        // Stays 0 for orders that are no gift. For the gift, `isDone` has already demanded at
        // least one.
        EXPECT_LE(gifts, 1);
        EXPECT_TRUE(isSettled());
    }
}

INSTANTIATE_TEST_SUITE_P(Orders, OrdersTest, testing::ValuesIn(kOrders));

// ---- Starts on a phone, where no scene lies behind the first message

/// A start of the client by a game's icon, and the reply to the login. `end` is the scene where the player ends, or ""
/// if the client ends.
struct BadStart {
    const char* what;
    int icon;
    json reply;
    const char* end;
};

void PrintTo(const BadStart& start, std::ostream* out)
{
    *out << start.what;
}

class BadStartTest : public AppTest, public testing::WithParamInterface<BadStart> {
protected:
    BadStartTest()
    {
        // This host's function returns false for whatever it is called with, so the client gets no
        // help from the phone's side.
        Host::set(std::make_unique<AndroidHost>([](auto&...) { return false; }));
        Platform::gameId = GetParam().icon;
    }
    ~BadStartTest() override { Host::set(nullptr); }

    // Presses the message's own button if there is one, and otherwise the first button found,
    // which may be the way out of a login view.
    void readOn()
    {
        const auto isButton = [](const Node& node) { return dynamic_cast<const Button*>(&node) != nullptr; };
        if (Node* button = stage.scene()->find("btn_sure"))
            tap(button);
        else if (Node* leave = stage.scene()->search(isButton))
            tap(leave);
    }
};

TEST_P(BadStartTest, LeadsIntoASceneOrOutOfTheClient)
{
    const std::string end = GetParam().end;
    server.answer(kPath, {answerOf(GetParam().reply)});
    app->enterLoginScene();
    ASSERT_TRUE(wait([this] { return !Http::session().empty() || !messages().empty(); })) << "the server has answered";
    // Reads messages only as long as no scene is running. The result is not asserted here, because
    // the two expectations below also fail, with more to tell, if neither a scene nor the end was
    // reached.
    wait([this] {
        if (!AppBase::getRunningScene())
            readOn();
        advance(0.5f);
        return stage.ended() || AppBase::getRunningScene();
    });
    EXPECT_EQ(stage.ended(), end.empty());
    EXPECT_EQ(AppBase::getRunningScene() ? AppBase::getRunningScene()->name() : "", end);
}

// `more` is merged into the top level of the reply: its keys are added, and one that already
// exists replaces the whole value.
json loggedIn(const json& more = json::object())
{
    json reply{{"code", 401},
               {"sessionId", "fresh"},
               {"account", {{"aid", 42}, {"gold", 5000}}},
               {"player", {{"playerId", 7001}, {"lv", 3}}}};
    reply.update(more);
    return {{"responseData", reply}};
}

// A login that sends the player back into a room, with a game server on port 1 of the same
// machine, where no answer is expected.
json unfinished(int gameId, int hid)
{
    return loggedIn({{"room", {{"game_id", gameId}, {"hid", hid}, {"room_id", 5}}},
                     {"gameServer", {{"url", "127.0.0.1"}, {"port", 1}, {"game_id", gameId}}}});
}

// The outcome depends on the icon as well as the match. An unreachable drawing ends the client
// behind its own icon but leads to Ludo's hall behind Ludo's, while a Baloot match behind Ludo's
// icon ends in Baloot's hall.
const BadStart kBadStarts[] = {
    {"refused with words", GAME_LUDO_ID, {{"responseData", {{"code", 500}, {"msg", "No"}}}}, ""},
    {"an empty answer", GAME_LUDO_ID, json::object(), ""},
    {"refused without a word", GAME_LUDO_ID, {{"responseData", {{"code", 705}}}}, ""},
    {"a drawing without a room", GAME_GUESS_ID, loggedIn(), ""},
    {"a game that is not part of the client", GAME_QUENZARI_ID, loggedIn(), ""},
    {"a match of such a game", GAME_LUDO_ID, unfinished(GAME_QUENZARI_ID, 1), ""},
    {"a dice match on a silent server", GAME_YAHTZEE_ID, unfinished(GAME_YAHTZEE_ID, 11), "YahtzeeHallScene"},
    {"a drawing on a silent server", GAME_GUESS_ID, unfinished(GAME_GUESS_ID, 26), ""},
    {"a drawing on a silent server, behind Ludo's icon", GAME_LUDO_ID, unfinished(GAME_GUESS_ID, 26), "LudoHallScene"},
    {"a Baloot match behind Ludo's icon", GAME_LUDO_ID, unfinished(GAME_BALOOT_ID, 20), "BalootHallScene"},
};

INSTANTIATE_TEST_SUITE_P(Starts, BadStartTest, testing::ValuesIn(kBadStarts));

} // namespace
