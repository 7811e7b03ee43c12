#include "app/GameIds.h"
#include "app/Globals.h"
#include "app/MyApp.h"
#include "app/Platform.h"
#include "app/product/ludo/views/popup/PopUpLudoAlert.h"
#include "app/utils/models/BaseUser.h"
#include "app/utils/models/UserData.h"
#include "app/utils/views/chat/ChatPanel.h"
#include "app/utils/views/chat/ChatView.h"
#include "app/utils/views/chat/ChatViewBase.h"
#include "app/utils/views/common/CheckBoxEx.h"
#include "app/utils/views/common/UICheckBoxButtonGroup.h"
#include "app/utils/views/gift/ChatGiftViewBase.h"
#include "app/utils/views/gift/InputGiftNumsViewBase.h"
#include "app/utils/views/match/GiftRibbon.h"
#include "engine/nodes/NineSlice.h"
#include "engine/nodes/Sheets.h"
#include "looks/Look.h"
#include "looks/Room.h"
#include "looks/Sky.h"

namespace {

void prepare(Scene& scene)
{
    Sheets::use(scene, "common/kit common/com_chat");
    app->userData = std::make_unique<UserData>(7001, 42, "session");
    app->userData->setLevel(3);
    addSky(scene);
}

void seat(long long id, const std::string& name, int seat, const std::string& animal)
{
    auto player = std::make_unique<BasePlayer>();
    player->playerId = id;
    player->nickname = name;
    player->seatId = seat;
    player->player_icon = animal + ".png";
    app->gameUser->roomPlayers[id] = std::move(player);
    giveFace(id, animal);
}

void enterRoom(Scene& scene)
{
    prepare(scene);
    app->gameUser = std::make_shared<BaseUser>(7001, 42, "session");
    seat(7001, "Layla", 1, "fox");
    seat(7002, "سلمان", 2, "lion");
    seat(7003, "小明", 3, "panda");
    seat(7004, "Sir Reginald of the Seven Seas 🦄", 4, "unicorn");
}

const std::string kMixed = "Hello, مرحبًا بالجميع, 你好 🎲🔥";
const std::string kLong = "I had three pawns home and then this panda sent me back to the very start. Again! 😭";

ChatItem say(long long sender, int type, const std::string& message, double seconds = 0)
{
    const BasePlayer* player = app->gameUser->getPlayerInfo(sender);
    ChatItem item;
    item.type = type;
    item.playerId = sender;
    item.message = message;
    item.voiceTime = seconds;
    item.playerName = player ? player->nickname : "";
    item.playerIcon = player ? player->getIcon() : "";
    return item;
}

std::vector<ChatItem> conversation()
{
    return {say(7002, ChatMessage::Text, "مرحبًا! من يبدأ؟"),
            say(7001, ChatMessage::Text, kMixed),
            say(7003, ChatMessage::Voice, "", 5),
            say(7001, ChatMessage::Voice, "", 32),
            say(7004, ChatMessage::Text, kLong),
            say(7003, ChatMessage::Emotion, "1"),
            say(7002, ChatMessage::Phrase, "3")};
}

/// The list of a match's chat panel, without what the games put around it.
class ChatList : public ChatViewBase {
    void onEnter() override
    {
        auto* paper = add<NineSlice>("#kit_paper.png");
        auto* list = paper->add<ScrollView>();
        list->setBar(false);
        paper->fitToScreen([paper, list] {
            const Size screen = Stage::get().size();
            paper->setSize({screen.width - 40, 900});
            paper->setPosition(screen.width / 2, screen.height / 2);
            list->setSize({paper->size().width - 20, paper->size().height - 40});
            list->setPosition(paper->size().width / 2, paper->size().height / 2);
        });
        showChat(*list);
    }
};

/// Opens the chat panel of the game that --game names. `layouts`: the panels' layouts by the game's id.
void openChatPanel(Scene& scene, const std::map<int, std::string>& layouts)
{
    enterRoom(scene);
    for (const ChatItem& item : conversation())
        app->gameUser->chatList.push_back(item);
    auto* button = scene.add<Sprite>("#kit_round_blue.png");
    button->setPosition(140, 80);
    const auto own = layouts.find(Platform::gameId);
    scene.add<ChatPanel>(*button, own == layouts.end() ? layouts.at(GAME_LUDO_ID) : own->second, nullptr);
}

void showLudoAlert(Scene& scene, const char* kind)
{
    prepare(scene);
    scene.add<PopUpLudoAlert>(kind);
}

} // namespace

// ---- Ludo's alerts

LOOK(ludo_exit, "ludo/alert/ExitRoom")
{
    showLudoAlert(scene, "ExitRoom");
}

LOOK(ludo_exit_team, "ludo/alert/ExitTeamMatch")
{
    showLudoAlert(scene, "ExitTeamMatch");
}

LOOK(ludo_level, "ludo/alert/LevelUp")
{
    showLudoAlert(scene, "LevelUp");
}

// ---- Chats

LOOK(chat_panel, "chat/panel")
{
    enterRoom(scene);
    for (const ChatItem& item : conversation())
        app->gameUser->chatList.push_back(item);
    scene.add<ChatList>();
}

LOOK(chat_match, "chat/match")
{
    openChatPanel(scene, {{GAME_LUDO_ID, "layout/ludo/Layer_Ludo_Chat.csb"},
                          {GAME_BALOOT_ID, "layout/baloot/Layer_Baloot_Chat.csb"},
                          {GAME_YAHTZEE_ID, "layout/yahtzee/Layer_Yahtzee_chat.csb"}});
}

LOOK(chat_phrases, "chat/phrases")
{
    openChatPanel(scene, {{GAME_LUDO_ID, "layout/ludo/Layer_Ludo_Chat_Emoji.csb"},
                          {GAME_BALOOT_ID, "layout/baloot/Layer_Baloot_Chat_Phrase.csb"}});
}

LOOK(chat_long, "chat/long")
{
    enterRoom(scene);
    while (app->gameUser->chatList.size() < 1000)
        for (const ChatItem& item : conversation())
            app->gameUser->chatList.push_back(item);
    scene.add<ChatList>();
}

LOOK(chat_list, "chat/list")
{
    enterRoom(scene);
    auto* paper = scene.add<NineSlice>("#kit_paper.png");
    auto* list = paper->add<ChatView>(0, 0);
    paper->fitToScreen([paper, list] {
        const float width = Stage::get().size().width;
        paper->setSize({width, 440});
        paper->setPosition(width / 2, 220);
        list->setSize({width - 20, 400});
        list->setPosition(width / 2, 220);
    });
    ChatItem judge = say(0, ChatMessage::Text, "Layla draws. Get ready!");
    judge.npc = true;
    judge.playerName = "Vexo";
    list->addChatItem(judge);
    for (const ChatItem& item : conversation())
        list->addChatItem(item);
}

// ---- Gifts, in the style of the game that --game names. The draw-and-guess and spy games have no such picker.

LOOK(gift_picker, "gift/picker")
{
    enterRoom(scene);
    app->userData->setGold(48200);
    app->userData->setDiamonds(1250);
    scene.add<ChatGiftViewBase>(7002, nullptr);
}

LOOK(gift_many, "gift/many")
{
    enterRoom(scene);
    static GiftStyle style = GiftStyle::current();
    style.gifts = []() -> const std::vector<GiftItem>& {
        static std::vector<GiftItem> many;
        while (many.size() < 200)
            for (const GiftItem& gift : GiftStyle::current().gifts())
                many.push_back(gift);
        return many;
    };
    scene.add<ChatGiftViewBase>(7002, nullptr, style);
}

LOOK(gift_number, "gift/number")
{
    enterRoom(scene);
    scene.add<ChatGiftViewBase>(7002, nullptr);
    scene.add<InputGiftNumsViewBase>(nullptr);
}

LOOK(gift_ribbon, "gift/ribbon")
{
    enterRoom(scene);
    scene.add<GiftRibbon>(GivenGift{7002, 7004, GiftStyle::current().gifts().back().id, 9999});
}

// ---- Tabs and boxes

LOOK(choices, "common/choices")
{
    prepare(scene);
    const float middle = Stage::get().size().width / 2;
    auto* paper = scene.add<NineSlice>("#kit_paper.png");
    paper->setSize({560, 420});
    paper->setPosition(middle, 640);

    auto* tabs = paper->add<UICheckBoxButtonGroup>(Vec2{20, 400}, 2);
    for (const char* caption : {"EARNING", "POINTS", "FRIENDS"})
        tabs->addButton(
            std::make_unique<CheckBoxButton>(caption, 28, Size{170, 84}, "#kit_tab_off.png", "#kit_tab_on.png"));
    tabs->setDefaultItem(2);

    CheckBoxEx* boxes[] = {
        paper->add<CheckBoxEx>("#kit_check_off.png", "#kit_check_on.png"),
        paper->add<CheckBoxEx>("#kit_check_off.png", "#kit_check_on.png"),
        paper->add<CheckBoxButton>("", 0, Size{230, 96}, "#kit_row.png", "#com_gift_chosen.png"),
    };
    for (int i = 0; i < 3; ++i)
        boxes[i]->setPosition(40 + 100 * float(i), 200);
    boxes[1]->setSelected();
    boxes[2]->setSelected();
}
