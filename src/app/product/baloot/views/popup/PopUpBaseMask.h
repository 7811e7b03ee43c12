#pragma once

#include "app/utils/views/common/PopUpBase.h"

namespace baloot {

/// The base of Baloot's popups.
class PopUpBaseMask : public ::PopUpBase {
public:
    explicit PopUpBaseMask(bool swallow = false) : ::PopUpBase(swallow, {0.5f, false, true}) {}
};

} // namespace baloot
