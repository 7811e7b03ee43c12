/*
 * Plays matches on a single device, without a game server, through the real scene and its
 * controls. The scene shows what GameUserOffline holds, and that object carries its own referee,
 * against which the shown board can be checked. open() starts a match or resumes a saved one,
 * act() makes one tap that a person could make, and saveAndResume() leaves and comes back through
 * the preferences. Other tests follow the tutorial's script, offer broken match descriptions, or
 * record a match with a separate referee and replay it.
 */
#include "app/GameIds.h"
#include "app/HostNews.h"
#include "app/product/ludo/common/LudoEntries.h"
#include "app/product/ludo/views/TolvaneGameBackScene.h"
#include "app/product/ludo/views/TolvaneOfflineScene.h"
#include "app/product/ludo/views/match/LudoSelectView.h"
#include "app/product/ludo/views/match/PlayerNode.h"
#include "app/product/ludo/views/popup/PopUpLudoAlert.h"
#include "app/product/ludo/views/result/LudoResultLayer.h"
#include "app/utils/network/HttpRpcCode.h"
#include "app/utils/views/guide/GuideController.h"
#include "app/utils/views/guide/GuideOverlay.h"
#include "engine/base/Random.h"
#include "support/AppTest.h"
#include "support/Dice.h"

#include <deque>

namespace ludo {

namespace {

/// Matches that several people play on one device, and the tutorial.
class LudoOfflineTest : public AppTest {
protected:
    LudoOfflineTest()
    {
        Files::setRoots({"res", "build/assets"}); // finds the pictures: nodes without one have no size to tap
        Platform::gameId = GAME_LUDO_ID;
        logIn();
    }

    // An operatorId of 0 means that nobody is to move yet, so the match counts as open only when
    // somebody has the turn.
    void open(const std::string& match, bool isGuide = false)
    {
        enterOffline(match, isGuide);
        ASSERT_TRUE(wait([&] { return game().operatorId != 0; }));
    }

    // Both casts are made anew at each use, because resuming a match replaces the scene and the
    // game. With another scene running, the cast throws and the test fails.
    static TolvaneOfflineScene& scene() { return dynamic_cast<TolvaneOfflineScene&>(*AppBase::getRunningScene()); }
    static GameUserOffline& game() { return dynamic_cast<GameUserOffline&>(*app->gameUser); }

    // Finds the die that can be rolled now, whoever's turn it is. Empty seats are skipped, and the
    // result is null while nobody is to roll.
    static Node* die()
    {
        for (int seat = 1; seat <= 4; ++seat)
            if (Node* die = scene().seatAt(seat) ? headOf(seat)->find("btn_shaizi_bg") : nullptr;
                die && die->isClickable && die->visibleOnStage())
                return die;
        return nullptr;
    }
    static Node* headOf(int viewSeat) { return scene().find("head_" + std::to_string(viewSeat)); }

    // Makes at most one tap, in a fixed order: an open choice of values comes first, then a die,
    // then one of the movable pieces at random. If nothing can be touched, for instance during an
    // animation, it does nothing, so callers repeat it as time passes.
    void act()
    {
        if (auto* picker = scene().search([](const Node& node) { return dynamic_cast<const LudoSelectView*>(&node); }))
            return tap(picker->find("item"));
        if (Node* button = die()) {
            compareWithReferee();
            return tap(button);
        }
        std::vector<CardsNode*> pieces;
        for (int seat = 1; seat <= 4; ++seat)
            for (int id = 0; id < 4; ++id)
                if (CardsNode* piece = scene().seatAt(seat) ? scene().seatAt(seat)->pieces.find(id) : nullptr;
                    piece && piece->canBeTouched())
                    pieces.push_back(piece);
        // The piece's own origin, carried through its transform, is the point on the screen to
        // tap.
        if (!pieces.empty())
            tap(pieces[size_t(Random::whole(0, int(pieces.size()) - 1))]->screenTransform().apply({}));
    }
    // Checks two layers against the referee: the player's model, and the cell where each piece
    // stands in the picture. Calling it while a piece is still on its way could compare a finished
    // step with an unfinished picture, so act() calls it when a die is waiting.
    void compareWithReferee()
    {
        for (const auto& [seat, side] : game().referee->getPlayers()) {
            const PlayerNode& shown = *scene().seatOf(side.playerId);
            EXPECT_EQ(shown.playerModel->pieceSteps, side.pieceSteps);
            EXPECT_EQ(shown.playerModel->captures, side.captures);
            EXPECT_EQ(shown.playerModel->hand, side.hand);
            for (int id = 0; id < 4; ++id) {
                const int step = side.pieceSteps[size_t(id)];
                // In the base each piece has a cell of its own, chosen by its id. On the way the
                // cell follows from the step and from the seat as it is seen on this screen.
                EXPECT_EQ(scene().grids.getCell(*shown.pieces.find(id)),
                          step == RoadType::BASE_STEP ? BoardPicture::getBaseCell(shown.viewSeat, id)
                                                      : BoardPicture::getCell(shown.viewSeat, step));
            }
        }
    }

    static Node* findQuestion()
    {
        return scene().search([](const Node& node) { return dynamic_cast<const PopUpLudoAlert*>(&node); });
    }
    // This name hides AppTest::answer(), which supplies server replies, so tests that need that
    // one write the class name before it. The question must already be showing. Half a second
    // passes before the tap.
    void answer(const char* button)
    {
        Node* question = findQuestion();
        ASSERT_TRUE(question);
        advance(0.5f);
        tap(question->find(button));
    }
    // Takes the seat as seen on the screen, not the player's id. The tap on the head brings up a
    // question, and the player goes only when it is confirmed.
    void remove(int viewSeat)
    {
        advance(0.5f);
        tap(headOf(viewSeat)->find("btn_head_bg"));
        answer("btn_sure");
        advance(1);
    }

    // Leaves the match with the Back key and opens it again from what was stored, then expects the
    // same player to have the turn and every piece to stand where it stood. The match must not be
    // over, since a finished one leaves nothing to resume.
    void saveAndResume()
    {
        // The thrower and the steps are copied before the key is pressed, because the game that
        // holds them is replaced further down.
        const long long thrower = game().referee->getThrower().playerId;
        std::map<int, std::array<int, 4>> steps;
        for (const auto& [seat, side] : game().referee->getPlayers())
            steps[seat] = side.pieceSteps;
        stage.keyReleased(Key::Back);
        if (!findQuestion()) { // the key has only closed the choice of dice
            advance(0.5f);
            stage.keyReleased(Key::Back);
        }
        answer("btn_sure");
        // Saving and loading at once makes sure that the match comes back from storage and not
        // just from memory.
        Preferences::save();
        Preferences::load();
        AlertView::clear();
        // 7001 is the id of the player to whom this device belongs, and the saved match is kept
        // under it.
        open(GameUserOffline::getSaved(7001));
        EXPECT_EQ(game().operatorId, thrower);
        for (const auto& [seat, side] : game().referee->getPlayers())
            EXPECT_EQ(side.pieceSteps, steps[seat]);
    }
};

class LudoOfflineMatchesTest : public LudoOfflineTest, public testing::WithParamInterface<const char*> {};

TEST_P(LudoOfflineMatchesTest, PlayToTheResult)
{
    const char* matches = getenv("MATCHES");
    const Dice dice;
    // One match is played unless MATCHES gives another number, and a failure ends the series
    // early.
    for (int count = matches ? atoi(matches) : 1; count > 0 && !HasFailure(); --count) {
        ASSERT_NO_FATAL_FAILURE(open(GetParam()));
        constexpr double kLongest = 6 * 3600;
        const double start = stage.time();
        while (!game().getResultData && stage.time() < start + kLongest && !HasFailure()) {
            stage.advance(0.05f);
            act();
            // With a step of 0.05 seconds, a chance of 1 in 3000 means a resumption about every
            // 150 seconds of play. The result is checked again because act() may just have ended
            // the match.
            if (Random::whole(1, 3000) == 1 && !game().getResultData)
                ASSERT_NO_FATAL_FAILURE(saveAndResume());
        }
        ASSERT_TRUE(game().getResultData) << "no result after " << stage.time() - start << " s";
        // The result is known before its layer appears, so the layer gets some time.
        EXPECT_TRUE(wait([] {
            return scene().search([](const Node& node) { return dynamic_cast<const LudoResultLayer*>(&node); });
        })) << "the result does not show";
        size_t ranked = 0;
        for (const auto& side : game().getResultData->ranking)
            ranked += side.size();
        EXPECT_EQ(ranked, game().roomPlayers.size());
        // A finished match must leave no saved text, or it would be offered again.
        EXPECT_EQ(GameUserOffline::getSaved(7001), "");
    }
}

INSTANTIATE_TEST_SUITE_P(Ways, LudoOfflineMatchesTest,
                         testing::Values(R"({"model": 1, "person": 2})", R"({"model": 3, "person": 3})",
                                         R"({"model": 2, "person": 4})", R"({"model": 1, "person": 4, "team": true})",
                                         R"({"model": 3, "person": 4, "team": true})"));

TEST_F(LudoOfflineTest, AMatchOutlivesTheProgram)
{
    open(R"({"person": 2, "model": 3})");
    // This is a copy, so it keeps the first steps while the match goes on. The wait below plays
    // until they differ, since a match that is still at its start would prove nothing when
    // resumed.
    const auto start = game().referee->getPlayers().begin()->second.pieceSteps;
    ASSERT_TRUE(wait([&] {
        act();
        return game().referee->getPlayers().begin()->second.pieceSteps != start;
    }));
    const auto stood = game().referee->getPlayers().begin()->second.pieceSteps;
    // Nobody presses Back or answers a question here, so the pause alone has to store the match.
    qelGlobalfunctionOnPause(); // as when the window closes
    qelGlobalfunctionOnResume();
    open(GameUserOffline::getSaved(7001));
    EXPECT_EQ(game().referee->getPlayers().begin()->second.pieceSteps, stood);
}

TEST_F(LudoOfflineTest, WhoeverIsRemovedHasNoMoreTurns)
{
    open(R"({"person": 3})");
    EXPECT_EQ(game().operatorId, 7001);
    remove(1);
    // The removed player had the turn, so it must pass on at once to the next one.
    EXPECT_EQ(game().operatorId, 2);
    // The removal has to survive storage, too: the mark is still there afterwards, and a tap on
    // the head asks nothing.
    saveAndResume();
    EXPECT_TRUE(headOf(1)->find("getout")->visible());
    tap(headOf(1)->find("btn_head_bg"));
    EXPECT_FALSE(findQuestion());
    // This leaves one of three players, which ends the match in favour of player 2.
    remove(3);
    ASSERT_TRUE(game().getResultData);
    EXPECT_EQ(game().getResultData->isOffline, Result::Removal);
    EXPECT_EQ(game().getResultData->ranking[0][0].player_id, 2);
    EXPECT_EQ(game().getResultData->resultType, 1) << "whoever has won sits here, too";
}

TEST_F(LudoOfflineTest, NeedsNoNetwork)
{
    open("{}");
    scene().qelGlobalOnNetworkStateChanged(0);
    advance(1);
    tap(die());
    advance(2);
    // A roll either leaves a value in the hand or passes the turn on. Having the turn with an
    // empty hand would mean that the tap rolled nothing.
    EXPECT_FALSE(game().operatorId == 7001 && game().getMyInfo()->hand.empty()) << "nobody can roll";
}

/// The tutorial's dice show 6 and 5. The last piece is six steps from home, and must take the 6 without a tap.
TEST_F(LudoOfflineTest, ASinglePieceTakesTheValueThatBringsItHome)
{
    // Three pieces are home at step 57 and the last stands at 51. The 6 takes it to 57, while the
    // 5 would leave it at 56. Neither the piece nor a value is tapped, so the match can end only
    // if the game chooses by itself.
    open(R"({"person_config": [{"name": "A", "diceData": [57, 57, 57, 51]}, {"name": "B"}]})", true);
    for (int roll = 0; roll < 2; ++roll) {
        ASSERT_TRUE(wait([] { return die() != nullptr; }));
        tap(die());
    }
    EXPECT_TRUE(game().getResultData);
}

// Takes the place of the real guide and keeps nothing but the number of the step. The match
// reports points to it, and the test reads currentStep to know when to act.
class Tutorial : public GuideController {
public:
    Tutorial() { currentStep = 1; }
    void stepManage(const std::vector<int>& points) override
    {
        // The step goes up only if it is among the points. At step 25 the points {25, 40} lead to
        // 26, at step 24 they change nothing.
        currentStep += int(std::count(points.begin(), points.end(), currentStep));
    }
    void stageManage(int) override {}
};

/// The player makes the moves that the real tutorial shows.
TEST_F(LudoOfflineTest, TheTutorialLeadsThroughAWholeMatch)
{
    // Nothing hands this object to the match, which reaches it through its base class, so it is
    // made before the match opens and outlives the loop.
    Tutorial tutorial;
    ASSERT_NO_FATAL_FAILURE(open(R"({"model": 3, "person": 2})", true));
    // Each pair is a piece and the value it uses, in the order in which they are played. The first
    // one moves piece 1 by 6.
    std::deque<std::pair<int, int>> moves{{1, 6}, {1, 5}, {1, 3}, {1, 6}, {0, 2}, {1, 5}, {1, 6},
                                          {0, 6}, {1, 2}, {1, 5}, {1, 6}, {1, 6}, {1, 6}, {1, 6}};
    for (const double start = stage.time(); tutorial.currentStep < 52 && stage.time() < start + 300;) {
        advance(0.1f);
        if (tutorial.currentStep == 25 || tutorial.currentStep == 40) // a warning is being read, or a value chosen
            tutorial.stepManage({25, 40});
        // This check must come before the next line, which reads the front of the list.
        if (tutorial.currentStep == 42 || moves.empty())
            continue; // an explanation is being read, or the last move has been made
        CardsNode& piece = *scene().seatAt(1)->pieces.find(moves.front().first);
        if (Node* button = headOf(1)->find("btn_shaizi_bg"); button->isClickable) {
            tap(button);
        } else if (piece.canBeTouched() && tutorial.currentStep != 28) { // in step 28, the player still has to wait
            piece.func_click(); // not a tap, since other pieces may cover this one
            // The choice of values opens only when there is something to choose, so a missing
            // picker means that the piece has already taken its value.
            if (auto* picker =
                    scene().search([](const Node& node) { return dynamic_cast<const LudoSelectView*>(&node); }))
                dynamic_cast<LudoSelectView*>(picker)->callback(moves.front().second);
            // A pair is dropped only after its piece was clicked. While the piece cannot be
            // touched yet, the same pair is tried again in the next round.
            moves.pop_front();
        }
    }
    EXPECT_EQ(tutorial.currentStep, 52);
    ASSERT_TRUE(game().getResultData);
    const ResultRow& own = game().getResultData->ranking[0][0];
    EXPECT_EQ(own.player_id, 7001);
    EXPECT_EQ(own.kill, 1);
    EXPECT_EQ(own.count, 500);
}

TEST_F(LudoOfflineTest, WhoIsCalledAwayFromTheFirstQuestionHearsItAgain)
{
    const auto isAsked = [] { return AppBase::getRunningScene()->find("Alert_Exit_Game") != nullptr; };
    AppTest::answer({json{{"code", 200}}});
    app->enterHall();
    ASSERT_TRUE(wait(isAsked));
    // The hall is entered again while the question is showing. The old question must go, and a new
    // one must come without any further step.
    app->enterHall();
    advance(0.1f);
    ASSERT_FALSE(isAsked());
    EXPECT_TRUE(wait(isAsked));
}

TEST_F(LudoOfflineTest, ANewPlayerIsLedFromTheFirstQuestionToTheAward)
{
    AppTest::answer({json{{"code", 200}}});
    app->enterHall();
    ASSERT_TRUE(wait([] { return AppBase::getRunningScene()->find("Alert_Exit_Game"); }));
    advance(1);
    tap(AppBase::getRunningScene()->find("btn_sure"));
    ASSERT_TRUE(wait([] { return AppBase::getRunningScene()->name() == "TolvaneOfflineScene"; }));
    for (const char* button : {"btn_menu", "btn_info"})
        EXPECT_FALSE(AppBase::getRunningScene()->find(button)->visible()) << button << " answers no touch here";
    const auto overlay = [] { return dynamic_cast<GuideOverlay*>(GuideController::shown()); };
    // Every half second the middle of the hole in the overlay is tapped. A hole that starts at 100
    // and is 40 wide is tapped at 120. If no overlay shows, the round just lets time pass.
    for (const double start = stage.time(); app->userData->isGuide() && stage.time() < start + 400; advance(0.5f))
        if (const GuideOverlay* shown = overlay())
            tap(Vec2{shown->hole().x + shown->hole().width / 2, shown->hole().y + shown->hole().height / 2});
    EXPECT_FALSE(app->userData->isGuide()) << "stopped at point " << GuideController::current()->currentStep;
    EXPECT_TRUE(game().getResultData);
    // The request for the award may come after the guide has ended, and other requests may
    // surround it, so each check looks through everything sent so far.
    EXPECT_TRUE(wait([this] {
        std::set<int> asked;
        for (size_t i = 0; i < server.requests().size(); ++i)
            asked.insert(int(toInteger(sent(i), "protocolNo")));
        return asked.count(ACT_GUIDE_GET_AWARDS_CODE) > 0;
    }));
}

TEST_F(LudoOfflineTest, BrokenMatchesAreNotBegun)
{
    // game() needs an object in app->gameUser, and no scene is opened here that would make one.
    createPlayerObj(GAME_LUDO_ID_OFFLINE)->room_id = 999999;
    // These are refused for one, five or an unknown model, for teams of three, for a seat that is
    // taken twice or does not exist, for two ids without 7001 among them, and for a step beyond
    // the board.
    for (const char* match : {R"({"person": 1})", R"({"person": 5})", R"({"model": 4})",
                              R"({"person": 3, "team": true})", R"({"person_config": [{"seatId": 1}, {"seatId": 1}]})",
                              R"({"person_config": [{"seatId": 1}, {"seatId": 9}]})",
                              R"({"person_config": [{"playerId": 5}, {"playerId": 6}]})",
                              R"({"person_config": [{"diceData": [99, 0, 0, 0]}, {}]})"})
        EXPECT_FALSE(game().begin(match)) << match;
    // Text that is empty, unreadable or of the wrong kind is not refused but begins a match with
    // the default settings.
    for (const char* match : {"", "nonsense", "[]", "{}"})
        EXPECT_TRUE(game().begin(match)) << "a match for two: " << match;
}

class LudoReplayTest : public LudoOfflineTest {
protected:
    // Adds a message in the form in which the replay reads it: a number for the time, the command
    // and the data.
    template <class Message> void record(const Message& message)
    {
        log.push_back({1, Message::command, Entries::write(message)});
    }
    // Plays a whole match with the referee alone, always taking the first possible move, and
    // writes down each message that the players of a real match would have received.
    void recordMatch()
    {
        RoomInfo info{1, 99, TwoPlayers, Quick, 100, 1, 2};
        // The referee and the room's description must agree on the players, here 501 in seat 1 and
        // 503 in seat 3, since the messages name them by id.
        for (int seat : {1, 3}) {
            referee.addPlayer(seat, 500 + seat);
            info.players.push_back({500 + seat, "Player", seat, 1, "", {}, {1, -1, -1, -1}});
        }
        referee.begin();
        log.push_back({0, 1, json::array()});
        log.push_back({1, 55, json::array({{RoomInfo::command, Entries::write(info)}})});
        for (bool isTold = false; !referee.isOver();) {
            const std::vector<Move> choices = referee.getChoices();
            // isTold keeps the announcement of a turn apart from its rolls. The first round
            // announces the turn, the next ones roll for as long as the referee allows, and the
            // first move or pass resets it so that the following turn is announced again.
            if (referee.mayRoll() && !std::exchange(isTold, true))
                record(Turn{referee.getThrower().playerId, true});
            else if (referee.mayRoll())
                record(referee.roll(RoadType::random()));
            else if (isTold = false; choices.empty())
                referee.pass();
            else
                record(referee.move(choices[0]));
        }
        record(Result());
        // The replay scene is opened by its name alone and finds the match under this key.
        Preferences::setText("b", log.dump());
    }

    json log = json::array();
    // Kept after the recording, because its final positions are what the replay must arrive at.
    Referee referee{Quick, false};
};

TEST_F(LudoReplayTest, ShowsTheMatchAgainAndHoldsItWhenAsked)
{
    recordMatch();
    app->open("ludo/views/TolvaneGameBackScene");
    advance(0);
    auto& scene = dynamic_cast<TolvaneGameBackScene&>(*AppBase::getRunningScene());
    const auto find = [&](const std::string& text) {
        return scene.search([&](const Node& node) {
            auto* label = dynamic_cast<const Label*>(&node);
            return label && label->text() == text;
        });
    };
    // The label shows the number of messages played and the total, such as "9/300", and also
    // serves as the button that holds the match.
    const std::string count = "/" + std::to_string(log.size());
    // Pauses the match after its first messages.
    ASSERT_TRUE(wait([&] { return find("9" + count); }));
    tap(find("9" + count));
    advance(5);
    // Five seconds without a change of the label show that the match is held. The second tap lets
    // it go on.
    ASSERT_TRUE(find("9" + count)) << "it goes on";
    tap(find("9" + count));
    // Allows a second for each message and a minute more, so a long match has time to finish as
    // well.
    advance(float(log.size()) + 60);
    EXPECT_TRUE(scene.room().getResultData);
    for (const auto& [seat, side] : referee.getPlayers())
        EXPECT_EQ(scene.room().getPlayerInfo(side.playerId)->pieceSteps, side.pieceSteps);
}

} // namespace

} // namespace ludo
