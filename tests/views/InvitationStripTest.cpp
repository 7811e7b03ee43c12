#include "app/utils/views/match/InvitationStrip.h"
#include "app/GameIds.h"
#include "app/Platform.h"
#include "packages/mvc/Views.h"
#include "support/AppTest.h"

namespace {

struct TurnScene : ViewBase {
    bool isAsked() const override { return isTurn; }
    static inline bool isTurn = false;
};

class InvitationStripTest : public AppTest {};

/// In draw-and-guess, the word and the time stand where the strip would lie.
TEST_F(InvitationStripTest, MakesRoomForTheTurnWhereItMust)
{
    Views::replace("app.product.TurnScene", [](const GameEntryArgs&) { return std::make_unique<TurnScene>(); });
    for (const int game : {GAME_LUDO_ID, GAME_GUESS_ID}) {
        Platform::gameId = game;
        app->enterScene("TurnScene");
        advance(0);
        int passed = 0;
        const Ref<Node> strip = AppBase::getRunningScene()->add(
            std::make_unique<InvitationStrip>("omar", GAME_LUDO_ID, 0, [&](auto) { ++passed; }));
        TurnScene::isTurn = true;
        advance(2);
        EXPECT_EQ(strip->visible(), game == GAME_LUDO_ID);
        advance(20);
        EXPECT_EQ(passed, int(game == GAME_LUDO_ID)) << "there is no time to answer what does not show";
        TurnScene::isTurn = false;
        advance(20);
        EXPECT_EQ(passed, 1);
        EXPECT_FALSE(strip);
    }
}

} // namespace
