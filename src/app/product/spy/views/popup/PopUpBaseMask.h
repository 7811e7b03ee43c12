#pragma once

#include "app/utils/views/common/PopUpBase.h"

namespace spy {

/// The base of the spy game's popups.
class PopUpBaseMask : public ::PopUpBase {
public:
    explicit PopUpBaseMask(bool swallow = false) : ::PopUpBase(swallow, {0.5f}) {}
};

} // namespace spy
