#pragma once

#include "app/utils/views/common/PopUpBase.h"

namespace spy {

/// The player has too little gold for a room.
class SpyTipView : public PopUpBaseMask {
public:
    void onBack() override { remove(); }

protected:
    void onEnter() override;
};

} // namespace spy
