/*
 * Opens the small panels of the ludo room on a test scene and checks when they close, what they
 * show and what they report. Each test adds a panel beside a plain button node, lets time pass
 * with advance(), touches it with tap(), and reads its labels or the list that the panel's
 * callback fills. Panels remove themselves from the scene, so tests that wait for this hold them
 * in a Ref, which turns false once the node is gone. The chat tests also look at what reaches the
 * host or the room.
 */
#include "app/product/ludo/views/panel/LudoGameAutoTip.h"
#include "app/product/ludo/views/panel/LudoGameInfo.h"
#include "app/product/ludo/views/panel/LudoGameMenu.h"
#include "app/product/ludo/views/panel/LudoGameWinRank.h"
#include "app/utils/views/chat/ChatPanel.h"
#include "app/utils/views/common/PopUpBase.h"
#include "app/utils/views/guide/GuideController.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/TextField.h"
#include "tests/support/LudoRoom.h"
#include "tests/support/StandInHost.h"

namespace ludo {

namespace {

using Heard = std::vector<std::string>;

// Swallows the steps and keeps the last stage, so that a test can read which stage a panel has
// asked for. Nothing hands it to the panel; it is enough that it exists before the panel opens.
class SilentGuide : public GuideController {
public:
    void stepManage(const std::vector<int>&) override {}
    void stageManage(int stage) override { currentStage = stage; }
};

constexpr const char* kChat = "layout/ludo/Layer_Ludo_Chat.csb";
constexpr const char* kFaces = "layout/ludo/Layer_Ludo_Chat_Emoji.csb";

class LudoPanelsTest : public LudoRoom {
protected:
    LudoPanelsTest()
    {
        enter();
        app->userData->setGuide(52);
    }
    // The anchor is in the middle, so the place given is the centre of the button and not a
    // corner. The scene owns the node; the reference holds as long as the node stays there.
    Node& button(Vec2 place)
    {
        Node& button = *scene->add<Node>();
        button.setAnchor({0.5f, 0.5f});
        button.setSize({100, 80});
        button.setPosition(place);
        return button;
    }
    Node& top(float x = 360) { return button({x, 1220}); }
    Node& bottom() { return button({210, 82}); }

    Heard heard;
};

TEST_F(LudoPanelsTest, ThePanelsAboveGoWithATapBesideThemOrAfterFiveSeconds)
{
    // These are functions and not nodes, because each panel is opened twice: once to run out of
    // time and once to be closed by a tap.
    const std::function<Node*()> panels[] = {
        [&] { return scene->add<LudoGameInfo>(top(), false, nullptr); },
        [&] { return scene->add<LudoGameMenu>(top(), [](const std::string&) {}); },
        [&] { return scene->add<LudoGameWinRank>(top(), std::vector<long long>{200}); },
    };
    for (const auto& open : panels) {
        Ref<Node> panel = open();
        // 4.9 and then 0.2 seconds lie on both sides of the limit of five.
        advance(4.9f);
        EXPECT_TRUE(panel);
        advance(0.2f);
        EXPECT_FALSE(panel);
        panel = open();
        advance(0.5f);
        // This point is 90 below the centre of the button and hits the panel itself, which must
        // stay. The next one, at 300, is far beside it.
        tap({360, 1130});
        EXPECT_TRUE(panel);
        tap({360, 300});
        EXPECT_FALSE(panel);
    }
}

TEST_F(LudoPanelsTest, TheInfoPanelStaysOnTheScreenAndLeadsToTheRules)
{
    SilentGuide guide;
    constexpr float kHalf = 200;
    // The button's centre is at 720 - 200 + 40 = 560. A panel 400 wide and centred there would end
    // at 760, so it has to move 40 to the left to end at the screen edge, 720. Its bar then stands
    // right of its middle, towards the button.
    auto* info = scene->add<LudoGameInfo>(top(720 - kHalf + 40), true, [this] { heard.push_back("rules"); });
    info->showMode(Quick);
    info->nameTeams(false);
    advance(0.5f);
    EXPECT_EQ(guide.currentStage, 80);
    EXPECT_EQ(textOf(*info, "ttf_value_1"), "Quick");
    EXPECT_EQ(textOf(*info, "ttf_2"), "Team B");
    const Node& area = *info->find("pop_up_refresh_0");
    EXPECT_FLOAT_EQ(area.toScreen({area.size().width, 0}).x, 720);
    EXPECT_FLOAT_EQ(info->find("side_bar")->position().x, kHalf + 37);
    tap(info->find("btn_rules"));
    EXPECT_EQ(heard, (Heard{"rules"}));
    // Asking for the rules does not close the panel, unlike a tap beside it.
    EXPECT_EQ(info->parent(), scene);
}

TEST_F(LudoPanelsTest, TheMenuStaysForTheSettings)
{
    const Ref<Node> menu =
        scene->add<LudoGameMenu>(top(58), [this](const std::string& item) { heard.push_back(item); });
    advance(0.5f);
    // The first entry reports "setting" and leaves the menu open; the second reports "exit" and
    // closes it.
    tap(menu->find("bg_alpha_1"));
    EXPECT_TRUE(menu);
    tap(menu->find("bg_alpha_2"));
    EXPECT_FALSE(menu);
    EXPECT_EQ(heard, (Heard{"setting", "exit"}));
}

TEST_F(LudoPanelsTest, ThePrizesAreOneOrTwo)
{
    const Node& one = *scene->add<LudoGameWinRank>(top(), std::vector<long long>{12000});
    EXPECT_EQ(textOf(one, "ttf_gold_1"), "12 K Gold");
    // With a single prize the second row is hidden, although its node still exists and can be
    // found.
    EXPECT_FALSE(one.find("rank_2")->visibleOnStage());
    EXPECT_EQ(one.find("pop_up_info")->size().height, 180);
    const Node& two = *scene->add<LudoGameWinRank>(top(), std::vector<long long>{300, 100});
    advance(0.3f);
    EXPECT_EQ(textOf(two, "ttf_gold_2"), "100 Gold");
    EXPECT_TRUE(two.find("rank_2")->visibleOnStage());
}

TEST_F(LudoPanelsTest, TheTipOfAutoPlayGoesWithItsButtonOrAfterTenSeconds)
{
    Ref<Node> tip = scene->add<LudoGameAutoTip>();
    tip->setPosition(360, 1150);
    advance(9.9f);
    EXPECT_TRUE(tip);
    advance(0.2f);
    EXPECT_FALSE(tip);
    tip = scene->add<LudoGameAutoTip>();
    tip->setPosition(360, 1150);
    advance(0.3f);
    tip->find("btn_back")->setSize({88, 88}); // its picture is not here
    tap(tip->find("btn_back"));
    EXPECT_FALSE(tip);
}

TEST_F(LudoPanelsTest, TheTipOfAutoPlayWaitsBelowAPopup)
{
    const Ref<Node> tip = scene->add<LudoGameAutoTip>();
    const Ref<Node> popup = scene->add(std::make_unique<PopUpBase>(0.5f));
    // Twice the life of the tip passes under the popup and does not count. After the popup has
    // gone, 9 seconds leave the tip in place and 9 + 2 = 11 remove it.
    advance(20);
    popup->remove();
    advance(9);
    EXPECT_TRUE(tip);
    advance(2);
    EXPECT_FALSE(tip);
}

TEST_F(LudoPanelsTest, ATextIsWrittenAndSent)
{
    StandInHost phone(StandInHost::Ios);
    const Ref<Node> chat = scene->add<ChatPanel>(bottom(), kChat, [this] { heard.push_back("closed"); });
    // Taken while the field is empty, to compare with later: the button turns white with a text
    // and must return to this colour without one.
    const Color grey = chat->find("btn_send_bg")->color();
    tap(chat->find("edix_bg"));
    // Five characters but six bytes in UTF-8, so the counter has to count characters.
    type("hi é!");
    EXPECT_EQ(textOf(*chat, "ttf_nums"), "5/100");
    EXPECT_EQ(chat->find("btn_send_bg")->color(), Color::white());
    // A text set by code must update the counter and the button just as typing does.
    chat->find<TextField>("edix_bg")->setText("");
    EXPECT_EQ(textOf(*chat, "ttf_nums"), "0/100");
    EXPECT_EQ(chat->find("btn_send_bg")->color(), grey);

    tap(chat->find("edix_bg"));
    type(std::string(120, 'a'));
    EXPECT_EQ(chat->find<TextField>("edix_bg")->text().size(), 100u);
    chat->find<TextField>("edix_bg")->setText("a b");
    tap(chat->find("btn_send_bg"));
    EXPECT_FALSE(chat);
    EXPECT_EQ(heard, (Heard{"closed"}));
    // The call is the name of the method followed by its JSON. The space of the text travels as a
    // plus sign, and the members are a string that holds a list, not a list.
    EXPECT_EQ(phone.lastCall, R"(sendMessage {"content":"a+b","extend":"","members":"[43,44,45]",)"
                              R"("roomId":99,"type":1,"url":""})");

    phone.lastCall = "";
    tap(scene->add<ChatPanel>(bottom(), kChat, nullptr)->find("btn_send_bg"));
    EXPECT_EQ(phone.lastCall, "") << "an empty text is not sent";
}

TEST_F(LudoPanelsTest, FacesAndPhrasesAreSentWithOneTap)
{
    // The number at the end of the node's name is the message that is sent; the type tells faces
    // from phrases, so "1" can mean either.
    const std::tuple<const char*, int, const char*> cases[] = {
        {"Image_1", ChatMessage::Emotion, "1"},
        {"Image_7", ChatMessage::Emotion, "7"},
        {"item_1", ChatMessage::Phrase, "1"},
        {"item_18", ChatMessage::Phrase, "18"},
    };
    for (const auto& [item, type, number] : cases) {
        const Ref<Node> panel = scene->add<ChatPanel>(bottom(), kFaces, [this] { heard.push_back("closed"); });
        tap(panel->find(item));
        EXPECT_FALSE(panel);
        // An assertion that stops the test, because back() on an empty list is undefined.
        ASSERT_FALSE(room->chatList.empty()) << "the desktop hears itself";
        EXPECT_EQ(room->chatList.back().type, type);
        EXPECT_EQ(room->chatList.back().message, number);
    }
    EXPECT_EQ(heard.size(), 4u);
}

TEST_F(LudoPanelsTest, TheButtonsBesideTheChatStayInReach)
{
    int reached = 0;
    TouchListener listener;
    // Listens on the scene behind the panel and counts the touches that get through. The result is
    // true each time, so the touch is claimed.
    listener.began = [&](const Touch&) { return ++reached > 0; };
    scene->listenTouch(std::move(listener));
    for (const char* layout : {kChat, kFaces}) {
        Node* panel = scene->add<ChatPanel>(bottom(), layout, nullptr);
        reached = 0;
        // Taps level with the lower and the upper buttons pass through to the scene. The one at
        // half height is kept by the panel, so the count stays at 2.
        tap({360, 82});
        tap({360, 1220});
        EXPECT_EQ(reached, 2);
        tap({5, 600});
        EXPECT_EQ(reached, 2);
        panel->remove();
    }
}

} // namespace

} // namespace ludo
