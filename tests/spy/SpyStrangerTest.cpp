#include "app/GameIds.h"
#include "app/product/spy/config/SpyConfigHelp.h"
#include "app/product/spy/views/SpyGameScene.h"
#include "app/product/spy/views/result/SpyGameResult.h"
#include "app/utils/views/common/TextInput.h"
#include "app/utils/views/gift/GiftSheet.h"
#include "app/utils/views/lobby/LobbyPopup.h"
#include "app/utils/views/lobby/Profile.h"
#include "app/utils/views/lobby/Shortage.h"
#include "app/utils/views/lobby/Store.h"
#include "engine/layout/LayoutFile.h"
#include "support/StandInHost.h"
#include "support/StrangerTest.h"

#include <algorithm>

namespace spy {

namespace {

class SpyStrangerTest : public StrangerTest<GameUser> {
protected:
    SpyStrangerTest() : StrangerTest(GAME_SPY_ID) { app->userData->setGold(10000); }

    void open()
    {
        takeRoom();
        room->hid = hid;
        app->enterScene("spy/views/SpyGameScene");
        ASSERT_TRUE(wait([this] { return room->hasEventListener(GameUser::CHANGED); }));
    }
    /// Sends a room message with four people, or with three if one of them is `gone`. The player is 7001, and only
    /// looks on unless `isSeated`.
    void hearRoom(bool isSeated = true, long long out = 0, int state = 1, long long newcomer = 7001, long long gone = 0)
    {
        json players = json::array(), viewers = json::array();
        for (int seat = 1; seat <= 4; ++seat) {
            if (7000 + seat == gone)
                continue;
            json row{7000 + seat, 41 + seat, "player " + std::to_string(seat), 1, ""};
            if (seat == 1 && !isSeated) {
                viewers.push_back(row);
                continue;
            }
            for (const json& value : json{seat, 1, 0, 0, 0, 7000 + seat == out, int(7000 + seat == out), 0})
                row.push_back(value);
            players.push_back(row);
        }
        hear(2, json{5, 100, hid, 200, state, 0, 0, 0, 0, newcomer, players, viewers}.dump());
    }
    /// Loses the line, and sends the state of the game, as the server does after the login.
    void comeBack()
    {
        room->resync();
        hearRoom();
        hear(30, "[1]");
        hear(10, R"(["Cat"])");
        hear(12, "[1]");
    }
    /// Begins a game of which the player has missed nothing.
    void begin()
    {
        open();
        hearRoom();
        hear(10, R"(["Cat"])");
        hear(44, "[30,[7002,7003]]");
    }

    using News = std::vector<std::pair<int, const char*>>;
    using StrangerTest::hear;
    void hear(const News& news)
    {
        for (const auto& [command, data] : news)
            hear(command, data);
    }

    static ViewBase& table() { return *AppBase::getRunningScene(); }
    static Node& part(const char* name) { return *table().find(name); }
    using StrangerTest::answer;
    void answer(const char* button)
    {
        advance(0.5f);
        tap(stage.scene()->find(button));
    }
    template <class View> Node* find() const
    {
        return stage.scene()->search([](const Node& node) { return dynamic_cast<const View*>(&node); });
    }
    static int count(const std::string& text)
    {
        int found = 0;
        table().search([&](const Node& node) {
            const auto* label = dynamic_cast<const Label*>(&node);
            found += label && label->visibleOnStage() && label->text().find(text) != std::string::npos;
            return false;
        });
        return found;
    }
    static bool says(const std::string& text) { return count(text) > 0; }
    /// The entries of `texts` that visible labels contain, in the order in which search() finds the labels.
    static std::vector<std::string> inOrder(const std::vector<std::string>& texts)
    {
        std::vector<std::string> found;
        table().search([&](const Node& node) {
            if (const auto* label = dynamic_cast<const Label*>(&node); label && label->visibleOnStage())
                for (const std::string& text : texts)
                    if (label->text().find(text) != std::string::npos)
                        found.push_back(text);
            return false;
        });
        return found;
    }
    bool hasAsked(const std::string& line) const { return std::count(asked.begin(), asked.end(), line) > 0; }

    int hid = SixWriters;
};

TEST_F(SpyStrangerTest, WhoeverEntersAStageCanPlayIt)
{
    const struct {
        int command;
        const char* data;
        const char* seat;
        const char* button;
    } stages[] = {
        {44, "[7001,7002,7003,7004]", "", "btn_descript"},
        {60, "[7001,7002]", "", "btn_descript"},
        {54, "7001", "", "btn_descript"},
        {46, "[7001,7002,7003,7004]", "head_2", "vote"},
    };
    for (const auto& stage : stages)
        for (const int left : {30, 15, 3})
            for (const bool isBack : {false, true}) {
                const std::string where =
                    std::to_string(stage.command) + ", " + std::to_string(left) + (isBack ? " s, back" : " s");
                const auto tell = [&](int seconds) {
                    hear(stage.command, "[" + std::to_string(seconds) + "," + stage.data + "]");
                };
                open();
                hearRoom();
                if (isBack) {
                    tell(30);
                    comeBack();
                }
                tell(left);
                const Node& place = *stage.seat ? part(stage.seat) : table();
                EXPECT_TRUE(place.find(stage.button)->visibleOnStage()) << where;
                EXPECT_EQ(dynamic_cast<Label&>(part("time_ttf")).text(), std::to_string(left - 1) + "s") << where;
            }
}

TEST_F(SpyStrangerTest, WhoComesBackCanPlayInWhateverOrderMessagesCome)
{
    const std::pair<int, const char*> word{10, R"(["Cat"])"}, round{12, "[2]"}, turn{44, "[30,[7001,7002]]"},
        replay{30, "[1]"};
    for (const auto& order : {std::vector{replay, word, round, turn},
                              {replay, turn, word, round},
                              {replay, turn, round, word},
                              {turn, replay, round, word}}) {
        open();
        hearRoom();
        hear(46, "[30,[7001,7002,7003]]");
        room->resync();
        hearRoom();
        for (const auto& [command, data] : order)
            hear(command, data);
        advance(5);
        const std::string where = std::to_string(order[0].first) + ", " + std::to_string(order[1].first);
        EXPECT_TRUE(part("btn_descript").visibleOnStage()) << where;
        EXPECT_TRUE(says("Cat") && says("ROUND 2")) << where;
        EXPECT_NE(dynamic_cast<Label&>(part("time_ttf")).text(), "--") << where;
    }
}

TEST_F(SpyStrangerTest, WhereVotesAreCountedAtTheEndOneIsAskedForAgainOnlyOnce)
{
    const auto countLogins = [this] {
        return std::count_if(asked.begin(), asked.end(), [](const auto& line) { return line.rfind("1 [", 0) == 0; });
    };
    const auto tellVote = [this] { hear(46, "[60,[7001,7002,7003,7004]]"); };
    begin();
    for (int round = 1; round <= 3; ++round) {
        SCOPED_TRACE(round);
        hear(12, json{round}.dump());
        tellVote();
        const auto before = countLogins();
        room->vote(7002);
        advance(10);
        EXPECT_EQ(countLogins() - before, round == 1);
        if (round < 3 && countLogins() == before)
            continue;
        if (round == 3)
            room->resync(); // the line is lost, and the player's vote with it
        hearRoom();
        tellVote();
        advance(1.1f);
        ASSERT_TRUE(room->mayVote());
        room->vote(7002);
    }
}

TEST_F(SpyStrangerTest, AnEmptyRoomEndsNoGame)
{
    begin();
    hear(46, "[30,[7001,7002,7003]]");
    hear(2, "[]");
    EXPECT_TRUE(room->mayVote());
    EXPECT_FALSE(says("The game ended while you were away"));
}

TEST_F(SpyStrangerTest, AResultThatWaitsOutlivesTheLine)
{
    begin();
    hear(52, "[7002,2]");
    hear(58, R"([1,["Cat",[7001,7003,7004]],["Dog",[7002]],150,90])");
    EXPECT_FALSE(find<SpyGameResult>()) << "it still shows who is out";
    room->resync();
    for (int time = 1; time <= 2; ++time) {
        hearRoom(true, 0, 0);
        EXPECT_EQ(find<SpyGameResult>() != nullptr, time == 1);
        if (Node* result = find<SpyGameResult>())
            result->remove();
    }
}

TEST_F(SpyStrangerTest, ThePlayerReadsTheResultThatALostLineHasCovered)
{
    constexpr const char* kEnd = R"([1,["Cat",[7001,7003,7004]],["Dog",[7002]],150,90])";
    constexpr float kLongAway = 12, kHalf = 7;
    const struct {
        int state;
        std::vector<std::pair<int, const char*>> told;
        bool isNextGame = false;
    } servers[] = {
        {0, {}},
        {1, {{10, R"(["Cat"])"}, {12, "[1]"}, {58, kEnd}}},
        {1, {{10, R"(["Cat"])"}, {28, "[]"}}},
        {1, {{10, R"(["Sun"])"}}, true},
        {1, {{44, "[30,[7002,7003]]"}}, true},
    };
    for (const auto& server : servers) {
        const std::string where = std::to_string(&server - servers);
        begin();
        hear(58, kEnd);
        advance(kHalf);
        room->resync();
        advance(kLongAway);
        hearRoom(true, 0, server.state);
        for (const auto& [command, data] : server.told)
            hear(command, data);
        advance(kHalf);
        EXPECT_EQ(find<SpyGameResult>() == nullptr, server.isNextGame) << where;
        EXPECT_EQ(count("Game over"), 1) << where;
        EXPECT_FALSE(says("while you were away")) << where;
        advance(kHalf);
        EXPECT_FALSE(find<SpyGameResult>()) << where;
    }
}

TEST_F(SpyStrangerTest, TheResultStaysUntilShortlyBeforeTheNextGame)
{
    for (const auto& [told, seconds] : {std::pair("", 10), {"[0,15]", 10}, {"[0,30]", 25}, {"[0,5]", 10}, {"3", 10}}) {
        begin();
        hear(58, R"([1,["Cat",[7001,7003,7004]],["Dog",[7002]],150,90])");
        if (*told)
            hear(14, told);
        advance(float(seconds) - 1);
        EXPECT_TRUE(find<SpyGameResult>()) << told;
        advance(2);
        EXPECT_FALSE(find<SpyGameResult>()) << told;
    }
}

TEST_F(SpyStrangerTest, WhoWasAwayOverTheEndReadsHowItWasBeforeTheNextGame)
{
    const std::vector<std::string> lines{"was a spy", "guessed (Pet)", "Game over", "Gold: ", "The game has started"};
    for (const bool isNextGame : {false, true}) {
        begin();
        hear({{52, "[7002,2]"},
              {56, R"([0,"Pet",0])"},
              {58, R"([1,["Cat",[7001,7003,7004]],["Dog",[7002]],150,90])"},
              {28, "[]"}});
        if (isNextGame)
            hear({{14, "[1,0]"}, {34, "[3]"}, {10, R"(["Sun"])"}, {12, "[1]"}, {44, "[30,[7001]]"}});
        room->resync();
        EXPECT_FALSE(find<TextInput>()) << "the server may have gone on";
        hearRoom(true, 0, isNextGame);
        if (isNextGame)
            hear({{10, R"(["Sun"])"}, {12, "[1]"}, {44, "[12,[7001,7002]]"}});
        EXPECT_EQ(find<SpyGameResult>() == nullptr, isNextGame);
        EXPECT_EQ(find<TextInput>() != nullptr, isNextGame) << "the player can play";
        EXPECT_EQ(inOrder(lines), std::vector(lines.begin(), lines.end() - !isNextGame));
        EXPECT_FALSE(says("while you were away"));
    }
}

TEST_F(SpyStrangerTest, WhereverTheLineBreaksThePlayerReadsEverythingOnce)
{
    const News game{{44, "[30,[7002,7003,7004]]"},
                    {50, R"([[7002,"It purrs"],[7003,""],[7004,"Soft"]])"},
                    {46, "[20,[7001,7002,7003,7004]]"},
                    {48, "[[7003,[7001,7002]],[7004,[7003,7004]]]"},
                    {64, "[]"},
                    {60, "[30,[7003,7004]]"},
                    {50, R"([[7003,"It eats"],[7004,"Fur"]])"},
                    {46, "[20,[7003,7004]]"},
                    {48, "[[7003,[7001,7002]]]"},
                    {52, "[7003,2]"},
                    {54, "[30,7003]"},
                    {56, R"([0,"Pet",0])"},
                    {58, R"([1,["Cat",[7001,7002,7004]],["Dog",[7003]],150,90])"}};
    const std::vector<std::string> lines{"Said nothing: ",     "Start voting",  "You voted for",      "You did not",
                                         "Votes against",      "a tie",         "Describing again: ", "was a spy",
                                         "spy is guessing",    "guessed (Pet)", "Game over",          "Gold: ",
                                         "while you were away"};
    constexpr size_t kOut = 10; // number of messages until player 3 is out
    const auto comeBack = [&](size_t heard) {
        const auto [last, data] = game[heard - 1];
        room->resync();
        hearRoom(true, heard >= kOut ? 7003 : 0, last != 58);
        if (last == 58)
            return;
        hear({{30, "[1]"}, {10, R"(["Cat"])"}, {12, "[1]"}});
        if (last == 48)
            hear({game[heard - 2]});
        if (last == 44 || last == 46 || last == 48 || last == 54 || last == 60)
            hear(last, data);
    };
    std::vector<std::string> unbroken;
    for (const size_t late : {0, 4})
        for (size_t broken = game.size() + !late; broken > late; --broken) { // the first time, the line does not break
            open();
            hearRoom();
            hear(10, R"(["Cat"])");
            for (size_t heard = 1; heard <= game.size(); ++heard) {
                hear({game[heard - 1]});
                if (heard == broken)
                    comeBack(heard);
                if (heard + late <= broken || heard >= broken)
                    advance(3);
            }
            if (unbroken.empty())
                unbroken = inOrder(lines);
            EXPECT_EQ(inOrder(lines), unbroken) << late << " come late, up to " << broken;
        }
    EXPECT_EQ(unbroken.size(), 15u);
}

TEST_F(SpyStrangerTest, WhoHasMissedATurnReadsSo)
{
    constexpr const char *kVote = "[20,[7001,7002,7003,7004]]", *kMissedVote = "You did not vote",
                         *kMissedTurn = "You did not describe",
                         *kEnd = R"([1,["Cat",[7001,7003,7004]],["Dog",[7002]],150,90])";
    enum { Lose = -1, Vote = -2 };
    const struct {
        News news;
        const char* missed;
    } games[] = {
        {{{46, kVote}, {52, "[7002,1]"}}, kMissedVote},
        {{{46, kVote}, {Vote, ""}, {52, "[7002,1]"}}, ""},
        {{{46, kVote}, {Lose, ""}, {64, "[]"}}, kMissedVote},
        {{{46, kVote}, {Vote, ""}, {Lose, ""}, {64, "[]"}}, ""}, // nobody knows whether the vote has arrived
        {{{46, kVote}, {Lose, ""}, {46, kVote}}, ""},
        {{{46, kVote}, {12, "[2]"}}, ""}, // the vote ends early, since a candidate has left
        {{{Lose, ""}, {12, "[2]"}}, kMissedVote},
        {{{Lose, ""}, {10, R"(["Sun"])"}, {12, "[0]"}, {12, "[1]"}}, ""}, // another game, before its first round
        {{{12, "[2]"}, {58, kEnd}, {Lose, ""}, {12, "[2]"}}, ""},         // the game ended before the line was lost
        {{{46, kVote}, {Vote, ""}, {Lose, ""}, {12, "[2]"}}, ""},
        {{{52, "[7002,1]"}, {46, kVote}, {64, "[]"}, {Lose, ""}}, kMissedVote},
        {{{44, "[30,[7001,7003]]"}, {Lose, ""}, {46, kVote}}, kMissedTurn},
        {{{12, "[3]"}, {44, "[30,[7002]]"}, {Lose, ""}, {12, "[1]"}, {10, R"(["Sun"])"}}, ""}, // another game
    };
    for (const auto& game : games) {
        begin();
        for (const auto& [command, data] : game.news)
            if (command == Lose) {
                room->resync();
                hearRoom();
            } else if (command == Vote) {
                room->vote(7002);
            } else {
                hear(command, data);
            }
        for (const char* text : {kMissedVote, kMissedTurn})
            EXPECT_EQ(count(text), std::string(text) == game.missed) << text << &game - games;
    }
}

TEST_F(SpyStrangerTest, WhoHasMissedTheEndHearsThatThereWasOne)
{
    for (const bool isNextGame : {false, true}) {
        begin();
        room->resync();
        hearRoom(true, 0, isNextGame);
        if (isNextGame)
            hear(10, R"(["Sun"])");
        EXPECT_EQ(count("The game ended while you were away"), 1) << isNextGame;
    }
}

TEST_F(SpyStrangerTest, WhoSeesAGameEndEarlyWasNotAway)
{
    begin();
    hear(28, "[]");
    EXPECT_FALSE(says("while you were away"));
    EXPECT_EQ(count("The game was ended early"), 1);
}

TEST_F(SpyStrangerTest, NobodyGivesSomethingToWhoHasLeft)
{
    answer({json{{"code", 200}, {"baseInfo", {{"playerId", 7002}, {"username", "player 2"}}}}});
    for (const bool isChoosing : {false, true}) {
        begin();
        tap(part("head_2").find("btn_head_bg"));
        ASSERT_TRUE(wait([this] { return find<Profile>() && find<Profile>()->find("btn_gift")->visibleOnStage(); }));
        advance(0.5f);
        if (isChoosing)
            tap(find<Profile>()->find("btn_gift"));
        EXPECT_EQ(find<GiftSheet>() != nullptr, isChoosing);
        hear(42, "[7003]");
        EXPECT_TRUE(find<GiftSheet>() || find<Profile>());
        hear(42, "[7002]");
        EXPECT_FALSE(find<GiftSheet>() || find<Profile>()) << isChoosing;
    }
}

TEST_F(SpyStrangerTest, ATapMeantForAGiftIsNoVote)
{
    answer({json{{"code", 200}, {"baseInfo", {{"playerId", 7002}, {"username", "player 2"}}}}});
    begin();
    tap(part("head_2").find("btn_head_bg"));
    ASSERT_TRUE(wait([this] { return find<Profile>() && find<Profile>()->find("btn_gift")->visibleOnStage(); }));
    advance(0.5f);
    tap(find<Profile>()->find("btn_gift"));
    ASSERT_TRUE(find<GiftSheet>());
    hear(46, "[30,[7001,7002,7003]]");
    EXPECT_FALSE(find<GiftSheet>());
    tap(part("head_2").find("vote"));
    EXPECT_TRUE(room->mayVote());
    advance(0.6f);
    tap(part("head_2").find("vote"));
    EXPECT_FALSE(room->mayVote());
}

TEST_F(SpyStrangerTest, FriendsAreInvitedToABattleWhileAGameRuns)
{
    EXPECT_TRUE(invitesToBattle([this] {
        begin();
        advance(0.5f);
    }));
}

TEST_F(SpyStrangerTest, OnlyAVoteIsAnsweredBeforeTheNextStage)
{
    for (const bool isVote : {true, false}) {
        begin();
        isVote ? hear(46, "[30,[7001,7002,7003]]") : hear(44, "[30,[7001,7002]]");
        isVote ? room->vote(7002) : room->say("It purrs");
        asked.clear();
        advance(9);
        EXPECT_EQ(!asked.empty(), isVote) << "the client asks how things stand";
        EXPECT_FALSE(room->mayVote() || room->mayWrite());
        if (!isVote)
            continue;
        hearRoom();
        hear(46, "[20,[7001,7002,7003]]");
        advance(1.1f);
        EXPECT_TRUE(room->mayVote()) << "it has not arrived";
    }
}

TEST_F(SpyStrangerTest, WhatHasHappenedCanBeReadAfterwards)
{
    begin();
    const struct {
        int command;
        const char* data;
        std::vector<std::string> lines;
    } news[] = {
        {50, R"([[7002,"It purrs"],[7003,""]])", {"Said nothing: "}},
        {46, "[20,[7001,7002,7003,7004]]", {}},
        {48, "[[7002,[7001,7003]],[7003,[7004]]]", {"You voted for player 2\u00A0("}},
        {52, "[7002,1]", {"Votes against 2\u00A0(", "2\u2069) is out, and was a civilian"}},
        {46, "[20,[7001,7003,7004]]", {}},
        {64, "[]", {"a tie"}},
        {60, "[30,[7001,7003]]", {"Describing again: 1\u00A0("}},
        {52, "[7001,1]", {"1\u2069) is out, and was a civilian", "you win if your side does"}},
        {54, "[30,7004]", {"The spy is guessing"}},
        {56, R"([0,"Cow",0])", {"and was wrong"}},
        {58, R"([2,["Cat",[7001,7002,7003]],["Dog",[7004]],-200,90])", {"The spies have won! Spy: 4\u00A0(", "Gold: "}},
    };
    for (const auto& [command, data, lines] : news) {
        for (const std::string& line : lines)
            EXPECT_EQ(count(line), 0) << line;
        for (int time = 1; time <= 2; ++time) { // some servers send everything twice
            hear(command, data);
            advance(3);
        }
        for (const std::string& line : lines)
            EXPECT_EQ(count(line), 1) << line;
    }
}

TEST_F(SpyStrangerTest, ASpyWhoIsVotedOutReadsWhetherAPartnerCanStillWin)
{
    for (const int spies : {1, 2})
        for (const bool isCountedFirst : {false, true}) {
            const std::string before = std::to_string(spies), after = std::to_string(spies - 1);
            const News verdict{{52, "[7001,2]"}}, figures{{62, spies == 1 ? "[2,0]" : "[2,1]"}};
            begin();
            hear(62, ("[2," + before + "]").c_str());
            hear(46, "[20,[7001,7002,7003,7004]]");
            hear(isCountedFirst ? figures : verdict);
            advance(0.2f);
            hear(isCountedFirst ? verdict : figures);
            const auto* left = part("spy_nums_bg").find<Label>("ttf");
            EXPECT_EQ(left->text(), before) << "before the verdict is stamped on";
            EXPECT_EQ(count("was a spy"), 0);
            advance(1);
            EXPECT_EQ(left->text(), after);
            EXPECT_EQ(count("was a spy"), 1);
            EXPECT_EQ(count("you win if your side does"), spies - 1);
        }
}

TEST_F(SpyStrangerTest, ASpyWhoComesBackToAVoteAlsoReadsThatAPartnerCanStillWin)
{
    begin();
    hear(62, "[2,2]");
    room->resync();
    hearRoom(true, 7003);
    hear({{30, "[2]"}, {10, R"(["Cat"])"}, {46, "[20,[7001,7002,7004]]"}, {62, "[1,2]"}});
    advance(2);
    hear({{52, "[7001,2]"}, {62, "[1,1]"}});
    advance(1);
    EXPECT_EQ(count("was a spy"), 1);
    EXPECT_EQ(count("you win if your side does"), 1);
}

TEST_F(SpyStrangerTest, TheGuessIsCalledWhatItWas)
{
    const struct {
        const char* data;
        const char* word;
        const char* line;
    } guesses[] = {
        {R"([0,"Dog",0])", "fail", "and was wrong"},
        {R"([0,"Dog",1])", "wins", "and was right"},
        {R"([0,"",0])", "quit", "did not guess"},
        {R"([0,"",1])", "quit", "did not guess"},
    };
    for (const auto& guess : guesses) {
        begin();
        hear(54, "[30,7002]");
        hear(56, guess.data);
        const auto& banner = dynamic_cast<Sprite&>(part("show_word"));
        EXPECT_EQ(banner.frame(), Pictures::frame("spy_game_new_" + std::string(guess.word) + "_word.png"))
            << guess.data;
        EXPECT_TRUE(says(guess.line)) << guess.data;
    }
}

TEST_F(SpyStrangerTest, TheResultSaysWhenASpyHasLeft)
{
    for (const bool isOut : {false, true}) {
        begin();
        if (isOut)
            hear(52, "[7002,2]");
        advance(3);
        hear(42, "[7002]");
        hear(58, R"([1,["Cat",[7001,7003,7004]],["Dog",[7002]],150,90])");
        const auto& reason = dynamic_cast<Label&>(*find<SpyGameResult>()->find("ttf_reason"));
        EXPECT_EQ(reason.text() == "\u200e(\u2068player 2\u2069) has left", !isOut) << reason.text();
    }
}

TEST_F(SpyStrangerTest, WhoWasOutPlaysInTheNextGame)
{
    begin();
    hear(52, "[7001,1]");
    hear(58, R"([1,["Cat",[7001,7003,7004]],["Dog",[7002]],150,90])");
    advance(5);
    hearRoom(true, 7001); // the server still says that the player is out
    hear(14, "[1,0]");
    EXPECT_TRUE(room->isIn(7001));
}

TEST_F(SpyStrangerTest, WhoHasLeftDuringAnAbsenceIsStillNamedAtTheEnd)
{
    begin();
    room->resync();
    hearRoom(true, 0, 1, 7001, 7002);
    hear(12, "[1]");
    EXPECT_EQ(room->getPlayerInfo(7002), nullptr);
    hear(58, R"([1,["Cat",[7001,7003,7004]],["Dog",[7002]],150,90])");
    EXPECT_TRUE(says("Spy: 2\u00A0("));
    EXPECT_TRUE(says("(\u2068player 2\u2069) has left"));
}

TEST_F(SpyStrangerTest, WhoIsTiedSeesWithWhomBeforeTheWordLiesOverIt)
{
    begin();
    hear(60, "[30,[7001,7003]]");
    advance(0.5f);
    EXPECT_TRUE(says("Players 1 and 3"));
    EXPECT_FALSE(says("Your word"));
    advance(1.5f);
    EXPECT_TRUE(says("Your word"));
    hear(60, "[30,[7001,7003,7004]]");
    advance(0.5f);
    EXPECT_TRUE(says("Describing again: 1 · 3 · 4"));
}

TEST_F(SpyStrangerTest, WhoIsAccusedReadsSoAndAgainAfterALostLine)
{
    const std::string& accused = SpyConfigHelp::getTip("SPY_ACCUSED");
    const std::string& others = SpyConfigHelp::getTip("SPY_FIND_SPY");
    const struct {
        int hid;
        News turn;
        bool isAccused;
    } cases[] = {
        {SixWriters, {{44, "[30,[7001,7002]]"}}, false},
        {SixWriters, {{60, "[30,[7001,7002]]"}}, true},
        {SixVoices, {{60, "[30,[7001,7002]]"}, {68, "[7001,20]"}}, true},
        {SixVoices, {{68, "[7001,20]"}}, true}, // the client has started anew during the player's turn
    };
    for (const auto& c : cases) {
        hid = c.hid;
        open();
        comeBack();
        for (const bool isBack : {false, true}) {
            if (isBack)
                comeBack();
            hear(c.turn);
            advance(2);
            EXPECT_EQ(says(accused), c.isAccused) << c.turn.front().second << isBack;
            EXPECT_EQ(says(others), !c.isAccused) << c.turn.front().second << isBack;
        }
        if (c.hid == SixVoices) {
            advance(3);
            EXPECT_FALSE(says(accused)) << "the folder leaves the speaker's place";
            EXPECT_TRUE(part("word_ttf").visibleOnStage());
        }
    }
}

TEST_F(SpyStrangerTest, WhoSpeaksCanEndItOnceInWhateverOrderMessagesCome)
{
    hid = SixVoices;
    for (const int command : {66, 68})
        for (const bool isBack : {false, true})
            for (const int times : {1, 2}) {
                const std::string where = std::to_string(command) + (isBack ? " back " : " ") + std::to_string(times);
                open();
                hearRoom();
                hear(10, R"(["Cat"])");
                if (isBack) {
                    hear(command, "[7001,20]");
                    comeBack();
                }
                for (int time = 0; time < times; ++time)
                    hear(command, "[7001,12]");
                advance(2.5f);
                ASSERT_TRUE(part("btn_over").visibleOnStage() && part("btn_voice").visibleOnStage()) << where;
                asked.clear();
                tap(&part("btn_over"));
                EXPECT_TRUE(hasAsked("15 {}")) << where;
                EXPECT_FALSE(part("btn_over").visibleOnStage()) << where;
                advance(0.5f);
                tap(&part("btn_over"));
                EXPECT_FALSE(find<TextInput>()) << "a second tap opens no chat, " << where;
                hear(command, "[7002,20]");
                EXPECT_FALSE(part("btn_voice").visibleOnStage()) << where;
                EXPECT_TRUE(part("head_2").find("voice_progress_bg")->visibleOnStage()) << where;
            }
}

TEST_F(SpyStrangerTest, WhoSpeaksStandsInTheLightAsLongAsTheServerSays)
{
    for (const int kind : {SixVoices, EightVoices}) {
        hid = kind;
        open();
        hearRoom();
        hear(10, R"(["Cat"])");
        const auto isInLight = [](long long playerId) {
            const Vec2 place = dynamic_cast<SpyGameScene&>(table()).seatOf(playerId)->getHeadPosition();
            const Node& seat = part(("head_" + std::to_string(playerId - 7000)).c_str());
            const bool isThere = place.distance(part("limelight").toScreen({})) < 1;
            EXPECT_NE(isThere, seat.find("person")->visibleOnStage()) << playerId << " has one place";
            return isThere;
        };
        const auto timeLeft = [] {
            const Node* ring = table().search([](const Node& node) { return dynamic_cast<const TurnRing*>(&node); });
            return ring ? dynamic_cast<const TurnRing&>(*ring).percent() : -1;
        };
        hear(66, "[7002,20]");
        advance(5);
        EXPECT_TRUE(isInLight(7002));
        EXPECT_NEAR(timeLeft(), 70, 2) << "a second has passed on the way";
        comeBack();
        hear(66, "[7002,8]");
        advance(6);
        EXPECT_TRUE(isInLight(7002));
        EXPECT_NEAR(timeLeft(), 100 / 8.0, 2);

        hear(66, "[7001,20]");
        advance(2.5f);
        EXPECT_TRUE(isInLight(7001) && !isInLight(7002));
        for (const char* language : {"ar", "en"}) {
            LANGUAGE = language;
            LayoutFile::changeSides(table());
            GameEvent::dispatchEvent(GameEvent::EVENT_CHANGE_LANGUAGE);
            EXPECT_TRUE(isInLight(7001)) << language;
        }
        tap(&part("btn_over"));
        advance(1);
        EXPECT_FALSE(isInLight(7001)) << "the tick ends it, whatever the server says next";
        EXPECT_EQ(timeLeft(), -1);
        hear(54, "[20,7003]");
        advance(1);
        EXPECT_TRUE(isInLight(7003)) << "who guesses the word is listened to as well";
    }
}

TEST_F(SpyStrangerTest, WhoHoldsTheMicrophoneWhenTheLineBreaksIsHeardAgain)
{
    StandInHost host(StandInHost::Ios);
    bool isOn = false;
    host.serve = [&](const std::string& method, const json& values) {
        if (method == "enableVoiceChannel")
            isOn = toInteger(values, "enable") == 1;
        return json();
    };
    const auto isHeard = [&] {
        advance(0.3f);
        EXPECT_EQ(part("head_1").find("voice_frame")->visibleOnStage(), isOn);
        return isOn;
    };
    hid = SixVoices;
    for (const char* next : {"[7001,12]", "[7002,12]"}) {
        open();
        hearRoom();
        hear({{10, R"(["Cat"])"}, {66, "[7001,20]"}});
        const Vec2 button = middleOf(part("btn_voice"));
        stage.touchBegan(0, button);
        EXPECT_TRUE(isHeard());
        room->resync();
        EXPECT_FALSE(isHeard()) << "nobody knows whose turn it is";
        hearRoom();
        hear({{30, "[1]"}, {10, R"(["Cat"])"}, {12, "[1]"}, {66, next}});
        EXPECT_EQ(isHeard(), next == std::string("[7001,12]"));
        stage.touchEnded(0, button);
        EXPECT_FALSE(isHeard());
    }
}

TEST_F(SpyStrangerTest, WhoHasTooLittleGoldFindsTheStore)
{
    app->userData->setGold(199);
    app->enterScene("spy/views/SpyHallScene", GameEntryArgs());
    ASSERT_TRUE(wait([this] { return stage.scene()->find("btn_begin"); }));
    advance(0.5f);
    tap(&part("btn_begin"));
    ASSERT_TRUE(find<Shortage>());
    advance(0.5f);
    tap(find<Shortage>()->find("btn_recharge"));
    EXPECT_TRUE(find<Store>());
}

TEST_F(SpyStrangerTest, InANewLanguageAllThatWasSaidIsSaidAgain)
{
    begin();
    hear(52, "[7002,1]");
    advance(3);
    hear(44, "[30,[7001,7003]]");
    LANGUAGE = "in";
    SpyConfigHelp::clearConfig();
    GameEvent::dispatchEvent(GameEvent::EVENT_CHANGE_LANGUAGE);
    hear(72, R"(["Kucing"])");
    EXPECT_TRUE(says("tersingkir"));
    EXPECT_EQ(count("Kucing"), 1) << "on the panel";
    EXPECT_TRUE(hasAsked(R"(17 ["in"])"));
    LANGUAGE = "en";
    SpyConfigHelp::clearConfig();
}

TEST_F(SpyStrangerTest, WhoComesBackHearsWhoIsOut)
{
    begin();
    for (int time = 1; time <= 2; ++time) {
        room->resync();
        hearRoom(true, 7002);
        hear(44, "[30,[7003,7004]]");
        EXPECT_EQ(count("is out, and was a civilian"), 1);
    }
}

TEST_F(SpyStrangerTest, WhoComesBackToAnotherGameHearsOnceWhoIsOut)
{
    begin();
    for (int time = 1; time <= 2; ++time) {
        room->resync();
        hearRoom(true, 7002);
        hear({{10, R"(["Sun"])"}, {12, "[2]"}, {44, "[30,[7003,7004]]"}});
        EXPECT_EQ(count("is out, and was a civilian"), 1);
    }
}

TEST_F(SpyStrangerTest, WhoComesBackToAVoteHasHeardOfIt)
{
    begin();
    for (int time = 1; time <= 2; ++time) {
        hear(46, "[20,[7001,7002,7003]]");
        hear(48, "[[7002,[7001]]]");
        EXPECT_EQ(count("Start voting"), 1);
        EXPECT_EQ(count("You voted for"), 1);
        comeBack();
    }
}

TEST_F(SpyStrangerTest, OnlyWhoIsNewIsWelcome)
{
    begin();
    EXPECT_EQ(count("Welcome"), 1);
    hearRoom(true, 0, 1, 7003); // player 3 is back after a lost line
    EXPECT_EQ(count("Welcome"), 1);
    hear(42, "[7003]");
    hearRoom(true, 0, 1, 7003);
    EXPECT_EQ(count("Welcome"), 2);
}

TEST_F(SpyStrangerTest, WhoIsSentAwayReadsSo)
{
    for (const bool isOwnWish : {false, true}) {
        open();
        hearRoom(true, 0, 0);
        if (isOwnWish)
            tap(&part("btn_back"));
        hear(42, "[7001]");
        ASSERT_TRUE(wait([this] { return stage.scene()->find("btn_begin"); })) << "the hall";
        advance(1);
        EXPECT_EQ(messages().empty(), isOwnWish);
    }
}

/// The player has too little gold left for the next game. So far, the client knows this only from the result.
TEST_F(SpyStrangerTest, WhoLosesTheLastGoldReadsWhoTheSpyWasAndThenFindsTheStore)
{
    begin();
    app->userData->setGold(250);
    hear(58, R"([1,["Cat",[7001,7003,7004]],["Dog",[7002]],-100,90])");
    advance(2);
    hear(42, "[7001]");
    asked.clear();
    room->resync("the player was with the host app");
    advance(6);
    ASSERT_TRUE(find<SpyGameResult>());
    EXPECT_EQ(asked, Lines()) << "there is nothing to come back to";
    tap(find<SpyGameResult>()->find("btn_yes"));
    ASSERT_TRUE(wait([this] { return stage.scene()->find("btn_begin"); })) << "the hall";
    advance(1);
    EXPECT_TRUE(find<Shortage>());
    EXPECT_TRUE(messages().empty());
}

TEST_F(SpyStrangerTest, ALostLineLeavesWhatThePlayerIsWriting)
{
    begin();
    hear(44, "[30,[7001,7002]]");
    type("You can find it at h");
    room->resync();
    type("o");
    stage.textTarget()->submitText();
    EXPECT_FALSE(hasAsked(R"(7 ["You can find it at ho",1])")) << "nobody hears it";
    comeBack();
    hear(44, "[12,[7001,7002]]");
    type("me");
    stage.textTarget()->submitText();
    EXPECT_TRUE(hasAsked(R"(7 ["You can find it at home",1])"));
}

TEST_F(SpyStrangerTest, NeitherATapBesideTheBoxNorATripToTheBackgroundTakesTheClue)
{
    for (const bool isTrip : {false, true}) {
        begin();
        hear(44, "[30,[7001,7002]]");
        type("It pu");
        if (isTrip) {
            table().qelGlobalfunctionOnPause();
            table().qelGlobalfunctionOnResume();
            comeBack();
            hear(44, "[12,[7001,7002]]");
        } else {
            tap(&part("title_bg"));
            EXPECT_FALSE(find<TextInput>()) << "the table can be seen";
            advance(0.5f);
            tap(&part("btn_descript"));
        }
        type("rrs");
        stage.textTarget()->submitText();
        EXPECT_TRUE(hasAsked(R"(7 ["It purrs",1])")) << isTrip;
        hear({{46, "[20,[7002,7003,7004]]"}, {64, "[]"}, {60, "[30,[7001,7002]]"}});
        advance(3);
        ASSERT_TRUE(find<TextInput>());
        type("Soft");
        stage.textTarget()->submitText();
        EXPECT_TRUE(hasAsked(R"(7 ["Soft",1])")) << "a new turn";
    }
}

TEST_F(SpyStrangerTest, WhoLeavesTakesNothingFromWhatTheOthersDo)
{
    for (const bool isAway : {false, true}) {
        begin();
        hear(44, "[30,[7001,7002,7003]]");
        type("It pu");
        if (isAway) {
            room->resync();
            hearRoom(true, 0, 1, 7001, 7003);
        } else {
            hear(42, "[7003]");
        }
        hear(44, "[12,[7001,7002]]");
        EXPECT_FALSE(says("You did not describe")) << isAway;
        type("rrs");
        stage.textTarget()->submitText();
        EXPECT_TRUE(hasAsked(R"(7 ["It purrs",1])")) << isAway;
        hear(44, "[12,[7001,7002]]");
        EXPECT_FALSE(room->mayWrite()) << "once is enough";
    }
}

TEST_F(SpyStrangerTest, AMessageToTheOthersIsNotTakenForAGuess)
{
    begin();
    tap(&part("btn_chat"));
    type("I think ");
    hear(44, "[30,[7004]]"); // not the player's turn
    advance(0.5f);
    ASSERT_NE(stage.textTarget(), nullptr) << "the player can write on";
    type("it is ");
    hear(54, "[30,7001]");
    advance(3);
    EXPECT_EQ(stage.textTarget(), nullptr) << "the player may still be typing";
    tap(&part("btn_descript"));
    type("Dog");
    stage.textTarget()->submitText();
    EXPECT_TRUE(hasAsked(R"(7 ["Dog",1])"));
}

TEST_F(SpyStrangerTest, ThePhonesTextBoxGoesWithATouchElsewhereAndWithTheTable)
{
    StandInHost phone(StandInHost::Ios);
    std::string box;
    phone.serve = [&](const std::string& method, const json&) {
        if (method == "showInput" || method == "hideInput")
            box = method;
        return json();
    };
    begin();
    tap(&part("btn_chat"));
    ASSERT_EQ(box, "showInput");
    advance(0.5f);
    tap(&part("head_2"));
    EXPECT_EQ(box, "hideInput") << "it covers the card that opens";

    begin();
    hear(44, "[30,[7001,7002]]");
    advance(1.5f);
    ASSERT_EQ(box, "showInput");
    open();
    EXPECT_EQ(box, "hideInput") << "it lies over the next scene";
}

TEST_F(SpyStrangerTest, WhatIsOpenMakesRoomForWhatThePlayerHasToDo)
{
    const struct {
        int command;
        const char* data;
        bool isOwn;
    } stages[] = {
        {44, "[30,[7001,7002]]", true}, {46, "[20,[7001,7002,7003]]", true},
        {66, "[7001,20]", true},        {44, "[30,[7002,7004]]", false},
        {66, "[7002,20]", false},
    };
    for (const auto& stage : stages) {
        begin();
        tap(&part("btn_setting"));
        ASSERT_TRUE(find<LobbyPopup>());
        hear(stage.command, stage.data);
        advance(0.4f);
        EXPECT_EQ(find<LobbyPopup>() == nullptr, stage.isOwn) << stage.command << stage.data;
    }
}

TEST_F(SpyStrangerTest, TheOwnWordLiesOverNothing)
{
    open();
    hearRoom(true, 0, 0);
    hear(14, "[1,0]");
    for (const float announced : {0.1f, 2.0f}) { // in seconds: while the judge announces the word, and once it shows
        tap(&part("btn_setting"));
        ASSERT_TRUE(find<LobbyPopup>());
        hear(10, R"(["Cat"])");
        advance(announced);
        EXPECT_FALSE(find<LobbyPopup>()) << announced;
        advance(0.5f); // a tap at once would still belong to the closed popup
    }
}

TEST_F(SpyStrangerTest, WhoLeavesWhenTheGameHasEndedTellsTheServer)
{
    for (const bool hasEnded : {false, true}) {
        begin();
        tap(&part("btn_back"));
        if (hasEnded)
            hear(58, R"([1,["Cat",[7001,7003,7004]],["Dog",[7002]],150,90])");
        asked.clear();
        answer("btn_sure");
        EXPECT_EQ(hasAsked("41 {}"), hasEnded);
    }
}

TEST_F(SpyStrangerTest, WhoLeavesTheNextGameIsAskedFirstHoweverItHasBegun)
{
    begin();
    hear({{58, R"([1,["Cat",[7001,7003,7004]],["Dog",[7002]],150,90])"}, {28, "[]"}});
    advance(12);
    hearRoom(); // the next game runs, and the server announces it a little later
    hear({{10, R"(["Sun"])"}, {14, "[1,0]"}});
    advance(8);
    asked.clear();
    tap(&part("btn_back"));
    EXPECT_FALSE(hasAsked("41 {}")) << "that would cost the stake";
}

TEST_F(SpyStrangerTest, ATurnWaitsForTheAnswerWhetherToLeave)
{
    begin();
    tap(&part("btn_back"));
    hear(44, "[30,[7001,7002]]");
    EXPECT_FALSE(find<TextInput>());
    answer("btn_cancel");
    EXPECT_TRUE(find<TextInput>());
}

TEST_F(SpyStrangerTest, EverybodyReadsWhoIsOut)
{
    begin();
    hearRoom(true, 7002); // the room message comes before the vote's result
    hear(52, "[7002,1]");
    advance(0.5f);
    EXPECT_TRUE(says("Player 2"));
    advance(3);
    hear(42, "[7003]");
    hear(52, "[7003,2]");
    advance(0.5f);
    EXPECT_TRUE(says("Player 3")) << "though player 3 has left";
}

TEST_F(SpyStrangerTest, TheSeatShowsTheRoleOnlyWithTheVerdict)
{
    begin();
    const Node& role = *part("head_2").find("role_bg");
    hear(52, "[7002,2]");
    hear(62, "[3,0]"); // refreshes the table
    advance(0.5f);
    EXPECT_EQ(role.scale(), 0);
    advance(0.6f);
    EXPECT_EQ(role.scale(), 1);
}

TEST_F(SpyStrangerTest, AClueCanBeReadFromItsFirstToItsLastWord)
{
    constexpr int kTenths = 200;
    stage.setWindow({540, 1280});
    begin();
    const Node &window = *part("head_2").find("window"), &text = *window.find("ttf");
    const auto box = [](const Node& node) {
        return node.screenTransform().bounds({0, 0, node.size().width, node.size().height});
    };
    for (const int words : {1, 12, 40}) {
        std::string clue = "one";
        for (int i = 1; i < words; ++i)
            clue += " more";
        hear(50, json{{7002, clue}}.dump());
        bool showsFirst = false, showsLast = false;
        for (int i = 0; i < kTenths; ++i) {
            advance(0.1f);
            const Rect page = box(window), all = box(text);
            showsFirst |= all.y + all.height <= page.y + page.height + 1;
            showsLast |= all.y >= page.y - 1;
        }
        EXPECT_TRUE(showsFirst && showsLast) << words;
    }
}

TEST_F(SpyStrangerTest, WhoLooksOnReadsSo)
{
    const std::string text = SpyConfigHelp::getTip("SPY_LOOK_ON").substr(0, 12);
    open();
    hearRoom(false);
    EXPECT_TRUE(says(text)) << "a game is under way";
    open();
    hearRoom(false, 0, 0);
    EXPECT_FALSE(says(text));
    hear(14, "[1,0]");
    hear(34, "[3]");
    EXPECT_TRUE(says(text)) << "it begins without the player";
}

/// The host app reports how loud the others are, but not the player. So the client shows the player's voice as long as
/// they hold the button.
TEST_F(SpyStrangerTest, WhoSpeaksSeesTheirOwnVoiceWhateverTheOthersDo)
{
    hid = SixVoices;
    open();
    hearRoom();
    hear(66, "[7001,20]");
    advance(2.5f);
    stage.touchBegan(0, middleOf(part("btn_voice")));
    advance(0.5f);
    const Node& bars = *part("head_1").find("voice_frame");
    ASSERT_TRUE(bars.visibleOnStage());
    for (const std::map<std::string, int>& others : {std::map<std::string, int>{{"43", 60}}, {}}) {
        AppBase::getRunningScene()->qelGlobalOnSpyVoiceVolume(others);
        EXPECT_TRUE(bars.visibleOnStage()) << "others: " << others.size();
    }
    stage.touchEnded(0, middleOf(part("btn_voice")));
}

TEST_F(SpyStrangerTest, TheClockShowsTheTimeThatTheServerHasGiven)
{
    open();
    hearRoom();
    hear({{44, "[60,[7002,7003]]"}, {38, "[10,60]"}});
    EXPECT_EQ(part("clock_bg").find<Label>("time_ttf")->text(), "10s");
}

/// After the result, the server sends once more how many civilians and spies are left. The next game must not show
/// these numbers.
TEST_F(SpyStrangerTest, TheNextGameHasItsSpyAgain)
{
    open();
    hearRoom();
    hear(52, "[7002,2]");
    advance(3);
    hear({{58, R"([1,["Cat",[7001,7003,7004]],["Dog",[7002]],-200,90])"}, {62, "[3,0]"}});
    EXPECT_FALSE(part("spy_nums_bg").visible()) << "nobody plays";
    hear({{28, "[]"}, {62, "[0,0]"}, {14, "[1,0]"}});
    EXPECT_EQ(part("spy_nums_bg").find<Label>("ttf")->text(), "1");
}

} // namespace

} // namespace spy
