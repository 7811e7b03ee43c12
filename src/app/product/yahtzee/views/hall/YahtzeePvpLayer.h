#pragma once

#include "app/product/yahtzee/views/hall/ModeLayer.h"

class AnteStepper;

namespace yahtzee {

/// The quick battle: the player chooses a stake, and Vexo lets the world turn until it has brought him an opponent.
class YahtzeePvpLayer : public ModeLayer {
public:
    /// While he searches, it ends that, as soon as he may.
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
