#pragma once

#include "app/product/yahtzee/model/GameUser.h"
#include "app/utils/views/common/PopUpBase.h"
#include "app/utils/views/match/ResultShare.h"

namespace yahtzee {

class ResultLayer : public PopUpBase {
public:
    explicit ResultLayer(const GameUser& room) : room_(room) {}

    std::function<void()> onConfirm;

protected:
    void onEnter() override;

private:
    void celebrate();
    void setUpButtons();
    void bringIn(bool hasAwards);
    void showNextTry();

    const GameUser& room_;
    ResultShare share_{*this, HostText("105")};
};

} // namespace yahtzee
