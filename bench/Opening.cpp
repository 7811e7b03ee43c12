/*
 * Measures what it costs to open halls, popups, matches and results for the first time. Each case
 * runs in a forked process, since a second opening would find things already loaded, and does so
 * twice, once for each pace of PictureReader. There an Opener logs in, brings the client to the
 * starting point and calls measure() for each row of the table. measure() opens something and then
 * draws frames in real time through picture(), which keeps the maxima. A failure ends the child
 * with a status that the parent turns into an exception.
 */
#include "app/GameIds.h"
#include "app/StartUp.h"
#include "app/host/DesktopHost.h"
#include "app/product/baloot/views/result/GameResultView.h"
#include "app/product/ludo/views/guide/Hints.h"
#include "app/product/ludo/views/result/LudoResultLayer.h"
#include "app/product/spy/model/GameUser.h"
#include "app/product/spy/model/Requests.h"
#include "app/product/spy/views/result/SpyGameResult.h"
#include "app/product/yahtzee/views/result/ResultLayer.h"
#include "app/utils/views/gift/GiftStyle.h"
#include "app/utils/views/lobby/League.h"
#include "app/utils/views/lobby/LeagueNotice.h"
#include "app/utils/views/lobby/MailBox.h"
#include "app/utils/views/lobby/Profile.h"
#include "app/utils/views/lobby/Rules.h"
#include "app/utils/views/lobby/Settings.h"
#include "app/utils/views/lobby/Store.h"
#include "app/utils/views/match/MatchGifts.h"
#include "app/utils/views/match/MatchScene.h"
#include "bench/Client.h"
#include "bench/Process.h"
#include "bench/SeatedClient.h"
#include "engine/render/PictureReader.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Places.h"
#include "packages/mvc/Cover.h"
#include "tests/support/BalootFinger.h"
#include "tests/support/LudoFinger.h"
#include "tests/support/LudoWay.h"
#include "tests/support/YahtzeeFinger.h"
#include "tests/support/YahtzeeWay.h"

#include <cstdio>
#include <functional>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

namespace {

constexpr double kFrame = 1 / 60.0;

class Opener : public SeatedClient {
public:
    explicit Opener(int gameId) : SeatedClient(gameId)
    {
        server::Account& account = *lobby().logIn("layla"); // created here to switch off its tutorial
        account.guide.emplace(gameId, UserData::kRefusedGuide);
        account.hints[gameId] = {ludo::PlayHint};
        logIn();
        constexpr int kNoNews = 6;
        app->userData->setCurrentRrankingIndex(kNoNews);
        app->enterLoginScene(); // so that the very first picture, which costs more, is drawn before measuring begins
        rest(1);
    }

    // Prints one row. After open() it draws frames until isOpen() holds and no picture is awaited,
    // and then for 1.5 s more, so that work that follows the opening counts too. Throws when the
    // whole takes longer than 30 s.
    void measure(const char* what, const std::function<void()>& open, const std::function<bool()>& isOpen)
    {
        constexpr double kAfterwards = 1.5, kLongest = 30;
        const double start = Clock::monotonic();
        double there = 0;
        longest_ = most_ = 0;
        const double before = megabytes();
        // The renderer's count runs on from earlier rows, so the row prints the difference.
        const int gaps = screen_.renderer().gaps();
        // Nothing is drawn while open() runs, so its duration is the first candidate for the
        // longest and the busiest frame.
        busiest_ = costOf(open);
        longest_ = Clock::monotonic() - start;
        while (!there || Clock::monotonic() < there + kAfterwards) {
            picture();
            // Asked once a frame, and no more after the opening is complete. isOpen() may
            // therefore act as well: measureMatch() plays its first turns in it.
            if (!there && isOpen() && isComplete())
                there = Clock::monotonic();
            if (Clock::monotonic() > start + kLongest)
                throw std::runtime_error(std::string(what) + " does not open");
        }
        const bool isAtOnce = PictureReader::pace == PictureReader::Pace::AtOnce;
        // The two columns of memory are the peak during the measurement and what is still in use
        // at its end, both against the start.
        printf("    %-28s %8.0f %8.0f %8.0f %8.0f %8.0f %8d\n",
               (what + std::string(isAtOnce ? ", read at once" : "")).c_str(), longest_ * 1e3, busiest_,
               (there - start) * 1e3, most_ - before, megabytes() - before, screen_.renderer().gaps() - gaps);
        fflush(stdout);
    }
    // Lets the client run in real time, so that loading and movement from the step before do not
    // fall into the next measurement.
    void rest(double seconds)
    {
        for (const double end = Clock::monotonic() + seconds; Clock::monotonic() < end;)
            picture();
    }
    // Runs the match on in stage time, without waiting for the clock. It bypasses picture(), so
    // nothing is drawn on the screen and the maxima stay as they are.
    void playUntil(const std::function<void()>& act, const std::function<bool()>& isOver)
    {
        constexpr double kLongest = 3 * 3600;
        for (const double start = stage.time(); !isOver(); act()) {
            frame(1 / 30.0f);
            if (stage.time() > start + kLongest)
                throw std::runtime_error("a match has no result");
        }
    }
    // Accepts an empty place, so that a finger's answer can be passed on even when there is
    // nothing to tap.
    void tap(std::optional<Vec2> place)
    {
        if (!place)
            return;
        stage.touchBegan(0, *place);
        stage.touchEnded(0, *place);
    }

    void enterOpenGame() { logIn(true); }

private:
    // A view can be in the tree while its pictures are still being read or the opening still hides
    // the scene, so being open is not enough.
    bool isComplete() { return !PictureReader::isAwaited() && !stage.opening().hidesScene(); }
    // atof() reads the number at the front of the text and ignores the unit behind it.
    static double megabytes() { return std::atof(memoryOf(getpid()).c_str()); }

    /// Plays and draws a frame as a window does, and waits until the next one is due.
    void picture()
    {
        const double start = Clock::monotonic();
        // Capped, so that the stage does not leap after a freeze: when 2 s have passed, it moves
        // on by 0.25 s only.
        const double passed = std::min(start - std::exchange(last_, start), 0.25);
        // Runs before the timing begins, so its work counts neither for the longest nor for the
        // busiest frame.
        serve(float(passed));
        const double begin = Clock::monotonic();
        busiest_ = std::max(busiest_, costOf([&] {
                                stage.advance(float(passed));
                                if (stage.needsDrawing())
                                    drawWhole(screen_);
                            }));
        longest_ = std::max(longest_, Clock::monotonic() - begin);
        most_ = std::max(most_, megabytes());
        // Sleeps for what is left of the 16.7 ms since the frame began. After a slower frame the
        // next one follows at once.
        if (const double left = start + kFrame - Clock::monotonic(); left > 0)
            std::this_thread::sleep_for(std::chrono::duration<double>(left));
    }

    Headless screen_;
    double last_ = Clock::monotonic();
    double longest_ = 0; // the longest frame, in seconds by the clock
    double busiest_ = 0; // the busiest frame, in milliseconds of the main thread's processor time
    double most_ = 0;
};

bool isInMatch()
{
    return dynamic_cast<MatchScene*>(AppBase::getRunningScene());
}
// Searches the running scene for a node of the given type. Each instance is a plain function, so
// kGames can hold its address.
template <class View> bool shows()
{
    ViewBase* scene = AppBase::getRunningScene();
    return scene && scene->search([](const Node& node) { return dynamic_cast<const View*>(&node); });
}

void joinLudo()
{
    LudoWay{ludo::FourPlayers, ludo::Quick, false}.enter();
}
void joinBaloot()
{
    constexpr int kQuickHall = 20, kAnte = 500;
    HttpRpcCode::rpcJoinRoom(kQuickHall, kAnte, 1, std::nullopt);
}
void joinDice()
{
    constexpr int kRealm = 2;
    yahtzee::Requests::playStage(kRealm, app->userData->of<yahtzee::Account>().progress[kRealm].currentId, 0);
}

void playLudo(Opener& player)
{
    // Static, so that the finger keeps its state from call to call. Each process plays a single
    // match, so no state passes from one match to another.
    static LudoFinger finger;
    if (const auto touch = finger.next(dynamic_cast<ludo::TolvaneGameScene&>(*AppBase::getRunningScene())))
        player.tap(touch->place);
}
void playBaloot(Opener& player)
{
    static BalootFinger finger;
    player.tap(finger.next(dynamic_cast<baloot::BalootGameScene&>(*AppBase::getRunningScene())));
}
void playDice(Opener& player)
{
    player.tap(YahtzeeFinger::next(*AppBase::getRunningScene()));
}
// Moves through the model instead of touches, and does nothing while the player may neither write
// nor vote.
void playSpy(Opener&)
{
    auto& game = dynamic_cast<spy::GameUser&>(*app->gameUser);
    if (game.mayWrite())
        game.say("something");
    else if (game.mayVote())
        game.vote(game.ballot.candidates.back());
}

// Reads the end of the match from the model, not from the screen, so that measureMatch() can stop
// playing and then time how the result's view appears.
bool isOver()
{
    const auto* spies = dynamic_cast<spy::GameUser*>(app->gameUser.get());
    return spies ? spies->result.has_value() : app->gameUser->isOver();
}

// What differs from game to game: join() asks for a match, act() makes the next move if there is
// one, and showsResult() looks for the view of the result. Plain function pointers let the table
// be constexpr.
struct Measured {
    const char* name;
    int id;
    void (*join)();
    void (*act)(Opener&);
    bool (*showsResult)();
};
constexpr Measured kGames[] = {
    {"Ludo", GAME_LUDO_ID, joinLudo, playLudo, shows<ludo::LudoResultLayer>},
    {"the dice game", GAME_YAHTZEE_ID, joinDice, playDice, shows<yahtzee::ResultLayer>},
    {"Baloot", GAME_BALOOT_ID, joinBaloot, playBaloot, shows<baloot::GameResultView>},
    {"the spy game", GAME_SPY_ID, spy::Requests::playAnywhere, playSpy, shows<spy::SpyGameResult>},
};

struct Popup {
    const char* name;
    void (*open)(Node&);
    // When false, measureOpening() leaves the popup out for the spy game.
    bool isInSpyHall = true;
};
constexpr Popup kPopups[] = {
    {"the store", [](Node& hall) { Store::open(hall); }},
    {"mail", [](Node& hall) { MailBox::open(hall); }, false},
    {"the profile", [](Node& hall) { Profile::open(hall); }},
    {"settings", [](Node& hall) { Settings::open(hall); }},
    {"rules", [](Node& hall) { Rules::open(hall); }},
    {"the league", [](Node& hall) { League::open(hall); }, false},
};

// ---- What moves in a hall

void closePopup(Node&)
{
    // Needs an open popup, so a step that opens one has to come before.
    Cover::top()->onBack();
}
void openStore(Node& hall)
{
    Store::open(hall);
}
void buy(Node& hall)
{
    // The button is looked up without a check, so the store must already be open in this hall.
    const Vec2 price = middleOf(*hall.find("btn_price"));
    Stage::get().touchBegan(0, price);
    Stage::get().touchEnded(0, price);
}
void earn(Node&)
{
    app->userData->setGold(app->userData->getGold() + 5000);
}
void moveUp(Node& hall)
{
    constexpr int kBefore = 1, kNow = 2, kLevel = 12;
    app->userData->setLevel(kLevel);
    app->userData->setLastRankingIndex(kBefore);
    app->userData->setCurrentRrankingIndex(kNow);
    LeagueNotice::open(hall);
}

// Something that moves in a hall. The steps in `before` prepare it unmeasured, with a rest after
// each; only begin() and what follows are measured.
struct Moment {
    const char* name;
    std::vector<void (*)(Node& hall)> before;
    void (*begin)(Node& hall);
    bool isInSpyHall = true;
};
// The order of the steps matters. In the fourth moment the store opens, a price is tapped and gold
// is added beforehand, so that only the closing and what it sets off are measured.
const Moment kMoments[] = {{"the store closes", {openStore}, closePopup},
                           {"gold flies", {}, earn, false},
                           {"bought gold", {openStore}, buy},
                           {"it flies out of its box", {openStore, buy, earn}, closePopup, false},
                           {"a higher league", {}, moveUp, false}};

void openHall(Opener& player, const char* what)
{
    player.measure(
        what, [] { app->enterHall(); }, [] { return AppBase::getRunningScene()->onStage(); });
}

/// Runs the work in a process of its own, in which nothing has been opened yet.
void inProcess(const std::function<void()>& work)
{
    // Text still in the buffer would be copied by fork() and printed by both processes.
    fflush(stdout);
    const pid_t child = fork();
    if (child == 0) {
        int result = 0;
        try {
            work();
        } catch (const std::exception& error) {
            // An exception cannot cross into the parent, so the child prints the reason and passes
            // on only a status.
            printf("    %s\n", error.what());
            result = 1;
        }
        // _exit() does not flush the buffers, and it skips the destructors of what the child
        // inherited from the parent.
        fflush(stdout);
        _exit(result);
    }
    int status = 0;
    waitpid(child, &status, 0);
    // Also true when a signal has ended the child, so a crash stops the benchmark too.
    if (status != 0)
        throw std::runtime_error("Not all could be opened.");
}

void inBothWays(const std::function<void()>& work)
{
    for (const PictureReader::Pace pace : {PictureReader::Pace::AtOnce, PictureReader::Pace::Beside})
        inProcess([&] {
            // Set in the child, so the parent and the next child do not see the change.
            PictureReader::pace = pace;
            work();
        });
}

void measureHall(const Measured& game)
{
    Opener player(game.id);
    openHall(player, "the hall");
}

void measurePopup(const Measured& game, const Popup& popup)
{
    Opener player(game.id);
    app->enterHall();
    // Gives the hall time to finish loading, or its cost would count for the popup.
    player.rest(2);
    const size_t before = AppBase::getRunningScene()->childCount();
    player.measure(
        popup.name, [&] { popup.open(*AppBase::getRunningScene()); },
        [=] { return AppBase::getRunningScene()->childCount() > before; });
}

void measureMoment(const Measured& game, const Moment& moment)
{
    Opener player(game.id);
    app->enterHall();
    player.rest(2);
    // Kept across all steps, so none of them may leave the hall.
    Node& hall = *AppBase::getRunningScene();
    for (const auto step : moment.before) {
        step(hall);
        player.rest(2);
    }
    player.measure(
        moment.name, [&] { moment.begin(hall); }, [] { return true; });
}

void measureMatch(const Measured& game)
{
    // Seeded before the player exists, so that both paces start from the same random numbers.
    Random::seed(1);
    Opener player(game.id);
    app->enterHall();
    player.rest(2);
    player.measure("a match", game.join, isInMatch);
    // In stage time, which never runs faster than the clock in picture(). It has to stay below the
    // 30 s after which measure() gives up.
    constexpr double kTurns = 20;
    const double begun = Stage::get().time();
    player.measure(
        "its first turns", [] {},
        [&] {
            game.act(player);
            return Stage::get().time() > begun + kTurns;
        });
    // Gives everybody the same seat, so that the present does not depend on where a game places
    // its players.
    MatchGifts gifts(*AppBase::getRunningScene(), {[](long long) { return MatchGifts::Seat{{180, 320}}; }, nullptr});
    const long long receiver = app->gameUser->playerId;
    player.measure(
        "a present",
        [&] {
            gifts.show({receiver, receiver, GiftStyle::current().gifts().back().id, 1});
        },
        [] { return true; });
    // Plays the rest unmeasured. The last measurement then has nothing to open, as the result
    // appears by itself.
    player.playUntil([&] { game.act(player); }, isOver);
    player.measure(
        "its result", [] {}, game.showsResult);
}

} // namespace

void measureOpening(bool isShort)
{
    DesktopHost::answersAll = true;
    // Set in the parent once; each forked process inherits it.
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    keepMemoryTogether();
    printf("What opens for the first time, by the clock, %d x %d\n", SeatedClient::kWidth, SeatedClient::kHeight);
    printf("    %-28s %17s %8s %8s %8s %8s\n", "", "longest frame, ms", "there", "at most", "then", "missing");
    printf("    %-28s %8s %8s %8s %8s %8s %8s\n", "", "clock", "thread", "after ms", "MB more", "MB more", "pictures");
    for (const Measured& game : kGames) {
        printf("%s\n", game.name);
        inBothWays([&] { measureHall(game); });
        // A short run measures only the hall of the first game.
        if (isShort)
            break;
        for (const Popup& popup : kPopups)
            if (game.id != GAME_SPY_ID || popup.isInSpyHall)
                inBothWays([&] { measurePopup(game, popup); });
        for (const Moment& moment : kMoments)
            if (game.id != GAME_SPY_ID || moment.isInSpyHall)
                inBothWays([&] { measureMoment(game, moment); });
        inBothWays([&] { measureMatch(game); });
    }
    if (isShort)
        return;
    printf("draw-and-guess\n");
    inBothWays([] {
        Opener player(GAME_GUESS_ID);
        // Logging in leads straight into the match here, so no hall is opened before it.
        player.measure(
            "a match", [&] { player.enterOpenGame(); }, isInMatch);
    });
}
