#include "app/GameIds.h"
#include "app/GlobalFun.h"
#include "app/Globals.h"
#include "app/MyApp.h"
#include "app/Platform.h"
#include "app/product/ludo/model/GameUserOffline.h"
#include "app/product/ludo/views/LudoChatGiftView.h"
#include "app/product/ludo/views/match/ChatBubble.h"
#include "app/product/ludo/views/match/GiftFloat.h"
#include "app/product/ludo/views/panel/LudoGameAutoTip.h"
#include "app/product/ludo/views/panel/LudoGameChat.h"
#include "app/product/ludo/views/panel/LudoGameChatEmoji.h"
#include "app/product/ludo/views/panel/LudoGameInfo.h"
#include "app/product/ludo/views/panel/LudoGameMenu.h"
#include "app/product/ludo/views/panel/LudoGameWinRank.h"
#include "app/product/ludo/views/result/LudoResultLayer.h"
#include "app/product/ludo/views/result/LudoShareTeamView.h"
#include "app/product/ludo/views/result/LudoShareView.h"
#include "app/utils/common/Avatars.h"
#include "app/utils/common/Layout.h"
#include "app/utils/models/UserData.h"
#include "engine/io/Files.h"
#include "looks/Look.h"
#include "looks/Sky.h"

using namespace ludo;

namespace {

struct Face {
    long long id;
    const char* name;
    const char* picture;
};
constexpr Face kFaces[] = {
    {7001, "Layla", "fox"}, {7002, "سلمان", "lion"}, {7003, "小明", "panda"}, {7004, "Sir Reginald 🦄", "unicorn"}};

/// A room with four players, the own one in the first seat.
template <class Room = GameUser> Room& enterRoom(Scene& scene, RoomKind kind = FourPlayers)
{
    Platform::gameId = GAME_LUDO_ID;
    app->userData = std::make_unique<UserData>(7001, 42, "session");
    app->userData->setGold(48200);
    app->userData->setDiamonds(1250);
    auto room = std::make_shared<Room>(7001, 42, "session");
    app->gameUser = room;
    RoomInfo info;
    info.room_id = 204817;
    info.room_type = kind;
    info.room_wanfa = 1;
    info.ante = 500;
    info.room_renshu = 4;
    info.isTeamModel = kind == TeamUp;
    for (const Face& face : kFaces) {
        PlayerRow player;
        player.playerId = face.id;
        player.nickname = face.name;
        player.seat = int(info.players.size()) + 1;
        player.icon = std::string(face.picture) + ".png";
        info.players.push_back(player);
        PLAYER_ICON_UPDATE_LIST.insert(face.id);
        Files::write(playerHeadIcon(face.id), Files::read("icons/" + player.icon).value_or(""));
    }
    room->dataDispatch(RoomInfo::command, Entries::write(info));
    for (const char* sheet : {"ludo_common", "ludo_game", "ludo_game_head"})
        GlobalFun::load(sheet);
    addSky(scene);
    return *room;
}

// ---- Results

ResultRow result(int player, int place, long long coins)
{
    ResultRow row;
    row.player_id = kFaces[player].id;
    row.playerName = kFaces[player].name;
    row.idx = place;
    row.count = coins;
    row.kill = 7 - place;
    row.killed = place + 1;
    row.time = 725;
    row.exp = 40;
    return row;
}

Result soloResult()
{
    Result end;
    end.resultType = 1;
    end.ranking = {{result(1, 2, 500), result(0, 1, 1500), result(3, 3, 0), result(2, 4, 0)}};
    return end;
}

Result teamResult(bool won)
{
    Result end;
    end.resultType = won;
    end.isTeam = true;
    end.ranking = {{result(0, 1, 1000), result(2, 2, 1000)}, {result(1, 3, 0), result(3, 4, 0)}};
    if (!won)
        std::swap(end.ranking[0], end.ranking[1]);
    return end;
}

} // namespace

LOOK(ludo_result, "ludo/result/solo")
{
    scene.add<LudoResultLayer>(enterRoom(scene), soloResult());
}

LOOK(ludo_result_team, "ludo/result/team")
{
    scene.add<LudoResultLayer>(enterRoom(scene, TeamUp), teamResult(false));
}

LOOK(ludo_result_offline, "ludo/result/offline")
{
    Result end = soloResult();
    end.isOffline = Result::Removal;
    scene.add<LudoResultLayer>(enterRoom<GameUserOffline>(scene, PassAndPlay), end);
}

LOOK(ludo_share, "ludo/share/solo")
{
    scene.add<LudoShareView>(enterRoom(scene), soloResult());
}

LOOK(ludo_share_team, "ludo/share/team")
{
    scene.add<LudoShareTeamView>(enterRoom(scene, TeamUp), teamResult(true));
}

// ---- What the buttons of the match open

namespace {

/// The match's buttons, over its board.
Node& addButtons(Scene& scene)
{
    return *scene.add(Layout::loadLayer("layout/ludo/Scene_Ludo_Game.csb"));
}

} // namespace

LOOK(ludo_menu, "ludo/panel/menu")
{
    enterRoom(scene);
    scene.add<LudoGameMenu>(*addButtons(scene).find("btn_menu"), nullptr);
}

LOOK(ludo_info, "ludo/panel/info")
{
    enterRoom(scene);
    scene.add<LudoGameInfo>(*addButtons(scene).find("btn_info"), false, nullptr)->setModelTTF(Classic);
}

LOOK(ludo_info_team, "ludo/panel/info-team")
{
    enterRoom(scene, TeamUp);
    auto* info = scene.add<LudoGameInfo>(*addButtons(scene).find("btn_info"), true, nullptr);
    info->setModelTTF(Quick);
    info->setListColor({"yellow", "red", "blue", "green"});
    info->setTeamAB(true);
}

LOOK(ludo_win, "ludo/panel/win")
{
    enterRoom(scene);
    scene.add<LudoGameWinRank>(*addButtons(scene).find("btn_win"), std::vector<long long>{15000, 500});
}

LOOK(ludo_win_one, "ludo/panel/win-one")
{
    enterRoom(scene, TeamUp);
    scene.add<LudoGameWinRank>(*addButtons(scene).find("btn_win"), std::vector<long long>{1000});
}

LOOK(ludo_chat, "ludo/panel/chat")
{
    GameUser& room = enterRoom(scene);
    const auto say = [&](long long player, int type, const std::string& text) {
        ChatMessage message;
        message.playerId = player;
        message.type = type;
        message.message = text;
        room.chatList.push_back(message);
    };
    say(7002, ChatMessage::Text, "مرحبًا! من يبدأ؟");
    say(7001, ChatMessage::Phrase, "16");
    say(7003, ChatMessage::Emotion, "3");
    say(7004, ChatMessage::Text, "I had three pawns home and then this panda sent me back to the very start. Again! 😭");
    scene.add<LudoGameChat>(*addButtons(scene).find("btn_chat"), nullptr);
}

LOOK(ludo_emoji, "ludo/panel/emoji")
{
    enterRoom(scene);
    scene.add<LudoGameChatEmoji>(*addButtons(scene).find("btn_emoji"), nullptr);
}

LOOK(ludo_auto, "ludo/panel/auto")
{
    enterRoom(scene);
    addButtons(scene);
    const Size screen = Stage::get().size();
    scene.add<LudoGameAutoTip>()->setPosition(screen.width / 2, screen.height * 0.9f);
}

// ---- At the seats

LOOK(ludo_bubbles, "ludo/panel/bubbles")
{
    enterRoom(scene);
    const Node& buttons = addButtons(scene);
    constexpr const char* kTexts[] = {"Hi!", "مرحبًا! من يبدأ؟ 🎲", "3", "One more roll and all of you will see 🔥"};
    for (int seat = 1; seat <= 4; ++seat) {
        ChatMessage message;
        message.type = seat == 3 ? ChatMessage::Emotion : ChatMessage::Text;
        message.message = kTexts[seat - 1];
        ChatBubble(*buttons.find("chat_node_0" + std::to_string(seat)), seat).show(message, false);
    }
    scene.add<GiftFloat>(Vec2{Stage::get().size().width - 40, 500}, 20);
}

LOOK(ludo_voices, "ludo/panel/voices")
{
    enterRoom(scene);
    const Node& buttons = addButtons(scene);
    static std::vector<std::unique_ptr<ChatBubble>> bubbles;
    bubbles.clear();
    for (int seat = 1; seat <= 4; ++seat) {
        ChatMessage message;
        message.type = ChatMessage::Voice;
        message.voiceTime = seat * 12;
        bubbles.push_back(std::make_unique<ChatBubble>(*buttons.find("chat_node_0" + std::to_string(seat)), seat));
        bubbles.back()->show(message, seat == 1);
    }
}

LOOK(ludo_gifts, "ludo/panel/gifts")
{
    enterRoom(scene);
    addButtons(scene);
    scene.add<LudoChatGiftView>(7002, nullptr);
}
