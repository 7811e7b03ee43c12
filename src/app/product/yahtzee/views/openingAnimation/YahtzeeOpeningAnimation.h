#pragma once

#include "app/utils/views/common/PopUpBase.h"

namespace yahtzee {

/// How it all began: the dragon carries the princess off, and Vexo runs after them.
class YahtzeeOpeningAnimation : public PopUpBase {
public:
    explicit YahtzeeOpeningAnimation(std::function<void()> onOver) : onOver_(std::move(onOver)) {}

protected:
    void onEnter() override;
    void onExit() override;

private:
    const std::function<void()> onOver_;
};

} // namespace yahtzee
