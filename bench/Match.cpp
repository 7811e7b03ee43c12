/*
 * Plays Ludo matches with a simulated finger: first one in steps of a sixtieth of a second whose
 * frames are timed, then many in coarser steps, after which the memory in use is printed. Player
 * wraps the logged-in client; both loops run a frame, look at isOver() and act, between enter()
 * and leave(). One Player and one screen serve both parts, so whatever matches leave behind in
 * memory adds up and shows in the later lines.
 */
#include "app/GameIds.h"
#include "bench/Client.h"
#include "bench/Process.h"
#include "bench/SeatedClient.h"
#include "tests/support/LudoFinger.h"
#include "tests/support/LudoWay.h"

#include <cstdio>

namespace {

using namespace ludo;

constexpr LudoWay kMeasured{FourPlayers, Quick};
constexpr LudoWay kWays[]{
    {FourPlayers, Classic}, {TwoPlayers, Classic}, {TeamUp, Classic}, {PrivateRoom, Classic},
    {FourPlayers, Master},  {TwoPlayers, Master},  {TeamUp, Master},  {PrivateRoom, Master, true},
    {FourPlayers, Quick},   {TwoPlayers, Quick},   {TeamUp, Quick},   {PrivateRoom, Quick},
};
constexpr int kMatches = 100;
constexpr int kMatchesPerLine = 10;

class Player : public SeatedClient {
public:
    Player() : SeatedClient(GAME_LUDO_ID)
    {
        // Puts a bare view under the hall's name, so that the real hall does not add to the
        // figures.
        Views::add("app.product.Hall", [](const GameEntryArgs&) { return std::make_unique<ViewBase>("hall"); });
        leave();
        logIn();
    }
    ~Player() { leave(); }

    void enter(const LudoWay& way)
    {
        way.enter();
        await([] { return match() != nullptr; });
        // The limit in isOver() counts from here, in stage time.
        entered_ = stage.time();
    }
    void leave()
    {
        app->enterScene("Hall");
        frame(0);
    }
    bool isOver() const
    {
        constexpr double kLongest = 6 * 3600;
        // A missing match scene throws as well, so that a match that vanished is not taken for a
        // finished one. Call this only between enter() and leave().
        if (!match() || stage.time() > entered_ + kLongest)
            throw std::runtime_error("a match has no result");
        return match()->find("btn_lobby") != nullptr;
    }
    static TolvaneGameScene* match() { return dynamic_cast<TolvaneGameScene*>(AppBase::getRunningScene()); }

    void act()
    {
        if (const auto touch = finger_.next(*match())) {
            stage.touchBegan(0, touch->place);
            stage.touchEnded(0, touch->place);
        }
    }

private:
    LudoFinger finger_;
    double entered_ = 0;
};

void measureFrames(Player& player, Headless& screen, bool isShort)
{
    constexpr size_t kOfResult = 120, kShortRound = 500;
    // Fixes the random numbers, so that runs can be compared.
    Random::seed(1);
    FrameCosts opening{"until the first turn"}, running{"the match"}, result{"the result"};
    player.enter(kMeasured);
    // Ends after 120 frames of the result or, in a short run, once the match itself has 500.
    while (result.together.size() < kOfResult && !(isShort && running.together.size() == kShortRound)) {
        const double stage = player.frame(1 / 60.0f);
        const double drawing = costOf([&] {
            if (player.stage.needsDrawing())
                player.drawWhole(screen);
        });
        // Chosen after the frame has run. Until operatorId is set, the frame belongs to the
        // opening.
        FrameCosts& part = player.isOver() ? result : player.match()->room().operatorId ? running : opening;
        part.add(stage, drawing);
        // The finger rests once the result shows, so that a tap cannot close it while it is
        // measured.
        if (&part != &result)
            player.act();
    }
    player.leave();
    FrameCosts::printHead("a Ludo match", Player::kWidth, Player::kHeight);
    // A short run may have no frames of the result, and print() cannot take an empty list.
    for (FrameCosts* part : {&opening, &running, &result})
        if (!part->together.empty())
            part->print();
}

void playQuickly(Player& player, Headless& screen, const LudoWay& way)
{
    constexpr int kFramesPerPicture = 1000;
    player.enter(way);
    for (int frame = 1; !player.isOver(); ++frame) {
        player.frame(0.05f);
        // Draws once in 50 s of stage time, so that drawing takes its share of memory but little
        // time.
        if (frame % kFramesPerPicture == 0)
            player.drawWhole(screen);
        player.act();
    }
    player.leave();
    player.drawWhole(screen);
}

void measureMemory(Player& player, Headless& screen, int matches)
{
    printf("Memory after Ludo matches of all kinds\n");
    for (int match = 1; match <= matches; ++match) {
        // Counts from 1, so the short run plays the second way; match 12 comes round to the first.
        playQuickly(player, screen, kWays[size_t(match) % std::size(kWays)]);
        if (match % kMatchesPerLine == 0 || match == matches)
            printMemory(match);
    }
}

} // namespace

void measureMatches(bool isShort)
{
    // Set before the screen and the player exist, because SDL reads it when its audio starts.
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    setenv("SDL_NO_SIGNAL_HANDLERS", "1", 1); // so that Ctrl-C ends the benchmark
    Headless screen;
    Player player;
    measureFrames(player, screen, isShort);
    measureMemory(player, screen, isShort ? 1 : kMatches);
}
