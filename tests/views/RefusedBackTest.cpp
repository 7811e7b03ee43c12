#include "app/GameIds.h"
#include "app/product/guess/common/GuessEntry.h"
#include "app/product/guess/model/GameUser.h"
#include "app/product/spy/common/SpyEntry.h"
#include "app/product/spy/model/GameUser.h"
#include "app/product/spy/views/result/SpyGameResult.h"
#include "app/utils/views/lobby/Shortage.h"
#include "support/StrangerTest.h"

namespace {

/// A player whose line was lost, and whom the server does not let back into the match. Each test opens the match by
/// the game's own function, which also decides what the player reads after the refusal.
template <class Room> class RefusedBackTest : public StrangerTest<Room> {
protected:
    using StrangerTest<Room>::StrangerTest;
    void open(void (*enter)(const GameEntryArgs&), const std::string& room)
    {
        app->userData->setGold(10000);
        this->takeRoom();
        GameEntryArgs args;
        args.url = "somewhere";
        args.port = 1;
        enter(args);
        this->hear(1, "[0]");
        ASSERT_TRUE(this->wait([] { return AppBase::getRunningScene() && AppBase::getRunningScene()->isMatch(); }));
        this->hear(2, room);
        this->advance(1);
    }
    /// Lets the room log in again. The server refuses that with this status.
    void refuse(const std::string& status)
    {
        this->room->resync();
        this->hear(1, status);
        this->advance(1);
    }
};

struct SpyRefusedBackTest : RefusedBackTest<spy::GameUser> {
    SpyRefusedBackTest() : RefusedBackTest(GAME_SPY_ID) {}
};
struct GuessRefusedBackTest : RefusedBackTest<guess::GameUser> {
    GuessRefusedBackTest() : RefusedBackTest(GAME_GUESS_ID, R"(,"en")") {}
    static constexpr const char* kRoom = R"([5,100,1,500,1,7002,3,9,10,0,[],[[7001,42,"me",1,"",1,1,0,0,0,0,0],)"
                                         R"([7002,43,"b",1,"",2,1,0,0,0,0,0],[7003,44,"c",1,"",3,1,0,0,0,0,0]],[]])";
};

TEST_F(SpyRefusedBackTest, ReadsTheResultFirst)
{
    open(spy::enterRoom, R"([5,100,28,200,1,0,0,0,0,0,[[7001,42,"me",1,"",1,1,0,0,0,0,0,0],)"
                         R"([7002,43,"b",1,"",2,1,0,0,0,0,0,0],[7003,44,"c",1,"",3,1,0,0,0,0,0,0]],[]])");
    hear(58, R"([1,["Cat",[7001,7003]],["Dog",[7002]],-200,90])");
    advance(3);
    refuse("[2]");
    EXPECT_TRUE(AppBase::getRunningScene()->search(
        [](const Node& node) { return dynamic_cast<const spy::SpyGameResult*>(&node); }));
    EXPECT_EQ(messages(), std::vector<std::string>());
}

TEST_F(GuessRefusedBackTest, ReadsTheRankingFirst)
{
    open(guess::enterRoom, kRoom);
    hear(26, R"([[7001,-500,"AE"],[7003,100,"SA"],[7002,500,"AE"]])");
    advance(2);
    refuse("[9]");
    EXPECT_TRUE(AppBase::getRunningScene()->find("podium"));
    EXPECT_EQ(messages(), std::vector<std::string>());
}

/// Draw-and-guess has no hall, and its login refuses players with too little gold.
TEST_F(GuessRefusedBackTest, FindsTheStoreWhenGoldIsShort)
{
    open(guess::enterRoom, kRoom);
    app->userData->setGold(100);
    refuse("[2]");
    EXPECT_TRUE(wait([this] {
        return stage.scene()->search([](const Node& node) { return dynamic_cast<const Shortage*>(&node); }) != nullptr;
    }));
}

} // namespace
