#pragma once

#include "app/utils/views/common/PopUpBase.h"

namespace ludo {

/// The base of Ludo's popups that leave the board bright.
class PopUpBase : public ::PopUpBase {
public:
    explicit PopUpBase(bool swallow = false) : ::PopUpBase(swallow) {}
};

} // namespace ludo
