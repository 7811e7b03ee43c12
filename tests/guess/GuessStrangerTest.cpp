#include "app/GameIds.h"
#include "app/product/guess/views/DrawGameScene.h"
#include "packages/mvc/Views.h"
#include "support/StrangerTest.h"

namespace guess {

namespace {

/// The drawing room, and a server that others have written.
class GuessStrangerTest : public StrangerTest<GameUser> {
protected:
    GuessStrangerTest() : StrangerTest(GAME_GUESS_ID) { app->userData->setGold(10000); }

    void open()
    {
        app->enterScene("guess/views/DrawGameScene", GameEntryArgs());
        ASSERT_TRUE(wait([this] { return room->hasEventListener(GameUser::STAGE_CHANGED); }));
    }
    /// Three players: 7001 is the own one.
    void hearRoom(int drawer, Phase stage)
    {
        json info{5, 100, 1, 500, int(stage != Phase::Waiting), drawer, int(stage), 60, 60, 0, json::array()};
        json& players = info.emplace_back(json::array());
        for (int seat = 1; seat <= 3; ++seat)
            players.push_back(
                {7000 + seat, 41 + seat, "player " + std::to_string(seat), 1, "", seat, 1, 0, 0, 0, 0, 0});
        info.push_back(json::array());
        hear(2, info.dump());
    }
    Lines news() { return std::exchange(asked, {}); }

    static Node& part(const char* name) { return *AppBase::getRunningScene()->find(name); }
    static std::string text(const char* label) { return dynamic_cast<Label&>(part(label)).text(); }
    /// Whether one of the words can still be chosen. If so, it is.
    bool choose(const char* word)
    {
        advance(0.5f);
        news();
        if (part("xuanci_bg").visible())
            tap(&part(word));
        return !news().empty();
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

TEST_F(GuessStrangerTest, TheDrawerToldAgainDrawsOn)
{
    open();
    hearRoom(7002, Phase::Choosing);
    hear(11, "7002");
    EXPECT_EQ(room->missedBy, 0) << "he is about to choose";
    hear(12, "[2,80]");
    hear(6, "[[0,1,1],[500,500]]");
    hear(11, "[7002]");
    EXPECT_EQ(room->picture.operations().size(), 1u);
}

TEST_F(GuessStrangerTest, TheOwnWordsMayComeAtAnyTimeBeforeTheChoice)
{
    open();
    const std::pair<int, const char*> drawer{11, "7001"}, stage{12, "[1,10]"}, offer{10, kOffer};
    for (const auto& order : {std::vector{drawer, stage, offer}, {drawer, offer, stage}, {offer, drawer, stage}}) {
        hearRoom(7002, Phase::Showing);
        for (const auto& [command, data] : order)
            hear(command, data);
        EXPECT_TRUE(choose("ci_bg1")) << order[0].first << " first";
    }
    hearRoom(7002, Phase::Drawing);
    room->resync();
    hear(30, "0");
    hear(10, kOffer);
    hearRoom(7001, Phase::Choosing);
    hear(30, "1");
    EXPECT_TRUE(choose("ci_bg1")) << "after a lost line";
}

TEST_F(GuessStrangerTest, AWordIsChosenOnce)
{
    open();
    hearRoom(7001, Phase::Choosing);
    hear(10, kOffer);
    EXPECT_TRUE(choose("ci_bg1"));
    hear(10, kOffer);
    EXPECT_FALSE(choose("ci_bg2")) << "these are the same words";
    room->resync();
    EXPECT_FALSE(choose("ci_bg2")) << "nobody knows yet whether it has arrived";
    hearRoom(7001, Phase::Choosing);
    hear(10, kOffer);
    EXPECT_TRUE(choose("ci_bg2")) << "it has not";
}

TEST_F(GuessStrangerTest, WhoComesBackToAnotherTurnOfHisDoesNotSendTheOldPicture)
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
