#include "app/Call.h"
#include "app/product/guess/config/GuessConfigHelp.h"
#include "app/product/guess/views/DrawGameScene.h"
#include "app/product/guess/views/result/RoundPicture.h"
#include "app/product/guess/views/result/Settlement.h"
#include "app/utils/network/RoomReply.h"
#include "app/utils/views/common/Loading.h"
#include "app/utils/views/lobby/Profile.h"
#include "app/utils/views/lobby/Settings.h"
#include "app/utils/views/lobby/Shortage.h"
#include "app/utils/views/lobby/Store.h"
#include "app/utils/views/party/GoldChange.h"
#include "engine/ui/TextField.h"
#include "server/tables/GuessTable.h"
#include "support/ServerTest.h"
#include "support/StandInHost.h"

#include <set>

namespace guess {

namespace {

class GuessSceneTest : public ServerTest {
protected:
    GuessSceneTest()
    {
        useTable(GAME_GUESS_ID);
        Platform::gameId = GAME_GUESS_ID;
        start();
    }

    void start()
    {
        const json login = logInToPlay("mia");
        LoginReply(login, Call::prepareLogin()).takeAccount();
        gotoGameScene(login, true);
        room = std::dynamic_pointer_cast<GameUser>(app->gameUser);
        table = std::dynamic_pointer_cast<server::GuessTable>(dev->lobby.findTable(room->room_id));
        playUntil([&] { return !room->roomPlayers.empty(); });
    }
    json logInToPlay(const std::string& name)
    {
        return ask(ACT_LOGIN_CODE, {{"accName", name}, {"password", "any"}, {"gameId", GAME_GUESS_ID}});
    }
    std::shared_ptr<GameUser> join(const std::string& name)
    {
        const json login = logInToPlay(name);
        auto friendly =
            std::make_shared<GameUser>(toInteger(fieldOf(login, "player"), "playerId"),
                                       toInteger(fieldOf(login, "account"), "aid"), toText(login, "sessionId"));
        friendly->setRoomInfo(fieldOf(login, "room"));
        friendly->line->onConnected([room = friendly.get()] {
            room->stopPlaying();
            room->line->send(TcpFrame::Login, {room->sessionId, room->room_id, room->playerId, room->aid, "en", 0});
        });
        friendly->line->connect("127.0.0.1", int(toInteger(fieldOf(login, "gameServer"), "port")));
        return friendly;
    }

    void playUntil(const std::function<bool()>& condition)
    {
        constexpr int kLongest = 30 * 900; // 15 minutes, in frames
        for (int frame = 0; frame < kLongest && !condition() && !HasFailure(); ++frame)
            stage.advance(1 / 30.0f);
        ASSERT_TRUE(condition());
    }
    void playUntilOwn(Phase phase)
    {
        playUntil([&] { return room->isDrawer() && room->getPhase() == phase; });
        advance(0.5f);
    }
    template <class View> View* shown() const
    {
        return dynamic_cast<View*>(
            scene().search([](const Node& node) { return dynamic_cast<const View*>(&node) != nullptr; }));
    }
    ViewBase& scene() const { return *AppBase::getRunningScene(); }
    Node* part(const std::string& name) const { return scene().find(name); }
    bool says(const std::string& text) const
    {
        return scene().search([&](const Node& node) {
            const auto* label = dynamic_cast<const Label*>(&node);
            return label && label->visibleOnStage() && label->text() == text;
        }) != nullptr;
    }
    /// Gives the room a message that the server has not sent.
    template <class Message> void hear(const Message& message)
    {
        room->dataDispatch(Message::command, Entries::write(message));
    }

    std::shared_ptr<GameUser> room;
    std::shared_ptr<server::GuessTable> table;
};

TEST_F(GuessSceneTest, TheFingerDrawsWhatEverybodySees)
{
    playUntilOwn(Phase::Choosing);
    tap(part("ci_bg2"));
    playUntilOwn(Phase::Drawing);
    EXPECT_EQ(part("ttf_tishi") ? dynamic_cast<Label*>(part("ttf_tishi"))->text() : "", table->wordFor(room->playerId));

    const Vec2 middle = middleOf(*part("draw_bg"));
    stage.touchBegan(0, middle);
    EXPECT_EQ(room->picture.operations().size(), 1u) << "at once";
    stage.touchEnded(0, middle);
    drag(middle, middle + Vec2{100, 50});
    drag(middle, middle + Vec2{-100, 50});
    advance(1);
    EXPECT_EQ(table->picture().operations().size(), 3u);
    EXPECT_TRUE(table->picture() == room->picture);

    room->undo();
    drag(middle, middle + Vec2{0, 90}); // before the server has answered the undo
    advance(1);
    EXPECT_EQ(table->picture().operations().size(), 3u);
    EXPECT_TRUE(table->picture() == room->picture);

    drag(middle, middle + Vec2{50, 90});
    cutLines();
    drag(middle, middle + Vec2{90, 0});
    playUntil([&] { return table->picture().operations().size() == 5 && room->picture == table->picture(); });
    EXPECT_EQ(table->refusals(), 0);
}

TEST_F(GuessSceneTest, AThumbOnThePageLeavesThePencilToTheOtherHand)
{
    playUntilOwn(Phase::Choosing);
    tap(part("ci_bg2"));
    playUntilOwn(Phase::Drawing);
    const Node& page = *part("draw_bg");
    const Vec2 middle = middleOf(page);
    const auto strokes = [this] { return room->picture.operations().size(); };
    const Vec2 thumb = page.toScreen({60, page.size().height / 2});
    stage.touchBegan(1, thumb);
    stage.touchMoved(1, thumb + Vec2{0, 30}); // the thumb slips
    advance(1.1f);
    drag(middle, middle + Vec2{100, 50});
    EXPECT_EQ(strokes(), 2u);
    stage.touchEnded(1, thumb);

    stage.touchBegan(0, middle);
    stage.touchMoved(0, middle + Vec2{0, 90});
    advance(1);
    stage.touchBegan(2, middle + Vec2{90, 0});
    stage.touchMoved(0, middle + Vec2{0, 120});
    EXPECT_EQ(strokes(), 3u) << "the drawing finger keeps the picture, also at rest";
    stage.touchEnded(2, middle);
    stage.touchEnded(0, middle);

    stage.touchBegan(0, middle);
    for (int turn = 0; turn < 2; ++turn)
        for (const Vec2 corner : {Vec2{15, 0}, {15, 15}, {0, 15}, {0, 0}}) // draws an eye
            stage.touchMoved(0, middle + corner);
    advance(2);
    stage.touchBegan(2, middle + Vec2{90, 0});
    stage.touchMoved(0, middle + Vec2{15, 0});
    EXPECT_EQ(strokes(), 4u) << "nor does a small stroke lose it";
}

TEST_F(GuessSceneTest, TheNextGameBeginsWhenItWasSaidWhoeverComesAndGoes)
{
    playUntil([&] { return table->gamesPlayed() == 1; });
    playUntil([&] { return room->getPhase() == Phase::Waiting; });
    advance(0.1f);
    room->ask(Guess{"well played"}); // so that the player counts as awake
    const double end = stage.time();
    const auto count = [this] { return atoi(dynamic_cast<Label*>(part("remaining_time"))->text().c_str()); };
    int last = count();
    EXPECT_EQ(last, 15);
    std::shared_ptr<GameUser> omar;
    playUntil([&] {
        const double passed = stage.time() - end;
        if (passed > 4 && !omar)
            omar = join("omar");
        if (passed > 9 && omar->getProgress() == BaseUser::Progress::Waiting)
            omar->ask(party::AskLeave{});
        const int left = count();
        EXPECT_LE(std::abs(std::exchange(last, left) - left), 1) << "after " << passed << " s";
        return table->stage() != Phase::Waiting;
    });
    EXPECT_NEAR(stage.time() - end, 15, 0.5);
}

TEST_F(GuessSceneTest, WhoWaitsSeesWhatTheGameMayCost)
{
    advance(0.1f);
    EXPECT_TRUE(says("500"));
    playUntil([&] { return room->getPhase() == Phase::Choosing; });
    EXPECT_FALSE(part("stake")->visibleOnStage());
}

TEST_F(GuessSceneTest, WhoIsTooPoorForASeatIsLedToTheStore)
{
    SeatAnswer answer;
    answer.result = SeatAnswer::TooPoor;
    hear(answer);
    advance(0.5f);
    EXPECT_TRUE(shown<Shortage>());
}

TEST_F(GuessSceneTest, EveryScreenHasTheSamePageAndRoomForItsTools)
{
    room->line->hold({}); // keeps the server's own messages away
    for (const float width : {540.0f, 576.0f, 720.0f, 960.0f}) {
        SCOPED_TRACE(width);
        stage.setWindow({width, 1280});
        hear(Drawer{room->playerId});
        hear(StageChange{int(Phase::Choosing), 10});
        hear(StageChange{int(Phase::Drawing), 80});
        advance(0.5f);
        const Vec2 middle = middleOf(*part("draw_bg"));
        drag(middle, middle + Vec2{80, 80});
        const Picture::Mark line = room->picture.operations().back().marks.back();
        const int right = (line.x - line.fromX) * 580, up = (line.y - line.fromY) * 676;
        EXPECT_GT(right, 0);
        EXPECT_NEAR(right, up, 2 * 676) << "others see it as steep";
        const Vec2 beside = part("draw_bg")->toScreen({-15, part("draw_bg")->size().height / 2});
        const size_t strokes = room->picture.operations().size();
        drag(beside, beside + Vec2{90, 0});
        EXPECT_EQ(room->picture.operations().size(), strokes + 1) << "it begins where the finger comes in";
        for (const char* tool : {"btn_rewoke", "btn_revoke", "btn_pen_color1", "btn_pen_color4", "btn_eraser"})
            EXPECT_TRUE(middleOf(*part(tool)).x > 20 && middleOf(*part(tool)).x < width - 20) << tool;
    }
}

TEST_F(GuessSceneTest, AGameGoesFromTurnToTurnAndTheRankingStaysForAWhile)
{
    playUntil([&] { return room->getPhase() == Phase::Drawing && !room->isDrawer(); });
    auto* field = shown<TextField>();
    tap(field);
    type("a worm?");
    stage.textTarget()->submitText();
    type(table->wordFor(room->playerId)); // the keyboard is still open
    tap(part("btn_send"));
    playUntil([&] { return room->getSeatedMe()->sum_score > 0; });
    EXPECT_EQ(field->text(), "");
    playUntil([&] { return says("You got it!"); });
    EXPECT_TRUE(std::any_of(room->chatList.begin(), room->chatList.end(),
                            [this](const auto& line) { return line.playerId == room->playerId; }));
    playUntil([&] { return shown<RoundPicture>() != nullptr; });
    EXPECT_EQ(room->getPhase(), Phase::Showing);
    EXPECT_FALSE(room->answer.empty());
    playUntil([&] { return room->getPhase() == Phase::Choosing; });
    EXPECT_FALSE(shown<RoundPicture>());
    playUntil([&] { return shown<Settlement>() != nullptr; });
    advance(5);
    EXPECT_TRUE(shown<Settlement>()) << "though the room waits for the next game";
    EXPECT_EQ(room->room_state, 0);
    advance(8);
    EXPECT_FALSE(shown<Settlement>());
}

TEST_F(GuessSceneTest, TwoFriendsPlayAGameThoughTheClientOfTheDrawerEnds)
{
    const std::shared_ptr<GameUser> omar = join("omar");
    ASSERT_EQ(omar->room_id, room->room_id);
    const auto playOmar = [&] {
        if (omar->isDrawer() && omar->getPhase() == Phase::Choosing && omar->mayChoose() && !omar->offer.words.empty())
            omar->chooseWord(omar->offer.words[0]);
    };
    playUntil([&] {
        playOmar();
        return room->isDrawer() && room->getPhase() == Phase::Choosing;
    });
    advance(0.5f);
    tap(part("ci_bg2"));
    playUntilOwn(Phase::Drawing);
    const std::string word = table->wordFor(room->playerId);
    const Vec2 middle = middleOf(*part("draw_bg"));
    drag(middle, middle + Vec2{100, 50});
    advance(1);

    room->line->close();
    advance(5);
    start();
    playUntil([&] { return room->isDrawer() && room->getPhase() == Phase::Drawing; });
    advance(0.5f);
    EXPECT_EQ(dynamic_cast<Label*>(part("ttf_tishi"))->text(), word);
    EXPECT_EQ(room->picture.operations().size(), 1u);
    drag(middle, middle + Vec2{-100, 50});
    advance(1);
    EXPECT_TRUE(omar->picture == room->picture);
    EXPECT_EQ(omar->picture.operations().size(), 2u);

    omar->ask(Guess{table->wordFor(omar->playerId)});
    playUntil([&] { return omar->getSeatedMe()->sum_score > 0; });
    playUntil([&] {
        playOmar();
        return shown<Settlement>() != nullptr;
    });
    EXPECT_EQ(table->refusals(), 0);
    omar->line->close();
}

TEST_F(GuessSceneTest, WhoWasAwayWhenTheGameEndedSeesTheRanking)
{
    std::set<long long> drawers;
    playUntil([&] {
        drawers.insert(table->drawer());
        return drawers.size() == room->roomPlayers.size() && room->getPhase() == Phase::Showing;
    });
    dev->trouble.breakAfterSent = 0;
    playUntil([&] { return table->gamesPlayed() == 1; });
    advance(4);
    EXPECT_FALSE(shown<Settlement>());
    dev->trouble.breakAfterSent = server::Trouble::kNever;
    // News of a network makes the client connect at once, before the next game begins.
    scene().qelGlobalOnNetworkStateChanged(1);
    playUntil([&] { return shown<Settlement>() != nullptr; });
    EXPECT_EQ(app->userData->getGold(), account().gold);
    EXPECT_FALSE(says("Next game: …")) << "the count-down has begun";
}

TEST_F(GuessSceneTest, WhoComesBackToTheNextGameReadsWhatTheLastOneHasBrought)
{
    playUntil([&] { return room->getPhase() == Phase::Drawing && !room->isDrawer(); });
    room->ask(Guess{table->wordFor(room->playerId)});
    playUntil([&] { return room->getSeatedMe()->sum_score > 0; });
    const long long gold = account().gold;
    dev->trouble.breakAfterSent = 0;
    playUntil([&] { return table->gamesPlayed() == 1 && table->stage() == Phase::Drawing; });
    dev->trouble.breakAfterSent = server::Trouble::kNever;
    scene().qelGlobalOnNetworkStateChanged(1);
    playUntil([&] { return says("The game ended while you were away"); });
    playUntil([&] { return says("Gold: " + goldChange(account().gold - gold)); });
}

TEST_F(GuessSceneTest, AGuessThatALostLineHasHeldUpStillCounts)
{
    playUntil([&] { return room->getPhase() == Phase::Drawing && !room->isDrawer(); });
    shown<TextField>()->setText(table->wordFor(room->playerId));
    tap(part("btn_send"));
    cutLines();
    playUntil([&] { return room->getSeatedMe()->sum_score > 0; });
}

TEST_F(GuessSceneTest, WhoSleepsThroughAGamePaysForNoOther)
{
    server::Account& mia = account();
    playUntil([&] { return shown<Settlement>() != nullptr; });
    const long long gold = mia.gold;
    playUntil([&] { return mia.table.expired(); });
    EXPECT_EQ(mia.gold, gold);
    playUntil([this] { return stage.scene()->find("btn_sure") != nullptr; });
    EXPECT_EQ(messages(), std::vector<std::string>{GuessConfigHelp::getTip("GUESS_REMOVED")});
    advance(0.5f);
    tap(stage.scene()->find("btn_sure"));
    playUntil([] { return !dynamic_cast<DrawGameScene*>(AppBase::getRunningScene()); });
}

TEST_F(GuessSceneTest, WhoIsRemovedOnAPhoneFindsAnotherRoom)
{
    StandInHost phone(StandInHost::Ios);
    phone.serve = [](const std::string& method, const json& values) {
        return method == "getipv6host" ? json(toText(values, "url")) : json();
    };
    Platform::uid = "mia";
    Call::current.roomId = room->room_id;
    table->leave(*table->find(room->playerId));
    playUntil([this] { return stage.scene()->find("btn_sure") != nullptr; });
    advance(0.5f);
    tap(stage.scene()->find("btn_sure"));
    playUntil([&] { return app->gameUser && app->gameUser != room && !app->gameUser->roomPlayers.empty(); });
    EXPECT_TRUE(dynamic_cast<DrawGameScene*>(&scene()));
}

TEST_F(GuessSceneTest, WhoIsCalledAwayAfterAGameReadsTheRankingAndPlaysNoOther)
{
    app->userData->defaultName = "mia"; // the name with which the client logs in to the other game
    playUntil([&] { return shown<Settlement>() != nullptr; });
    Call::current = Call{GAME_LUDO_ID};
    Call::current.roomId = 77;
    Call::current.isPostponed = true;
    playUntil([&] { return account().table.expired(); });
    EXPECT_TRUE(shown<Settlement>());
    playUntil([] { return !dynamic_cast<DrawGameScene*>(AppBase::getRunningScene()); });
    EXPECT_FALSE(Call::current.isPostponed);
}

TEST_F(GuessSceneTest, WhoWantsToLeaveIsGoneAtOnce)
{
    tap(part("btn_close"));
    playUntil([] { return !dynamic_cast<DrawGameScene*>(AppBase::getRunningScene()); });
    EXPECT_TRUE(messages().empty());
}

/// Without enough gold, the player is removed. They must buy some or leave, since the server would refuse their next
/// login.
TEST_F(GuessSceneTest, WhoIsRemovedForWantOfGoldGetsSomeOrLeaves)
{
    StandInHost phone(StandInHost::Ios);
    phone.serve = [](const std::string& method, const json& values) {
        return method == "getipv6host" ? json(toText(values, "url")) : json();
    };
    Platform::uid = "mia";
    server::Account& mia = account();
    mia.gold = 100;
    playUntil([&] { return shown<Settlement>() != nullptr; });
    playUntil([&] { return shown<Shortage>() != nullptr; });
    EXPECT_FALSE(shown<Settlement>()) << "the result shows first";
    cutLines();
    scene().qelGlobalfunctionOnResume(); // the player comes back from the host app
    advance(6);
    EXPECT_FALSE(room->line->isConnected()) << "the client does not log in again";
    for (const long long gold : {200, 1000}) {
        ASSERT_TRUE(shown<Shortage>());
        tap(shown<Shortage>()->find("btn_recharge"));
        advance(1);
        mia.gold = gold;
        HttpRpcCode::updatePlayerInfo();
        advance(1);
        ASSERT_TRUE(shown<Store>());
        shown<Store>()->onCross();
        advance(1);
    }
    playUntil([&] { return app->gameUser && app->gameUser != room && !app->gameUser->roomPlayers.empty(); });
    EXPECT_TRUE(dynamic_cast<DrawGameScene*>(&scene()));
}

TEST_F(GuessSceneTest, WhoIsRemovedBeforeThePictureOfTheTurnPlaysOnOnceThePaymentHasArrived)
{
    StandInHost phone(StandInHost::Ios);
    phone.serve = [](const std::string& method, const json& values) {
        return method == "getipv6host" ? json(toText(values, "url")) : json{{"result", 1}};
    };
    Platform::uid = "mia";
    server::Account& mia = account();
    playUntil([&] { return shown<RoundPicture>() != nullptr; });
    mia.gold = 100;
    app->userData->setGold(100);
    hear(PersonLeft{room->playerId, 1});
    advance(1);
    ASSERT_TRUE(shown<Shortage>());
    EXPECT_TRUE(says(GuessConfigHelp::getTip("GUESS_TIP24")));
    tap(shown<Shortage>()->find("btn_recharge"));
    advance(1);
    dev->trouble.answersLate = 5;
    mia.paidProducts = {"1"};
    Platform::startPay("1", nullptr);
    advance(0.5f);
    shown<Store>()->onCross();
    advance(0.5f);
    if (Shortage* question = shown<Shortage>())
        question->onCross();
    advance(2);
    EXPECT_TRUE(dynamic_cast<Loading*>(Cover::top()));
    playUntil([&] { return app->gameUser && app->gameUser != room && !app->gameUser->roomPlayers.empty(); });
    EXPECT_TRUE(dynamic_cast<DrawGameScene*>(&scene()));
}

TEST_F(GuessSceneTest, WhatIsOpenMakesRoomForTheOwnTurn)
{
    playUntil([&] { return room->getPhase() == Phase::Drawing && !room->isDrawer(); });
    shown<TextField>()->setText("a worm wi");
    tap(part("btn_set"));
    scene().onNotEnoughCoinsHandle();
    EXPECT_TRUE(shown<Settings>() && shown<Shortage>());
    playUntilOwn(Phase::Choosing);
    EXPECT_FALSE(shown<Settings>() || shown<Shortage>());
    tap(part("ci_bg1"));
    playUntil([&] { return room->getPhase() == Phase::Showing; });
    EXPECT_EQ(shown<TextField>()->text(), "a worm wi") << "the player can write on";
}

TEST_F(GuessSceneTest, WhatIsOpenMakesRoomForThePictureAndTheRanking)
{
    playUntil([&] { return room->getPhase() == Phase::Showing; });
    tap(part("btn_set"));
    EXPECT_TRUE(shown<Settings>());
    playUntil([&] { return shown<RoundPicture>() != nullptr; });
    EXPECT_FALSE(shown<Settings>());
    playUntil([&] { return room->getPhase() == Phase::Drawing; });
    tap(part("btn_set"));
    EXPECT_TRUE(shown<Settings>());
    hear(Ranking());
    EXPECT_FALSE(shown<Settings>());
}

TEST_F(GuessSceneTest, ACardThatTheServerTellsLateStaysAwayFromTheOwnTurn)
{
    const Ref<Profile> card = Profile::openOf(scene(), room->playerId);
    EXPECT_TRUE(card->visibleOnStage()) << "it waits for the server in sight";
    hear(Drawer{room->playerId});
    hear(StageChange{int(Phase::Choosing), 10});
    EXPECT_FALSE(card);
}

TEST_F(GuessSceneTest, TheGameGoesOnInANewLanguage)
{
    playUntil([&] { return room->getPhase() == Phase::Drawing && !room->isDrawer(); });
    const Vec2 way = middleOf(*part("btn_close"));
    for (const char* button : {"btn_set", "btn_language", "ar", "btn_confirm"}) {
        tap(part(button));
        advance(0.5f);
    }
    EXPECT_GT(middleOf(*part("btn_close")).x, way.x) << "on the other side";
    EXPECT_TRUE(says(GuessConfigHelp::getTip("GUESS_START_GAME", "ar")));
    EXPECT_FALSE(says(GuessConfigHelp::getTip("GUESS_START_GAME", "en")));
    EXPECT_EQ(account().language, "ar");
    playUntilOwn(Phase::Choosing);
    EXPECT_TRUE(says(GuessConfigHelp::getTip("GUESS_STAGE_XUANCI", "ar")));
    tap(part("ci_bg1"));
    playUntilOwn(Phase::Drawing);
    EXPECT_TRUE(says(table->wordFor(room->playerId)));
}

TEST_F(GuessSceneTest, RefusedWordsLeaveTheOldOnesToChooseFrom)
{
    playUntilOwn(Phase::Choosing);
    const std::string word = room->offer.words[0].text;
    hear(WordOffer{1, 1, {}, 20});
    EXPECT_EQ(messages().size(), 1u);
    EXPECT_EQ(app->userData->getGold(), 20);
    advance(2); // until the toast has gone
    tap(part("ci_bg1"));
    playUntilOwn(Phase::Drawing);
    EXPECT_EQ(table->wordFor(room->playerId), word);
}

TEST_F(GuessSceneTest, ARoomThatIsToldAgainLeavesTheTurnAsItIs)
{
    playUntil([&] { return room->getPhase() == Phase::Drawing && room->picture.operations().size() > 2; });
    const auto seconds = [this] { return std::stoi(dynamic_cast<Label*>(part("remaining_time"))->text()); };
    const int left = seconds();
    RoomInfo info;
    info.room_state = 1;
    info.operatorId = room->operatorId;
    info.operatorState = int(Phase::Drawing);
    info.operatorStageLeftTime = 3;
    for (const auto& [id, player] : room->roomPlayers) {
        PlayerRow row;
        row.playerId = id;
        row.seat = player->seatId;
        info.players.push_back(row);
    }
    hear(info);
    EXPECT_GE(seconds(), left - 1);
    EXPECT_FALSE(room->picture.operations().empty());
}

} // namespace

} // namespace guess
