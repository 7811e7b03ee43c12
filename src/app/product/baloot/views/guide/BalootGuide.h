#pragma once

#include "app/utils/views/common/GuideController.h"

namespace baloot {

/// Baloot's tutorial. It shows a new player around the hall, up to the rules and his first table: nine points, which
/// begin anew when he comes back before the end. At the table there are hints, each of them once.
class BalootGuide : public GuideController {
public:
    /// Controls by which the hints know where to point. The table's are beside its views.
    enum Tag { TrainingRoom = 3002, Stakes, PrivateTables, SettingsButton, RulesEntry };
    /// What the hall and the settings tell, by the point that begins then.
    enum Point { Welcome = 1, InSettings = 6, InRules, BackInHall, AtTable };

    /// The player has got so far. Nothing happens once he has learned it all.
    static void reach(Point point);
    /// From the beginning.
    static void start();

    void stepManage(const std::vector<int>& steps) override;
    void stageManage(int stage) override;
    /// Its points lie in the hall, and its hints at the table.
    bool hintsMeanwhile() const override { return true; }

protected:
    const GuideStep* stepAt(int point) const override;
    void show(const GuideStep& row) override;

private:
    void showControl(const GuideStep& row);
};

} // namespace baloot
