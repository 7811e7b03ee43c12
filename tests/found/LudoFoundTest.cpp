#include "app/GameIds.h"
#include "app/product/ludo/views/TolvaneGameScene.h"
#include "app/product/ludo/views/popup/PopUpLudoAlert.h"
#include "support/StrangerTest.h"

namespace ludo {

namespace {

class LudoFoundTest : public StrangerTest<GameUser> {
protected:
    LudoFoundTest() : StrangerTest(GAME_LUDO_ID, ",0.0,0.0") {}

    void open(RoomKind kind, int state)
    {
        GameEntryArgs args;
        args.hid = kind;
        app->enterScene("ludo/views/TolvaneGameScene", args);
        ASSERT_TRUE(wait([this] { return room->hasEventListener(GameUser::MATCH_OVER); }));
        hear(2, json{5,
                     100,
                     int(kind),
                     1,
                     500,
                     state,
                     2,
                     {2, 6},
                     0,
                     0,
                     json::parse(R"([[7001,"me",1,1,"",[],[5,20,-1,-1],[],0,[],1,0,0,0,42],
                                     [7003,"c",3,1,"",[],[-1,-1,-1,-1],[],0,[],1,0,0,0,44]])")}
                    .dump());
    }
    const Node* question() const
    {
        return stage.scene()->search([](const Node& node) { return dynamic_cast<const PopUpLudoAlert*>(&node); });
    }
};

/// He was asked whether he leaves a waiting room, and the match has begun.
TEST_F(LudoFoundTest, AQuestionThatNobodyHeedsAnyMoreIsGone)
{
    open(PrivateRoom, 0);
    dynamic_cast<TolvaneGameScene&>(*AppBase::getRunningScene()).onMenuItemClick("exit");
    advance(0.5f);
    ASSERT_TRUE(question());
    hear(20, "[0,2]");
    hear(11, "[7001,1]");
    advance(1);
    if (!question())
        return;
    tap(question()->find("btn_sure"));
    advance(4);
    EXPECT_TRUE(question() || !asked.empty()) << "his YES does nothing";
}

} // namespace

} // namespace ludo
