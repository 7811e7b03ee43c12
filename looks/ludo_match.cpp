#include "app/product/ludo/views/TolvaneGameScene.h"
#include "app/product/ludo/views/common/GameAnimation.h"
#include "app/product/ludo/views/guide/LudoGuide.h"
#include "app/utils/common/Effects.h"
#include "engine/io/Preferences.h"
#include "engine/scene/Stage.h"
#include "looks/Look.h"
#include "looks/LudoRooms.h"

using namespace ludo;

namespace {

void open(const RoomInfo& info, bool isFestive = false)
{
    constexpr float kUntilLoaded = 0.2f, kPrizesShow = 6;
    openRoom();
    if (isFestive)
        beginFestival();
    Preferences::setFlag("autoTip" + std::to_string(info.room_type) + std::to_string(kFaces[0].id), false);
    for (int seat = 1; seat <= 4; ++seat)
        Puppet::load(GameAnimation::fileOf(BoardPicture::getArt(seat).animation));
    GameEntryArgs args;
    args.hid = info.room_type;
    app->enterScene("ludo/views/TolvaneGameScene", args);
    play(kUntilLoaded);
    hear(info);
    play(kPrizesShow);
}

void startTurn(int player)
{
    hear(Turn{kFaces[player].id, true});
    play(0.1f);
}

void roll(int player, const std::vector<int>& values, const Pieces& movable = {})
{
    for (size_t i = 0; i < values.size(); ++i) {
        Roll roll;
        roll.playerId = roll.ownerId = kFaces[player].id;
        roll.value = values[i];
        if (i + 1 == values.size())
            roll.pieces = movable;
        hear(roll);
        play(1);
    }
}

RoomInfo makeMiddle(RoomKind kind, Mode mode)
{
    RoomInfo info = makeRoomInfo(kind, mode);
    const std::vector<int> steps[] = {{8, 8, 30, -1}, {57, 53, 21, 21}, {44, 57, 5, 17}, {4, 4, 4, -1}};
    for (PlayerRow& player : info.players)
        player.pieceSteps = steps[player.seat - 1];
    info.players[0].pairs = {{0, 1}};
    info.players[0].captures = 1;
    return info;
}

void openPanel(const char* button, RoomKind kind = FourPlayers)
{
    open(makeMiddle(kind, Classic));
    tap(*Stage::get().scene()->find(button));
}

void say(int player, int type, const char* text, double voiceTime = 0)
{
    sayInRoom(kFaces[player].id, type, text, voiceTime);
}

void end(RoomKind kind, const Result& result)
{
    open(makeMiddle(kind, Classic));
    hear(result);
    play(3);
}

void waitInPrivateRoom(int ownSeat, size_t players)
{
    RoomInfo info = makeRoomInfo(PrivateRoom);
    for (PlayerRow& player : info.players)
        player.seat = (player.seat + ownSeat - 2) % 4 + 1;
    info.players.resize(players);
    open(info);
}

/// A player comes home in a team match, and rolls for the partner from now on. Their next turn follows 8 s later.
void comeHome(int player)
{
    RoomInfo info = makeMiddle(TeamUp, Quick);
    info.players[size_t(player)].pieceSteps = {30, 56, 21, -1};
    info.players[size_t(player)].pairs = {};
    open(info);
    startTurn(player);
    roll(player, {1});
    MoveRow move;
    move.playerId = kFaces[player].id;
    move.pieces = {1};
    move.step = 57;
    move.value = 1;
    move.isFinish = true;
    move.exp = 10;
    hear(MoveResult{0, {move}, {}, kFaces[player].id});
    hear(Turn{kFaces[player + 1].id, true});
    delayCallBack(Stage::get().scene(), 8, [=] { hear(Turn{kFaces[player].id, true}); });
    play(2);
}

} // namespace

LOOK(match_search, "ludo/match/search")
{
    RoomInfo info = makeRoomInfo();
    info.players.resize(2);
    open(info);
}
LOOK(match_start, "ludo/match/start")
{
    open(makeRoomInfo());
    startTurn(0);
}
LOOK(match_festival, "ludo/match/festival")
{
    open(makeMiddle(FourPlayers, Classic), true);
}
LOOK(match_cut, "ludo/match/cut")
{
    open(makeMiddle(FourPlayers, Classic));
    cutLine();
}
LOOK(match_quick, "ludo/match/quick")
{
    open(makeRoomInfo(TwoPlayers, Quick));
    startTurn(2);
    roll(2, {6, 3});
}
LOOK(match_team, "ludo/match/team")
{
    open(makeMiddle(TeamUp, Classic));
    startTurn(1);
}
/// A pair, barriers, the dice of two players, somebody who has left, and the first who has finished.
LOOK(match_middle, "ludo/match/middle")
{
    RoomInfo info = makeMiddle(FourPlayers, Master);
    info.players[1].pieceSteps = {57, 57, 57, 57};
    open(info);
    hear(Ranks{{{kFaces[1].id, 1, true}}});
    hear(PlayerLeft{kFaces[3].id, 0});
    startTurn(0);
    roll(2, {6, 5});
    roll(0, {6, 6, 3}, {0, 1, 2, 3});
}
/// The player has come home first. With --wait, the others play on.
LOOK(match_first, "ludo/match/first")
{
    RoomInfo info = makeMiddle(FourPlayers, Classic);
    info.players[0].pieceSteps = {57, 57, 57, 57};
    info.players[0].pairs = {};
    open(info);
    hear(Ranks{{{kFaces[0].id, 1, true}}});
    hear(Turn{kFaces[1].id, true});
}
LOOK(match_team_home, "ludo/match/team-home")
{
    comeHome(0);
}
LOOK(match_partner_home, "ludo/match/partner-home")
{
    comeHome(2);
}
LOOK(match_capture, "ludo/match/capture")
{
    open(makeMiddle(FourPlayers, Classic));
    startTurn(0);
    roll(0, {1});
    MoveRow move;
    move.playerId = kFaces[0].id;
    move.pieces = {2};
    move.step = 31;
    move.value = 1;
    move.captured = {{kFaces[2].id, {2}}};
    move.exp = 10;
    move.captures = 2;
    // Sent a moment later, so that the piece is still on its way back when the picture is taken.
    delayCallBack(Stage::get().scene(), 0.2f, [=] { hear(MoveResult{0, {move}, {}, kFaces[0].id}); });
}

/// The third six in a row: the dice break.
LOOK(match_sixes, "ludo/match/three-sixes")
{
    open(makeMiddle(FourPlayers, Classic));
    startTurn(0);
    roll(0, {6, 6});
    Roll third;
    third.playerId = third.ownerId = kFaces[0].id;
    third.value = 6;
    third.isThirdSix = true;
    hear(third);
}
/// A roll can be taken back for two seconds. After that, a touch on `btn_refresh` opens the panel that explains this.
LOOK(match_undo, "ludo/match/undo")
{
    open(makeMiddle(FourPlayers, Classic));
    startTurn(0);
    roll(0, {5}, {0, 1, 2});
}
/// In the second turn, a hint explains how to take back a roll.
LOOK(match_undo_hint, "ludo/match/undo-hint")
{
    open(makeMiddle(FourPlayers, Classic));
    GuideController::begin<LudoGuide>();
    app->userData->refuseGuide();
    for (int turn = 0; turn < 2; ++turn) {
        startTurn(1);
        startTurn(0);
        roll(0, {5}, {0, 1, 2});
    }
}
LOOK(match_auto, "ludo/match/auto")
{
    open(makeMiddle(FourPlayers, Classic));
    startTurn(0);
    hear(AutoPlay{kFaces[0].id, true});
}

LOOK(match_owner, "ludo/match/owner")
{
    waitInPrivateRoom(1, 2);
}
LOOK(match_owner_alone, "ludo/match/owner-alone")
{
    waitInPrivateRoom(1, 1);
}
LOOK(match_guest, "ludo/match/guest")
{
    waitInPrivateRoom(2, 4);
}
LOOK(match_without_host, "ludo/match/without-host")
{
    waitInPrivateRoom(2, 4);
    hear(PlayerLeft{kFaces[3].id});
}

LOOK(match_menu, "ludo/match/menu")
{
    openPanel("btn_menu");
}
LOOK(match_info, "ludo/match/info")
{
    openPanel("btn_info");
}
LOOK(match_teams, "ludo/match/teams")
{
    openPanel("btn_info", TeamUp);
}
LOOK(match_prizes, "ludo/match/prizes")
{
    openPanel("btn_win");
}
LOOK(match_team_prize, "ludo/match/team-prize")
{
    openPanel("btn_win", TeamUp);
}
LOOK(match_faces, "ludo/match/faces")
{
    openPanel("btn_emoji");
}
LOOK(match_chat, "ludo/match/chat")
{
    openPanel("btn_chat");
    say(1, ChatMessage::Text, "مرحبًا! من يبدأ؟");
    say(0, ChatMessage::Phrase, "16");
    say(2, ChatMessage::Emotion, "3");
    say(3, ChatMessage::Text, "I had three pawns home and then this panda sent me back to the very start. Again! 😭");
}
LOOK(match_gifts, "ludo/match/gifts")
{
    open(makeMiddle(FourPlayers, Classic));
    tap(*Stage::get().scene()->find("head_2")->find("btn_head_bg"));
}

/// The sweets have arrived, and the receiver is glad. With --wait, what comes next.
LOOK(match_present, "ludo/match/present")
{
    open(makeMiddle(FourPlayers, Classic));
    readGift("baloot_tangguo");
    hear(Gift{kFaces[1].id, kFaces[2].id, 13, 9});
    play(1.5f);
}

LOOK(match_bubbles, "ludo/match/bubbles")
{
    open(makeMiddle(FourPlayers, Classic));
    say(0, ChatMessage::Text, "Hi!");
    say(1, ChatMessage::Text, "مرحبًا! من يبدأ؟ 🎲");
    say(2, ChatMessage::Emotion, "3");
    say(3, ChatMessage::Text, "One more roll and all of you will see 🔥");
}
LOOK(match_voices, "ludo/match/voices")
{
    open(makeMiddle(FourPlayers, Classic));
    for (int player = 0; player < 4; ++player)
        say(player, ChatMessage::Voice, "", 12 * (player + 1));
}

LOOK(match_won, "ludo/match/won")
{
    end(FourPlayers, makeResult(true));
}
LOOK(match_lost, "ludo/match/lost")
{
    end(FourPlayers, makeResult(false));
}
LOOK(match_won_two, "ludo/match/won-of-two")
{
    end(TwoPlayers, makeSmallResult(2, true));
}
LOOK(match_share_hint, "ludo/match/share-hint")
{
    end(TwoPlayers, makeSmallResult(2, true));
    GuideController::begin<LudoGuide>();
    app->userData->refuseGuide();
    play(4);
}
LOOK(match_lost_two, "ludo/match/lost-of-two")
{
    end(TwoPlayers, makeSmallResult(2, false));
}
LOOK(match_lost_three, "ludo/match/lost-of-three")
{
    end(FourPlayers, makeSmallResult(3, false));
}
LOOK(match_deserted, "ludo/match/deserted")
{
    open(makeMiddle(FourPlayers, Classic));
    hear(PlayerLeft{7003, true});
    hear(PlayerLeft{7004, true});
    hear(makeResult(true));
    play(3);
}
LOOK(match_team_won, "ludo/match/team-won")
{
    end(TeamUp, makeTeamResult(true));
}
LOOK(match_team_lost, "ludo/match/team-lost")
{
    end(TeamUp, makeTeamResult(false));
}
