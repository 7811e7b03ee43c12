#pragma once

#include "app/utils/views/common/PopUpBase.h"

namespace baloot {

/// The notice that the server plays for the player. Its button says that the player is back.
class AwayNotice : public PopUpBaseMask {
public:
    explicit AwayNotice(std::function<void()> onBack) : onBack_(std::move(onBack)) {}

protected:
    void onEnter() override;

private:
    const std::function<void()> onBack_;
};

} // namespace baloot
