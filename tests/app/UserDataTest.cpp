/*
 * Feeds a logged-in player's UserData with replies as the server might send them, and checks the
 * values, the events and the parts that belong to single games. updateInfo() takes a whole reply
 * in two records, while updateParts() replaces only the lists it is given; the parts for Ludo,
 * Baloot and Yahtzee are reached through of(). The current game in Platform::gameId is shared by
 * all of this and decides, among other things, how the tutorial counts, so tests set it before the
 * calls that depend on it.
 */
#include "app/Game.h"
#include "app/product/baloot/model/Account.h"
#include "app/product/ludo/model/Account.h"
#include "app/product/yahtzee/model/Account.h"
#include "app/utils/event/GameEvent.h"
#include "support/AppTest.h"

namespace {

using Lines = std::vector<std::string>;
using Ids = std::vector<int>;
using Dice = yahtzee::Account;

class UserDataTest : public AppTest {
protected:
    UserDataTest() { logIn(); }

    // Records the names of events in the order they arrive. Tests call it after their
    // preparations, so that setting up gold or items leaves no entries.
    void listen()
    {
        for (const char* name :
             {GameEvent::EVENT_UPDATE_GOLD, GameEvent::EVENT_UPDATE_DIAMONDS, GameEvent::EVENT_UPDATE_BUFFTIME,
              GameEvent::ludo_player_level, GameEvent::ludo_player_exp, GameEvent::FIRST_RECHARGE_EVENT,
              GameEvent::GAME_CORBAN_GIFT_STATE, GameEvent::BALOOT_UPDATE_THUMBS_UP_NUM, Dice::NEW_ITEM, Dice::NEW_PETS,
              Dice::NEW_CARDS})
            GameEvent::addEventListener(name, *scene, [this](const Event& event) { events.push_back(event.name()); });
    }

    UserData& account() { return *app->userData; }
    // Returns a reference into the account, so that a test can change a game's part and let the
    // next call work with it.
    template <class Account> Account& of() { return app->userData->of<Account>(); }

    Lines events;
};

TEST_F(UserDataTest, TakesOverWhatARepliesSays)
{
    // Must precede the reply: the guide step in it is read by the rules of the current game, and
    // Baloot turns 9 into 10.
    Platform::gameId = GAME_BALOOT_ID;
    listen();
    account().updateInfo(
        {{"gold", "1200.4"}, {"diamonds", 7}, {"username", "ليلى"}, {"icon", 12}, {"country_id", "SA"}},
        {{"lv", 6},
         {"exp", 250},
         {"total_earning", 99},
         {"win_streak", -3},
         {"petList", {5001, "5002"}},
         {"pveInfo", {{{"pveId", "2"}, {"currentId", 7}, {"realmList", {5, 6}}}}},
         {"items", {{{"itemId", 1001}, {"itemNum", "3"}}}},
         {"thumbs_up_num", 4},
         {"win_num", 2},
         {"fail_num", 3},
         {"language", "xx"},
         {"guide", 9},
         {"new_item_sign", 1},
         {"stage_list", {70, 71}},
         {"zsj_gift", 1},
         {"dailyl_gift", "[{\"day\":1}]"}});
    // The lists are compared as a whole, so each event must come exactly once and in this order.
    const Lines expected{GameEvent::EVENT_UPDATE_GOLD,
                         GameEvent::EVENT_UPDATE_DIAMONDS,
                         GameEvent::ludo_player_level,
                         GameEvent::ludo_player_exp,
                         GameEvent::FIRST_RECHARGE_EVENT,
                         GameEvent::EVENT_UPDATE_BUFFTIME,
                         GameEvent::BALOOT_UPDATE_THUMBS_UP_NUM,
                         GameEvent::GAME_CORBAN_GIFT_STATE,
                         Dice::NEW_ITEM,
                         Dice::NEW_PETS,
                         Dice::NEW_CARDS};
    EXPECT_EQ(events, expected);

    // Values are brought into shape on the way in: the text "1200.4" becomes 1200, a streak of -3
    // becomes 0, the unknown language "xx" becomes "en", and the pet "5002" becomes a number
    // beside 5001.
    EXPECT_EQ(account().getGold(), 1200);
    EXPECT_EQ(account().getAccountIcon(), "http://pictures/12");
    EXPECT_EQ(of<ludo::Account>().winsInARow, 0);
    EXPECT_EQ(of<Dice>().pets, (Ids{5001, 5002}));
    EXPECT_EQ(of<Dice>().progress[2].currentId, 7);
    EXPECT_EQ(of<Dice>().countOf(1001), 3);
    EXPECT_EQ(account().getLanguage(), "en");
    EXPECT_EQ(account().getGuide(), 10);
    EXPECT_EQ(account().dailyl_gift[0]["day"], 1);
    const json profile = account().getMyInfo();
    for (auto [key, value] : {std::pair("username", json("ليلى")), {"lv", 6}, {"total_earning", 99}, {"win_num", 2}})
        EXPECT_EQ(profile[key], value) << key;

    // The first reply told of stages 70 and 71, this one only of 70. Stages already seen are kept,
    // so the list adds to what is known and does not replace it.
    account().updateInfo(nullptr, {{"stage_list", {70}}});
    EXPECT_TRUE(account().isGuideNoForce(71)) << "the server has yet to learn that the player has seen it";
    account().updateInfo(nullptr, json::object());
    EXPECT_EQ(account().getLevel(), 0) << "always told, so that a missing one is 0";
    EXPECT_EQ(of<Dice>().pets, (Ids{5001, 5002})) << "told only when it changes";
}

TEST_F(UserDataTest, SurvivesValuesOfAnyType)
{
    const char* keys[] = {"gold",    "username",   "icon",        "lv",          "exp",        "petList",
                          "pveInfo", "items",      "pveList",     "currectPve",  "language",   "player_friends",
                          "guide",   "stage_list", "dailyl_gift", "gift_awards", "icon_update"};
    // Puts each value under each key in turn: nothing, a truth value, numbers far outside the
    // range of an int, plain text, broken JSON, a mixed list, and an object whose keys are partly
    // numbers. Getting through without an exception is the main point; the checks below add that
    // no players and no waiting time are made up.
    for (const json& value : {json(nullptr), json(true), json(-1e300), json(UINT64_MAX), json("x"), json("[["),
                              json::array({1, {{"a", nullptr}}, "b"}), json{{"7", {1, 2}}, {"x", "y"}}}) {
        json record;
        for (const char* key : keys)
            record[key] = value;
        account().updateInfo(record, record);
        account().setHallData(value);
        account().updateParts({{"hallPlayerNum", value}, {"matchInfo", value}});
        EXPECT_EQ(of<baloot::Account>().playersIn(3), 0);
        EXPECT_EQ(of<baloot::Account>().secondsToMatch(), 0);
        EXPECT_FALSE(account().getMyInfo().dump().empty());
    }
    // Here even the records themselves are of the wrong type. There is nothing to compare
    // afterwards: the call merely has to return.
    account().updateInfo("text", json::array({1}));
}

TEST_F(UserDataTest, AListIsReplacedAlone)
{
    account().updateInfo(nullptr, {{"lv", 6}, {"exp", 250}, {"skinList", {2001}}});
    // Unlike updateInfo(), where a missing level counts as 0, this call must leave level and
    // experience alone. The skins are exchanged for the new list, so 2001 does not appear twice.
    account().updateParts({{"items", {{{"itemId", 1001}, {"itemNum", 2}}}}, {"skinList", {2001, 2002}}});
    EXPECT_EQ(of<Dice>().countOf(1001), 2);
    EXPECT_EQ(of<Dice>().skins, (Ids{2001, 2002}));
    EXPECT_EQ(account().getLevel(), 6);
    EXPECT_EQ(account().getExp(), 250);
}

TEST_F(UserDataTest, AllCanBeSpentButNoMore)
{
    account().setGold(100);
    account().setDiamonds(100);
    // Listening starts after the amounts are set, so the two events at the end come from the two
    // payments that succeeded. Refused ones must stay silent.
    listen();
    EXPECT_FALSE(account().reduceGold(101));
    EXPECT_FALSE(account().reduceGold(-1));
    EXPECT_TRUE(account().reduceGold(100));
    EXPECT_EQ(account().getGold(), 0);
    // Of 100, exactly 100 can be spent; 101 is too much, and zero or less is no payment at all.
    EXPECT_FALSE(account().reduceDiamonds(0));
    EXPECT_FALSE(account().reduceDiamonds(101));
    EXPECT_TRUE(account().reduceDiamonds(100));
    EXPECT_EQ(account().getDiamonds(), 0);
    EXPECT_EQ(events, (Lines{GameEvent::EVENT_UPDATE_GOLD, GameEvent::EVENT_UPDATE_DIAMONDS}));
}

TEST_F(UserDataTest, TheFirstLevelIsNoRise)
{
    account().setLevel(5);
    EXPECT_FALSE(account().isLevelUp);
    account().setLevel(6);
    // Setting the same level again must not take back the rise that the step from 5 to 6 has
    // announced.
    account().setLevel(6);
    EXPECT_TRUE(account().isLevelUp);
}

TEST_F(UserDataTest, EachGameHasItsOwnTutorial)
{
    struct Case {
        int gameId, step;
        bool forced;
        int stored;
        bool running;
    };
    // In Ludo an unforced step to 30 is ignored and the 3 stays, while a forced one is taken over.
    // The step that ends a tutorial is stored as its closing number: 50 becomes 52 in Ludo, 18
    // becomes 19 in Yahtzee and 9 becomes 10 in Baloot. Guess and Spy have no tutorial, so even a
    // forced 4 changes nothing.
    const Case cases[] = {
        {GAME_LUDO_ID, 30, true, 30, true},     {GAME_LUDO_ID, 30, false, 3, true},
        {GAME_LUDO_ID, 49, true, 49, true},     {GAME_LUDO_ID, 50, false, 52, false},
        {GAME_LUDO_ID, 52, true, 52, false},    {GAME_LUDO_ID, 99, false, 99, false},
        {GAME_YAHTZEE_ID, 17, false, 17, true}, {GAME_YAHTZEE_ID, 18, true, 19, false},
        {GAME_BALOOT_ID, 8, false, 8, true},    {GAME_BALOOT_ID, 9, true, 10, false},
        {GAME_GUESS_ID, 4, true, 3, false},     {GAME_SPY_ID, 4, true, 3, false},
    };
    for (const Case& c : cases) {
        logIn();
        Platform::gameId = GAME_YAHTZEE_ID;
        // The 3 is set while Yahtzee is the current game, because Guess and Spy would ignore it.
        // Only then does the case's own game take over.
        account().setGuide(3);
        Platform::gameId = c.gameId;
        account().setGuide(c.step, c.forced);
        EXPECT_EQ(account().getGuide(), c.stored) << c.gameId << ", " << c.step;
        EXPECT_EQ(account().isGuide(), c.running) << c.gameId << ", " << c.step;
    }
}

TEST_F(UserDataTest, HallsAreThoseOfTheGameIfItHasAny)
{
    account().setHallData(
        {{{"game_id", 2}, {"hid", 1}}, {{"game_id", "3"}, {"hid", 25}, {"ante_config", "{\"1\":100}"}}});
    ASSERT_EQ(account().getHallData(3).size(), 1u);
    EXPECT_EQ(account().getHallData(3)[0].ante_config["1"], 100);
    // Game 1 has no hall in the data, so both halls come back instead of an empty list. For game 3
    // only its own is returned, although its id arrived as text.
    EXPECT_EQ(account().getHallData(1).size(), 2u);
}

TEST_F(UserDataTest, ItemsRunOutAndTheTutorialAddsItsRealm)
{
    of<Dice>().items = {{1001, 3}, {1002, 1}};
    listen();
    of<Dice>().spend(1001);
    // Spending five of one uses the item up, and its entry disappears instead of going to -4. Item
    // 1003 was never there, yet spending it still sends an event, which makes three.
    of<Dice>().spend(1002, 5);
    of<Dice>().spend(1003);
    EXPECT_EQ(of<Dice>().countOf(1001), 2);
    EXPECT_EQ(of<Dice>().items.size(), 1u);
    EXPECT_EQ(events.size(), 3u);

    Platform::gameId = GAME_YAHTZEE_ID;
    of<Dice>().realms = {3, 0, 1};
    // The realms come back sorted. Realm 0 is open only during the tutorial: step 18 ends that,
    // and 0 drops out although the list still holds it.
    EXPECT_EQ(of<Dice>().openRealms(), (Ids{0, 1, 3}));
    account().setGuide(18);
    EXPECT_EQ(of<Dice>().openRealms(), (Ids{1, 3}));
}

TEST_F(UserDataTest, ATournamentIsWatchedWhileBalootRuns)
{
    // Writes both kinds of call into a list outside itself, because the account takes ownership of
    // the watcher and the test needs the entries in their order.
    struct Watcher : baloot::TournamentWatcher {
        explicit Watcher(Lines& seen) : seen(seen) {}
        void updateMatchInfoHandle(const json& info) override { seen.push_back(info.dump()); }
        void onBetweenViewToControllPopupAlertHandle() override { seen.push_back("remind"); }
        Lines& seen;
    };
    EXPECT_FALSE(of<baloot::Account>().watcher);
    Platform::gameId = GAME_BALOOT_ID;
    // The watcher is made when a player logs in while Baloot is the current game, so changing the
    // id alone is not enough.
    logIn();
    EXPECT_TRUE(of<baloot::Account>().watcher);
    Lines seen;
    of<baloot::Account>().watcher = std::make_unique<Watcher>(seen);
    // With the server's clock at 1000 and the match at 1600, 600 seconds remain. The data names no
    // match, so its id reads as 0.
    SERVERTIME = 1000;
    account().updateParts({{"matchInfo", {{"begin_time", 1600}}}});
    of<baloot::Account>().remindOfMatch();
    EXPECT_EQ(of<baloot::Account>().secondsToMatch(), 600);
    EXPECT_EQ(of<baloot::Account>().matchId(), 0);
    EXPECT_EQ(seen, (Lines{"{\"begin_time\":1600}", "remind"}));
}

} // namespace
