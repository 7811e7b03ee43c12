#pragma once

#include "app/utils/views/common/PopUpBase.h"

namespace baloot {

/// For Baloot's great moments: darker than the other popups.
class BalootPopupBaseMask : public ::PopUpBase {
public:
    explicit BalootPopupBaseMask(bool swallow = false) : ::PopUpBase(swallow, {0.8f, false, true}) {}
};

} // namespace baloot
