#include "app/GameIds.h"
#include "app/product/guess/config/GuessConfigHelp.h"
#include "app/product/guess/views/DrawGameScene.h"
#include "app/product/guess/views/canvas/SketchPage.h"
#include "app/product/guess/views/result/RoundPicture.h"
#include "app/utils/views/gift/GiftSheet.h"
#include "app/utils/views/lobby/Profile.h"
#include "engine/ui/TextField.h"
#include "packages/mvc/Views.h"
#include "support/StrangerTest.h"

namespace guess {

namespace {

class GuessStrangerTest : public StrangerTest<GameUser> {
protected:
    GuessStrangerTest() : StrangerTest(GAME_GUESS_ID, R"(,"en")") { app->userData->setGold(10000); }

    void open()
    {
        app->enterScene("guess/views/DrawGameScene", GameEntryArgs());
        ASSERT_TRUE(wait([this] { return room->hasEventListener(GameUser::STAGE_CHANGED); }));
    }
    /// Sends a room message with three people, of whom 7001 is the player, who only looks on unless `isSeated`.
    void hearRoom(int drawer, Phase stage, int left = 60, int newcomer = 0, const char* right = "[]",
                  bool isSeated = true)
    {
        json info{
            5, 100, 1, 500, int(stage != Phase::Waiting), drawer, int(stage), left, 60, newcomer, json::parse(right)};
        json& players = info.emplace_back(json::array());
        for (int seat = isSeated ? 1 : 2; seat <= 3; ++seat)
            players.push_back(
                {7000 + seat, 41 + seat, "player " + std::to_string(seat), 1, "", seat, 1, 0, 0, 0, 0, 0});
        info.push_back(isSeated ? json::array() : json{{7001, 42, "player 1", 1, ""}});
        hear(2, info.dump());
    }
    Lines news() { return std::exchange(asked, {}); }

    static Node& part(const char* name) { return *AppBase::getRunningScene()->find(name); }
    static std::string text(const char* label) { return dynamic_cast<Label&>(part(label)).text(); }
    static bool says(const std::string& text)
    {
        return AppBase::getRunningScene()->search([&](const Node& node) {
            const auto* label = dynamic_cast<const Label*>(&node);
            return label && label->text() == text;
        }) != nullptr;
    }
    template <class View> static Node* shown()
    {
        return AppBase::getRunningScene()->search([](const Node& node) { return dynamic_cast<const View*>(&node); });
    }
    /// Opens a player's profile. The server's reply leaves out what that player owns.
    void openCardOf(int seat)
    {
        answer({json{{"code", 200},
                     {"baseInfo", {{"playerId", 7000 + seat}, {"username", "player " + std::to_string(seat)}}}}});
        tap(&part(("playerNode" + std::to_string(seat)).c_str()));
        ASSERT_TRUE(wait([] { return shown<Profile>() && shown<Profile>()->find("figures")->visibleOnStage(); }));
        advance(0.5f);
    }
    static size_t lines() { return part("bg_chat").children().front()->children().size(); }
    /// Taps this button if there are words to choose from. Returns whether the client has sent anything.
    bool choose(const char* word)
    {
        advance(0.5f);
        news();
        if (part("xuanci_bg").visible())
            tap(&part(word));
        return !news().empty();
    }
    void drawLines(int count)
    {
        for (int i = 1; i <= count; ++i)
            drag(middleOf(part("draw_bg")), middleOf(part("draw_bg")) + Vec2{30.0f * float(i), 50});
    }
    /// The messages in news() that ask for an undo or a redo.
    Lines changes()
    {
        Lines all = news();
        all.erase(std::remove_if(all.begin(), all.end(),
                                 [](const std::string& line) { return line.rfind("17 ", 0) && line.rfind("19 ", 0); }),
                  all.end());
        return all;
    }
    static constexpr const char* kOffer = R"([0,0,[[1,"cat"],[2,"dog"],[3,"sun"],[4,"car"]]])";
};

TEST_F(GuessStrangerTest, WhenSomebodyHasChosenNoWordTheNextOneBegins)
{
    open();
    hearRoom(7002, Phase::Choosing);
    advance(20);
    hear(11, "7003");
    hear(12, "[1,10]");
    EXPECT_EQ(text("remaining_time"), "10");
    EXPECT_EQ(dynamic_cast<Label*>(part("xuanci_show_bg").find("text_name"))->text(), "player 3");
    hear(11, "7001");
    hear(12, "[1,10]");
    hear(10, kOffer);
    EXPECT_TRUE(choose("ci_bg1"));
}

TEST_F(GuessStrangerTest, NobodyHasMissedATurnBeforeTheGameBegins)
{
    open();
    hearRoom(7002, Phase::Waiting); // 7002 is the player who drew last
    hear(14, "1");
    hear(11, "7003");
    EXPECT_EQ(room->missedBy, 0);
}

TEST_F(GuessStrangerTest, WhoeverEntersAStageSeesWhatToDoAndHowLong)
{
    const struct {
        int drawer;
        Phase stage;
        const char* part;
    } stages[] = {
        {0, Phase::Waiting, "logo_bg"},
        {7001, Phase::Choosing, "xuanci_bg"},
        {7002, Phase::Choosing, "xuanci_show_bg"},
        {7001, Phase::Drawing, "voice_prohibit"},
        {7002, Phase::Drawing, "input_bg"},
        {7002, Phase::Showing, "input_bg"},
    };
    for (const auto& [drawer, stage, shown] : stages)
        for (const int left : {60, 30, 2})
            for (const bool isBack : {false, true}) {
                takeRoom();
                open();
                if (isBack) {
                    hearRoom(drawer, stage);
                    room->resync();
                    hear(30, "0");
                }
                if (drawer == 7001 && stage == Phase::Choosing)
                    hear(10, kOffer);
                hearRoom(drawer, stage, left);
                if (isBack)
                    hear(30, "1");
                const std::string where = std::string(shown) + ", " + std::to_string(left) + (isBack ? ", back" : "");
                EXPECT_TRUE(part(shown).visible()) << where;
                EXPECT_EQ(text("remaining_time"), std::to_string(left)) << where;
            }
}

TEST_F(GuessStrangerTest, ThePointerToTheFieldHidesNoLineAndLeavesItsRoomToTheChat)
{
    open();
    hearRoom(7002, Phase::Drawing);
    const Node& chat = *part("bg_chat").children().front();
    const auto foot = [&chat] { return chat.toScreen({0, 0}).y; };
    const Node* words = AppBase::getRunningScene()->search([](const Node& node) {
        const auto* label = dynamic_cast<const Label*>(&node);
        return label && label->text() == GuessConfigHelp::getTip("GUESS_TIP7");
    });
    ASSERT_TRUE(words);
    const Node& pointer = *words->parent();
    const float top = pointer.toScreen({0, pointer.size().height}).y;
    EXPECT_GE(foot(), top);
    tap(&part("input_bg"));
    EXPECT_LT(foot(), top);
}

TEST_F(GuessStrangerTest, WhoHasYetToGetReadySeesHowMuchTimeIsLeft)
{
    open();
    hear(2, R"([5,100,1,500,0,0,0,0,0,7001,[],[[7001,42,"me",1,"",1,0,0,9,0,0,0]],[]])");
    EXPECT_EQ(text("remaining_time"), "9");
}

TEST_F(GuessStrangerTest, WhoGuessesLastReadsWhatItHasBrought)
{
    open();
    hearRoom(7002, Phase::Drawing);
    hear(24, R"([7003,1,"1",5,5])");
    for (int time = 1; time <= 2; ++time)
        hear(24, R"([7001,1,"0",3,3])");
    EXPECT_EQ(room->rightPlayerList, (std::vector<long long>{7003, 7001}));
    hear(12, "[3,10]");
    EXPECT_TRUE(says("You got it!"));
    EXPECT_TRUE(part("playerNode1").find("other_answer")->visible());
    EXPECT_TRUE(part("playerNode3").find("first_answer")->visible());
}

TEST_F(GuessStrangerTest, OneGuessFollowsTheOtherHoweverTheyAreSent)
{
    open();
    hearRoom(7002, Phase::Waiting);
    tap(&part("img_voice_bg"));
    EXPECT_FALSE(part("input_bg").visibleOnStage()) << "between games players speak";
    hearRoom(7002, Phase::Drawing);
    tap(&part("input_bg"));
    news();
    for (const char* guess : {"a worm", "a snake"}) {
        type(guess);
        tap(&part("btn_send"));
        advance(0.5f);
    }
    type("a rope");
    stage.textTarget()->submitText();
    EXPECT_EQ(news(), (Lines{R"(7 ["a worm"])", R"(7 ["a snake"])", R"(7 ["a rope"])"}));
}

/// At the end of the round, the picture opens where the keyboard was, with a button that buys a flower for 500 gold.
TEST_F(GuessStrangerTest, WhoTypesOnAPhoneWhenTheRoundEndsBuysNothing)
{
    StandInHost phone(StandInHost::Ios);
    int gifts = 0;
    phone.serve = [&](const std::string& method, const json&) {
        gifts += method == "giveUserItem";
        return json();
    };
    stage.hasKeys = false;
    open();
    hearRoom(7002, Phase::Drawing);
    tap(&part("input_bg"));
    type("a worm");
    const Vec2 send = middleOf(part("btn_send"));
    stage.touchBegan(0, send);
    advance(0.1f);
    EXPECT_TRUE(stage.textTarget()) << "the keyboard drops and comes up again";
    stage.touchEnded(0, send);
    type("a sna");
    hear(12, "[3,10]");
    ASSERT_TRUE(wait([] { return shown<RoundPicture>(); }));
    advance(0.2f);
    EXPECT_FALSE(stage.textTarget()) << "the keyboard lies over the picture";
    const Node* flower = shown<RoundPicture>()->find("btn_flower");
    tap(flower);
    EXPECT_EQ(gifts, 0);
    advance(1);
    tap(flower);
    EXPECT_EQ(gifts, 1);
    advance(3);
    tap(flower);
    EXPECT_EQ(gifts, 1) << "the first flower may still be on its way";

    hear(11, "7003");
    hear(12, "[1,10]");
    hear(12, "[2,60]");
    advance(1);
    tap(&part("input_bg"));
    type("h");
    EXPECT_EQ(dynamic_cast<TextField*>(shown<TextField>())->text(), "h") << "that was about the last picture";
}

TEST_F(GuessStrangerTest, AFlowerAndAnEggAreEachPaidOnceAndOnlyIfThereIsGoldForBoth)
{
    constexpr int kFlower = 12, kEgg = 3;
    StandInHost phone(StandInHost::Ios);
    std::vector<int> paid;
    phone.serve = [&](const std::string& method, const json& values) {
        if (method == "giveUserItem")
            paid.push_back(values["giftId"]);
        return json(); // the answer takes a while
    };
    for (const auto& [gold, gifts] : {std::pair(1050, std::vector{kFlower, kEgg}), {1049, {kFlower}}}) {
        takeRoom();
        open();
        app->userData->setGold(gold);
        hearRoom(7002, Phase::Drawing);
        paid.clear();
        for (const char* button : {"btn_flowers", "btn_dan", "btn_flowers"}) {
            tap(shown<SketchPage>()->find(button));
            advance(1.1f);
        }
        EXPECT_EQ(paid, gifts) << gold;
    }
}

TEST_F(GuessStrangerTest, TheOwnCardSaysWhatThePlayerCanSpend)
{
    open();
    hearRoom(7002, Phase::Waiting);
    openCardOf(1);
    EXPECT_EQ(dynamic_cast<Label*>(shown<Profile>()->find("total_earning")->find("value"))->text(), "9500");
}

TEST_F(GuessStrangerTest, NobodyGivesSomethingToWhoHasLeft)
{
    for (const bool isChoosing : {false, true}) {
        open();
        hearRoom(7003, Phase::Waiting);
        openCardOf(2);
        if (isChoosing)
            tap(shown<Profile>()->find("btn_gift"));
        EXPECT_EQ(shown<GiftSheet>() != nullptr, isChoosing);
        hear(42, "[7003]");
        EXPECT_TRUE(shown<GiftSheet>() || shown<Profile>());
        hear(42, "[7002]");
        EXPECT_FALSE(shown<GiftSheet>() || shown<Profile>()) << isChoosing;
    }
}

TEST_F(GuessStrangerTest, FriendsAreInvitedToABattleWhileAGameRuns)
{
    EXPECT_TRUE(invitesToBattle([this] {
        open();
        hearRoom(7002, Phase::Drawing);
    }));
}

TEST_F(GuessStrangerTest, WhoLooksOnIsGreetedOnce)
{
    open();
    const auto comeBack = [this] {
        hear(30, "0");
        hear(2, R"([5,100,1,500,1,7002,2,40,60,7001,[],[[7002,43,"b",1,"",2,1,0,0,0,0,0]],[[7001,42,"me",1,""]]])");
        hear(30, "1");
        advance(1);
    };
    comeBack();
    EXPECT_EQ(messages().size(), 1u);
    advance(5);
    const size_t before = lines();
    room->resync();
    comeBack();
    EXPECT_EQ(lines(), before);
    EXPECT_TRUE(messages().empty());
}

TEST_F(GuessStrangerTest, ARightGuessIsConfirmedBeforeTheWrongOnesThatWait)
{
    open();
    hearRoom(7002, Phase::Drawing);
    for (int i = 0; i < 4; ++i)
        hear(24, R"([7003,0,"a worm?",0,0])");
    hear(24, R"([7001,1,"1",5,5])");
    EXPECT_TRUE(says("You got it!"));
    EXPECT_TRUE(part("playerNode1").find("first_answer")->visible());
}

TEST_F(GuessStrangerTest, HoweverFastOthersGuessTheHeadsShowAtOnceWhoHasIt)
{
    open();
    json info{5, 100, 1, 500, 1, 7006, 2, 60, 60, 0, json::array(), json::array()};
    for (int seat = 1; seat <= 6; ++seat)
        info.back().push_back(
            {7000 + seat, 41 + seat, "player " + std::to_string(seat), 1, "", seat, 1, 0, 0, 0, 0, 0});
    info.push_back(json::array());
    hear(2, info.dump());
    const auto shows = [](int seat, const char* mark) {
        return part(("playerNode" + std::to_string(seat)).c_str()).find(mark)->visible();
    };
    for (int guess = 0; guess < 15; ++guess) {
        for (int seat = 2; seat <= 5; ++seat)
            hear(24, json{7000 + seat, 0, "guess " + std::to_string(guess), 0, 0}.dump());
        advance(2);
    }
    hear(24, R"([7003,1,"1",5,5])");
    EXPECT_TRUE(shows(3, "first_answer"));
    advance(4);
    for (int seat : {2, 4, 5})
        EXPECT_EQ(dynamic_cast<Label*>(
                      part(("playerNode" + std::to_string(seat)).c_str()).find("error_answer")->find("text_answer"))
                      ->text(),
                  "guess 14");
    EXPECT_TRUE(shows(3, "first_answer")) << "no older guess takes its place";
}

TEST_F(GuessStrangerTest, WhatIsGivenToOthersClosesNothing)
{
    open();
    hearRoom(7002, Phase::Waiting);
    openCardOf(3);
    tap(shown<Profile>()->find("btn_gift"));
    ASSERT_TRUE(wait([] { return shown<GiftSheet>(); }));
    hear(36, "[7002,7003,12,1,0]");
    EXPECT_TRUE(shown<GiftSheet>());
}

TEST_F(GuessStrangerTest, AnAnswerThatWasLostWithTheLineIsToldAfterwards)
{
    open();
    hearRoom(7002, Phase::Drawing);
    for (int i = 0; i < 2; ++i) {
        room->resync();
        hear(30, "0");
        hear(2, R"([5,100,1,500,1,7002,2,40,60,0,[7001],[[7001,42,"me",1,"",1,1,0,0,5,5,0]],[]])");
        hear(30, "1");
        EXPECT_EQ(says("You got it!"), i == 0) << "and only once";
        advance(3);
    }
}

TEST_F(GuessStrangerTest, WhoseLineIsLostIsMissedAndNotWelcomedAgain)
{
    open();
    hearRoom(7002, Phase::Drawing);
    const Node& sign = *part("playerNode2").find("img_away");
    hearRoom(7002, Phase::Drawing, 60, 7003);
    EXPECT_FALSE(says("Welcome player 3.")) << "player 3 was here first";
    EXPECT_FALSE(sign.visible());
    hear(34, "[2,[7002]]");
    EXPECT_TRUE(sign.visible());
    hearRoom(7002, Phase::Drawing);
    EXPECT_TRUE(sign.visible()) << "others have come";
    hearRoom(7002, Phase::Drawing, 60, 7002);
    EXPECT_FALSE(sign.visible());
    EXPECT_TRUE(says("\u200ePlayer \u2068player 2\u2069 is back"));
    const size_t before = lines();
    hearRoom(7002, Phase::Drawing, 60, 7002);
    EXPECT_EQ(lines(), before) << "told again";
    hear(34, "[2,[7002]]");
    hear(12, "[3,10]");
    hear(24, R"([7002,1,"0",4,4])");
    hear(34, "[11,[]]");
    EXPECT_TRUE(sign.visible()) << "points for the picture don't mean that its drawer is back";
    room->resync();
    hearRoom(7002, Phase::Showing, 60, 7001);
    EXPECT_FALSE(sign.visible()) << "the drawer has come back meanwhile";
}

TEST_F(GuessStrangerTest, WhoMissesTheEndOfATurnReadsWhatItHasBrought)
{
    const struct {
        int drawer;
        int told; // the player's points, as announced before the line was lost
        int sum;
    } turns[] = {{7001, 0, 4}, {7002, 0, 0}, {7002, 5, 5}};
    for (const auto& [drawer, told, sum] : turns) {
        takeRoom();
        open();
        hearRoom(drawer, Phase::Drawing);
        if (told)
            hear(24, json{7001, 1, "1", told, told}.dump());
        for (const bool isNews : {true, false}) {
            const size_t before = lines();
            room->resync();
            hear(30, "0");
            hear(2, R"([5,100,1,500,1,7003,1,9,10,0,[],[[7001,42,"me",1,"",1,1,0,0,0,)" + std::to_string(sum) +
                        ",0]],[]]");
            hear(30, "1");
            EXPECT_EQ(lines() - before, size_t(isNews));
        }
        EXPECT_TRUE(says("The turn ended while you were away. Your points: " + std::to_string(sum)));
    }
}

TEST_F(GuessStrangerTest, ADrawerWhoMissesThePictureReadsWhyItHasBroughtNothing)
{
    const struct {
        int second, third; // points of the other players after the turn
        const char* reason;
        bool isSaid;
    } turns[] = {{0, 0, "No points: nobody guessed it", true},
                 {4, 3, "No points: everybody guessed it", true},
                 {4, 0, "No points: everybody guessed it", false}};
    for (const auto& [second, third, reason, isSaid] : turns) {
        takeRoom();
        open();
        hearRoom(7001, Phase::Drawing);
        room->resync();
        hear(30, "0");
        json info{5, 100, 1, 500, 1, 7002, 1, 9, 10, 0, json::array()};
        info.push_back({{7001, 42, "me", 1, "", 1, 1, 0, 0, 0, 0, 0},
                        {7002, 43, "b", 1, "", 2, 1, 0, 0, 0, second, 0},
                        {7003, 44, "c", 1, "", 3, 1, 0, 0, 0, third, 0}});
        hear(2, info.dump());
        hear(30, "1");
        EXPECT_EQ(says(reason), isSaid) << second << ", " << third;
    }
}

TEST_F(GuessStrangerTest, WhoIsAwayInsteadOfChoosingReadsThatTheTurnHasGone)
{
    for (const bool hasChosen : {false, true}) {
        takeRoom();
        open();
        hearRoom(7001, Phase::Choosing);
        hear(10, kOffer);
        EXPECT_TRUE(!hasChosen || choose("ci_bg1"));
        room->resync();
        hearRoom(7002, Phase::Choosing);
        EXPECT_EQ(says("\u200ePlayer \u2068player 1\u2069 didn't choose a word, the next one draws"), !hasChosen);
        EXPECT_FALSE(says("No points: nobody guessed it")) << "nobody knows whether they have seen any picture";
    }
}

TEST_F(GuessStrangerTest, WhoComesBackAfterAGameIsTold)
{
    const struct {
        int drawer;
        Phase stage;
        bool isOver;
    } returns[] = {{7001, Phase::Choosing, false},
                   {7003, Phase::Drawing, false},
                   {7002, Phase::Drawing, true},
                   {7003, Phase::Choosing, true},
                   {0, Phase::Waiting, true}};
    for (const auto& [drawer, stage, isOver] : returns) {
        takeRoom();
        open();
        hearRoom(7002, Phase::Drawing); // nobody has points yet
        hear(11, "7003");
        hear(12, "[1,10]");
        if (isOver)
            hear(12, "[2,60]");
        room->resync();
        hearRoom(drawer, stage);
        EXPECT_EQ(says("The game ended while you were away"), isOver) << drawer << ", " << int(stage);
    }
}

TEST_F(GuessStrangerTest, AGameMayHaveTwoTurnsForEach)
{
    open();
    hearRoom(7002, Phase::Drawing);
    for (const char* drawer : {"7003", "7002"}) {
        hear(11, drawer);
        hear(12, "[1,10]");
        hear(12, "[2,60]");
    }
    room->resync();
    hearRoom(7003, Phase::Drawing);
    EXPECT_FALSE(says("The game ended while you were away"));
}

/// Messages have piled up while the client was frozen. The client reads them all at once, and then logs in again.
TEST_F(GuessStrangerTest, WhoWasFrozenOverTheEndOfAGameCanReadHowItEnded)
{
    for (const int drawer : {7001, 7002}) {
        takeRoom();
        open();
        hearRoom(7003, Phase::Drawing);
        hear(24, R"([7001,1,"1",5,5])");
        hear(34, R"([6,["cat",1,7003,2]])");
        hear(12, "[3,10]");
        hear(24, R"([7003,1,"0",2,2])");
        hear(26, R"([[7001,500,"AE"],[7003,100,"SA"],[7002,-500,"AE"]])");
        hear(28, "[]");
        hear(14, "1");
        hear(11, std::to_string(drawer));
        hear(12, "[1,10]");
        room->resync();
        hear(30, "0");
        if (drawer == 7001)
            hear(10, kOffer);
        hearRoom(drawer, Phase::Choosing, 4);
        hear(30, "1");
        EXPECT_EQ(text("remaining_time"), "4");
        EXPECT_TRUE(
            says("\u200eFinal ranking: 1.\u00a0\u2068player 1\u2069\u00a0(5) · 2.\u00a0\u2068player 3\u2069\u00a0(2) · "
                 "3.\u00a0\u2068player 2\u2069\u00a0(0)"));
        EXPECT_TRUE(says("Gold: \u200e+500"));
        EXPECT_FALSE(says("The game ended while you were away")) << "the player has seen it";
        EXPECT_EQ(AppBase::getRunningScene()->find("podium") != nullptr, drawer != 7001) << "while others choose";
        advance(1); // until the praise for the player's guess has gone
        if (drawer == 7001)
            EXPECT_TRUE(choose("ci_bg1"));
        hear(12, "[2,60]");
        EXPECT_FALSE(AppBase::getRunningScene()->find("podium"));
    }
}

TEST_F(GuessStrangerTest, TheRankingHasThePointsAsFarAsTheyAreKnown)
{
    for (const bool isKnown : {true, false}) {
        takeRoom();
        open();
        hearRoom(7002, isKnown ? Phase::Showing : Phase::Waiting);
        if (isKnown)
            hear(24, R"([7001,1,"0",3,14])");
        hear(26, R"([[7001,500,"AE"],[7002,-500,"AE"]])");
        EXPECT_EQ(part("podium").parent()->find("score_bg")->visible(), isKnown);
        EXPECT_EQ(says("14"), isKnown);
    }
}

TEST_F(GuessStrangerTest, TheRankingLeavesTimeToGetReady)
{
    open();
    hearRoom(7002, Phase::Showing);
    hear(26, R"([[7001,500,"AE"],[7002,-500,"AE"]])");
    hear(28, "[]");
    hear(4, "[0,7001,0,1,30,0]");
    advance(13);
    EXPECT_FALSE(AppBase::getRunningScene()->find("podium"));
}

TEST_F(GuessStrangerTest, WhenTheLastDrawerChoosesNoWordEverybodyIsTold)
{
    for (const bool isLate : {true, false}) {
        takeRoom();
        open();
        hearRoom(7002, Phase::Choosing, 10);
        advance(isLate ? 9.5f : 3);
        hear(26, R"([[7001,500,"AE"],[7002,-500,"AE"]])");
        EXPECT_EQ(messages().size(), isLate ? 1u : 0u) << "else the others have left";
        hear(28, "[]");
        EXPECT_TRUE(says("Next game: …"));
        hear(14, "0");
        advance(1.1f);
        EXPECT_TRUE(says("Next game: 00:14"));
    }
}

TEST_F(GuessStrangerTest, TheDrawerReadsWhyThePictureHasBroughtNothing)
{
    const struct {
        const char* right;
        int points;
        const char* reason;
        bool isInVain;
    } turns[] = {
        {"[]", 0, "", true}, {"[7002,7003]", 0, "No points: everybody guessed it", false}, {"[7003]", 2, "", false}};
    for (const auto& [right, points, reason, isInVain] : turns) {
        takeRoom();
        open();
        hearRoom(7001, Phase::Drawing, 60, 0, right);
        hear(12, "[3,10]");
        advance(2);
        hear(24, json{7001, 1, "0", points, points}.dump());
        EXPECT_EQ(text("text_points"), reason) << right;
        EXPECT_EQ(part("text_nobody").visibleOnStage(), isInVain) << right;
    }
}

TEST_F(GuessStrangerTest, WhoOnlyLooksOnReadsThatTheyAreRight)
{
    const std::string& praise = GuessConfigHelp::getTip("GUESS_RIGHT_WATCHING");
    for (const bool isSeated : {true, false}) {
        takeRoom();
        open();
        hearRoom(7002, Phase::Drawing, 60, 0, "[]", isSeated);
        hear(24, "[7003,1]");
        EXPECT_FALSE(says(praise)) << "somebody else is right";
        hear(24, R"([7001,0,"dog"])");
        EXPECT_FALSE(says(praise)) << "a wrong guess";
        hear(24, "[7001,1]");
        EXPECT_EQ(says(praise), !isSeated);
        EXPECT_EQ(room->hasGuessed(7001), isSeated) << "an onlooker takes no place among the guessers";
    }
}

TEST_F(GuessStrangerTest, NoFinishedPictureLiesOverTheNextOne)
{
    open();
    hearRoom(7002, Phase::Drawing);
    hear(12, "[3,10]");
    room->resync();
    hearRoom(7003, Phase::Drawing);
    advance(3);
    EXPECT_FALSE(AppBase::getRunningScene()->find("rosette"));
}

TEST_F(GuessStrangerTest, TheWordStandsAboveThePictureHoweverLateItComes)
{
    for (const float late : {0.0f, 3.0f}) {
        takeRoom();
        open();
        hearRoom(7002, Phase::Drawing);
        hear(12, "[3,10]");
        advance(late);
        hear(34, R"([6,["cat",1,7003,5]])");
        advance(2);
        EXPECT_EQ(dynamic_cast<Label*>(part("title_bg").find("text_title"))->text(), "cat") << late;
    }
}

TEST_F(GuessStrangerTest, TheJudgeTellsTheWordOnceATurn)
{
    open();
    hearRoom(7002, Phase::Showing);
    for (int turn = 1; turn <= 2; ++turn) {
        const size_t before = lines();
        hear(11, "7003");
        hear(12, "[1,10]");
        hear(12, "[2,60]");
        for (int i = 0; i < 2; ++i)
            hear(34, R"([6,["cat",0,7002,0]])");
        EXPECT_EQ(lines(), before + 1);
        hear(12, "[3,10]");
    }
}

TEST_F(GuessStrangerTest, WrongGuessesOfNeighboursCanAllBeRead)
{
    open();
    hearRoom(7001, Phase::Drawing);
    for (const char* answer : {R"([7002,0,"a worm with a hat?",0,0])", R"([7003,0,"a cinnamon roll!",0,0])"})
        hear(24, answer);
    advance(2.1f);
    const Node &one = *part("playerNode2").find("error_answer"), &other = *part("playerNode3").find("error_answer");
    EXPECT_TRUE(one.visible() && other.visible());
    EXPECT_GE(one.toScreen({0, 0}).y, other.toScreen({0, other.size().height}).y);
}

TEST_F(GuessStrangerTest, TheDrawersPointsStayUntilTheNextPicture)
{
    open();
    hearRoom(7002, Phase::Drawing);
    hear(12, "[3,10]");
    hear(24, R"([7002,1,"0",4,4])");
    const Node& points = *part("playerNode2").find("operator_settlement");
    advance(3);
    EXPECT_TRUE(points.visible());
    hear(11, "7003");
    hear(12, "[1,10]");
    EXPECT_TRUE(points.visible());
    hear(12, "[2,60]");
    EXPECT_FALSE(points.visible());
    EXPECT_TRUE(part("playerNode2").find("score_bg")->visible());
    hear(28, "[]");
    EXPECT_FALSE(part("playerNode2").find("score_bg")->visible()) << "that was the last game";
}

TEST_F(GuessStrangerTest, TheDrawerToldAgainDrawsOn)
{
    open();
    hearRoom(7002, Phase::Choosing);
    hear(11, "7002");
    EXPECT_EQ(room->missedBy, 0) << "the drawer is about to choose";
    hear(12, "[2,80]");
    hear(6, "[[0,1,1],[500,500]]");
    hear(11, "[7002]");
    EXPECT_EQ(room->picture.operations().size(), 1u);
}

TEST_F(GuessStrangerTest, TheOwnWordsMayComeAtAnyTimeBeforeTheChoice)
{
    open();
    const std::pair<int, const char*> drawer{11, "7001"}, stage{12, "[1,10]"}, offer{10, kOffer};
    for (const auto& order : {std::vector{drawer, stage, offer},
                              {drawer, offer, stage},
                              {offer, drawer, stage},
                              {stage, drawer, offer},
                              {stage, offer, drawer},
                              {offer, stage, drawer}}) {
        hearRoom(7002, Phase::Showing);
        for (const auto& [command, data] : order)
            hear(command, data);
        EXPECT_TRUE(choose("ci_bg1")) << order[0].first << ", " << order[1].first;
        EXPECT_FALSE(part("input_bg").visible());
    }
    hearRoom(7002, Phase::Drawing);
    room->resync();
    hear(30, "0");
    hear(10, kOffer);
    hearRoom(7001, Phase::Choosing);
    hear(30, "1");
    EXPECT_TRUE(choose("ci_bg1")) << "after a lost line";
}

TEST_F(GuessStrangerTest, AnEmptyRoomEndsNoTurn)
{
    open();
    hearRoom(7001, Phase::Choosing);
    hear(10, kOffer);
    hear(2, "[]");
    EXPECT_TRUE(choose("ci_bg1"));
}

TEST_F(GuessStrangerTest, AWordIsChosenOnce)
{
    open();
    hearRoom(7001, Phase::Choosing);
    hear(10, kOffer);
    EXPECT_TRUE(choose("ci_bg1"));
    hear(10, kOffer);
    EXPECT_FALSE(choose("ci_bg2")) << "these are the same words";
    hear(12, "[1,5]");
    EXPECT_FALSE(choose("ci_bg2")) << "it is still the same stage";
    room->resync();
    EXPECT_FALSE(choose("ci_bg2")) << "nobody knows yet whether it has arrived";
    hearRoom(7001, Phase::Choosing);
    hear(10, kOffer);
    EXPECT_TRUE(choose("ci_bg2")) << "it has not";
}

/// The server's answer to the farewell may come after the next game has begun. If the same message comes minutes later,
/// it is no answer: it says that the player has been removed.
TEST_F(GuessStrangerTest, WhoLeavesHasNotBeenRemoved)
{
    for (const float later : {0.5f, 300.0f}) {
        takeRoom();
        open();
        hearRoom(0, Phase::Waiting, 0);
        advance(1);
        tap(&part("btn_close"));
        hear(14, "1");
        advance(later);
        hear(42, "[7001,0]");
        advance(1);
        EXPECT_EQ(messages().empty(), later < 10) << later;
    }
}

TEST_F(GuessStrangerTest, WhoTapsTwiceForOtherWordsPaysForNone)
{
    open();
    hearRoom(7001, Phase::Choosing);
    hear(10, kOffer);
    advance(0.5f);
    news();
    tap(&part("btn_refresh"));
    EXPECT_EQ(news().size(), 1u);
    hear(10, kOffer); // the server repeats the old words
    advance(0.5f);
    tap(&part("btn_refresh"));
    EXPECT_TRUE(news().empty()) << "others are on their way";
    hear(10, R"([0,1,[[5,"hot air balloon"],[6,"bee"],[7,"tea"],[8,"ice"]]])");
    tap(&part("btn_refresh"));
    EXPECT_TRUE(news().empty()) << "the player has not seen the price";
    advance(0.8f);
    tap(&part("btn_refresh"));
    EXPECT_EQ(news().size(), 1u);
}

TEST_F(GuessStrangerTest, WhoHasNoAnswerToAChoiceCanChooseAgain)
{
    for (const char* choice : {"ci_bg1", "btn_refresh"}) {
        takeRoom();
        open();
        hearRoom(7001, Phase::Choosing);
        hear(10, kOffer);
        EXPECT_TRUE(choose(choice));
        EXPECT_FALSE(choose("ci_bg2")) << "the answer is due";
        advance(8);
        EXPECT_EQ(news(), Lines{kLogin});
        hearRoom(7001, Phase::Choosing);
        hear(10, kOffer);
        EXPECT_TRUE(choose("ci_bg2"));
    }
}

TEST_F(GuessStrangerTest, AShortWordIsAsLargeAfterALongOne)
{
    open();
    hearRoom(7001, Phase::Choosing);
    const auto* word = dynamic_cast<Label*>(part("ci_bg1").find("text_ci"));
    hear(10, kOffer);
    const float size = word->textSize();
    hear(10, R"([0,1,[[5,"hot air balloon"],[6,"bee"],[7,"tea"],[8,"ice"]]])");
    EXPECT_LT(word->textSize(), size);
    hear(10, kOffer);
    EXPECT_EQ(word->textSize(), size);
}

TEST_F(GuessStrangerTest, WhoChangesTheLanguageWhileDrawingReadsTheWordInIt)
{
    open();
    hearRoom(7001, Phase::Choosing);
    hear(10, kOffer);
    EXPECT_TRUE(choose("ci_bg1"));
    hear(12, "[2,80]");
    hear(32, R"([["cat"],1])");
    EXPECT_EQ(text("ttf_tishi"), "cat");
    room->changeLanguage();
    EXPECT_EQ(text("ttf_tishi"), "cat") << "the server may say nothing";
    hear(32, R"([["kucing"],1])");
    EXPECT_EQ(text("ttf_tishi"), "kucing");
}

TEST_F(GuessStrangerTest, EachTapOnUndoTakesBackAStep)
{
    open();
    hearRoom(7001, Phase::Drawing);
    drawLines(4);
    const Lines three(3, "17 {}");
    for (size_t i = 0; i < three.size(); ++i)
        tap(&part("btn_rewoke"));
    EXPECT_EQ(changes(), three);
    drawLines(1); // drawn after the taps, so no undo takes this line back
    for (size_t i = 0; i < three.size(); ++i)
        hear(18, "{}");
    EXPECT_EQ(room->picture.operations().size(), 2u);
}

TEST_F(GuessStrangerTest, AnUndoWithoutAnAnswerIsNotTheEnd)
{
    open();
    hearRoom(7001, Phase::Drawing);
    drawLines(2);
    tap(&part("btn_rewoke"));
    const json drawn = room->picture.write();
    news();
    advance(9);
    EXPECT_EQ(news(), Lines{kLogin}) << "how do things stand?";
    hear(30, "0");
    hear(33, drawn.dump());
    hearRoom(7001, Phase::Drawing);
    hear(30, "1");
    advance(0.1f);
    tap(&part("btn_rewoke"));
    EXPECT_EQ(changes(), Lines{"17 {}"});
}

TEST_F(GuessStrangerTest, WhoComesBackToTheirNextTurnDoesNotSendTheOldPicture)
{
    open();
    hearRoom(7001, Phase::Drawing);
    drag(middleOf(part("draw_bg")), middleOf(part("draw_bg")) + Vec2{100, 0});
    EXPECT_FALSE(room->picture.operations().empty());
    room->resync();
    hear(30, "0");
    hearRoom(7001, Phase::Choosing);
    hear(30, "1");
    EXPECT_TRUE(room->picture.operations().empty());
    EXPECT_FALSE(room->pencil.hasNews());
}

TEST_F(GuessStrangerTest, WhoHasDrawnSeesWhatTheNextOneDraws)
{
    for (const char* next : {"[[],[]]", "[[[[0,1,1],[200,200]]],[]]"}) {
        takeRoom();
        open();
        hearRoom(7001, Phase::Drawing);
        drag(middleOf(part("draw_bg")), middleOf(part("draw_bg")) + Vec2{100, 0});
        room->resync();
        hear(30, "0");
        hear(33, next); // the message that names the drawer comes later
        hearRoom(7002, Phase::Drawing);
        hear(30, "1");
        EXPECT_TRUE(room->picture == Picture::read(json::parse(next))) << next;
    }
}

TEST_F(GuessStrangerTest, ALineLostWhileTheRoomWasBeingToldIsForgotten)
{
    open();
    hearRoom(7002, Phase::Drawing);
    room->resync();
    hear(30, "0");
    room->resync();
    hearRoom(0, Phase::Waiting);
    EXPECT_TRUE(part("logo_bg").visible()) << "the game is over";
    EXPECT_FALSE(room->isReconnection);
}

} // namespace

} // namespace guess
