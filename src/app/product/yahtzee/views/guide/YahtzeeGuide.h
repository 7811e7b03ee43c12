#pragma once

#include "app/utils/views/guide/GuideController.h"

#include <functional>

namespace yahtzee {

/// The dice game's tutorial. It tells a new player how it all began, and leads to the first match, a scratch card and
/// the pet under it. Views report which `Point` of the tutorial the player has reached, and a table says what the
/// tutorial shows there.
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

    /// Tells the tutorial that the player has reached these points. The tutorial goes on if it waits for one of them.
    static void reach(const std::vector<int>& points);

    /// Notes that the first match is over, so that it need not be played again if the client ends before the hall
    /// opens.
    static void endFirstMatch();

    void stepManage(const std::vector<int>& steps) override;

    void resume();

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
