#include "app/host/AndroidHost.h"
#include "app/host/DesktopExchange.h"
#include "app/host/DesktopHost.h"
#include "app/product/yahtzee/model/BattleSearch.h"
#include "app/utils/network/Claims.h"
#include "app/utils/views/common/Loading.h"
#include "support/HallTest.h"

namespace {

// Whatever goes wrong, the player must end in a scene that can be played, or before a message with a way on.

class BadDaysTest;

/// Something that a player wants, and then waits for.
struct Wish {
    const char* what;
    int game;
    void (*ask)(BadDaysTest& player);
    bool (*isDone)(BadDaysTest& player);
};

void PrintTo(const Wish& wish, std::ostream* out)
{
    *out << wish.what;
}

/// Gives nothing for anybody while the server has a bad day.
class BusyHost : public DesktopHost {
public:
    explicit BusyHost(const server::Trouble& trouble) : trouble_(trouble) {}

    bool call(const HostCall& call) override
    {
        if (call.method() != "giveUserItem" || trouble_.answers == server::Trouble::Right)
            return DesktopHost::call(call);
        call.arguments().back().callback({{"params", {{"result", 0}}}});
        return true;
    }

private:
    const server::Trouble& trouble_;
};

class BadDaysTest : public HallTest, public testing::WithParamInterface<Wish> {
public:
    BadDaysTest() : HallTest(GetParam().game)
    {
        Host::set(std::make_unique<BusyHost>(dev->trouble));
        DesktopHost::answersAll = true;
    }
    ~BadDaysTest() override
    {
        Host::set(nullptr);
        DesktopHost::answersAll = false;
    }

    using HallTest::account;
    using HallTest::isIn;
    using HallTest::press;

    /// Where a friend waits for him.
    long long friendsTable(int hid)
    {
        if (!friendsTable_)
            friendsTable_ =
                dev->lobby.sitDown(*dev->lobby.logIn("omar"), {GetParam().game, hid, 100, 1, false, true})->roomId;
        return friendsTable_;
    }
    /// For 100 of his gold, which the host takes when it agrees.
    void give()
    {
        app->userData->reduceGold(100);
        Platform::sendPlayerGift(42, 1, 1, [this] {
            account().gold -= 100;
            hasGiven = true;
        });
    }
    bool hasGiven = false;
    void buyFestivalPack()
    {
        constexpr int kPack = 14;
        Platform::startPay(kPack, [this](bool paid) { hasPaidPack_ |= paid; });
    }
    /// What he sees is what he has, and nothing that was paid for waits.
    bool isSettled()
    {
        const bool hasAll = hasPaidPack_ || account().paidProducts.empty();
        return app->userData->getGold() == account().gold && hasAll && account().festivalGift == hasPaidPack_;
    }

protected:
    void enterHall()
    {
        GameEntryArgs args;
        args.isLogin = true;
        app->enterHall(args);
        advance(1);
    }
    /// Whatever he has asked for has been answered, or will not be.
    void waitForAnswers()
    {
        bool isOver = false;
        Http::post(0, nullptr, nullptr, nullptr, false, [&] { isOver = true; });
        ASSERT_TRUE(wait([&] { return isOver; }));
    }
    bool isCovered() const
    {
        return stage.scene()->search([](const Node& node) { return dynamic_cast<const Loading*>(&node); });
    }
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
    bool hasPaidPack_ = false;
};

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
    dev->lobby.tournaments.pause = 1LL << 40; // nobody signs up in the last minute
    enterHall();
    for (const BadDay& day : kBadDays) {
        SCOPED_TRACE(day.what);
        dev->trouble.answers = day.answers;
        wish.ask(*this);
        if (day.isTold)
            EXPECT_TRUE(wait([this] { return !messages().empty(); }));
        waitForAnswers();
        advance(1);
        EXPECT_FALSE(isCovered());
        dev->trouble.answers = server::Trouble::Right;
        readMessages();
        EXPECT_TRUE(isIn("HallScene"));
        advance(31);
        Claims::claimAfterLogin(); // at the latest
        EXPECT_TRUE(wait([this] { return isSettled(); })) << app->userData->getGold() << " of " << account().gold;
    }
    wish.ask(*this);
    EXPECT_TRUE(wait([&] { return wish.isDone(*this); }));
}

TEST_P(BadDaysTest, WhoseSessionHasEndedLogsInAnew)
{
    enterHall();
    dev->trouble.answers = server::Trouble::SessionEnded;
    GetParam().ask(*this);
    ASSERT_TRUE(wait([this] { return !messages().empty(); }));
    waitForAnswers();
    readMessages();
    EXPECT_TRUE(isIn("LoginSceneWin"));
}

// A row for each way that can wait.
const Wish kWishes[] = {
    {"a match of Ludo", GAME_LUDO_ID, [](BadDaysTest&) { HttpRpcCode::rpcJoinRoom(1, 100, 1, false); },
     [](BadDaysTest& player) { return player.isIn("TolvaneGameScene"); }},
    {"a Baloot table", GAME_BALOOT_ID, [](BadDaysTest& player) { player.press("ck_1"); },
     [](BadDaysTest& player) { return player.isIn("BalootGameScene"); }},
    {"a spy game", GAME_SPY_ID, [](BadDaysTest&) { HttpRpcCode::rpcSpyQuickJoinRoom(); },
     [](BadDaysTest& player) { return player.isIn("SpyGameScene"); }},
    {"a friend's dice", GAME_YAHTZEE_ID,
     [](BadDaysTest&) { HttpRpcCode::yahtzeeFriendsPlay(app->userData->playerId, 500); },
     [](BadDaysTest& player) { return player.isIn("YahtzeeGameScene"); }},
    {"a quick battle", GAME_YAHTZEE_ID, [](BadDaysTest&) { yahtzee::BattleSearch::begin(500); },
     [](BadDaysTest& player) { return player.isIn("YahtzeeGameScene"); }},
    {"an item", GAME_LUDO_ID, [](BadDaysTest&) { HttpRpcCode::rpcLudoShoppingPay("item", "3001"); },
     [](BadDaysTest& player) { return app->userData->getLeftBuffTime() > 0; }},
    {"a tournament", GAME_BALOOT_ID, [](BadDaysTest&) { HttpRpcCode::rpcBalootMatchSignUp(); },
     [](BadDaysTest&) { return toInteger(app->userData->getMatchInfo(), "is_enroll") == 1; }},
    {"a payment", GAME_LUDO_ID, [](BadDaysTest&) { Platform::startPay("1", nullptr); },
     [](BadDaysTest& player) { return player.isSettled(); }},
    {"a festival's pack", GAME_LUDO_ID, [](BadDaysTest& player) { player.buyFestivalPack(); },
     [](BadDaysTest& player) { return player.isSettled(); }},
    {"a gift", GAME_LUDO_ID, [](BadDaysTest& player) { player.give(); },
     [](BadDaysTest& player) { return player.hasGiven && player.isSettled(); }},
    {"a mail's reward", GAME_LUDO_ID, [](BadDaysTest&) { HttpRpcCode::rcpGetMailAwards(1, nullptr); },
     [](BadDaysTest& player) { return player.account().rewarded.count("mail 1") && player.isSettled(); }},
    {"a friend's code", GAME_LUDO_ID,
     [](BadDaysTest& player) { HttpRpcCode::rpcJoinPrivateRoom(player.friendsTable(4)); },
     [](BadDaysTest& player) { return player.isIn("TolvaneGameScene"); }},
    {"a friend's code at dice", GAME_YAHTZEE_ID,
     [](BadDaysTest& player) { HttpRpcCode::rpcYahtzeeJoinRoom(player.friendsTable(11), app->userData->playerId); },
     [](BadDaysTest& player) { return player.isIn("YahtzeeGameScene"); }},
};

INSTANTIATE_TEST_SUITE_P(Wishes, BadDaysTest, testing::ValuesIn(kWishes));

// ---- On a phone, where nothing lies behind the first message

/// By which game's icon the client was started, what the login is answered, and where the player ends.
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
        config.SHOW_FPS = false;
        Host::set(std::make_unique<AndroidHost>([](auto&...) { return false; }));
        Platform::gameId = GetParam().icon;
    }
    ~BadStartTest() override { Host::set(nullptr); }

    /// Takes the way on that each message offers.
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
    wait([this] {
        if (!AppBase::getRunningScene())
            readOn();
        advance(0.5f);
        return stage.ended() || AppBase::getRunningScene();
    });
    EXPECT_EQ(stage.ended(), end.empty());
    EXPECT_EQ(AppBase::getRunningScene() ? AppBase::getRunningScene()->name() : "", end);
}

json loggedIn(const json& more = json::object())
{
    json reply{{"code", 401},
               {"sessionId", "fresh"},
               {"account", {{"aid", 42}, {"gold", 5000}}},
               {"player", {{"playerId", 7001}, {"lv", 3}}}};
    reply.update(more);
    return {{"responseData", reply}};
}

/// A match is under way, on a server that does not answer.
json unfinished(int gameId, int hid)
{
    return loggedIn({{"room", {{"game_id", gameId}, {"hid", hid}, {"room_id", 5}}},
                     {"gameServer", {{"url", "127.0.0.1"}, {"port", 1}, {"game_id", gameId}}}});
}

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
