#pragma once

#include "app/product/spy/views/result/Outcome.h"
#include "app/utils/views/common/PopUpBase.h"

namespace spy {

/// The card that shows how a game has ended, for the player to share as a picture.
class SpyShareView : public PopUpBase {
public:
    explicit SpyShareView(const Outcome& outcome) : outcome_(outcome) {}

protected:
    void onEnter() override;

private:
    const Outcome outcome_;
};

} // namespace spy
