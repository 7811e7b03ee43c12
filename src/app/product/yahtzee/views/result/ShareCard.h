#pragma once

#include "app/product/yahtzee/model/GameUser.h"
#include "app/utils/views/common/PopUpBase.h"

namespace yahtzee {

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
