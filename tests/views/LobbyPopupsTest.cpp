#include "app/GameIds.h"
#include "app/product/ludo/config/LudoConfigHelp.h"
#include "app/product/yahtzee/model/Account.h"
#include "app/utils/common/Vibration.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/views/common/Loading.h"
#include "app/utils/views/guide/GuideDialog.h"
#include "app/utils/views/lobby/LanguageChoice.h"
#include "app/utils/views/lobby/League.h"
#include "app/utils/views/lobby/LeagueNotice.h"
#include "app/utils/views/lobby/LevelUp.h"
#include "app/utils/views/lobby/MailBox.h"
#include "app/utils/views/lobby/Profile.h"
#include "app/utils/views/lobby/Rules.h"
#include "app/utils/views/lobby/Settings.h"
#include "engine/ui/CheckBox.h"
#include "engine/ui/ListView.h"
#include "tests/support/AppTest.h"
#include "tests/support/StandInHost.h"

namespace {

class LobbyPopupsTest : public AppTest {
protected:
    LobbyPopupsTest()
    {
        Files::setRoots({"res", "build/assets"});
        Platform::gameId = GAME_LUDO_ID;
        logIn();
        Views::replace("app.product.Lobby", [](const GameEntryArgs&) { return std::make_unique<ViewBase>("Lobby"); });
        lobby = app->enterScene("Lobby");
        advance(0);
    }

    void press(const Node& view, const char* name)
    {
        advance(1);
        tap(view.find(name));
        advance(0);
    }
    static std::string text(const Node& view, const char* name) { return view.find<Label>(name)->text(); }

    ViewBase* lobby;
};

TEST_F(LobbyPopupsTest, SwitchesAreKeptAtOnce)
{
    Settings* settings = Settings::open(*lobby);
    Node* vibration = settings->find("list")->children()[2];
    EXPECT_TRUE(vibration->find<CheckBox>("check")->ticked());
    press(*vibration, "check");
    EXPECT_FALSE(Preferences::flag("settingvibration", true));
    press(*vibration, "check");
    EXPECT_TRUE(Preferences::flag("settingvibration", false));
}

TEST_F(LobbyPopupsTest, ThePhoneVibratesInEachGameUntilThePlayerSwitchesItOff)
{
    StandInHost phone(StandInHost::Ios);
    const auto vibrates = [&] {
        phone.lastCall.clear();
        vibrate();
        return !phone.lastCall.empty();
    };
    const std::pair<int, size_t> rows[] = {
        {GAME_LUDO_ID, 2}, {GAME_YAHTZEE_ID, 2}, {GAME_BALOOT_ID, 1}, {GAME_GUESS_ID, 1}, {GAME_SPY_ID, 1}};
    for (const auto& [game, row] : rows) {
        Platform::gameId = game;
        EXPECT_TRUE(vibrates()) << game;
        Settings* settings = Settings::open(*lobby);
        press(*settings->find("list")->children()[row], "check");
        EXPECT_FALSE(vibrates()) << game;
        settings->remove();
    }
}

TEST_F(LobbyPopupsTest, OpenViewsSpeakTheLanguageThatIsConfirmed)
{
    answer({{{"code", 200}}});
    std::vector<bool> turned;
    GameEvent::addEventListener(GameEvent::EVENT_CHANGE_LANGUAGE, *lobby,
                                [&](const Event& event) { turned.push_back(event.get<bool>("isChange")); });
    Settings* settings = Settings::open(*lobby);
    for (const char* language : {"ar", "in", "en"}) {
        press(*settings, "btn_language");
        press(*settings, "btn_confirm"); // does nothing while the language in use is chosen
        ASSERT_TRUE(settings->find(language));
        press(*settings, language);
        press(*settings, "btn_confirm");
        EXPECT_EQ(LANGUAGE, language);
        EXPECT_FALSE(settings->find("btn_confirm"));
        const auto isWaiting = [](const Node& node) { return dynamic_cast<const Loading*>(&node) != nullptr; };
        ASSERT_TRUE(wait([&] { return !stage.scene()->search(isWaiting); }));
    }
    EXPECT_EQ(turned, (std::vector<bool>{true, true, false}));
    EXPECT_EQ(text(*settings, "title_ttf"), "SETTINGS");
    EXPECT_EQ(sent()["requestData"]["language"], "ar");
    LANGUAGE = "ar";
    app->enterLoginScene();
    advance(0);
    EXPECT_EQ(LANGUAGE, "en") << "nobody else tells a desktop what its player speaks";
}

TEST_F(LobbyPopupsTest, EachTabHasItsRules)
{
    Rules* rules = Rules::open(*lobby, 4);
    EXPECT_EQ(text(*rules, "ttf_title"), "TEAM UP");
    EXPECT_EQ(rules->find("list")->childCount(), 6u);
    advance(1);
    tap(rules->find("tabs")->children()[0]->children()[2]);
    EXPECT_EQ(text(*rules, "ttf_title"), "QUICK");
    EXPECT_EQ(rules->find("list")->childCount(), 3u);
}

TEST_F(LobbyPopupsTest, TheMascotStaysUntilAllHasBeenRead)
{
    Ref<GuideDialog> dialog =
        lobby->add<GuideDialog>(std::vector<std::string>{"LUDO_GUID_DIALOGUE1", "LUDO_GUID_DIALOGUE70"});
    int readings = 0;
    dialog->onRead = [&] { ++readings; };
    const std::string first = text(*dialog, "ttf");
    EXPECT_TRUE(dialog->find("tap_sign")) << "it shows what to do";
    tap(Vec2{5, 5});
    ASSERT_TRUE(dialog);
    EXPECT_NE(text(*dialog, "ttf"), first);
    tap(Vec2{5, 5});
    EXPECT_TRUE(dialog) << "it has only begun to appear";
    advance(1);
    tap(Vec2{5, 5});
    EXPECT_FALSE(dialog);
    EXPECT_EQ(readings, 1);
}

class ProfileTest : public LobbyPopupsTest {
protected:
    json player{{"playerId", 7002}, {"aid", 43},        {"username", "Salman"}, {"lv", 7},
                {"gold", 100},      {"win_streak", -3}, {"player2_win_num", 1}, {"team_fail_num", "2"}};
};

TEST_F(ProfileTest, TellsHowOftenSomebodyHasWon)
{
    const struct {
        json wins, losses;
        const char *games, *rate;
    } cases[] = {{0, 0, "0 of 0", "0%"}, {0, 5, "0 of 5", "0%"}, {1, 2, "1 of 3", "33%"}, {"2", "1", "2 of 3", "67%"}};
    for (const auto& [wins, losses, games, rate] : cases) {
        auto* profile =
            lobby->add<Profile>(json{{"playerId", 7002}, {"team_win_num", wins}, {"player4_fail_num", losses}});
        EXPECT_EQ(text(*profile, "games_won"), games);
        EXPECT_EQ(text(*profile, "win_rate"), rate);
    }
    EXPECT_EQ(text(*lobby->add<Profile>(player)->find("win_streak"), "value"), "0");
}

TEST_F(ProfileTest, OffersWhatFitsToWhoItIs)
{
    const auto offered = [](const Profile& profile) {
        std::string names;
        for (const char* button : {"btn_shield", "btn_gift", "btn_add_friend"})
            names += profile.find(button)->visible() ? std::string(button) + " " : "";
        return names;
    };
    EXPECT_EQ(offered(*Profile::open(*lobby)), "");
    EXPECT_EQ(offered(*lobby->add<Profile>(player)), "btn_add_friend ");
    EXPECT_EQ(offered(*lobby->add<Profile>(player, [] {})), "btn_shield btn_gift btn_add_friend ");
    Platform::gameId = GAME_BALOOT_ID;
    EXPECT_EQ(offered(*lobby->add<Profile>(player)), "btn_shield btn_add_friend ");
}

TEST_F(ProfileTest, ATapBesideItClosesItInSomeGames)
{
    const struct {
        int game;
        bool isOwn, closes;
    } cases[] = {{GAME_LUDO_ID, true, false},    {GAME_YAHTZEE_ID, false, false}, {GAME_BALOOT_ID, true, true},
                 {GAME_BALOOT_ID, false, false}, {GAME_GUESS_ID, false, true},    {GAME_SPY_ID, true, true}};
    for (const auto& [game, isOwn, closes] : cases) {
        Platform::gameId = game;
        const Ref<Profile> profile = isOwn ? Profile::open(*lobby) : lobby->add<Profile>(player);
        advance(1);
        tap(profile->find("paper"));
        EXPECT_TRUE(profile);
        tap(Vec2{5, 5});
        EXPECT_EQ(!profile, closes) << game;
        lobby->removeChildren();
    }
}

TEST_F(ProfileTest, BalootTellsWhetherAManOrAWomanPlays)
{
    Platform::gameId = GAME_BALOOT_ID;
    const auto* sign = lobby->add<Profile>(player)->find<Sprite>("sex");
    EXPECT_FALSE(sign->visible()) << "nobody has said";
    for (const auto& [sex, picture] : {std::pair{1, "#ludo_myinfo_man.png"}, {2, "#ludo_myinfo_woman.png"}}) {
        player["sex"] = sex;
        sign = lobby->add<Profile>(player)->find<Sprite>("sex");
        EXPECT_TRUE(sign->visible());
        EXPECT_EQ(sign->frame(), Pictures::find(picture));
    }
}

TEST_F(ProfileTest, ALongNameLeavesRoomForTheFlag)
{
    player["username"] = "Sir Reginald Featherstonehaugh";
    for (const char* language : {"en", "ar"}) {
        LANGUAGE = language;
        const auto* profile = lobby->add<Profile>(player);
        advance(1);
        const auto edge = [&](const char* name, float side) {
            const Node& node = *profile->find(name);
            return node.toScreen({side * node.size().width, 0}).x;
        };
        if (LANGUAGE == "ar")
            EXPECT_LT(edge("ttf_name", 1), edge("contry_sign", 0));
        else
            EXPECT_GT(edge("ttf_name", 0), edge("contry_sign", 1));
    }
}

TEST_F(ProfileTest, MutesAndGives)
{
    int gifts = 0;
    Ref<Profile> profile = lobby->add<Profile>(player, [&] { ++gifts; });
    press(*profile, "btn_shield");
    EXPECT_TRUE(Preferences::flag("playerid7002", false));
    press(*profile, "btn_shield");
    EXPECT_FALSE(Preferences::flag("playerid7002", false));
    press(*profile, "btn_gift");
    EXPECT_EQ(gifts, 1);
    EXPECT_FALSE(profile);
}

TEST_F(ProfileTest, AsksForFriendshipOnceUnlessThatFails)
{
    StandInHost host(StandInHost::Android);
    Ref<Profile> profile = lobby->add<Profile>(player);
    const auto ask = [&] {
        host.lastCall.clear();
        press(*profile, "btn_add_friend");
        return !host.lastCall.empty();
    };
    EXPECT_TRUE(ask());
    EXPECT_FALSE(ask());
    host.answer({{"code", 1002}});
    EXPECT_TRUE(ask());
    host.answer({{"code", 1000}});
    EXPECT_FALSE(ask());
    profile->remove();

    app->userData->friends = {7002};
    profile = lobby->add<Profile>(player);
    advance(5);
    EXPECT_FALSE(ask());
    EXPECT_EQ(messages(), std::vector<std::string>{"You're already friends."});
}

class LeagueTest : public LobbyPopupsTest {
protected:
    LeagueTest()
    {
        SERVERTIME = 1000;
        app->userData->setLevel(5);
        app->userData->gold_ranking_index = 1;
    }
    /// A ranking with the player at this rank. 0: the player is not in it.
    static json page(int place, long long ends = 500)
    {
        json rows;
        for (int i = 1; i <= 30; ++i)
            rows.push_back({{"playerId", i == place ? 7001 : i}, {"username", "Player"}, {"sum_gold", 100}});
        return {{"ranking", rows},
                {"next_award_time", 1000 + ends},
                {"isHaveGift", 1},
                {"myInfo", {{"playerId", 7001}, {"sum_gold", 7}}}};
    }
    League& openLeague(const json& earnings) { return *lobby->add<League>(earnings); }
    size_t requests() const { return server.requests().size(); }
};

TEST_F(LeagueTest, TellsWhenTheWeekEnds)
{
    const std::pair<long long, const char*> cases[] = {{86400 + 3600 + 61, "Ends in: 1d 1h "},
                                                       {3599, "Ends in: 0h 59m"},
                                                       {300, "Ends in: 0h 05m"},
                                                       {-5, "Ends in: 0h 00m"}};
    for (const auto& [left, told] : cases)
        EXPECT_EQ(text(openLeague(page(1, left)), "time_text"), told);
    const League& league = openLeague(page(1, 900));
    SERVERTIME += 600; // as if the client had slept for ten minutes
    advance(1.1f);
    EXPECT_EQ(text(league, "time_text"), "Ends in: 0h 04m");
}

TEST_F(LeagueTest, TheOwnRowStaysInSight)
{
    League& league = openLeague(page(12));
    auto& list = *league.find<ListView>("list");
    const auto own = [&] { return league.find("own"); };
    EXPECT_TRUE(own()->visible());
    const float low = own()->position().y;
    list.scrollTo({0, 40});
    EXPECT_FALSE(own()->visible());
    list.scrollToBottom();
    EXPECT_TRUE(own()->visible());
    EXPECT_GT(own()->position().y, low) << "at the upper edge";
    advance(1);
    tap(own());
    EXPECT_FALSE(lobby->search([](const Node& node) { return dynamic_cast<const Profile*>(&node); }))
        << "a stranger's row lies below it";

    League& stranger = openLeague(page(0));
    EXPECT_EQ(text(*stranger.find("own"), "ttf_place"), "100+");
    stranger.find<ListView>("list")->scrollToBottom();
    EXPECT_TRUE(stranger.find("own")->visible());
}

TEST_F(LeagueTest, TellsNothingThatItDoesNotKnow)
{
    const League& league = openLeague({{"ranking", json::array()}});
    for (const char* name : {"own", "time_bg", "btn_gift", "btn_no_gift"})
        EXPECT_FALSE(league.find(name)->visible()) << name;
    EXPECT_EQ(text(league, "undispark_ttf"), "Nobody is ranked yet. Play and be the first!");
}

TEST_F(LeagueTest, APageThatWasRefusedIsAskedForAgain)
{
    answer({{{"code", 300}, {"msg", "Not now."}}, page(1)});
    const League& league = openLeague(page(1));
    const auto choose = [&](size_t tab) { tap(league.find("tabs")->children()[0]->children()[tab]); };
    const auto rows = [&] { return league.find("list")->childCount(); };
    advance(1);
    choose(1);
    EXPECT_EQ(rows(), 0u) << "what EARNING says is not true here";
    ASSERT_TRUE(wait([&] { return !text(league, "undispark_ttf").empty(); }));
    EXPECT_EQ(text(league, "undispark_ttf"), "We couldn't load the ranking. Try again in a moment!");
    choose(0);
    EXPECT_EQ(rows(), 30u);
    choose(1);
    EXPECT_TRUE(wait([&] { return rows() == 30; }));
}

TEST_F(LeagueTest, WhoHasNoPlaceOnPointsSeesTheOwnGoldThere)
{
    json points = page(0);
    points.erase("myInfo");
    answer({points});
    const League& league = openLeague(page(0));
    advance(1);
    tap(league.find("tabs")->children()[0]->children()[1]);
    ASSERT_TRUE(wait([&] { return league.find("list")->childCount() == 30; }));
    EXPECT_TRUE(league.find("own")->visible());
    EXPECT_EQ(text(*league.find("own"), "ttf_value"), "7");
}

TEST_F(LeagueTest, AListWithGapsKeepsItsOrder)
{
    json other = page(0), rows, places, shown;
    for (int place = 1; place <= 12; ++place) {
        places.push_back(std::to_string(place));
        rows[places.back()] = {{"playerId", place}, {"username", places.back()}, {"sum_integral", 5}};
    }
    other["ranking"] = rows;
    const League& league = openLeague(other);
    for (const Node* row : league.find("list")->children()) {
        shown.push_back(text(*row, "ttf_name"));
        EXPECT_EQ(text(*row, "ttf_value"), "5") << "it names no gold";
    }
    EXPECT_EQ(shown, places);
}

TEST_F(LeagueTest, EveryRowHasAFaceAtOnce)
{
    for (const Node* row : openLeague(page(1)).find("list")->children())
        EXPECT_EQ(row->find("node")->childCount(), 1u);
}

TEST_F(LeagueTest, ArrowsLeadFromTheFirstLeagueToTheLast)
{
    answer({page(1)});
    League& league = openLeague(page(1));
    advance(1);
    const auto arrows = [&] {
        return std::pair(league.find("btn_rankingIndex_left")->visible(),
                         league.find("btn_rankingIndex_right")->visible());
    };
    EXPECT_EQ(arrows(), std::pair(true, true));
    tap(league.find("btn_rankingIndex_left"));
    EXPECT_EQ(arrows(), std::pair(false, true));
    EXPECT_EQ(sent()["requestData"], (json{{"type", 0}, {"rankingIndex", 0}}));
}

TEST_F(LeagueTest, TheEndAndAPrizeRefreshThePageThatShows)
{
    const json noted, prize{{"code", 200}, {"diamonds", 77}, {"diamonds_add", 7}};
    answer({page(1, 1), page(1, 500), noted, prize, page(1, 930)});
    League& league = openLeague(page(1, 500));
    advance(1);
    tap(league.find("tabs")->children()[0]->children()[1]);
    ASSERT_TRUE(wait([&] { return text(league, "time_text") == "Ends in: 0h 00m"; }));
    ASSERT_TRUE(wait([&] { return text(league, "time_text") == "Ends in: 0h 08m"; }));
    tap(league.find("btn_gift"));
    ASSERT_TRUE(wait([&] { return league.find("num_ttf"); }));
    advance(1);
    tap(league.find("btn_confirm"));
    EXPECT_EQ(app->userData->getDiamonds(), 77);
    ASSERT_TRUE(wait([&] { return text(league, "time_text") == "Ends in: 0h 15m"; }));
    size_t pointPages = 0;
    for (size_t i = 0; i < requests(); ++i)
        pointPages += sent(i)["requestData"] == json{{"type", 1}};
    EXPECT_EQ(pointPages, 3u);

    const size_t before = requests();
    tap(league.find("tabs")->children()[0]->children()[0]);
    EXPECT_EQ(sent(before)["requestData"], (json{{"type", 0}, {"rankingIndex", 1}})) << "it still offers the prize";
}

TEST_F(LeagueTest, WhoHasMovedIsToldOnce)
{
    const struct {
        int before, now;
        const char* told;
    } cases[] = {{1, 2, "You made it to Silver League"},
                 {2, 1, "You have been moved to Silver League."},
                 {1, 1, "You stay in Silver League. Go for the top this week!"}};
    for (const auto& [before, now, told] : cases) {
        app->userData->setLastRankingIndex(before);
        app->userData->setCurrentRrankingIndex(now);
        const LeagueNotice* notice = LeagueNotice::open(*lobby);
        ASSERT_TRUE(notice);
        EXPECT_EQ(text(*notice, "ranking_ttf"), told);
        EXPECT_FALSE(LeagueNotice::open(*lobby));
    }
}

TEST_F(LeagueTest, ANewLevelBringsWhatItsRowSays)
{
    const std::vector<PlayerLevel>& levels = LudoConfigHelp::getLevelConfig();
    app->userData->setLevel(12);
    Ref<LevelUp> view = LevelUp::open(*lobby);
    EXPECT_EQ(text(*view, "ttf_const"), "x" + std::to_string(levels[11].diamonds));
    view = LevelUp::open(*lobby, 10);
    EXPECT_EQ(text(*view, "ttf_const"), "x" + std::to_string(levels[10].diamonds + levels[11].diamonds));
    advance(1);
    tap(Vec2{5, 5});
    EXPECT_TRUE(view) << "that was meant for what lies below";
    press(*view, "btn_sure");
    EXPECT_FALSE(view);
}

class MailTest : public LobbyPopupsTest {
protected:
    static json letter(int id, int flag, const json& reward)
    {
        const json content{{"title", "Letter " + std::to_string(id)}, {"extend", {{"reward", reward}}}};
        return {{"mailId", id}, {"state", 1}, {"flag", flag}, {"content", content.dump()}};
    }
    static json reply(const json& letters) { return {{"code", "1000"}, {"params", json{{"list", letters}}.dump()}}; }

    StandInHost host{StandInHost::Ios};
};

TEST_F(MailTest, ShowsWhatCanBeRead)
{
    app->userData->setNewMailSign(3);
    const MailBox* box = MailBox::open(*lobby);
    EXPECT_EQ(app->userData->getNewMailSign(), 0);
    EXPECT_FALSE(box->find("face_ttf")->visible()) << "nobody knows yet";
    host.answer(reply({letter(1, 1, {{"gold", 500}}), {{"mailId", 2}, {"content", "{"}}, letter(3, 0, nullptr)}));
    const std::vector<Node*> rows = box->find("list")->children();
    ASSERT_EQ(rows.size(), 2u);
    EXPECT_EQ(text(*rows[1], "ttf_title"), "Letter 3");
    EXPECT_FALSE(box->find("face_ttf")->visible());
}

TEST_F(MailTest, ARewardStaysUntilItIsClaimed)
{
    Platform::gameId = GAME_BALOOT_ID;
    const MailBox* box = MailBox::open(*lobby);
    const json letters = reply(json::array({letter(7, 1, {{"gold", 500}, {"diamonds", 3}})}));
    host.answer(letters);
    const auto open = [&] {
        press(*box, "ttf_title");
        advance(1);
        return box->search([](const Node& node) { return dynamic_cast<const Letter*>(&node); });
    };
    Ref<Node> mail = open();
    ASSERT_TRUE(mail);
    EXPECT_NE(host.lastCall.find("updateUserMail"), std::string::npos);
    EXPECT_NE(host.lastCall.find(R"("flag":1)"), std::string::npos) << host.lastCall;
    answer({{{"code", 1}, {"msg", "Not now."}}, {{"code", 200}, {"gold", 900}}});
    press(*mail, "btn_sure");
    ASSERT_TRUE(wait([&] { return !messages().empty(); }));
    EXPECT_TRUE(mail) << "the player can try again";
    host.answer(letters);
    advance(3);
    press(*mail, "btn_sure");
    ASSERT_TRUE(wait([&] { return !mail; }));
    EXPECT_EQ(app->userData->getGold(), 900);
    EXPECT_EQ(messages(), std::vector<std::string>{"It's yours!"});

    host.answer(letters); // the host app still offers the reward
    mail = open();
    ASSERT_TRUE(mail);
    EXPECT_FALSE(mail->find("btn_sure")->isClickable);
}

TEST_F(MailTest, AfterARefusalTheHostSaysWhatIsLeft)
{
    const MailBox* box = MailBox::open(*lobby);
    const auto tell = [this](int flag) { host.answer(reply(json::array({letter(7, flag, {{"gold", 500}})}))); };
    const auto open = [&] {
        press(*box, "ttf_title");
        advance(1);
        return Ref<Node>(box->search([](const Node& node) { return dynamic_cast<const Letter*>(&node); }));
    };
    tell(1);
    Ref<Node> mail = open();
    ASSERT_TRUE(mail);
    answer({{{"code", 1}, {"msg", "You have taken this already."}}}); // after a claim whose answer was lost
    press(*mail, "btn_sure");
    ASSERT_TRUE(wait([&] { return !messages().empty(); }));
    EXPECT_TRUE(mail->find("btn_sure")->isClickable);
    tell(2);
    EXPECT_FALSE(mail->find("btn_sure")->isClickable);
    mail->remove();
    open()->remove();
    host.lastCall.clear();
    open();
    EXPECT_EQ(host.lastCall, "") << "it has been read, and the host knows best what is in it";
}

TEST_F(MailTest, TheHostHearsOfAClaimWhoeverHasClosedTheLetter)
{
    answer({{{"code", 200}}});
    Ref<Letter> mail = lobby->add<Letter>(
        MailItem{7, true, 1, "", "", 500}, [](bool) {}, nullptr);
    press(*mail, "btn_sure");
    if (mail)
        mail->remove();
    EXPECT_TRUE(wait([&] { return !host.lastCall.empty(); }));
    EXPECT_EQ(host.lastCall.rfind(R"(updateUserMail {"cmd":1,"flag":0,"mailId":7,"state":2})", 0), 0u) << host.lastCall;
}

TEST_F(MailTest, TheDiceGameSendsPetsAndThrowsLettersAway)
{
    Platform::gameId = GAME_YAHTZEE_ID;
    const MailBox* box = MailBox::open(*lobby);
    const auto open = [&](int flag) {
        host.answer(reply(json::array({letter(7, flag, {{"5012", 1}, {"gold", 5}, {"2001", 2}})})));
        press(*box, "ttf_title");
        advance(1);
        return Ref<Node>(box->search([](const Node& node) { return dynamic_cast<const Letter*>(&node); }));
    };
    Ref<Node> mail = open(1);
    ASSERT_TRUE(mail);
    EXPECT_EQ(text(*mail->find("thing_1"), "ttf"), "x 2");
    EXPECT_EQ(text(*mail->find("thing_2"), "ttf"), "x 1");
    answer({{{"code", 200}, {"petList", {5001, 5012}}, {"skinList", {2001}}, {"newItem", 1}}});
    press(*mail, "btn_sure");
    ASSERT_TRUE(wait([&] { return !mail; }));
    EXPECT_EQ(app->userData->of<yahtzee::Account>().pets, (std::vector<int>{5001, 5012}));
    EXPECT_EQ(app->userData->of<yahtzee::Account>().skins, std::vector<int>{2001});
    EXPECT_EQ(app->userData->of<yahtzee::Account>().hasNewItem, 1);

    mail = open(0);
    ASSERT_TRUE(mail);
    press(*mail, "btn_remove");
    EXPECT_EQ(host.lastCall.rfind(R"(updateUserMail {"cmd":0)", 0), 0u) << host.lastCall;
    EXPECT_FALSE(mail);
    EXPECT_TRUE(box->find("face_ttf")->visible()) << "that was the last one";
}

} // namespace
