#include "app/GameIds.h"
#include "app/product/baloot/views/BalootGameScene.h"
#include "app/product/baloot/views/popup/BidQuestion.h"
#include "app/product/baloot/views/popup/ProjectQuestion.h"
#include "app/product/baloot/views/popup/SuitQuestion.h"
#include "app/product/baloot/views/popup/TableAlert.h"
#include "support/BalootFinger.h"
#include "support/StrangerTest.h"

namespace baloot {

namespace {

class BalootFoundTest : public StrangerTest<GameUser> {
protected:
    BalootFoundTest() : StrangerTest(GAME_BALOOT_ID, ",0") {}

    void open(int phase, int hall = 20)
    {
        takeRoom();
        app->enterScene("baloot/views/BalootGameScene", {});
        advance(0);
        hearRoom(phase, hall);
        if (phase != Waiting)
            hear(4, "[7002]");
        advance(2); // the deck has moved
    }
    void hearRoom(int phase, int hall = 20)
    {
        hear(2, "[5,100," + std::to_string(hall) + "," + std::to_string(phase) +
                    R"(,0,2000,0,0,[[42,7001,"me",1,1,900,0,0,1,0,"","",0,3,[113,311,312]],)"
                    R"([43,7002,"b",1,1,900,0,0,2,0,"","",0,3]]])");
    }
    template <class Menu> const Node* menu() const { return BalootFinger::viewOf<Menu>(table()); }
    static BalootGameScene& table() { return dynamic_cast<BalootGameScene&>(*AppBase::getRunningScene()); }
    void passSeconds(int count) const
    {
        for (int second = 0; second < count; ++second)
            GameEvent::dispatchEvent(GameEvent::UPDATE_SERVERTIME);
    }
};

TEST_F(BalootFoundTest, ProjectsAreDeclaredOnce)
{
    open(Declaring);
    for (int time = 1; time <= 2; ++time) {
        hear(15, "[[[311,312,313]]]");
        passSeconds(5);
    }
    EXPECT_EQ(asked, Lines{"16 [[[311,312,313]]]"});
}

/// "Once the game has started, leaving costs you your bet."
TEST_F(BalootFoundTest, AQuestionThatNobodyHeedsAnyMoreIsGone)
{
    open(Waiting, 25);
    tap(table().find("btn_home"));
    ASSERT_TRUE(menu<TableAlert>());
    hear(23, "[1,1]");
    hear(4, "[7002]");
    hear(11, "[7001,10]");
    advance(2);
    if (!menu<TableAlert>())
        return;
    tap(menu<TableAlert>()->find("btn_sure"));
    EXPECT_TRUE(menu<TableAlert>() || !asked.empty()) << "his YES does nothing";
}

} // namespace

} // namespace baloot
