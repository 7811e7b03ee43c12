#pragma once

#include "app/utils/views/common/BaseLayer.h"

/// A BaseLayer that dims what lies below it.
class BaseMaskLayer : public BaseLayer {
public:
    static constexpr float kDim = 0.6f;

    explicit BaseMaskLayer(float dim = kDim) : BaseLayer(dim > 0 ? dim : kDim) {}
};
