#pragma once

#include "app/utils/views/guide/GuideController.h"

namespace baloot {

/// Baloot's tutorial. It shows a new player around the hall, up to the rules and the first table. It has nine points,
/// and begins anew for a player who comes back before the end.
class BalootGuide : public GuideController {
public:
    /// Tags by which the tutorial finds the hall's controls. For those at the table see tagOf().
    enum Tag { TrainingRoom = 3002, Stakes, PrivateTables, SettingsButton, RulesEntry };
    /// The points that the hall and the settings report when the player reaches them.
    enum Point { Welcome = 1, InSettings = 6, InRules, BackInHall, AtTable };

    /// Tells the tutorial that the player has reached a point. Does nothing unless the tutorial waits for this point.
    static void reach(Point point);
    static void start();

    void stepManage(const std::vector<int>& steps) override;
    void stageManage(int stage) override;
    /// Hints may show before the tutorial is over: its points lie in the hall, and the hints at the table.
    bool hintsMeanwhile() const override { return true; }

protected:
    const GuideStep* stepAt(int point) const override;
    void show(const GuideStep& row) override;

private:
    void showControl(const GuideStep& row);
};

} // namespace baloot
