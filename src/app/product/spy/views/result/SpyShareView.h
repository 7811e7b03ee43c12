#pragma once

#include "app/product/spy/views/result/Outcome.h"
#include "app/utils/views/common/PopUpBase.h"

namespace spy {

/// The card of which the player shares a picture, to show how a game has ended. It fills the screen meanwhile.
class SpyShareView : public PopUpBase {
public:
    explicit SpyShareView(const Outcome& outcome) : outcome_(outcome) {}

protected:
    void onEnter() override;

private:
    const Outcome outcome_;
};

} // namespace spy
