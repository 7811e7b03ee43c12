#include "app/product/yahtzee/model/Account.h"
#include "app/product/yahtzee/views/YahtzeeGameScene.h"
#include "app/product/yahtzee/views/match/Board.h"
#include "app/product/yahtzee/views/panel/FaceOff.h"
#include "app/utils/common/Effects.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/views/lobby/Rules.h"
#include "engine/nodes/NineSlice.h"
#include "engine/scene/Stage.h"
#include "looks/Look.h"
#include "looks/YahtzeeRooms.h"

using namespace yahtzee;

namespace {

YahtzeeGameScene& open(const RoomInfo& info)
{
    constexpr float kFaceOff = 1.5f;
    openRoom();
    hear(info);
    app->enterScene("yahtzee/views/YahtzeeGameScene");
    play(kFaceOff);
    return dynamic_cast<YahtzeeGameScene&>(*AppBase::getRunningScene());
}

YahtzeeGameScene& openTurn(RoomKind kind = RoomKind::Ranked)
{
    RoomInfo info = makeMiddle(kind);
    PlayerRow& me = info.players[0];
    me.dice = {5, 5, 2, 5, 3};
    me.held = {0, 1, 3};
    me.usedFreeRolls = 1;
    me.secondsLeft = 24;
    return open(info);
}

void openStage(int stage)
{
    RoomInfo info = makeMiddle(RoomKind::Stage);
    info.stage = stage;
    open(info);
}

void end(RoomKind kind, long long winnerId, const std::vector<Award>& awards = {})
{
    RoomInfo info = makeMiddle(kind);
    info.players[0].total = winnerId == kMe ? 312 : 188;
    info.players[1].total = winnerId == kMe || winnerId == Result::kDraw ? 188 : 312;
    open(info);
    hear(Result{winnerId, awards, {FiveOfAKind, SmallStraight, ScoreSheet::kBonusAchievement}});
    play(8);
}

} // namespace

LOOK(dice_turn, "yahtzee/match/turn")
{
    tap(openTurn().board().sheet().getBox(5));
}
/// The bottle on the player's sheet is full, which brings a bonus. Both players have extra points for a second five of
/// a kind.
LOOK(dice_bonus, "yahtzee/match/bonus")
{
    RoomInfo info = makeMiddle();
    for (PlayerRow& player : info.players) {
        player.boxes = {3, 8, 9, 12, 15, -1, 22, -1, 25, 30, 40, 50, -1};
        player.extras[10] = ScoreSheet::kExtra;
    }
    info.players[0].usedFreeRolls = 1;
    info.players[0].dice = {6, 6, 6, 2, 3};
    open(info);
    hear(OwnScore{0, {Sixes, 18, 382, 50, 0, {6, 6, 6, 2, 3}}});
    play(3);
}
LOOK(dice_cut, "yahtzee/match/cut")
{
    openTurn();
    cutLine();
}
LOOK(dice_rolled, "yahtzee/match/rolled")
{
    open(makeMiddle());
    delayCallBack(Stage::get().scene(), 0.6f, [] { hear(Roll{Roll::Done, {6, 6, 6, 2, 3}, 1}); });
}
LOOK(dice_five, "yahtzee/match/five")
{
    openTurn();
    delayCallBack(Stage::get().scene(), 0.1f, [] { hear(Roll{Roll::Done, {5, 5, 5, 5, 5}, 2}); });
}
LOOK(dice_lesson, "yahtzee/match/lesson")
{
    openRoom();
    app->userData->nickname = "Layla";
    app->userData->of<yahtzee::Account>().petId = 5001;
    GameEntryArgs args;
    args.isGuide = true;
    app->enterScene("yahtzee/views/YahtzeeGameScene", args);
}
LOOK(dice_start, "yahtzee/match/start")
{
    RoomInfo info = makeRoomInfo();
    info.operatorId = kMe;
    open(info);
}
LOOK(dice_stage, "yahtzee/match/stage")
{
    openTurn(RoomKind::Stage);
}
LOOK(dice_ice, "yahtzee/match/ice")
{
    openStage(46);
}
LOOK(dice_fire, "yahtzee/match/fire")
{
    openStage(56);
}
LOOK(dice_starlight, "yahtzee/match/starlight")
{
    openStage(51);
}
LOOK(dice_more, "yahtzee/match/more")
{
    RoomInfo info = makeMiddle();
    info.players[0].dice = {5, 5, 2, 5, 3};
    info.players[0].usedFreeRolls = 3;
    open(info);
    play(1);
}
LOOK(dice_auto, "yahtzee/match/auto")
{
    openTurn();
    hear(AutoPlay{kMe, true});
}
LOOK(dice_other, "yahtzee/match/other")
{
    RoomInfo info = makeMiddle();
    info.operatorId = kOther;
    open(info);
    delayCallBack(Stage::get().scene(), 0.1f, [] { hear(OtherScore{kOther, {3, 9, 105, 0, 0, {3, 3, 3, 1, 6}}}); });
}
LOOK(dice_skill, "yahtzee/match/skill")
{
    RoomInfo info = makeMiddle();
    info.players[0].petId = 5017;
    tap(*open(info).find("btn_skill"));
    play(0.5f);
}
LOOK(dice_tip, "yahtzee/match/tip")
{
    tap(openTurn().board().sheet().getSign(LargeStraight));
}
LOOK(dice_tip_bonus, "yahtzee/match/tip/bonus")
{
    tap(*openTurn().find("icon_section_honus"));
}
LOOK(dice_present, "yahtzee/match/present")
{
    openTurn();
    hear(Gift{kOther, kMe, 14, 9});
    play(0.9f);
}
LOOK(dice_menu, "yahtzee/match/menu")
{
    tap(*openTurn().find("btn_menu"));
}
LOOK(dice_help, "yahtzee/match/help")
{
    Rules::open(openTurn());
    play(1);
}
LOOK(dice_chat, "yahtzee/match/chat")
{
    tap(*openTurn().find("btn_chat"));
}
/// The first message in the chat takes the place of a row of phrases.
LOOK(dice_chat_begins, "yahtzee/match/chat/begins")
{
    tap(*openTurn().find("btn_chat"));
    delayCallBack(Stage::get().scene(), 1, [] { sayInRoom(kOther, ChatMessage::Phrase, "15"); });
}
LOOK(dice_chat_lines, "yahtzee/match/chat/lines")
{
    YahtzeeGameScene& match = openTurn();
    sayInRoom(kOther, ChatMessage::Phrase, "15");
    sayInRoom(kMe, ChatMessage::Text, "Wait until I roll the sixes!");
    sayInRoom(kOther, ChatMessage::Emotion, "4");
    play(5);
    tap(*match.find("btn_chat"));
}
/// The chat grows as far as the players' pictures.
LOOK(dice_chat_long, "yahtzee/match/chat/long")
{
    YahtzeeGameScene& match = openTurn();
    for (int line = 1; line <= 20; ++line)
        sayInRoom(line % 3 ? kMe : kOther, ChatMessage::Phrase, std::to_string(line % 15 + 1));
    play(5);
    tap(*match.find("btn_chat"));
}
LOOK(dice_chat_phrases, "yahtzee/match/chat/phrases")
{
    tap(*openTurn().find("btn_chat"));
    play(0.5f);
    tap(*Stage::get().scene()->find("btn_emoji"));
}
LOOK(dice_face_off, "yahtzee/match/face-off")
{
    YahtzeeGameScene& match = openTurn(RoomKind::Ranked);
    delayCallBack(&match, 0.2f, [&match] { match.add(std::make_unique<FaceOff>(match.room(), match.board()), 50); });
}

LOOK(dice_owner_alone, "yahtzee/match/owner-alone")
{
    RoomInfo info = makeRoomInfo(RoomKind::Friends);
    info.state = 0;
    info.players.resize(1);
    open(info);
}
LOOK(dice_owner, "yahtzee/match/owner")
{
    RoomInfo info = makeRoomInfo(RoomKind::Friends);
    info.state = 0;
    open(info);
}
LOOK(dice_guest, "yahtzee/match/guest")
{
    RoomInfo info = makeRoomInfo(RoomKind::Friends);
    info.state = 0;
    info.creatorId = kOther;
    open(info);
}

LOOK(dice_won, "yahtzee/result/won")
{
    end(RoomKind::Ranked, kMe, {{"gold", 550, 5001, "+10%"}, {"exp", 20}, {"diamonds", 50}});
}
LOOK(dice_won_cheaply, "yahtzee/result/won/cheaply")
{
    end(RoomKind::Ranked, kMe, {{"gold", 550, 5006, "-5%"}, {"exp", 20}, {"diamonds", 50}});
}
LOOK(dice_stage_won, "yahtzee/result/stage")
{
    end(RoomKind::Stage, kMe);
}
LOOK(dice_stage_lost, "yahtzee/result/stage-lost")
{
    end(RoomKind::Stage, kOther);
    SERVERTIME = 1700000000;
    for (int realm = 1; realm <= 12; ++realm)
        app->userData->of<Account>().progress[realm] = {9, SERVERTIME + 600};
    play(3);
}
LOOK(dice_lost, "yahtzee/result/lost")
{
    end(RoomKind::Friends, kOther);
}
LOOK(dice_left, "yahtzee/result/left")
{
    RoomInfo info = makeMiddle();
    info.players[1].total = 130;
    open(info);
    hear(Result{kMe, {{"gold", 550}}, {}});
    play(8);
}
LOOK(dice_draw, "yahtzee/result/draw")
{
    end(RoomKind::Ranked, Result::kDraw);
}
LOOK(dice_challenge, "yahtzee/result/challenge")
{
    end(RoomKind::Challenge, kMe);
}
LOOK(dice_share, "yahtzee/result/share")
{
    end(RoomKind::Ranked, kMe, {{"gold", 550}, {"exp", 20}});
    tap(*Stage::get().scene()->find("sp_share"));
}
