#pragma once

#include "app/utils/views/common/PopUpBase.h"

namespace baloot {

/// Tells the player that the server is playing for them, and lets them watch. With the button, the player takes over
/// again.
class AwayNotice : public PopUpBaseMask {
public:
    explicit AwayNotice(std::function<void()> onBack) : PopUpBaseMask(0.3f), onBack_(std::move(onBack)) {}

protected:
    void onEnter() override;

private:
    const std::function<void()> onBack_;
};

} // namespace baloot
