#pragma once

#include "app/utils/views/common/GuideController.h"

namespace ludo {

/// Ludo's tutorial. It asks a new player whether he would like to practise, and leads him through a short match on his
/// device: 52 points, each of which the match reaches when he has done what the table's row before shows him. Later on
/// there are hints, each of them once.
class LudoGuide : public GuideController {
public:
    void stepManage(const std::vector<int>& steps) override;
    void stageManage(int stage) override;
    /// Who was called away from the tutorial hears its first question once more, unless he has had the award already.
    void askAgain();
    /// Twice the opponent waits until the player has read enough: this ends such a point, unless it is over already.
    static void wakeOpponent(int point);
    /// The practice match follows a script: whatever else could be touched, only this moves it on.
    static bool pointsAt(int tag);
    /// He needs nobody to lead him to his first match.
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
