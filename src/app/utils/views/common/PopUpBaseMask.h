#pragma once

#include "app/utils/views/common/PopUpBase.h"

/// A popup that dims what lies below it.
class PopUpBaseMask : public PopUpBase {
public:
    static constexpr float kDim = 0.5f;

    explicit PopUpBaseMask(bool swallow = false, float dim = kDim)
        : PopUpBase(swallow, {dim > 0 ? dim : kDim, true, true})
    {
    }
};
