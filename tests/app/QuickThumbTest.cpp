/*
 * Checks that a player who keeps tapping while the client loads does not join a costly table by
 * accident. The test first notes where the room's button lies in the hall. Then it logs in again
 * and again, taps on that place all the way into the hall, and looks at the player's table and
 * gold on the server.
 */
#include "app/host/AndroidHost.h"
#include "app/utils/network/HttpRequest.h"
#include "app/utils/views/LoginScene.h"
#include "support/HallTest.h"

namespace {

struct CostlyHall {
    int gameId;
    const char* room;

    friend void PrintTo(const CostlyHall& hall, std::ostream* out) { *out << Game::find(hall.gameId)->name; }
};

/// A player on a phone, where the host app has logged them in. So the client shows only a picture until the hall opens.
class QuickThumbTest : public HallTest, public testing::WithParamInterface<CostlyHall> {
protected:
    QuickThumbTest() : HallTest(GetParam().gameId)
    {
        Host::set(std::make_unique<AndroidHost>([](auto&...) { return false; }));
        Platform::uid = "layla";
    }
    ~QuickThumbTest() override { Host::set(nullptr); }

    static bool isInHall() { return AppBase::getRunningScene() && isIn("HallScene"); }
    Vec2 placeOfRoom()
    {
        app->enterHall();
        advance(1);
        return middleOf(*running().find(GetParam().room));
    }
    // Puts a plain scene in place of the hall from the round before, so that each login begins
    // without a hall.
    void start()
    {
        stage.show(std::make_unique<Scene>("picture"));
        advance(0.1f);
        LoginScene::logIn();
    }
};

TEST_P(QuickThumbTest, WhoTapsOnWhileTheClientLoadsSitsDownNowhere)
{
    constexpr float kPause = 0.5f, kLooks = 3, kLongest = 20;
    const server::Account& me = account();
    // A copy, while me refers to the live account, so the last line compares the gold before and
    // after all rounds.
    const long long gold = me.gold;
    const Vec2 room = placeOfRoom();
    Vec2 miss{20, 25}; // the thumb lands beside the button's middle, on changing sides
    dev->trouble.answersLate = 1;
    for (const float touches : {0.03f, 0.25f})
        for (float before = 0; before < kPause; before += 0.1f) {
            start();
            advance(before);
            const double last = stage.time() + kLongest;
            // Only time in the hall counts: each tap there adds 0.5 s, so six taps in the hall end
            // the round. Getting a table ends it early, and the time limit catches a login that
            // leads to no hall.
            for (float stood = 0; stood < kLooks && !me.table.lock(); stood += isInHall() ? kPause : 0) {
                ASSERT_LT(stage.time(), last) << "the player gets to no hall";
                const Vec2 place = room + miss;
                miss = miss * -1;
                stage.touchBegan(0, place);
                advance(touches);
                stage.touchEnded(0, place);
                advance(kPause - touches);
            }
            // A join still under way counts as well, since its answer could seat the player after
            // the check.
            ASSERT_FALSE(me.table.lock() || HttpRequest::isJoining()) << before << ", touches for " << touches << " s";
        }
    EXPECT_EQ(me.gold, gold);
}

INSTANTIATE_TEST_SUITE_P(Halls, QuickThumbTest,
                         testing::Values(CostlyHall{GAME_BALOOT_ID, "ck_2"}, CostlyHall{GAME_SPY_ID, "btn_begin"}));

} // namespace
