#include "app/product/guess/config/GuessConfigHelp.h"
#include "app/product/spy/config/SpyConfigHelp.h"
#include "app/utils/common/Placeholders.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/views/chat/ChatView.h"
#include "app/utils/views/chat/ChatViewBase.h"
#include "app/utils/views/chat/Speaker.h"
#include "tests/support/AppTest.h"
#include "tests/support/StandInHost.h"

namespace {

class ChatList : public ChatViewBase {
public:
    ScrollView* list = nullptr;

private:
    void onEnter() override
    {
        list = add<ScrollView>();
        list->setSize({620, 800});
        list->setPosition(360, 640);
        showChat(*list);
    }
};

class ChatTest : public AppTest {
protected:
    ChatTest()
    {
        logIn();
        app->gameUser = std::make_shared<BaseUser>(7001, 42, "session");
        seat(7001, "Layla");
        seat(7002, "Salman");
    }

    static void seat(long long id, const std::string& name)
    {
        auto player = std::make_unique<BasePlayer>();
        player->playerId = id;
        player->nickname = name;
        app->gameUser->roomPlayers[id] = std::move(player);
    }
    static ChatMessage message(long long sender, const std::string& text, int type = ChatMessage::Text,
                               double seconds = 0)
    {
        ChatMessage message;
        message.playerId = sender;
        message.message = text;
        message.type = type;
        message.voiceTime = seconds;
        message.moId = text;
        return message;
    }
    static void hear(const ChatMessage& message)
    {
        app->gameUser->chatList.push_back(message);
        GameEvent::dispatchEvent(GameEvent::EVENT_SET_RECIVE_MESSAGE);
    }
    static std::vector<std::string> textsOf(const Node& row)
    {
        std::vector<std::string> texts;
        for (Node* child : row.children())
            if (auto* label = dynamic_cast<Label*>(child))
                texts.push_back(label->text());
        return texts;
    }
    static std::vector<std::string> linesOf(const ScrollView& list)
    {
        std::vector<Node*> rows = list.children();
        std::sort(rows.begin(), rows.end(), [](Node* a, Node* b) { return a->position().y > b->position().y; });
        std::vector<std::string> lines;
        for (const Node* row : rows)
            lines.push_back(textsOf(*row).back());
        return lines;
    }
};

TEST_F(ChatTest, ThePanelShowsTheRoomsChatWithTheNewestMessageAtTheBottom)
{
    for (const char* text : {"one", "two"})
        app->gameUser->chatList.push_back(message(7001, text));
    app->gameUser->chatList.push_back(message(9999, "from somebody who has left"));
    auto* panel = scene->add<ChatList>();
    EXPECT_EQ(linesOf(*panel->list), (std::vector<std::string>{"one", "two"}));
    hear(message(7002, "three"));
    hear(message(9999, "a stranger"));
    EXPECT_EQ(linesOf(*panel->list), (std::vector<std::string>{"one", "two", "three"}));
    GameEvent::dispatchEvent(GameEvent::EVENT_CHANGE_LANGUAGE);
    EXPECT_EQ(linesOf(*panel->list), (std::vector<std::string>{"one", "two", "three"}));
}

TEST_F(ChatTest, OldRowsComeInWithoutMovingWhatIsBeingRead)
{
    for (int i = 0; i < 300; ++i)
        app->gameUser->chatList.push_back(message(7001, std::to_string(i)));
    auto* panel = scene->add<ChatList>();
    const size_t first = panel->list->childCount();
    EXPECT_LT(first, 30u);
    drag({360, 500}, {360, 700});
    const Node* read = panel->list->children().front();
    const float before = middleOf(*read).y;
    advance(1 / 30.0f);
    const float step = middleOf(*read).y - before;
    EXPECT_GT(panel->list->childCount(), first);
    EXPECT_LE(std::abs(step), 60) << "it glides on, but does not jump";
    advance(3);
    EXPECT_EQ(panel->list->childCount(), 300u);
    EXPECT_EQ(linesOf(*panel->list).front(), "0");
    panel->list->scrollToBottom();
    hear(message(7001, "new"));
    EXPECT_NEAR(panel->list->percent().y, 100, 0.01);
    EXPECT_EQ(linesOf(*panel->list).back(), "new");
}

TEST_F(ChatTest, ARowNamesItsSenderAndReadsFromTheRightInArabic)
{
    for (const char* language : {"en", "ar"}) {
        LANGUAGE = language;
        app->gameUser->chatList = {message(7001, "hi")};
        auto* panel = scene->add<ChatList>();
        for (Node* part : panel->list->children()[0]->children())
            if (dynamic_cast<Label*>(part))
                EXPECT_EQ(part->anchor().x, LANGUAGE == "ar");
        panel->remove();
    }
}

TEST_F(ChatTest, TheColonStandsWhereThePlayerReadsOnWhateverTheName)
{
    for (const char* language : {"en", "ar"})
        for (const char* name : {"Layla", "سلمان", "小明"}) {
            LANGUAGE = language;
            const Label& speaker = *addSpeaker(*scene, name, 24, 500);
            EXPECT_NE(speaker.text().find(name), std::string::npos);
            const float end = speaker.caret(speaker.text().size()).x;
            EXPECT_NEAR(end, LANGUAGE == "ar" ? 0 : speaker.size().width, 2) << language << " " << name;
        }
}

TEST_F(ChatTest, ASentenceReadsFromThePlayersSideWhateverNameItBeginsWith)
{
    const auto& hasLeft = SpyConfigHelp::getTip;
    const auto& watches = static_cast<const std::string& (*)(const std::string&)>(GuessConfigHelp::getTip);
    for (const std::string& language : LANGUAGE_LIST)
        for (const char* name : {"Layla", "سلمان", "小明", "512"}) {
            LANGUAGE = language;
            for (const std::string& text : {fillMarkers(hasLeft("AUTO_GET_AWAY"), {{"value", ownWay(name)}}),
                                            fillFormat(watches("GUESS_TIP1"), ownWay(name))}) {
                const Label& sentence = *scene->add<Label>(text, 24);
                EXPECT_EQ(sentence.caret(0).x < sentence.caret(text.size()).x, language != "ar") << text;
            }
        }
}

TEST_F(ChatTest, ANameIsCutOnlyWhereThereIsNoRoom)
{
    std::string name;
    for (int letters = 0; letters < 12; ++letters)
        name += "م";
    EXPECT_EQ(addSpeaker(*scene, name, 24, 300)->text().find("..."), std::string::npos);
    const Label& cut = *addSpeaker(*scene, name, 24, 100);
    EXPECT_LE(cut.size().width, 100);
    EXPECT_GT(cut.size().width, 75) << "and the room is used";
    EXPECT_NE(cut.text().find("..."), std::string::npos);
    addSpeaker(*scene, name, 24, 1); // must not fail, though not even one letter fits
}

TEST_F(ChatTest, VoiceMessagesGrowInStepsAndPlayAtATap)
{
    StandInHost phone(StandInHost::Ios);
    for (double seconds : {5, 6, 60, 95})
        app->gameUser->chatList.push_back(message(7001, std::to_string(int(seconds)), ChatMessage::Voice, seconds));
    auto* panel = scene->add<ChatList>();
    std::vector<Node*> bubbles;
    const auto tellsLength = [](const Node& node) {
        return dynamic_cast<const NineSlice*>(&node) && !textsOf(node).empty();
    };
    for (Node* row : panel->list->children())
        bubbles.push_back(row->search(tellsLength));
    const float shortest = bubbles[3]->size().width;
    const float step = bubbles[2]->size().width - shortest;
    EXPECT_GT(step, 10);
    EXPECT_NEAR(bubbles[1]->size().width, shortest + 6 * step, 0.01);
    EXPECT_EQ(bubbles[0]->size().width, bubbles[1]->size().width);

    tap(bubbles[0]);
    EXPECT_EQ(phone.lastCall, R"(startPlayAudio {"taskId":"95"})");
}

TEST_F(ChatTest, TheListFollowsTheNewestMessageOnceItIsNearlyFull)
{
    auto* list = scene->add<ChatView>(600, 500);
    ChatItem item;
    item.type = 0;
    item.message = "text";
    item.playerName = "Somebody";
    for (int i = 0; i < 8; ++i)
        list->addChatItem(item);
    EXPECT_EQ(textsOf(*list->children().back()), (std::vector<std::string>{"\u200e\u2068Somebody\u2069:", "text"}));
    EXPECT_EQ(list->innerSize().height, 500);
    for (int i = 0; i < 20; ++i)
        list->addChatItem(item);
    advance(1.1f);
    EXPECT_EQ(list->percent().y, 100);
    LANGUAGE = "ar";
    list->resetView();
    list->addChatItem(item);
    EXPECT_EQ(list->childCount(), 2u);
}

TEST_F(ChatTest, TheNewestMessageIsSeenHoweverLongItIs)
{
    for (int height = 130; height < 140; ++height) {
        auto* list = scene->add<ChatView>(600, float(height));
        ChatItem item;
        item.type = ChatMessage::Text;
        item.playerName = "Somebody";
        for (int words = 0; words < 4; ++words) {
            item.message += "It sleeps all day, and at night it sings upon the roof of the house. ";
            list->addChatItem(item);
            advance(1.1f);
            EXPECT_TRUE(list->children().back()->opacity()) << height << ", " << words;
        }
        list->remove();
    }
}

TEST_F(ChatTest, NoLineIsCutAboveTheNewestMessage)
{
    auto* list = scene->add<ChatView>(600, 170);
    for (const char* text :
         {"first", "second", "third", "It sleeps all day, and at night it sings upon the roof of the house", "fourth",
          "fifth"}) {
        ChatItem item;
        item.type = ChatMessage::Text;
        item.message = text;
        item.playerName = "Somebody";
        list->addChatItem(item);
        advance(1.1f);
        for (const Node* row : list->children()) {
            const float top = row->position().y + row->size().height + list->offset().y;
            EXPECT_TRUE(row->opacity() > 0 ? top <= list->size().height : top > list->size().height - 10) << text;
        }
        EXPECT_GT(list->children().back()->opacity(), 0);
    }
    list->scrollToTop();
    EXPECT_GT(list->children()[1]->opacity(), 0);
}

TEST_F(ChatTest, ALongMessageHasAsMuchAirBelowItAsAShortOne)
{
    auto* list = scene->add<ChatView>(600, 500);
    const auto airBelow = [&](const std::string& text) {
        ChatItem item;
        item.type = ChatMessage::Text;
        item.message = text;
        item.playerName = "Somebody";
        list->addChatItem(item);
        const Node* label = list->children().back()->search([&](const Node& node) {
            const auto* label = dynamic_cast<const Label*>(&node);
            return label && label->text() == text;
        });
        return label ? label->position().y - label->size().height : -1;
    };
    const float air = airBelow("text");
    EXPECT_GT(air, 0);
    EXPECT_NEAR(airBelow("It is an animal that sleeps all day, and at night it sings upon the roof"), air, 1);
}

} // namespace
