#pragma once

#include "app/utils/views/common/PopUpBase.h"

namespace ludo {

/// The base of Ludo's popups. Some of the other games' build on it too.
class PopUpBaseMask : public ::PopUpBase {
public:
    explicit PopUpBaseMask(bool swallow = false) : ::PopUpBase(swallow, {0.8f}) {}
};

} // namespace ludo
