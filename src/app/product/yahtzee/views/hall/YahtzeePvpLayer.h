#pragma once

#include "app/product/yahtzee/views/hall/ModeLayer.h"

class AnteStepper;

namespace yahtzee {

/// The screen for ranked matches. The player chooses a stake, and then watches a little world turn until there is an
/// opponent.
class YahtzeePvpLayer : public ModeLayer {
public:
    /// Goes back to the hall. During a search it does what the cancel button does.
    void onBack() override;

protected:
    void onEnter() override;
    void onExit() override;

private:
    void showWins() const;
    void animateSky() const;
    void addPeople() const;
    void turnWorld(float degrees) const;
    void play();
    void cancel();
    void showSearch();
    void showVexo(bool isSearching);
    void turnOn();
    void turnHome();
    void showDots(int dots);

    AnteStepper* stake_ = nullptr;
    Ref<Node> vexo_;
    ActionRun turning_, dots_, offer_;
};

} // namespace yahtzee
