#pragma once

#include "app/utils/views/common/GuideController.h"

#include <functional>

namespace yahtzee {

/// The dice game's tutorial. It tells a new player how it all began, and leads to the first match, and from there to a
/// scratch card and the pet that lies under it. Views report the points that the player has reached, and the tutorial's
/// table says what shows there.
class YahtzeeGuide : public GuideController {
public:
    enum Point {
        Welcome = 1,
        Campaign,
        Road,
        Gift,
        LeaveRoad,
        SeasonClock,
        FirstRealm,
        FirstStage,
        Cards = 11,
        Friends,
        Battle,
        ToCards,
        MegaCard,
        Scratch,
        NewPet,
        TakePet,
        Farewell,
        Over,
    };

    /// Tells the tutorial that the player has reached one of these points. Does nothing unless it waits for one of
    /// them.
    static void reach(const std::vector<int>& points);

    /// Notes that the first match is over, so that nobody has to play it again if the client ends before the hall
    /// opens.
    static void endFirstMatch();

    void stepManage(const std::vector<int>& steps) override;

    /// Goes on where the player has left the tutorial. Called by the hall.
    void resume();

    /// Called when the tutorial is over.
    std::function<void()> onOver;

protected:
    const GuideStep* stepAt(int point) const override;
    void show(const GuideStep& row) override;

private:
    static bool isPossible(int point);
    void tellStory();
    void finish();
};

} // namespace yahtzee
