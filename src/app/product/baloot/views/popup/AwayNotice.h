#pragma once

#include "app/utils/views/common/PopUpBase.h"

namespace baloot {

/// The server plays for the player, until he says that he is back.
class AwayNotice : public PopUpBaseMask {
public:
    explicit AwayNotice(std::function<void()> onBack) : onBack_(std::move(onBack)) {}

protected:
    void onEnter() override;

private:
    const std::function<void()> onBack_;
};

} // namespace baloot
