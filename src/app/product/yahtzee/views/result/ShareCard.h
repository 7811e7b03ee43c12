#pragma once

#include "app/product/yahtzee/model/GameUser.h"
#include "app/utils/views/common/PopUpBase.h"

namespace yahtzee {

/// The card that lies over a match's result while a picture of it is shared: how the match has ended, and what the
/// player can be proud of.
class ShareCard : public PopUpBase {
public:
    explicit ShareCard(const GameUser& room) : room_(room) {}

protected:
    void onEnter() override;

private:
    void showAchievements();

    const GameUser& room_;
};

} // namespace yahtzee
