#include "app/GameIds.h"
#include "app/product/yahtzee/views/YahtzeeGameScene.h"
#include "app/product/yahtzee/views/match/Board.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/TextField.h"
#include "support/StrangerTest.h"

namespace yahtzee {

namespace {

/// A running match, whose lower part is covered while the chat is open.
class YahtzeeChatTest : public StrangerTest<GameUser> {
protected:
    YahtzeeChatTest() : StrangerTest(GAME_YAHTZEE_ID)
    {
        hear(2, R"([5,100,12,1,200,1,0,0,5001,[[7001,42,"me",1,1,0],[5001,43,"b",1,2,0]]])");
        app->enterScene("yahtzee/views/YahtzeeGameScene", {});
        advance(0);
    }

    static Board& board() { return dynamic_cast<YahtzeeGameScene&>(*AppBase::getRunningScene()).board(); }
    static Node& find(const std::string& name) { return *AppBase::getRunningScene()->find(name); }
    static bool isOpen() { return AppBase::getRunningScene()->find("foot") != nullptr; }
    void open()
    {
        tap(&board().part("btn_chat"));
        ASSERT_TRUE(isOpen());
        advance(1);
    }
    void hearSay(const std::string& text)
    {
        room->setReciveMessage({{"contentType", ChatMessage::Text}, {"from", 43}, {"content", text}});
        advance(0.5f);
    }
    static float edge() { return find("foot").toScreen({0, find("foot").size().height}).y; }
};

TEST_F(YahtzeeChatTest, TheMatchCanBePlayedAsFarAsItIsInSight)
{
    ASSERT_NO_FATAL_FAILURE(open());
    const auto countTips = [parts = board().part("middle_bg").parent()->childCount()] {
        return int(board().part("middle_bg").parent()->childCount() - parts);
    };
    tap({middleOf(find("icon_section_honus")).x, edge() - 5});
    EXPECT_EQ(countTips(), 0) << "the sheet lies above this sign";
    tap(&board().sheet().getSign(Ones));
    EXPECT_EQ(countTips(), 1) << "what the sign means";
    EXPECT_TRUE(isOpen()) << "it is not the player's turn";

    hear(11, "7001");
    advance(1);
    EXPECT_FALSE(isOpen()) << "the player's turn has come";
    hear(4, "[0,[1,1,3,4,6],1,0,0]");
    advance(3);
    ASSERT_NO_FATAL_FAILURE(open());
    hear(11, "7001");
    advance(1);
    EXPECT_TRUE(isOpen()) << "it is told again";
    tap(&board().sheet().getBox(Ones));
    EXPECT_EQ(board().sheet().getChoice(), Ones);
    EXPECT_FALSE(isOpen()) << "the player needs what lies below it";
}

/// The phrases open right above the button.
TEST_F(YahtzeeChatTest, QuickTapsOnTheButtonSayNothing)
{
    Files::setRoots({"res", "build/assets"}); // buttons have the size of their pictures
    app->enterScene("yahtzee/views/YahtzeeGameScene", {});
    advance(1);
    const Vec2 button = middleOf(board().part("btn_chat"));
    for (int taps = 0; taps < 8; ++taps) {
        tap(button);
        advance(0.15f);
    }
    EXPECT_TRUE(isOpen()) << "a phrase that is sent closes the chat";
}

TEST_F(YahtzeeChatTest, TheSheetGrowsWithWhatIsSaidAsFarAsThePlayers)
{
    ASSERT_NO_FATAL_FAILURE(open());
    const float empty = edge();
    tap(&find("edix_bg"));
    const TextTarget* field = stage.textTarget();
    ASSERT_TRUE(field);
    const Rect place = field->textArea();
    EXPECT_TRUE(find("row_2").visible());
    EXPECT_TRUE(find("halo").visible()) << "the greeting invites";
    hearSay("hello");
    const float one = edge();
    EXPECT_GT(one, empty);
    EXPECT_FALSE(find("row_2").visible());
    EXPECT_FALSE(find("halo").visible());
    hearSay("are you there?");
    EXPECT_GT(edge(), one + 50);

    for (int line = 0; line < 12; ++line)
        hearSay("line " + std::to_string(line));
    const Node& players = board().part("node_player1");
    EXPECT_LT(edge(), players.toScreen({}).y);
    const auto& list = dynamic_cast<ScrollView&>(find("list"));
    EXPECT_EQ(list.percent().y, 100) << "the newest one is in sight";
    EXPECT_EQ(stage.textTarget(), field) << "the player goes on writing";
    EXPECT_EQ(field->textArea(), place) << "and the keyboard keeps clear of the field";
}

TEST_F(YahtzeeChatTest, AllPhrasesLieBehindAButtonAndLeadBack)
{
    StandInHost phone(StandInHost::Ios);
    for (const char* language : {"en", "ar"}) {
        LANGUAGE = language;
        ASSERT_NO_FATAL_FAILURE(open());
        const float some = edge();
        tap(&find("btn_emoji"));
        advance(0.5f);
        EXPECT_GT(edge(), some);
        EXPECT_TRUE(find("item_15").visibleOnStage());
        tap(&find("btn_write"));
        advance(0.5f);
        EXPECT_EQ(edge(), some);
        EXPECT_TRUE(find("edix_bg").visibleOnStage());
        tap(&find("quick_14"));
        EXPECT_FALSE(isOpen());
        EXPECT_EQ(phone.lastCall, R"(sendMessage {"content":"14","extend":"","members":"[43]",)"
                                  R"("roomId":100,"type":4,"url":""})");
    }
}

} // namespace

} // namespace yahtzee
