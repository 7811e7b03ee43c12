#pragma once

#include "app/product/yahtzee/model/GameUser.h"
#include "app/utils/views/common/PopUpBase.h"

namespace yahtzee {

/// Who plays whom: shows for a moment before a match.
class FaceOff : public PopUpBase {
public:
    explicit FaceOff(const GameUser& room) : room_(room) {}

protected:
    void onEnter() override;

private:
    void show(Node& side, const PlayerInfo& player);

    const GameUser& room_;
};

} // namespace yahtzee
