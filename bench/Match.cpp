#include "app/MyApp.h"
#include "app/Platform.h"
#include "app/utils/models/UserData.h"
#include "app/utils/views/LoginReply.h"
#include "bench/Client.h"
#include "bench/FrameCosts.h"
#include "bench/Process.h"
#include "config/Config.h"
#include "engine/platform/Headless.h"
#include "engine/render/Texture.h"
#include "server/DevServer.h"
#include "tests/support/Eventually.h"
#include "tests/support/LudoFinger.h"
#include "tests/support/LudoWay.h"
#include "tests/support/TemporaryFiles.h"

#include <GLES2/gl2.h>
#include <cstdio>
#include <malloc.h>
#include <stdexcept>
#include <unistd.h>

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

/// The client, and the server that it plays against, which works between the frames.
class Player {
public:
    Player()
    {
        Platform::gameId = GAME_LUDO_ID;
        config.SHOW_FPS = false;
        config.SERVER_URL = server_.url();
        config.URL_HEAD_ICON_FILE = server_.url() + "icons/";
        Views::add("app.product.Hall", [](const GameEntryArgs&) { return std::make_unique<ViewBase>("hall"); });
        stage.setWindow({kWidth, kHeight});
        app = std::make_unique<MyApp>();
        leave();
        logIn();
    }
    ~Player()
    {
        leave();
        app.reset();
    }

    void enter(const LudoWay& way)
    {
        way.enter();
        await([] { return match() != nullptr; });
        entered_ = stage.time();
    }
    void leave()
    {
        app->enterScene("Hall");
        frame(0);
    }
    /// Whether the match has ended. Throws when it cannot end any more.
    bool isOver() const
    {
        constexpr double kLongest = 6 * 3600;
        if (!match() || stage.time() > entered_ + kLongest)
            throw std::runtime_error("a match has no result");
        return match()->find("btn_lobby") != nullptr;
    }
    static TolvaneGameScene* match() { return dynamic_cast<TolvaneGameScene*>(AppBase::getRunningScene()); }

    /// Tells what the stage's part of the frame has cost.
    double frame(float seconds)
    {
        server_.advance(seconds);
        return costOf([&] { stage.advance(seconds); });
    }
    void act()
    {
        if (const auto touch = finger_.next(*match())) {
            stage.touchBegan(0, touch->place);
            stage.touchEnded(0, touch->place);
        }
    }

    // The main thread does the same for a large window, while Mesa would colour four times as many pixels.
    static constexpr int kWidth = 360, kHeight = 640;
    Stage stage;

private:
    void logIn()
    {
        const auto take = [](const json& reply) {
            LoginReply(fieldOf(reply, "responseData"), LoginLaunch::current()).takeAccount();
        };
        Http::post(ACT_LOGIN_CODE, {{"accName", "layla"}, {"password", "any"}, {"gameId", GAME_LUDO_ID}}, take);
        await([] { return app->userData != nullptr; });
    }
    template <class Condition> void await(Condition condition)
    {
        const bool came = eventually([&] {
            frame(1 / 60.0f);
            return condition();
        });
        if (!came)
            throw std::runtime_error("the server does not let the player in");
    }

    TemporaryFiles files_;
    server::DevServer server_;
    LudoFinger finger_;
    double entered_ = 0;
};

/// Leaves nothing that the graphics system has still to do or to free.
void drawWhole(Player& player, Headless& screen)
{
    screen.draw(player.stage);
    glFinish();
}

// ---- Frames

void measureFrames(Player& player, Headless& screen, bool isShort)
{
    constexpr size_t kOfResult = 120, kShortRound = 500;
    Random::seed(1); // the same dice each time
    FrameCosts opening{"until the first turn"}, running{"the match"}, result{"the result"};
    player.enter(kMeasured);
    while (result.together.size() < kOfResult && !(isShort && running.together.size() == kShortRound)) {
        const double stage = player.frame(1 / 60.0f);
        const double drawing = costOf([&] {
            if (player.stage.needsDrawing())
                drawWhole(player, screen);
        });
        FrameCosts& part = player.isOver() ? result : player.match()->room().operatorId ? running : opening;
        part.add(stage, drawing);
        if (&part != &result)
            player.act();
    }
    player.leave();
    FrameCosts::printHead("a Ludo match", Player::kWidth, Player::kHeight);
    for (FrameCosts* part : {&opening, &running, &result})
        if (!part->together.empty())
            part->print();
}

// ---- Memory

void playQuickly(Player& player, Headless& screen, const LudoWay& way)
{
    constexpr int kFramesPerPicture = 1000;
    player.enter(way);
    for (int frame = 1; !player.isOver(); ++frame) {
        player.frame(0.05f);
        if (frame % kFramesPerPicture == 0)
            drawWhole(player, screen);
        player.act();
    }
    player.leave();
    drawWhole(player, screen);
}

void measureMemory(Player& player, Headless& screen, int matches)
{
    printf("Memory after Ludo matches of all kinds\n");
    for (int match = 1; match <= matches; ++match) {
        playQuickly(player, screen, kWays[size_t(match) % std::size(kWays)]);
        if (match % kMatchesPerLine && match != matches)
            continue;
        const auto heap = mallinfo2();
        printf("    %4d: %.2f MB allocated, %zu textures, process %s\n", match,
               double(heap.uordblks + heap.hblkhd) / (1 << 20), Texture::count(), memoryOf(getpid()).c_str());
        fflush(stdout);
    }
}

} // namespace

void measureMatches(bool isShort)
{
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    setenv("SDL_NO_SIGNAL_HANDLERS", "1", 1); // Ctrl-C ends it
    Headless screen;
    Player player;
    measureFrames(player, screen, isShort);
    measureMemory(player, screen, isShort ? 1 : kMatches);
}
