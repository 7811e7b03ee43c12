#include "app/product/ludo/config/LudoConfigHelp.h"
#include "app/product/ludo/views/TolvaneGameScene.h"
#include "app/product/ludo/views/guide/Hints.h"
#include "app/product/ludo/views/guide/LudoGuide.h"
#include "app/product/ludo/views/match/PlayerNode.h"
#include "app/product/ludo/views/panel/LudoGameInfo.h"
#include "app/product/ludo/views/panel/LudoGameMenu.h"
#include "app/product/ludo/views/panel/LudoGameWinRank.h"
#include "app/product/ludo/views/popup/PopUpLudoAlert.h"
#include "app/utils/views/gift/ChatGiftViewBase.h"
#include "app/utils/views/guide/GuideController.h"
#include "app/utils/views/lobby/LanguageChoice.h"
#include "app/utils/views/lobby/Profile.h"
#include "app/utils/views/match/GiftFloat.h"
#include "app/utils/views/match/GiftRibbon.h"
#include "engine/base/Random.h"
#include "engine/io/Preferences.h"
#include "engine/ui/Button.h"
#include "server/tables/LudoTable.h"
#include "support/Dice.h"
#include "support/ListeningGuide.h"
#include "support/LudoFinger.h"
#include "support/LudoPlayer.h"
#include "support/LudoWay.h"
#include "support/ServerTest.h"

namespace ludo {

namespace {

using Way = LudoWay;

class LudoSceneTest : public ServerTest {
protected:
    LudoSceneTest()
    {
        useTable(GAME_LUDO_ID);
        Views::replace("app.product.Hall", [](const GameEntryArgs&) { return std::make_unique<ViewBase>("hall"); });
        logInAs("layla");
        app->userData->setLanguage("en");
    }

    void enter(const Way& way)
    {
        dev->trouble = {};
        app->enterScene("Hall");
        advance(0);
        way.enter();
        ASSERT_TRUE(wait([&] { return match() != nullptr; }));
        table = std::dynamic_pointer_cast<server::LudoTable>(dev->lobby.findTable(match()->room().room_id));
    }

    static TolvaneGameScene* match() { return dynamic_cast<TolvaneGameScene*>(AppBase::getRunningScene()); }

    void act()
    {
        const std::optional<LudoFinger::Touch> touch = finger.next(*match());
        if (!touch)
            return;
        if (touch->rolls)
            compareWithServer();
        tap(touch->place);
    }

    static int cellOf(const PlayerNode& seat, int step, int id)
    {
        return step == RoadType::BASE_STEP ? BoardPicture::getBaseCell(seat.viewSeat, id)
                                           : BoardPicture::getCell(seat.viewSeat, step);
    }
    void checkBoard()
    {
        if (match()->room().queue.size())
            return;
        LudoFinger::forEachPiece(*match(), [&](PlayerNode& seat, CardsNode& piece) {
            const int step = seat.playerModel->pieceSteps[size_t(piece.id)];
            if (const int cell = match()->grids.getCell(piece)) {
                ASSERT_EQ(cell, cellOf(seat, step, piece.id)) << "piece " << piece.id << " on step " << step;
            }
        });
    }
    void compareWithServer()
    {
        for (const auto& [seat, side] : table->referee()->getPlayers()) {
            const PlayerNode* shown = match()->seatOf(side.playerId);
            ASSERT_TRUE(shown);
            EXPECT_EQ(shown->playerModel->pieceSteps, side.pieceSteps);
            EXPECT_EQ(shown->playerModel->captures, side.captures);
            EXPECT_EQ(shown->playerModel->hand, side.hand);
            for (int id = 0; id < 4; ++id)
                EXPECT_EQ(match()->grids.getCell(*shown->pieces.find(id)),
                          cellOf(*shown, side.pieceSteps[size_t(id)], id));
        }
    }

    static Node* resultView() { return match()->find("btn_lobby"); }

    std::shared_ptr<server::LudoTable> table;
    LudoFinger finger;
};

template <class View> Node* viewOf(const Node& scene)
{
    return scene.search([](const Node& node) { return dynamic_cast<const View*>(&node); });
}

TEST_F(LudoSceneTest, ALineThatFallsSilentDuringTheMatchIsNoticed)
{
    ASSERT_NO_FATAL_FAILURE(enter({FourPlayers, Classic}));
    ASSERT_TRUE(wait([] { return match()->room().getProgress() == BaseUser::Progress::Running; }));
    dev->trouble.linesDie = true;
    const double lost = stage.time();
    EXPECT_TRUE(wait([] { return bool(match()->network_loading); }));
    EXPECT_LT(stage.time() - lost, 15);
}

TEST_F(LudoSceneTest, TheButtonsAroundTheBoardOpenOnePanelInEachRow)
{
    ASSERT_NO_FATAL_FAILURE(enter({FourPlayers, Master}));
    const Node& scene = *match();
    ASSERT_TRUE(wait([&] { return viewOf<LudoGameWinRank>(scene); })) << "the prizes show by themselves";
    tap(scene.find("btn_menu"));
    EXPECT_FALSE(viewOf<LudoGameWinRank>(scene));
    EXPECT_TRUE(viewOf<LudoGameMenu>(scene)) << "the tap does what it was meant for, too";
    advance(0.3f);
    tap(scene.find("bg_alpha_2"));
    EXPECT_TRUE(viewOf<PopUpLudoAlert>(scene)) << "it asks whether to leave";
    advance(0.5f);
    tap(scene.find("btn_cancel"));
    tap(scene.find("btn_info"));
    EXPECT_TRUE(viewOf<LudoGameInfo>(scene));
    tap({5, 400});

    ASSERT_TRUE(wait([&] { return match()->room().roomPlayers.size() > 1; })) << "somebody to talk to";
    advance(0.5f);
    const auto caption = [&](const char* button) { return scene.find(button)->find<Label>("ttf")->text(); };
    tap(scene.find("btn_chat"));
    EXPECT_TRUE(scene.find("edix_bg"));
    EXPECT_EQ(caption("btn_chat"), "X");
    tap(scene.find("btn_emoji"));
    EXPECT_FALSE(scene.find("edix_bg"));
    EXPECT_TRUE(scene.find("item_18"));
    EXPECT_EQ(caption("btn_chat") + " " + caption("btn_emoji"), "CHAT X");
    tap(scene.find("btn_emoji"));
    EXPECT_FALSE(scene.find("item_18"));
    EXPECT_EQ(caption("btn_emoji"), "EMOJI");
}

TEST_F(LudoSceneTest, TheTopButtonsKeepTheirOrderInALanguageReadFromTheRight)
{
    ASSERT_NO_FATAL_FAILURE(enter({TwoPlayers, Classic}));
    ASSERT_TRUE(wait([] { return match()->find("btn_menu"); }));
    const auto x = [](const char* button) { return match()->find(button)->position().x; };
    EXPECT_LT(x("btn_menu"), x("btn_info"));
    EXPECT_LT(x("btn_info"), x("btn_win"));
    Node* choice = LanguageChoice::open(*match());
    advance(0.5f);
    tap(choice->find("ar"));
    tap(choice->find("btn_confirm"));
    ASSERT_EQ(LANGUAGE, "ar");
    EXPECT_GT(x("btn_menu"), x("btn_info"));
    EXPECT_GT(x("btn_info"), x("btn_win"));
}

template <class Message> void hear(const Message& message)
{
    app->gameUser->dataDispatch(Message::command, Entries::write(message));
}

TEST_F(LudoSceneTest, ANewcomerTakesTheSeatOfWhoHasGoneUnheard)
{
    ASSERT_NO_FATAL_FAILURE(enter({PrivateRoom, Classic}));
    const GameUser& room = match()->room();
    ASSERT_TRUE(wait([&] { return bool(match()->seatAt(3)->playerModel); }));
    RoomInfo info;
    info.room_id = room.room_id;
    info.room_type = PrivateRoom;
    info.playerCount = 4;
    PlayerRow& newcomer = info.players.emplace_back();
    newcomer.playerId = 99;
    newcomer.seat = match()->seatAt(3)->playerModel->seatId;
    hear(info);
    ASSERT_TRUE(match()->seatAt(3)->playerModel);
    EXPECT_EQ(match()->seatAt(3)->playerModel->playerId, 99);
    EXPECT_TRUE(match()->seatAt(1)->playerModel) << "who is not named stays";
}

TEST_F(LudoSceneTest, AMoveOfAPieceThatDoesNotExistIsPassedOver)
{
    ASSERT_NO_FATAL_FAILURE(enter({FourPlayers, Classic}));
    ASSERT_TRUE(wait([&] { return match()->seatAt(1)->pieces.find(0); }));
    MoveRow move;
    move.playerId = match()->room().playerId;
    move.pieces = {1000};
    move.step = move.value = 5;
    hear(MoveResult{0, {move}, {}, move.playerId});
    advance(0.1f);
    EXPECT_FALSE(match()->room().isReconnection) << "nothing to get back in step for";
}

TEST_F(LudoSceneTest, HintsComeWhileWhoeverSitsOppositePlays)
{
    ListeningGuide guide;
    ASSERT_NO_FATAL_FAILURE(enter({FourPlayers, Classic}));
    ASSERT_TRUE(wait([&] { return match()->room().getRoomPlayers().size() == 4; }));
    app->userData->setGuide(52);
    for (int turn = 1; turn <= 6; ++turn)
        match()->seatAt(3)->beginTurn();
    EXPECT_EQ(guide.offered, (std::vector<int>{74, 77, 78, 79}));
}

TEST_F(LudoSceneTest, AHintIsGoneWhenThePlayerCanRoll)
{
    ASSERT_NO_FATAL_FAILURE(enter({FourPlayers, Classic}));
    ASSERT_TRUE(wait([&] { return match()->room().getRoomPlayers().size() == 4; }));
    AlertView::clear();
    app->userData->setGuide(52);
    LudoGuide guide;
    guide.stageManage(HeadHint);
    ASSERT_TRUE(GuideController::shown());
    match()->seatAt(2)->beginTurn();
    EXPECT_TRUE(GuideController::shown());
    match()->seatAt(1)->beginTurn();
    EXPECT_FALSE(GuideController::shown());
}

TEST_F(LudoSceneTest, WhatSomebodySaysStandsBesideTheirSeat)
{
    ASSERT_NO_FATAL_FAILURE(enter({FourPlayers, Classic}));
    ASSERT_TRUE(wait([&] { return match()->room().getRoomPlayers().size() == 4; }));
    advance(1);
    const PlayerInfo& other = *match()->room().getRoomPlayers().at(3);
    const Node& bubble = *match()->find("chat_node_03")->find("send_bg");
    const auto say = [&](int type, const std::string& text, int seconds = 0) {
        match()->room().setReciveMessage({{"contentType", type},
                                          {"from", other.aid},
                                          {"content", text},
                                          {"extend", json{{"audioTime", seconds}}.dump()}});
        advance(0.8f);
        EXPECT_TRUE(bubble.visibleOnStage());
    };
    say(ChatMessage::Text, "Hi");
    EXPECT_EQ(bubble.size().height, 53);
    say(ChatMessage::Text, "One+more+roll+and+all+of+you+will+see+%F0%9F%94%A5");
    EXPECT_GT(bubble.size().height, 80);
    EXPECT_EQ(bubble.size().width, 180);
    say(ChatMessage::Phrase, "12");
    EXPECT_EQ(bubble.find<Label>("chat_ttf")->text(), "Good game!");
    say(ChatMessage::Emotion, "3");
    EXPECT_EQ(bubble.size().width, 100);
    EXPECT_FALSE(bubble.find("chat_ttf")->visible());
    say(ChatMessage::Voice, "", 25);
    EXPECT_NEAR(bubble.size().width, 128.8, 0.01);
    EXPECT_EQ(bubble.find<Label>("voice_time")->text(), "25\"");
    advance(5);
    EXPECT_FALSE(bubble.visibleOnStage());
}

TEST_F(LudoSceneTest, GiftsFlyFromHeadToHeadUnlessTheirSenderIsBlocked)
{
    ASSERT_NO_FATAL_FAILURE(enter({FourPlayers, Classic}));
    ASSERT_TRUE(wait([&] { return match()->room().getRoomPlayers().size() == 4; }));
    const PlayerInfo& other = *match()->room().getRoomPlayers().at(2);
    const GiftItem& gift = LudoConfigHelp::getCartoonConfig().front();
    const auto receive = [&] {
        hear(Gift{other.playerId, match()->room().playerId, gift.id, 2});
        return viewOf<GiftRibbon>(*match()) != nullptr;
    };
    const std::string block = "playerid" + std::to_string(other.playerId);
    Preferences::setFlag(block, true);
    EXPECT_FALSE(receive());
    Preferences::setFlag(block, false);
    EXPECT_TRUE(receive());
    EXPECT_TRUE(wait([&] { return viewOf<GiftFloat>(*match()); }));

    advance(6);
    app->userData->setDiamonds(1000000);
    app->userData->setGold(5000);
    match()->seatAt(2)->onHead();
    ASSERT_TRUE(wait([&] { return viewOf<Profile>(*match()); }));
    advance(1);
    tap(viewOf<Profile>(*match())->find("btn_gift"));
    const Node* picker = viewOf<ChatGiftViewBase>(*match());
    ASSERT_TRUE(picker);
    EXPECT_EQ(picker->find<Label>("gold_ttf")->text(), "5000") << "the stake has been paid";
    tap(match()->find("btn_send"));
    EXPECT_FALSE(viewOf<ChatGiftViewBase>(*match()));
    const Ref<Node> own = viewOf<GiftRibbon>(*match());
    ASSERT_TRUE(own);
    EXPECT_LT(app->userData->getGold() + app->userData->getDiamonds(), 1005000);
    advance(2);
    EXPECT_TRUE(own) << "nobody is told of their own gift, so that no other ribbon replaces this one";
}

TEST_F(LudoSceneTest, WhoHasFinishedCanWatchTheOthers)
{
    ASSERT_NO_FATAL_FAILURE(enter({FourPlayers, Classic}));
    ASSERT_TRUE(wait([&] { return match()->room().room_state == 1; }));
    GameUser& room = match()->room();
    room.dataDispatch(Ranks::command, {{room.playerId, 1, true}});
    room.dataDispatch(PlayerLeft::command, {room.playerId, 0});
    advance(1);
    stage.keyReleased(Key::Back);
    advance(1);
    ASSERT_TRUE(match()) << "the back key does nothing here";
    hear(Turn{match()->seatAt(2)->playerModel->playerId, true});
    advance(4);
    tap(match()->find("btn_hall"));
    advance(0.5f);
    EXPECT_FALSE(match()) << "the server has let the player go before";
}

/// The window changes its size during a match, as when a foldable phone is opened or a window is maximised.
TEST_F(LudoSceneTest, InAWiderWindowNothingLiesOverTheSeats)
{
    stage.setWindow({1080, 2400});
    ASSERT_NO_FATAL_FAILURE(enter({FourPlayers, Classic}));
    advance(1);
    const auto areaOf = [](const Node& part) {
        return part.screenTransform().bounds({0, 0, part.size().width, part.size().height});
    };
    for (const Size window : {Size{1812, 2176}, Size{1920, 1080}, Size{1080, 2400}}) {
        stage.setWindow(window);
        advance(0.1f);
        for (int seat = 1; seat <= 4; ++seat)
            for (const char* part : {"btn_shaizi_bg", "btn_head_bg"})
                for (const char* button : {"btn_menu", "btn_info", "btn_win", "btn_chat", "btn_emoji", "btn_sound"})
                    EXPECT_FALSE(areaOf(*match()->part("head_" + std::to_string(seat)).find(part))
                                     .intersects(areaOf(match()->part(button))))
                        << button << " over " << part << " " << seat << ", " << window.width << " pixels wide";
    }
}

class LudoScenesTest : public LudoSceneTest, public testing::WithParamInterface<Way> {};

TEST_P(LudoScenesTest, PlaysToTheResultOverABadLine)
{
    stage.setWindow({GetParam().hid == FourPlayers ? 576.0f : 720.0f, 1280});
    const char* matches = getenv("MATCHES");
    const Dice dice;
    for (int count = matches ? atoi(matches) : 1; count > 0 && !HasFatalFailure(); --count) {
        dev->lobby.isStrange = count % 2;
        ASSERT_NO_FATAL_FAILURE(enter(GetParam()));
        constexpr double kLongest = 6 * 3600;
        const double start = stage.time();
        while (!resultView() && messages().empty() && stage.time() < start + kLongest && !HasFailure()) {
            dev->trouble.breakAfterSent = Random::whole(1, 3000) == 1 ? 0 : server::Trouble::kNever;
            stage.advance(0.05f);
            checkBoard();
            ASSERT_FALSE(match()->seatAt(1)->isAutoPlay()) << "nothing to touch on the own turn";
            act();
        }
        ASSERT_TRUE(resultView()) << "no result after " << stage.time() - start << " s";
        checkBoard();
        EXPECT_EQ(table->refusals(), 0);
    }
}

INSTANTIATE_TEST_SUITE_P(Ways, LudoScenesTest,
                         testing::Values(Way{TwoPlayers, Classic}, Way{FourPlayers, Master}, Way{FourPlayers, Quick},
                                         Way{TeamUp, Classic}, Way{PrivateRoom, Master, true}),
                         [](const auto& way) { return way.param.name(); });

/// The player goes to the hall before the answer to a roll arrives, and is led back to the match.
TEST_F(LudoSceneTest, WhoComesBackPlaysOnWithTheFriend)
{
    const Dice dice;
    ASSERT_NO_FATAL_FAILURE(enter({PrivateRoom, Quick}));
    server::Account& omar = *dev->lobby.logIn("omar");
    ASSERT_TRUE(dev->lobby.sitDown(omar, *table));
    const auto guest = std::make_shared<GameUser>(omar.playerId, omar.aid, omar.sessionId);
    guest->line->onConnected([&] {
        guest->line->send(1, {omar.sessionId, table->roomId, omar.playerId, omar.aid, 0});
    });
    std::optional<LudoPlayer> player(std::in_place, *guest, *match());
    guest->line->connect("127.0.0.1", dev->lobby.gamePort);
    bool hasBeenAway = false;
    for (const double start = stage.time(); !resultView() && stage.time() < start + 6 * 3600 && !HasFailure();) {
        stage.advance(0.05f);
        checkBoard();
        if (!hasBeenAway && player->moves > 10 && match()->room().awaits<AskRoll>()) {
            hasBeenAway = true;
            goAway(15);
            ASSERT_TRUE(wait([] { return match() != nullptr; }));
            player.emplace(*guest, *match());
            player->act();
        }
        act();
    }
    ASSERT_TRUE(resultView());
    EXPECT_TRUE(hasBeenAway);
    EXPECT_TRUE(guest->isOver());
    EXPECT_EQ(table->refusals(), 0);
}

TEST_F(LudoSceneTest, UndosAndTripsToTheBackgroundKeepInStep)
{
    const Dice dice;
    ASSERT_NO_FATAL_FAILURE(enter({TwoPlayers, Classic}));
    account().diamonds = 1000;
    int trips = 0;
    for (const double start = stage.time();
         !match()->room().isOver() && stage.time() < start + 1800 && !HasFailure();) {
        stage.advance(0.05f);
        checkBoard();
        ASSERT_FALSE(match()->seatAt(1)->isAutoPlay()) << "nothing to touch on the own turn";
        if (Random::whole(1, 400) == 1) {
            ++trips;
            match()->qelGlobalfunctionOnPause();
            advance(5);
            match()->qelGlobalfunctionOnResume();
        } else if (table->referee() && table->referee()->canUndo() && Random::whole(1, 20) == 1) {
            tap(match()->find("btn_refresh"));
        }
        act();
    }
    EXPECT_TRUE(match()->room().isOver());
    EXPECT_GT(trips, 0);
    EXPECT_LT(account().diamonds, 1000) << "an undo costs diamonds";
}

} // namespace

} // namespace ludo
