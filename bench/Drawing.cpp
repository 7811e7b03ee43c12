/*
 * Measures what frames cost while the player draws in draw-and-guess. Scribbler logs in, runs
 * frames until it is the player's turn, takes the first word offered and then moves a finger in
 * curves. The loop times the touch together with the stage's frame, and the drawing apart from
 * them, until the phase ends or a short run has its 60 frames. beginToDraw() has to come first, as
 * the loop ends at once outside the drawing phase.
 */
#include "app/GameIds.h"
#include "app/product/guess/model/GameUser.h"
#include "bench/Client.h"
#include "bench/SeatedClient.h"

#include <cmath>

namespace {

using namespace guess;

constexpr float kFrame = 1 / 60.0f;
constexpr double kStroke = 1.5, kPause = 0.2; // seconds

class Scribbler : public SeatedClient {
public:
    Scribbler() : SeatedClient(GAME_GUESS_ID) { logIn(true); }

    void beginToDraw()
    {
        await([] { return AppBase::getRunningScene() != nullptr; });
        awaitTurn(Phase::Choosing);
        room().chooseWord(room().offer.words.front());
        awaitTurn(Phase::Drawing);
    }

    bool isIn(Phase phase) const
    {
        const auto* room = dynamic_cast<GameUser*>(app->gameUser.get());
        return room && room->isDrawer() && room->getPhase() == phase &&
               (phase != Phase::Choosing || room->offer.words.size());
    }
    GameUser& room() const { return dynamic_cast<GameUser&>(*app->gameUser); }

    void scribble()
    {
        // A stroke and its pause repeat every 1.7 s: at 3.6 s the remainder is 0.2 and the finger
        // is down, at 3.3 s it is 1.6 and the finger is up.
        const double time = std::fmod(stage.time(), kStroke + kPause);
        // Stays within 80 to 520 across and 430 to 870 along the other axis.
        const Vec2 finger{float(300 + 220 * std::sin(stage.time() * 7)), float(650 + 220 * std::cos(stage.time() * 5))};
        if (time < kStroke)
            isDown_ ? stage.touchMoved(0, finger) : stage.touchBegan(0, finger);
        else if (isDown_)
            stage.touchEnded(0, finger);
        isDown_ = time < kStroke;
    }

private:
    void awaitTurn(Phase phase)
    {
        constexpr double kLongest = 30 * 60;
        for (const double start = stage.time(); !isIn(phase); frame(0.1f))
            if (stage.time() > start + kLongest)
                throw std::runtime_error("The player's turn to draw does not come.");
    }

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
                      if (drawer.stage.needsDrawing())
                          drawer.drawWhole(screen);
                  }));
    }
    FrameCosts::printHead("the drawing game", Scribbler::kWidth, Scribbler::kHeight);
    costs.print();
    printf("    %zu strokes\n", drawer.room().picture.operations().size());
}
