#include "app/GameIds.h"
#include "app/MyApp.h"
#include "app/Platform.h"
#include "app/product/guess/model/GameUser.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/Http.h"
#include "app/utils/network/HttpRpcCode.h"
#include "app/utils/views/LoginReply.h"
#include "bench/Client.h"
#include "bench/FrameCosts.h"
#include "config/Config.h"
#include "engine/platform/Headless.h"
#include "engine/scene/Stage.h"
#include "server/DevServer.h"
#include "tests/support/Eventually.h"
#include "tests/support/TemporaryFiles.h"

#include <GLES2/gl2.h>
#include <cmath>
#include <stdexcept>

namespace {

using namespace guess;

constexpr float kFrame = 1 / 60.0f;
constexpr int kWidth = 360, kHeight = 640;
constexpr double kStroke = 1.5, kPause = 0.2; // seconds

/// A player in the drawing room, who scribbles as soon as it is his turn.
class Scribbler {
public:
    Scribbler()
    {
        Platform::gameId = GAME_GUESS_ID;
        config.SHOW_FPS = false;
        config.SERVER_URL = server_.url();
        config.URL_HEAD_ICON_FILE = server_.url() + "icons/";
        stage.setWindow({kWidth, kHeight});
        app = std::make_unique<MyApp>();
        Http::post(ACT_LOGIN_CODE, {{"accName", "layla"}, {"password", "any"}, {"gameId", GAME_GUESS_ID}},
                   [](const json& reply) {
                       const json login = fieldOf(reply, "responseData");
                       LoginReply(login, LoginLaunch::current()).takeAccount();
                       gotoGameScene(login, true);
                   });
    }
    ~Scribbler() { app.reset(); }

    void beginToDraw()
    {
        if (!eventually([this] {
                frame(kFrame);
                return AppBase::getRunningScene() != nullptr;
            }))
            throw std::runtime_error("The server does not let the player into the drawing game.");
        await(Phase::Choosing);
        room().chooseWord(room().offer.words.front());
        await(Phase::Drawing);
    }

    bool isIn(Phase phase) const
    {
        const auto* room = dynamic_cast<GameUser*>(app->gameUser.get());
        return room && room->isDrawer() && room->getPhase() == phase &&
               (phase != Phase::Choosing || room->offer.words.size());
    }
    GameUser& room() const { return dynamic_cast<GameUser&>(*app->gameUser); }

    /// Tells what the stage's part of the frame has cost.
    double frame(float seconds)
    {
        server_.advance(seconds);
        return costOf([=] { stage.advance(seconds); });
    }
    /// Moves the finger, or lifts it between two strokes.
    void scribble()
    {
        const double time = std::fmod(stage.time(), kStroke + kPause);
        const Vec2 finger{float(300 + 220 * std::sin(stage.time() * 7)), float(650 + 220 * std::cos(stage.time() * 5))};
        if (time < kStroke)
            isDown_ ? stage.touchMoved(0, finger) : stage.touchBegan(0, finger);
        else if (isDown_)
            stage.touchEnded(0, finger);
        isDown_ = time < kStroke;
    }

    Stage stage;

private:
    /// The others may draw first.
    void await(Phase phase)
    {
        constexpr double kLongest = 30 * 60;
        for (const double start = stage.time(); !isIn(phase); frame(0.1f))
            if (stage.time() > start + kLongest)
                throw std::runtime_error("The player's turn to draw does not come.");
    }

    TemporaryFiles files_;
    server::DevServer server_;
    bool isDown_ = false;
};

} // namespace

void measureDrawing(bool isShort)
{
    Headless screen;
    Scribbler drawer;
    drawer.beginToDraw();
    FrameCosts costs{"somebody draws"};
    const size_t frames = isShort ? 60 : SIZE_MAX;
    while (drawer.isIn(Phase::Drawing) && costs.together.size() < frames) {
        const double touching = costOf([&] { drawer.scribble(); });
        const double stage = drawer.frame(kFrame);
        costs.add(touching + stage, costOf([&] {
                      if (!drawer.stage.needsDrawing())
                          return;
                      screen.draw(drawer.stage);
                      glFinish();
                  }));
    }
    FrameCosts::printHead("the drawing game", kWidth, kHeight);
    costs.print();
    printf("    %zu strokes\n", drawer.room().picture.operations().size());
}
