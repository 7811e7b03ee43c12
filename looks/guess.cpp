#include "app/GameIds.h"
#include "app/MyApp.h"
#include "app/Platform.h"
#include "app/product/guess/model/GameUser.h"
#include "app/product/guess/views/panel/AudienceStrip.h"
#include "app/utils/models/UserData.h"
#include "app/utils/views/gift/GiftSheet.h"
#include "app/utils/views/party/LogPanel.h"
#include "engine/scene/Stage.h"
#include "looks/Look.h"
#include "looks/Room.h"
#include "server/players/Sketch.h"

using namespace guess;

namespace {

struct Face {
    long long id;
    const char* name;
    const char* picture;
    int sex;
};
constexpr Face kFaces[] = {{7001, "Mia", "cat", 2},    {7002, "Layla", "rabbit", 2},
                           {7003, "سلمان", "lion", 1}, {7004, "小明", "panda", 1},
                           {7005, "Budi", "tiger", 1}, {7006, "Noura 🦄", "unicorn", 2}};
constexpr int kSnail = 7;

template <class Row> Row makeRow(const Face& face)
{
    Row row;
    row.playerId = face.id;
    row.aid = face.id;
    row.nickname = face.name;
    row.sex = face.sex;
    row.icon = std::string(face.picture) + ".png";
    return row;
}

RoomInfo makeRoom(int players, bool isPlaying)
{
    RoomInfo info;
    info.room_id = 204817;
    info.ante = 500;
    info.room_state = isPlaying;
    for (int i = 0; i < players; ++i) {
        auto row = makeRow<PlayerRow>(kFaces[i]);
        row.seat = i + 1;
        row.isReady = 1;
        row.sum_score = isPlaying ? (i * 5 + 14) % 17 : 0;
        info.players.push_back(row);
    }
    return info;
}

void open(const RoomInfo& info)
{
    Platform::gameId = GAME_GUESS_ID;
    app->userData = std::make_unique<UserData>(kFaces[0].id, 42, "session");
    app->userData->setGold(48200);
    for (const Face& face : kFaces)
        giveFace(face.id, face.picture);
    app->gameUser = std::make_shared<GameUser>(kFaces[0].id, 42, "session");
    app->enterScene("guess/views/DrawGameScene", GameEntryArgs());
    play(0.2f);
    hear(info);
    play(0.5f);
}

void openTurn(int drawer)
{
    open(makeRoom(6, true));
    hear(Drawer{kFaces[drawer].id});
    hear(StageChange{int(Phase::Choosing), 10});
}

void draw(int drawer)
{
    openTurn(drawer);
    if (drawer == 0)
        dynamic_cast<GameUser&>(*app->gameUser).chooseWord({kSnail, "Snail"});
    hear(JudgeLine{4, {kFaces[drawer].id, "Animal"}});
    hear(Hints{{"Animal", "5 letters"}, 1});
    hear(StageChange{int(Phase::Drawing), 80});
    dynamic_cast<GameUser&>(*app->gameUser).picture.take(server::readSketch(kSnail));
    hear(ChatLine{kFaces[4].id, "a worm with a hat?"});
    hear(Answer{kFaces[3].id, 1, "1", 7, 16});
    hear(Answer{kFaces[2].id, 0, "cinnamon roll!", 0, 11});
    play(2.5f);
}

} // namespace

LOOK(guess_waiting, "guess/waiting")
{
    open(makeRoom(3, false));
    hear(JudgeLine{1, {kFaces[0].id}});
    hear(ChatLine{kFaces[1].id, "Who can draw a horse?"});
    hear(ChatLine{kFaces[2].id, "Nobody can"});
    play(1);
}

LOOK(guess_words, "guess/words")
{
    openTurn(0);
    hear(WordOffer{0, 0, {{7, "Snail"}, {12, "Rainbow"}, {31, "Guitar"}, {165, "Traffic light"}}, {}});
}

LOOK(guess_choosing, "guess/choosing")
{
    openTurn(3);
    hear(JudgeLine{kAwayLine, {kFaces[3].id}});
}

LOOK(guess_drawing, "guess/drawing")
{
    draw(0);
}

LOOK(guess_watching, "guess/watching")
{
    draw(1);
}

LOOK(guess_right, "guess/right")
{
    draw(1);
    hear(Answer{kFaces[0].id, 1, "0", 5, 19});
}

LOOK(guess_right_watching, "guess/right-watching")
{
    draw(1);
    RoomInfo info = makeRoom(6, true);
    info.operatorId = kFaces[1].id;
    info.operatorState = int(Phase::Drawing);
    info.players.erase(info.players.begin());
    info.viewers.push_back(makeRow<PersonRow>(kFaces[0]));
    hear(info);
    hear(ChatLine{kFaces[0].id, "Snail"});
    hear(Answer{kFaces[0].id, 1});
}

LOOK(guess_understood, "guess/understood")
{
    draw(0);
    hear(Answer{kFaces[4].id, 1, "0", 6, 6});
}

LOOK(guess_present, "guess/present")
{
    draw(1);
    hear(Gift{{kFaces[2].id, kFaces[1].id, 13, 9}});
    play(0.9f);
}

LOOK(guess_cut, "guess/cut")
{
    draw(1);
    cutLine();
}

LOOK(guess_round, "guess/round")
{
    draw(1);
    hear(JudgeLine{kAnswerLine, {"Snail", 1, kFaces[1].id, 2}});
    hear(StageChange{int(Phase::Showing), 10});
    play(2.5f);
}

LOOK(guess_round_present, "guess/round/present")
{
    look_guess_round(scene);
    hear(Gift{{kFaces[0].id, kFaces[1].id, 12, 1}});
    play(0.4f);
}

LOOK(guess_round_own, "guess/round/own")
{
    openTurn(0);
    hear(StageChange{int(Phase::Drawing), 80});
    dynamic_cast<GameUser&>(*app->gameUser).picture.take(server::readSketch(kSnail));
    for (int i = 1; i < 6; ++i)
        hear(Answer{kFaces[i].id, 1, i == 1 ? "1" : "0", 8 - i, 20});
    hear(JudgeLine{kAnswerLine, {"Snail", 5, kFaces[0].id, 0}});
    hear(StageChange{int(Phase::Showing), 10});
    hear(Answer{kFaces[0].id, 1, "0", 0, 14});
    play(2.5f);
}

LOOK(guess_round_unguessed, "guess/round/unguessed")
{
    openTurn(1);
    hear(StageChange{int(Phase::Drawing), 80});
    dynamic_cast<GameUser&>(*app->gameUser).picture.take(server::readSketch(kSnail));
    hear(JudgeLine{kAnswerLine, {"Snail", 0, kFaces[1].id, 0}});
    hear(StageChange{int(Phase::Showing), 10});
    play(2.5f);
}

LOOK(guess_ranking, "guess/ranking")
{
    open(makeRoom(6, true));
    for (const auto& [id, points] : {std::pair(7004, 23), {7001, 17}, {7003, 12}, {7002, 9}, {7006, 4}, {7005, 0}})
        hear(Answer{id, 1, "0", 0, points});
    hear(Ranking{{{7004, 500, "CN"},
                  {7001, 100, "AE"},
                  {7003, 100, "SA"},
                  {7002, 100, "MA"},
                  {7006, 100, "KW"},
                  {7005, -500, "ID"}}});
    hear(Restart());
    hear(party::Begin{party::Begin::Soon, {}});
    play(1);
}

LOOK(guess_gift, "guess/gift")
{
    open(makeRoom(6, true));
    app->userData->setDiamonds(1250);
    AppBase::getRunningScene()->add<GiftSheet>(kFaces[2].id, nullptr);
}

LOOK(guess_audience, "guess/audience")
{
    RoomInfo info = makeRoom(3, false);
    for (int i = 3; i < 6; ++i)
        info.viewers.push_back(makeRow<PersonRow>(kFaces[i]));
    open(info);
    auto& room = dynamic_cast<GameUser&>(*app->gameUser);
    AppBase::getRunningScene()->add<AudienceStrip>(room, Size{Stage::get().size().width, 0}, nullptr);
}

LOOK(guess_log, "guess/log")
{
    open(makeRoom(3, false));
    AppBase::getRunningScene()->add<LogPanel>(*AppBase::getRunningScene());
}
