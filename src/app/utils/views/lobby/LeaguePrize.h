#pragma once

#include "app/utils/views/lobby/PrizeBox.h"

#include <nlohmann/json.hpp>

/// Shows what last week's league has brought.
class LeaguePrize : public PrizeBox {
public:
    explicit LeaguePrize(nlohmann::json reply);

protected:
    void onEnter() override;

private:
    const nlohmann::json reply_;
};
