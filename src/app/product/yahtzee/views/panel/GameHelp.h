#pragma once

#include "app/utils/views/common/PopUpBase.h"

namespace yahtzee {

/// The rules of the dice game, on three pages.
class GameHelp : public PopUpBase {
public:
    GameHelp() : PopUpBase(true, {0.6f}) {}

protected:
    void onEnter() override;
    void onExit() override;

private:
    void fill(int page);
    void open(int page);
};

} // namespace yahtzee
