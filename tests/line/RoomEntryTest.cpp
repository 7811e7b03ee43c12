#include "app/utils/views/match/RoomEntry.h"
#include "app/utils/config/ClientTexts.h"
#include "app/utils/views/common/NetworkNotice.h"
#include "app/utils/views/match/MatchScene.h"
#include "support/ConnectionTest.h"

namespace {

using Lines = std::vector<std::string>;

/// A player on the way into a match. In most tests, its scene may open once the room has taken in three messages.
class RoomEntryTest : public ConnectionTest {
protected:
    RoomEntryTest()
    {
        logIn();
        room->room_id = 100;
        Views::replace("app.product.Table", [](const GameEntryArgs&) { return std::make_unique<ViewBase>("table"); });
        entry.isReady = [this] { return heard.size() > 2; };
        entry.onWaiting = [this] { ++waits; };
        entry.tryAgain = [this](int) {
            ++tries;
            return true;
        };
        entry.refusal.texts = {{6, "LOGIN_FULL_PLAYER"}};
        args.url = "127.0.0.1";
        args.port = peer.port();
    }

    void enter()
    {
        entry.enter(args);
        meet();
        advance(0.3f);
        EXPECT_EQ(peer.heard(1), Lines{"1 [\"session\",100,7001,42,0]"});
    }
    void hear(int command, const json& data)
    {
        peer.say(command, data);
        advance(0.3f);
    }

    RoomEntry entry{"Table"};
    GameEntryArgs args;
    int waits = 0, tries = 0;
};

TEST_F(RoomEntryTest, TheMatchOpensWhenAllAreHere)
{
    enter();
    hear(2, "a room told before the login's answer");
    hear(11, "a turn");
    EXPECT_EQ(waits, 0);
    hear(1, {0});
    EXPECT_EQ(waits, 1);
    hear(2, "full");
    EXPECT_EQ(AppBase::getRunningScene()->sceneName, "Table");
    EXPECT_EQ(news(), (Lines{"2 \"a room told before the login's answer\"", "1 [0]", "2 \"full\""}));
    room->line->release();
    advance(0.1f);
    EXPECT_EQ(news(), Lines{"11 \"a turn\""}) << "it has waited for the scene";
}

TEST_F(RoomEntryTest, NobodyIsWaitedForBeforeTheRoomIsKnown)
{
    enter();
    EXPECT_TRUE(noticed());
    hear(1, {0});
    EXPECT_EQ(waits, 0) << "the others may be here already";
    hear(2, "half empty");
    EXPECT_EQ(waits, 1);
}

TEST_F(RoomEntryTest, ItAsksThreeTimesForAnotherRoom)
{
    for (int attempt = 1; attempt <= 4; ++attempt) {
        enter();
        hear(1, {6});
        EXPECT_EQ(tries, std::min(attempt, 3));
        EXPECT_EQ(messages().size(), attempt > 3);
        EXPECT_FALSE(noticed());
    }
    enter();
    hear(1, {6});
    EXPECT_EQ(tries, 4) << "the next time it begins anew";
}

class Court : public MatchOf<BaseUser> {
public:
    explicit Court(const GameEntryArgs& args) : MatchOf(args, "Court") {}
    void showRoom() override {}
    void join() { joinRoom(); }
};

TEST_F(RoomEntryTest, WhoIsTiredOfWaitingForTheLineMayLeave)
{
    Views::replace("app.product.Court", [](const GameEntryArgs& args) { return std::make_unique<Court>(args); });
    app->enterScene("Court");
    advance(0);
    entry.isReady = nullptr;
    enter();
    peer.refuse();
    peer.hangUp();
    advance(5);
    EXPECT_TRUE(noticed());
    const auto button = [] {
        return AppBase::getRunningScene()->network_loading->search(
            [](const Node& node) { return dynamic_cast<const Button*>(&node) && node.visibleOnStage(); });
    };
    EXPECT_FALSE(button());
    advance(5);
    ASSERT_TRUE(button());
    tap(button());
    advance(1);
    EXPECT_EQ(AppBase::getRunningScene()->sceneName, "ludo/views/LudoHallScene");
    peer.listen();
    advance(10);
    EXPECT_TRUE(peer.called()) << "the server keeps the seat, and has to get the farewell";
}

/// The line is lost, and the match ends. On a slow device, the match scene may not have loaded by then.
TEST_F(RoomEntryTest, WhoComesBackToAMatchThatIsGoneIsLedOut)
{
    Views::replace("app.product.Court", [](const GameEntryArgs& args) { return std::make_unique<Court>(args); });
    entry.scene = "Court";
    entry.isReady = nullptr;
    entry.refusalBack.texts = {{1, "LOGIN_FAULT_NOT_ROOM"}};
    const std::string kFirst = "1 [\"session\",100,7001,42,0]";
    for (const bool isLoaded : {true, false}) {
        enterRoom();
        room->room_id = 100;
        entry.enter(args);
        meet();
        advance(0.3f);
        EXPECT_EQ(peer.heard(1), Lines{kFirst});
        hear(1, {0});
        auto& court = dynamic_cast<Court&>(*AppBase::getRunningScene());
        if (isLoaded)
            court.join();
        room->resync();
        meet();
        advance(0.3f);
        EXPECT_EQ(peer.heard(1), Lines{isLoaded ? "1 [\"session\",100,7001,42]" : kFirst});
        hear(1, {1});
        if (!isLoaded)
            court.join();
        ASSERT_TRUE(wait([this] { return !messages().empty(); }));
        EXPECT_EQ(messages(), Lines{clientTexts.get("LOGIN_FAULT_NOT_ROOM")});
        advance(1);
        tap(stage.scene()->find("btn_sure"));
        advance(1);
        EXPECT_EQ(AppBase::getRunningScene()->sceneName, "ludo/views/LudoHallScene");
    }
}

} // namespace
