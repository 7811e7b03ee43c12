#pragma once

#include "app/utils/views/common/PopUpBase.h"

namespace yahtzee {

/// Keeps the panel of the match's menu open until the player has made a choice, or touched the screen beside it.
class MatchMenu : public PopUpBase {
public:
    MatchMenu(Node& panel, std::function<void()> onSettings);

protected:
    void onEnter() override;
    void onExit() override;

private:
    const std::function<void()> onSettings_;
};

} // namespace yahtzee
