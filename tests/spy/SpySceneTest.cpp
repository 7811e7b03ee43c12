#include "app/Call.h"
#include "app/HostNews.h"
#include "app/product/spy/model/Requests.h"
#include "app/product/spy/views/SpyGameScene.h"
#include "app/product/spy/views/match/SeatView.h"
#include "app/product/spy/views/result/SpyGameResult.h"
#include "app/utils/views/common/TextInput.h"
#include "app/utils/views/lobby/Profile.h"
#include "app/utils/views/match/MatchScene.h"
#include "engine/base/Random.h"
#include "server/tables/SpyTable.h"
#include "support/ServerTest.h"
#include "support/SpyPlayer.h"

namespace spy {

namespace {

class SpySceneTest : public ServerTest, public testing::WithParamInterface<int> {
protected:
    SpySceneTest()
    {
        useTable(GAME_SPY_ID);
        logInAs("layla", GAME_SPY_ID);
    }

    static SpyGameScene* match() { return dynamic_cast<SpyGameScene*>(AppBase::getRunningScene()); }
    template <class View> static Node* find()
    {
        return match()->search([](const Node& node) { return dynamic_cast<const View*>(&node); });
    }

    /// Asks the host app for news, as a client on a desktop does every second.
    static void hearHost(server::HostApp& host)
    {
        for (const json& item : host.exchange({{"aid", app->userData->aid}}))
            HostNews::call(item["news"], item["record"]);
    }
    static bool seesSpeaker()
    {
        for (int place = 1; place <= 8; ++place)
            if (match()->find("head_" + std::to_string(place))->find("voice_frame")->visibleOnStage())
                return true;
        return false;
    }

    void act()
    {
        if (const Node* input = find<TextInput>()) {
            type("something");
            return tap(input->find("btn_sure"));
        }
        const Node* write = match()->find("btn_descript");
        if (std::exchange(couldWrite_, write->visible()) && !write->visible()) {
            tap(write);
            EXPECT_FALSE(find<TextInput>()) << "everybody would read what was meant as a description";
        }
        if (const Node* over = match()->find("btn_over"); over->visible() && Random::whole(1, 30) == 1)
            return tap(over);
        for (int place = 1; place <= 8; ++place) {
            const Node* vote = match()->find("head_" + std::to_string(place))->find("vote");
            if (vote->visibleOnStage() && Random::whole(1, 30) == 1)
                return tap(vote);
        }
    }

    void restart()
    {
        app->gameUser->line->close();
        couldWrite_ = false;
        advance(5);
        const json login = ask(ACT_LOGIN_CODE, {{"accName", "layla"}, {"password", "any"}, {"gameId", GAME_SPY_ID}});
        const LoginReply reply(login, Call::prepareLogin());
        reply.takeAccount();
        reply.follow(reply.route());
        ASSERT_TRUE(wait([&] {
            return match() && &match()->room() == app->gameUser.get() && match()->find("btn_descript") &&
                   !match()->room().isReconnection;
        }));
    }

private:
    bool couldWrite_ = false;
};

TEST_P(SpySceneTest, AGiftBetweenOthersLeavesAnOpenCard)
{
    Files::setRoots({"res", "build/assets"}); // finds the pictures: nodes without one have no size to tap
    spy::Requests::play(GetParam(), 200);
    ASSERT_TRUE(wait([&] { return match() && match()->room().roomPlayers.size() > 3; }));
    advance(1);
    const long long me = app->userData->playerId;
    std::vector<long long> others;
    for (const auto& [id, player] : match()->room().roomPlayers)
        if (id != me)
            others.push_back(id);
    const auto headOfAnother = [] {
        const Node* seat = match()->search([](const Node& node) {
            const auto* view = dynamic_cast<const SeatView*>(&node);
            return view && view->playerId() && view->playerId() != app->userData->playerId;
        });
        return dynamic_cast<const SeatView*>(seat)->getHeadPosition() + Vec2{20, 20};
    };
    for (const auto& [sender, receiver, stays] :
         {std::tuple{others[0], others[1], true}, {others[0], me, false}, {me, others[0], false}}) {
        tap(headOfAnother());
        ASSERT_TRUE(find<Profile>());
        party::Gift gift;
        gift.sender = sender;
        gift.receiver = receiver;
        gift.giftId = gift.count = 1;
        match()->room().dataDispatch(party::Gift::command, Entries::write(gift));
        EXPECT_EQ(find<Profile>() != nullptr, stays) << sender << " to " << receiver;
        if (Node* card = find<Profile>())
            card->remove();
        advance(1);
    }
}

TEST_P(SpySceneTest, PlaysOneGameAfterTheOther)
{
    constexpr double kLongest = 1800;
    spy::Requests::play(GetParam(), 200);
    ASSERT_TRUE(wait([&] { return match() != nullptr; }));
    const auto table = std::dynamic_pointer_cast<server::SpyTable>(dev->lobby.findTable(match()->room().room_id));
    EXPECT_TRUE(wait([] { return match()->find("stake")->visibleOnStage(); })) << "what the game may cost";
    bool hasSeenSpeaker = false;
    for (int game = 0; game < 2; ++game) {
        const double start = stage.time();
        while (!find<SpyGameResult>() && stage.time() < start + kLongest && !HasFailure()) {
            stage.advance(0.05f);
            act();
            hearHost(dev->host);
            hasSeenSpeaker |= seesSpeaker();
        }
        ASSERT_TRUE(find<SpyGameResult>()) << "game " << game;
        advance(0.5f);
        tap(match()->find("btn_yes"));
        advance(0.5f);
        EXPECT_FALSE(find<SpyGameResult>());
    }
    EXPECT_EQ(table->refusals(), 0);
    EXPECT_EQ(hasSeenSpeaker, isVoiceRoom(GetParam()));
}

TEST_P(SpySceneTest, TheNextGameBeginsWhenItWasSaidWhoeverComesAndGoes)
{
    spy::Requests::play(GetParam(), 200);
    ASSERT_TRUE(wait([&] { return match() != nullptr; }));
    const auto table = std::dynamic_pointer_cast<server::SpyTable>(dev->lobby.findTable(match()->room().room_id));
    ASSERT_TRUE(wait([&] { return table->isPlaying(); }));
    for (const double start = stage.time(); table->isPlaying() && stage.time() < start + 1800; act())
        stage.advance(0.05f);
    const double end = stage.time();
    advance(0.2f);
    const auto count = [] {
        return atoi(dynamic_cast<Label*>(match()->find("clock_bg")->find("time_ttf"))->text().c_str());
    };
    int last = count();
    EXPECT_EQ(last, 15);
    std::optional<SpyPlayer> omar;
    while (!table->isPlaying() && stage.time() < end + 60) {
        stage.advance(0.05f);
        const double passed = stage.time() - end;
        if (passed > 4 && !omar)
            omar.emplace(*dev, *match(), "omar", GetParam());
        if (passed > 6 && passed < 6.06)
            app->gameUser->line->reconnect(); // a new connection must not change the count-down
        if (passed > 9 && omar->room->getProgress() == BaseUser::Progress::Waiting)
            omar->room->ask(party::AskLeave{});
        const int left = count();
        EXPECT_LE(std::abs(std::exchange(last, left) - left), 1) << "after " << passed << " s";
    }
    EXPECT_NEAR(stage.time() - end, 15, 0.5);
}

/// Who has given up a spy game can open draw-and-guess at once. But if their line has closed first, the server does not
/// know that they have given up, and leads them back to the spy game.
TEST_P(SpySceneTest, WhoHasGivenUpAndOpensTheDrawingGameFindsARoom)
{
    useTable(GAME_GUESS_ID);
    for (const bool hasEnded : {false, true}) {
        logInAs("layla", GAME_SPY_ID);
        spy::Requests::play(GetParam(), 200);
        ASSERT_TRUE(wait([&] { return match() != nullptr; }));
        const std::shared_ptr<server::Table> table = account().table.lock();
        ASSERT_TRUE(wait([&] { return table->hasBegun() && !table->hasJustBegun(); }));
        advance(1);
        const std::shared_ptr<BaseUser> room = app->gameUser;
        app->seats->leave(*room, Seat::GiveUp);
        app->enterHall({});
        advance(1);
        if (hasEnded)
            room->line->close();
        advance(0.2f);
        const json login = ask(ACT_LOGIN_CODE, {{"accName", "layla"}, {"password", "any"}, {"gameId", GAME_GUESS_ID}});
        Platform::gameId = GAME_GUESS_ID;
        const LoginReply reply(login, Call::prepareLogin());
        reply.takeAccount();
        reply.follow(reply.route());
        ASSERT_TRUE(wait([&] { return dynamic_cast<MatchScene*>(AppBase::getRunningScene()); })) << hasEnded;
        EXPECT_EQ(app->gameUser->gameId, hasEnded ? GAME_SPY_ID : GAME_GUESS_ID);
        app->seats->leave(*app->gameUser, Seat::GiveUp);
        app->enterHall({});
        advance(2);
    }
}

TEST_P(SpySceneTest, TwoFriendsPlayAGameThoughTheClientOfOneEndsDuringATurn)
{
    constexpr double kLongest = 1800;
    spy::Requests::play(GetParam(), 200);
    ASSERT_TRUE(wait([&] { return match() != nullptr; }));
    SpyPlayer omar(*dev, *match(), "omar", GetParam());
    ASSERT_EQ(omar.table->roomId, match()->room().room_id);
    bool hasLeft = false;
    for (const double start = stage.time(); !find<SpyGameResult>() && stage.time() < start + kLongest;) {
        stage.advance(0.05f);
        omar.act();
        const GameUser& room = match()->room();
        if (hasLeft || !(room.mayWrite() || room.maySpeak())) {
            act();
            continue;
        }
        hasLeft = true;
        restart();
        EXPECT_TRUE(match()->room().mayWrite() || match()->room().maySpeak()) << "it is still the player's turn";
    }
    EXPECT_TRUE(hasLeft);
    ASSERT_TRUE(find<SpyGameResult>() && omar.room->result);
    EXPECT_EQ(omar.room->result->winner, match()->room().result->winner);
    EXPECT_EQ(omar.table->refusals(), 0);
}

INSTANTIATE_TEST_SUITE_P(Rooms, SpySceneTest, testing::Values(SixWriters, EightVoices));

} // namespace

} // namespace spy
