#include "app/utils/network/RoomReply.h"
#include "app/utils/views/match/PartnerSearch.h"
#include "support/AppTest.h"
#include "support/GamePeer.h"

namespace baloot {

namespace {

class BalootSearchTest : public AppTest {
protected:
    BalootSearchTest()
    {
        Files::setRoots({"res", "build/assets"});
        Platform::gameId = GAME_BALOOT_ID;
        logIn();
        app->userData->gameId = GAME_BALOOT_ID;
        app->userData->refuseGuide();
        answer({{{"code", 200}}}); // the web server knows of no match
        app->enterHall();
        advance(0.5f);
        enterNamedRoom({{"gameServer", {{"url", "127.0.0.1"}, {"port", peer.port()}, {"game_id", GAME_BALOOT_ID}}},
                        {"room", {{"room_id", 55}, {"hid", 20}}}},
                       Game::HallGame);
        letIn();
        advance(5);
    }
    void letIn()
    {
        ASSERT_TRUE(wait([this] { return peer.called(); }));
        peer.accept();
        advance(0.5f);
        peer.say(1, {0});
        peer.say(2, json::parse(R"([5,55,20,0,0,2000,0,0,[[42,7001,"me",1,1,900,0,0,1,0,"","",0,0]]])"));
        advance(0.5f);
    }
    Node* search()
    {
        return stage.scene()->search([](const Node& node) { return dynamic_cast<const PartnerSearch*>(&node); });
    }

    GamePeer peer;
};

TEST_F(BalootSearchTest, CancelEndsItAlsoWhenTheServerOnlyHangsUpAndTakesTheNextLogin)
{
    ASSERT_TRUE(search());
    tap(search()->find("btn_give_up"));
    advance(0.5f);
    int calls = 0;
    for (; calls < 20 && search(); ++calls) {
        peer.hangUp();
        letIn();
        advance(0.5f); // the client sends the farewell again
    }
    EXPECT_LT(calls, 6);
    EXPECT_FALSE(search());
}

} // namespace

} // namespace baloot
