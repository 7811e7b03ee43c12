/*
 * Plays whole Ludo matches through the real scene against the test server, on a connection that
 * breaks now and then. enter takes a seat and finds the server's own table; then each round of the
 * test moves the time on, checks the board and lets act touch one thing. Before a roll, the
 * scene's records are compared with the server's, so a message lost on the bad line shows up as a
 * difference.
 */
#include "app/product/ludo/views/TolvaneGameScene.h"
#include "app/product/ludo/views/match/LudoSelectView.h"
#include "app/product/ludo/views/match/PlayerNode.h"
#include "app/product/ludo/views/result/LudoResultLayer.h"
#include "app/utils/network/Request.h"
#include "engine/base/Random.h"
#include "engine/ui/Button.h"
#include "server/tables/LudoTable.h"
#include "support/ServerTest.h"

#include <random>

namespace {

using namespace ludo;

// The kind of match to ask for; enter sends these values as they are.
struct Way {
    int hid;
    Mode mode;
    bool team;
};

/// Somebody who plays Ludo with one finger: he touches what the scene lights up.
class LudoSceneTest : public ServerTest {
protected:
    LudoSceneTest()
    {
        config.SHOW_FPS = getenv("TRAFFIC") != nullptr;
        useTable(GAME_LUDO_ID);
        // An empty view in place of the hall, through which enter passes on its way to the match.
        Views::add("app.product.Hall", [](const GameEntryArgs&) { return std::make_unique<ViewBase>("hall"); });
        logInAs("layla");
        app->userData->setLanguage("en");
    }
    // Runs before the base class is taken down, so the connection closes while the test server is
    // still there.
    ~LudoSceneTest() override { Request::socketClose(); }

    /// Takes a seat, and waits until the match scene is there.
    void enter(const Way& way)
    {
        // A break planned during the last match must not hit the way into this one.
        dev->trouble = {};
        app->enterScene("Hall");
        advance(0);
        const json fields{{"hid", way.hid}, {"ante", 100}, {"play_model", way.mode}, {"team", int(way.team)}};
        // A team-up table is made with a request of its own. Both replies carry the room and the
        // port of the game server.
        const json reply = ask(way.hid == TeamUp ? ACT_CREATE_TEAM_UP_CODE : ACT_GET_PLAYER_BASE_CODE, fields);
        createPlayerObj(GAME_LUDO_ID)->setRoomInfo(fieldOf(reply, "room"));
        GameEntryArgs args;
        args.hid = way.hid;
        args.url = "127.0.0.1";
        args.port = int(toInteger(fieldOf(reply, "gameServer"), "port"));
        app->enterTolvaneGameScene(args);
        ASSERT_TRUE(wait([&] { return match() != nullptr; }));
        // The server's side of the same match, for compareWithServer.
        table = std::dynamic_pointer_cast<server::LudoTable>(dev->lobby.findTable(match()->room().room_id));
    }

    static TolvaneGameScene* match() { return dynamic_cast<TolvaneGameScene*>(AppBase::getRunningScene()); }

    static bool showsResult()
    {
        return match()->search([](const Node& node) { return dynamic_cast<const LudoResultLayer*>(&node); });
    }

    /// Touches the first thing that waits for it.
    void act()
    {
        // Seat 1 is the player's own, with the roll button below its head. The seat is checked
        // first because it can still be empty.
        const Node* roll = match()->seatAt(1) ? match()->find("head_1")->find("btn_shaizi_bg") : nullptr;
        if (auto* start = dynamic_cast<Button*>(match()->find("btn_start")); start && start->enabled())
            return tap(start);
        // The time moves along as long as no roll is offered, so the difference further down tells
        // how long the offer has stood.
        const bool canRoll = roll && roll->isTouched && roll->visibleOnStage();
        if (!canRoll)
            seenRollAt = stage.time();
        // An open picker goes before rolling and moving.
        if (auto* picker = match()->search([](const Node& node) { return dynamic_cast<const LudoSelectView*>(&node); }))
            return tap(picker->find("item"));
        // By then he has heard all that was on its way.
        if (canRoll && stage.time() - seenRollAt > 0.3) {
            compareWithServer();
            return tap(roll);
        }
        // Picks at random among the pieces that can be touched. The choice uses the seeded Random,
        // as the test does for its breaks.
        std::vector<CardsNode*> pieces;
        forEachPiece([&](PlayerNode&, CardsNode& piece) {
            if (piece.canBeTouched())
                pieces.push_back(&piece);
        });
        if (!pieces.empty())
            tap(pieces[size_t(Random::whole(0, int(pieces.size()) - 1))]->screenTransform().apply({}));
    }

    // Passes over empty seats and missing pieces.
    template <class Visit> void forEachPiece(Visit visit)
    {
        for (int seat = 1; seat <= 4; ++seat)
            for (int id = 0; id < 4; ++id)
                if (PlayerNode* player = match()->seatAt(seat); player && player->pieces.find(id))
                    visit(*player, *player->pieces.find(id));
    }
    // In the base each piece has a cell of its own, so the id counts there. Further on, pieces of
    // one seat on the same step share a cell.
    static int cellOf(const PlayerNode& seat, int step, int id)
    {
        return step == RoadType::BASE_STEP ? RoadType::getBaseCell(seat.seatId, id)
                                           : RoadType::getCell(seat.seatId, step);
    }
    /// Whoever is not on his way stands on the cell that his record names.
    void checkBoard()
    {
        forEachPiece([&](PlayerNode& seat, CardsNode& piece) {
            const int step = seat.playerModel->diceData[size_t(piece.id)];
            // 0 means that the piece is on no cell at the moment, and it is then left out.
            if (const int cell = match()->grids.getKeyOfGrid(piece))
                ASSERT_EQ(cell, cellOf(seat, step, piece.id)) << "piece " << piece.id << " on step " << step;
        });
    }
    void compareWithServer()
    {
        // Players are matched by their id and not by their seat number. Unlike checkBoard, this
        // doesn't excuse a piece that is on no cell, so it has to wait until the scene has come to
        // rest.
        for (const auto& [seat, side] : table->referee()->getPlayers()) {
            const PlayerNode* shown = match()->seatOf(side.playerId);
            ASSERT_TRUE(shown);
            EXPECT_EQ(shown->playerModel->diceData, side.diceData);
            EXPECT_EQ(shown->playerModel->kill_num, side.kill_num);
            EXPECT_EQ(shown->playerModel->hand_cards, side.hand_cards);
            for (int id = 0; id < 4; ++id)
                EXPECT_EQ(match()->grids.getKeyOfGrid(*shown->pieces.find(id)),
                          cellOf(*shown, side.diceData[size_t(id)], id));
        }
    }

    std::shared_ptr<server::LudoTable> table;
    // The stage's time at the last call of act in which no roll was offered.
    double seenRollAt = 0;
};

class LudoScenesTest : public LudoSceneTest, public testing::WithParamInterface<Way> {};

/// MATCHES says how many of each kind. The same MATCH_SEED brings the same dice.
TEST_P(LudoScenesTest, PlaysToTheResultOverABadLine)
{
    const char* matches = getenv("MATCHES");
    const char* givenSeed = getenv("MATCH_SEED");
    // Without a given seed a random one is used, and the trace names it when a check fails, so the
    // match can be run again.
    const unsigned seed = givenSeed ? unsigned(strtoul(givenSeed, nullptr, 10)) : std::random_device()();
    SCOPED_TRACE("MATCH_SEED=" + std::to_string(seed));
    Random::seed(seed);
    for (int count = matches ? atoi(matches) : 1; count > 0 && !HasFatalFailure(); --count) {
        ASSERT_NO_FATAL_FAILURE(enter(GetParam()));
        constexpr double kLongest = 6 * 3600;
        const double start = stage.time();
        // Also stops on a message, on a failed check or after six hours of the stage's time, which
        // are 432,000 steps of 0.05 seconds. The check after the loop then fails if there is no
        // result.
        while (!showsResult() && messages().empty() && stage.time() < start + kLongest && !HasFailure()) {
            // Chosen anew for each step. One in 3,000 breaks the line, which is about once in 150
            // seconds of play.
            dev->trouble.breakAfterSent = Random::whole(1, 3000) == 1 ? 0 : server::Trouble::kNever;
            stage.advance(0.05f);
            checkBoard();
            // Looked at before act: if the seat plays by itself, a turn went by in which the test
            // found nothing to touch.
            ASSERT_FALSE(match()->seatAt(1)->isAutoPlay()) << "nothing to touch on the own turn";
            act();
        }
        ASSERT_TRUE(showsResult()) << "no result after " << stage.time() - start << " s";
        checkBoard();
    }
}

// Only the last way is played in teams; the others leave team at false.
INSTANTIATE_TEST_SUITE_P(Ways, LudoScenesTest,
                         testing::Values(Way{TwoPlayers, Classic}, Way{FourPlayers, Master}, Way{FourPlayers, Quick},
                                         Way{TeamUp, Classic}, Way{PrivateRoom, Master, true}));

} // namespace
