#pragma once

#include "app/utils/views/common/PopUpBase.h"

namespace baloot {

/// The base of Baloot's popups that leave the table bright.
class PopUpBase : public ::PopUpBase {
public:
    explicit PopUpBase(bool swallow = false) : ::PopUpBase(swallow, {0, false, true}) {}
};

} // namespace baloot
