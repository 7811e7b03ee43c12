#include "app/GameIds.h"
#include "app/product/spy/common/SpyEntry.h"
#include "app/product/spy/views/SpyGameScene.h"
#include "app/product/spy/views/result/SpyGameResult.h"
#include "support/StrangerTest.h"

namespace spy {

namespace {

class SpyFoundTest : public StrangerTest<GameUser> {
protected:
    SpyFoundTest() : StrangerTest(GAME_SPY_ID) { app->userData->setGold(10000); }

    /// By the game's own way in, which also knows what to say when he is refused.
    void open(int hall, int state = 1)
    {
        takeRoom();
        room->hid = hall;
        GameEntryArgs args;
        args.url = "somewhere";
        args.port = 1;
        args.hid = hall;
        enterRoom(args);
        hear(1, "[0]");
        ASSERT_TRUE(wait([this] { return room->hasEventListener(GameUser::CHANGED); }));
        json players = json::array();
        for (int seat = 1; seat <= 4; ++seat)
            players.push_back(
                {7000 + seat, 41 + seat, "player " + std::to_string(seat), 1, "", seat, 1, 0, 0, 0, false, 0, 0});
        hear(2, json{5, 100, hall, 200, state, 0, 0, 0, 0, 0, players, json::array()}.dump());
    }
    static Node& part(const char* name) { return *AppBase::getRunningScene()->find(name); }
    static std::string text(const Node& place, const char* label) { return place.find<Label>(label)->text(); }

    static constexpr const char* kEnd = R"([1,["Cat",[7001,7003,7004]],["Dog",[7002]],-200,90])";
};

/// The server has put him out for want of gold, or closed the room, while the line was away.
TEST_F(SpyFoundTest, WhoIsNoLongerLetInReadsTheResultFirst)
{
    for (const char* refusal : {"[2]", "[9]"}) {
        open(SixWriters);
        hear(58, kEnd);
        advance(3);
        room->resync();
        hear(1, refusal);
        advance(1);
        EXPECT_TRUE(AppBase::getRunningScene()->search(
            [](const Node& node) { return dynamic_cast<const SpyGameResult*>(&node); }));
        EXPECT_EQ(messages(), std::vector<std::string>()) << refusal << " covers it";
        AlertView::clear();
    }
}

/// The host tells how loud the others are, and nothing of who holds his own button.
TEST_F(SpyFoundTest, WhoSpeaksSeesThatHeIsHeardWhateverTheOthersDo)
{
    for (const int state : {0, 1}) {
        open(SixVoices, state);
        if (state)
            hear(66, "[7001,20]");
        advance(2.5f);
        stage.touchBegan(0, middleOf(part("btn_voice")));
        advance(0.5f);
        const Node& bars = *part("head_1").find("voice_frame");
        ASSERT_TRUE(bars.visibleOnStage());
        for (const std::map<std::string, int>& others : {std::map<std::string, int>{{"43", 60}}, {}}) {
            AppBase::getRunningScene()->qelGlobalOnSpyVoiceVolume(others);
            EXPECT_TRUE(bars.visibleOnStage()) << state << ", others: " << others.size();
        }
        stage.touchEnded(0, middleOf(part("btn_voice")));
    }
}

TEST_F(SpyFoundTest, TheClockShowsTheTimeThatTheServerHasGiven)
{
    open(SixWriters);
    hear(44, "[60,[7002,7003]]");
    hear(38, "[10,60]");
    EXPECT_EQ(text(part("clock_bg"), "time_ttf"), "10");
}

/// The counters are told once more behind the result.
TEST_F(SpyFoundTest, TheNextGameHasItsSpyAgain)
{
    open(SixWriters);
    hear(52, "[7002,2]");
    advance(3);
    hear(58, kEnd);
    hear(62, "[3,0]");
    EXPECT_FALSE(part("spy_nums_bg").visible()) << "nobody plays";
    hear(28, "[]");
    hear(62, "[0,0]");
    hear(14, "[1,0]");
    EXPECT_EQ(text(part("spy_nums_bg"), "ttf"), "1");
}

} // namespace

} // namespace spy
