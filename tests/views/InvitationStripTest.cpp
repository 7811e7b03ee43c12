#include "app/utils/views/match/InvitationStrip.h"
#include "app/Game.h"
#include "app/GameIds.h"
#include "app/Globals.h"
#include "app/Platform.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/views/common/AlertView.h"
#include "engine/nodes/Label.h"
#include "engine/ui/Button.h"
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

/// Whoever closes a popup may tap once more, where the strip then comes down.
TEST_F(InvitationStripTest, ComesDownOnlyWhenAPopupHasClosedAndLetsAHastyFingerPass)
{
    Views::replace("app.product.TurnScene", [](const GameEntryArgs&) { return std::make_unique<TurnScene>(); });
    app->enterScene("TurnScene");
    advance(0);
    const Ref<Node> popup = AlertView::tell("", "Hello");
    std::vector<std::optional<bool>> answers;
    const Ref<Node> strip = AppBase::getRunningScene()->add(std::make_unique<InvitationStrip>(
        "omar", GAME_LUDO_ID, 0, [&](std::optional<bool> isAccepted) { answers.push_back(isAccepted); }));
    EXPECT_FALSE(strip->visible());
    advance(2);
    popup->remove();
    advance(0.5f);
    EXPECT_TRUE(strip->visible());
    tap(strip->find("btn_cancel"));
    EXPECT_TRUE(answers.empty());
    advance(1);
    tap(strip->find("btn_cancel"));
    EXPECT_EQ(answers, std::vector<std::optional<bool>>{false});
}

TEST_F(InvitationStripTest, SpeaksTheLanguageThatThePlayerHasJustChosen)
{
    Views::replace("app.product.TurnScene", [](const GameEntryArgs&) { return std::make_unique<TurnScene>(); });
    app->enterScene("TurnScene");
    advance(0);
    const Node* strip = AppBase::getRunningScene()->add(
        std::make_unique<InvitationStrip>("omar", GAME_LUDO_ID, 0, [](std::optional<bool>) {}));
    LANGUAGE = "in";
    GameEvent::dispatchEvent(GameEvent::EVENT_CHANGE_LANGUAGE);
    EXPECT_EQ(strip->find<Button>("btn_cancel")->title().text(), "TIDAK");
    EXPECT_EQ(strip->find<Label>("text")->text(), Game::current().text("GO_THERE_LATER"));
}

struct Hint : Node, Cover {
    bool isHint() const override { return true; }
};

TEST_F(InvitationStripTest, WaitsWhileAHintKeepsThePlayerFromIt)
{
    Views::replace("app.product.TurnScene", [](const GameEntryArgs&) { return std::make_unique<TurnScene>(); });
    app->enterScene("TurnScene");
    advance(0);
    const Ref<Node> strip = AppBase::getRunningScene()->add(
        std::make_unique<InvitationStrip>("omar", GAME_LUDO_ID, 0, [](std::optional<bool>) {}));
    advance(10);
    const Ref<Node> hint = AppBase::getRunningScene()->add<Hint>();
    advance(10);
    EXPECT_TRUE(strip && strip->visible());
    hint->remove();
    advance(4);
    EXPECT_TRUE(strip);
    advance(2);
    EXPECT_FALSE(strip);
}

} // namespace
