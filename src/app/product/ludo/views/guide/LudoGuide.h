#pragma once

#include "app/utils/views/guide/GuideController.h"

namespace ludo {

/// Ludo's tutorial. It asks new players whether they would like to practise, and leads them through a short match on
/// their device. The way through it has 52 points: each row of the tutorial's table shows what leads from one point
/// to the next. Later, hints explain the hall and the first matches.
class LudoGuide : public GuideController {
public:
    void stepManage(const std::vector<int>& steps) override;
    void stageManage(int stage) override;
    /// Takes a tutorial that was interrupted back to its first question. If the player already has the award, ends it
    /// instead.
    void askAgain();
    /// Ends a point of the tutorial at which the opponent waits until the player has read enough. Does nothing if that
    /// point is over.
    static void wakeOpponent(int point);
    /// Whether the tutorial points at the control with this tag. The practice match follows a script, so no other
    /// control may move it on.
    static bool pointsAt(int tag);
    static bool knowsHall();

protected:
    const GuideStep* stepAt(int point) const override;
    void show(const GuideStep& row) override;

private:
    static bool hasSeen(int stage);
    void waveOff();

    void askToPractise();
    void decline();
    static void practise();

    void showControl(const GuideStep& row);
    bool onPress(GuideOverlay& overlay, bool isOnControl);
    void timeWarning(GuideOverlay& view);

    void showHint(const GuideStep& row);
    void goOn();
};

} // namespace ludo
