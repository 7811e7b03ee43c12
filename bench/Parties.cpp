/*
 * Plays half an hour of spy games and then of drawing, one client each, and prints the memory
 * every five minutes, so that growth from match to match shows. The time is the stage's, not the
 * clock's. In each frame a guest finds a new table if no match is on the screen, and then makes
 * the move that its game allows.
 */
#include "app/GameIds.h"
#include "app/product/guess/model/GameUser.h"
#include "app/product/spy/model/GameUser.h"
#include "app/product/spy/model/Requests.h"
#include "app/utils/views/match/MatchScene.h"
#include "bench/Client.h"
#include "bench/Process.h"
#include "bench/SeatedClient.h"

#include <cstdio>

namespace {

constexpr float kFrame = 0.1f;
constexpr int kMinutes = 30, kMinutesPerLine = 5;

/// A player who stays at a table where one game follows the other.
class Guest : public SeatedClient {
public:
    using SeatedClient::SeatedClient;

    void play(float seconds, Headless& screen)
    {
        // The header steps the game, so `act` answers what the frame before brought. Frames spent
        // waiting in `sitDown` also count toward `seconds`.
        for (const double end = stage.time() + seconds; stage.time() < end; frame(kFrame)) {
            if (!AppBase::getRunningScene() || !dynamic_cast<MatchScene*>(AppBase::getRunningScene()))
                sitDown();
            act();
            if (stage.needsDrawing())
                drawWhole(screen);
        }
    }

protected:
    virtual void join() = 0;
    virtual void act() = 0;
    // Throws std::bad_cast when the player is not in a room of this game.
    template <class Room> Room& room() const { return dynamic_cast<Room&>(*app->gameUser); }

private:
    void sitDown()
    {
        join();
        await([] { return dynamic_cast<MatchScene*>(AppBase::getRunningScene()) != nullptr; });
    }
};

class Spy : public Guest {
public:
    Spy() : Guest(GAME_SPY_ID) { logIn(); }

private:
    void join() override { spy::Requests::playAnywhere(); }
    void act() override
    {
        auto& game = room<spy::GameUser>();
        if (game.mayWrite())
            game.say("something");
        else if (game.mayVote())
            game.vote(game.ballot.candidates.back());
    }
};

class Drawer : public Guest {
public:
    Drawer() : Guest(GAME_GUESS_ID) {}

private:
    // The login itself leads into a match here, so each new match takes another login, while `Spy`
    // logs in once.
    void join() override { logIn(true); }
    void act() override
    {
        auto& game = room<guess::GameUser>();
        if (game.isDrawer() && game.getPhase() == guess::Phase::Choosing && game.mayChoose() &&
            !game.offer.words.empty())
            game.chooseWord(game.offer.words.front());
    }
};

void measureMemory(const char* what, Guest& guest, Headless& screen, bool isShort)
{
    printf("Memory in half an hour of %s\n", what);
    for (int minutes = kMinutesPerLine; minutes <= (isShort ? kMinutesPerLine : kMinutes); minutes += kMinutesPerLine) {
        // A short run plays one second and prints a single line, still labelled 5.
        guest.play(isShort ? 1 : 60 * kMinutesPerLine, screen);
        printMemory(minutes);
    }
}

} // namespace

void measureParties(bool isShort)
{
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    Headless screen;
    {
        // The block ends this client before the next one is made, since both use the global `app`.
        Spy spy;
        measureMemory("spy games", spy, screen, isShort);
    }
    Drawer drawer;
    measureMemory("drawing", drawer, screen, isShort);
}
