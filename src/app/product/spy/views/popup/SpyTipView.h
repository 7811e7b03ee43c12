#pragma once

#include "app/utils/views/common/PopUpBase.h"

namespace spy {

/// The player has too little gold for a room.
class SpyTipView : public PopUpBaseMask {
protected:
    void onEnter() override;
};

} // namespace spy
