#include "app/GameIds.h"
#include "app/product/guess/common/GuessEntry.h"
#include "app/product/guess/views/DrawGameScene.h"
#include "app/utils/views/lobby/Shortage.h"
#include "support/StrangerTest.h"

namespace guess {

namespace {

class GuessFoundTest : public StrangerTest<GameUser> {
protected:
    GuessFoundTest() : StrangerTest(GAME_GUESS_ID, R"(,"en")") { app->userData->setGold(10000); }

    /// By the game's own way in, which also knows what to say when he is refused.
    void open()
    {
        takeRoom();
        GameEntryArgs args;
        args.url = "somewhere";
        args.port = 1;
        enterRoom(args);
        hear(1, "[0]");
        ASSERT_TRUE(wait([this] { return room->hasEventListener(GameUser::STAGE_CHANGED); }));
        hear(2, R"([5,100,1,500,1,7002,3,9,10,0,[],[[7001,42,"me",1,"",1,1,0,0,0,0,0],)"
                R"([7002,43,"b",1,"",2,1,0,0,0,0,0],[7003,44,"c",1,"",3,1,0,0,0,0,0]],[]])");
    }
};

/// He loses his last gold while the line is away: the last moment at which he can get some.
TEST_F(GuessFoundTest, WhoIsRefusedForWantOfGoldFindsTheStore)
{
    open();
    app->userData->setGold(100);
    room->resync();
    hear(1, "[2]");
    advance(1);
    if (Node* sure = stage.scene()->find("btn_sure"))
        tap(sure);
    advance(1);
    EXPECT_TRUE(stage.scene()->search([](const Node& node) { return dynamic_cast<const Shortage*>(&node); }));
}

TEST_F(GuessFoundTest, WhoIsNoLongerLetInReadsTheRankingFirst)
{
    for (const char* refusal : {"[2]", "[9]"}) {
        open();
        hear(26, R"([[7001,-500,"AE"],[7003,100,"SA"],[7002,500,"AE"]])");
        advance(2);
        room->resync();
        hear(1, refusal);
        advance(1);
        EXPECT_TRUE(AppBase::getRunningScene()->find("podium"));
        EXPECT_EQ(messages(), std::vector<std::string>()) << refusal << " covers it";
        AlertView::clear();
    }
}

} // namespace

} // namespace guess
