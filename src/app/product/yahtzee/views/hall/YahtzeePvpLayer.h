#pragma once

#include "app/product/yahtzee/views/hall/ModeLayer.h"

class AnteStepper;

namespace yahtzee {

/// The quick battle: the player chooses a stake, and Vexo runs around the world until he has found an opponent.
class YahtzeePvpLayer : public ModeLayer {
public:
protected:
    void onEnter() override;
    void onExit() override;

private:
    void shine() const;
    void people() const;
    void play();
    void cancel();
    void showSearch();
    void showVexo(bool isSearching);
    void showDots(int dots);

    AnteStepper* stake_ = nullptr;
    Ref<Node> vexo_;
    ActionRun turning_, dots_, offer_;
};

} // namespace yahtzee
