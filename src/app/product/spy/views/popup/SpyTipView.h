#pragma once

#include "app/product/spy/views/popup/PopUpBaseMask.h"

namespace spy {

/// The player has too little gold for a room.
class SpyTipView : public PopUpBaseMask {
public:
    SpyTipView() : PopUpBaseMask(true) {}

protected:
    void onEnter() override;
};

} // namespace spy
