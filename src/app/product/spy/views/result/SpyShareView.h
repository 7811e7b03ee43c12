#pragma once

#include "app/product/spy/views/result/Outcome.h"
#include "app/utils/views/common/PopUpBase.h"

namespace spy {

/// What the player shows his friends of a game. It fills the screen, which becomes a picture.
class SpyShareView : public PopUpBase {
public:
    explicit SpyShareView(const Outcome& outcome) : outcome_(outcome) {}

protected:
    void onEnter() override;

private:
    const Outcome outcome_;
};

} // namespace spy
