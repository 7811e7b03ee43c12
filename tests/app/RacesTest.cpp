#include "app/Call.h"
#include "app/HostNews.h"
#include "app/host/DesktopExchange.h"
#include "app/host/DesktopHost.h"
#include "app/utils/views/common/Loading.h"
#include "app/utils/views/match/MatchScene.h"
#include "support/HallTest.h"

namespace {

class AgreeingPhone : public DesktopHost {
public:
    std::string platform() const override { return "android"; }
};

/// Two things happen almost at the same time. The player must end in a scene that can be played, with all that they
/// have paid for.
class RacesTest : public HallTest, public testing::WithParamInterface<bool> {
protected:
    RacesTest() : HallTest(GAME_LUDO_ID)
    {
        Host::set(std::make_unique<AgreeingPhone>());
        DesktopHost::answersAll = true;
        Platform::uid = "layla";
    }
    ~RacesTest() override
    {
        Host::set(nullptr);
        DesktopHost::answersAll = false;
    }

    struct Happening {
        const char* what;
        std::function<void()> begin;
    };
    const std::vector<Happening> happenings_{
        {"a payment", [] { Platform::startPay("1", nullptr); }},
        {"a friend's call", [this] { followFriend(); }},
        {"a trip to the background",
         [] {
             qelGlobalfunctionOnPause();
             qelGlobalfunctionOnResume();
         }},
        {"another network",
         [] {
             qelGlobalOnNetworkStateChanged({{"state", 0}});
             qelGlobalOnNetworkStateChanged({{"state", 1}});
         }},
        {"the end of the session",
         [this] {
             me().sessionId = "ended";
             qelGlobalOnSessionExpired();
         }},
        {"the way into a match", [] { play(); }},
    };

    /// The player's account on the server, also after the session has ended.
    server::Account& me() { return *dev->lobby.findPlayer(app->userData->playerId); }
    static void play() { HttpRpcCode::rpcJoinRoom(1, 100, 1, false); }
    void followFriend()
    {
        Call call;
        call.gameId = GAME_LUDO_ID;
        call.roomId = dev->lobby.sitDown(*dev->lobby.logIn("omar"), {GAME_LUDO_ID, 4, 100, 1, false, true})->roomId;
        Call::follow(call);
    }
    static const MatchScene* match() { return dynamic_cast<const MatchScene*>(AppBase::getRunningScene()); }
    bool isPlayable() const
    {
        const bool waits =
            stage.scene()->search([](const Node& node) { return dynamic_cast<const Loading*>(&node) != nullptr; });
        return !waits && (match() ? match()->room().line->isConnected() : isIn("HallScene"));
    }
    /// Waits until the player has been able to play for two seconds on end, and closes messages meanwhile. Returns
    /// false if that takes too long. Runs only ten frames a second, to be quick.
    bool settles()
    {
        constexpr float kFrame = 0.1f;
        constexpr double kCalm = 2;
        double restless = stage.time();
        return eventually([&] {
            stage.advance(kFrame);
            if (Node* button = stage.scene()->find("btn_sure"))
                tap(button);
            if (!isPlayable())
                restless = stage.time();
            return stage.time() - restless > kCalm;
        });
    }
};

TEST_P(RacesTest, EndInASceneThatCanBePlayed)
{
    constexpr float kBetween = 0.1f;
    for (const Happening& first : happenings_)
        for (const Happening& second : happenings_) {
            if (&first == &second)
                continue;
            SCOPED_TRACE(std::string(first.what) + ", then " + second.what);
            Platform::gameId = GAME_LUDO_ID;
            app->enterHall();
            if (GetParam())
                play();
            ASSERT_TRUE(settles());
            first.begin();
            advance(kBetween);
            second.begin();
            advance(0.5f);
            EXPECT_TRUE(settles()) << AppBase::getRunningScene()->sceneName;
            EXPECT_TRUE(wait([this] { return me().paidProducts.empty(); }));
        }
}

// Two suites, so that ctest runs them side by side.
INSTANTIATE_TEST_SUITE_P(InTheHall, RacesTest, testing::Values(false));
INSTANTIATE_TEST_SUITE_P(InAMatch, RacesTest, testing::Values(true));

} // namespace
