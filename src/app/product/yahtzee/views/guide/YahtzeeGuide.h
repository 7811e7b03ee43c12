#pragma once

#include "app/utils/views/common/GuideController.h"

#include <functional>

namespace yahtzee {

/// The dice game's tutorial. It tells a new player how it all began, leads him to his first match, and from there to a
/// scratch card and the pet that lies under it. Views say when he has come to a point, and the table what shows there.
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

    /// The player has come to one of these points. Nothing happens unless it is the one that is awaited.
    static void reach(const std::vector<int>& points);

    /// It need not be played again, even if the client is ended before the player is back in the hall.
    static void endFirstMatch();

    void stepManage(const std::vector<int>& steps) override;

    /// The player has come to the hall: it goes on where he has left it.
    void resume();

    /// He has learned it all.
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
