#pragma once

#include "app/product/baloot/views/popup/PopUpBaseMask.h"

namespace baloot {

/// The server plays for the player, until he says that he is back.
class BalootOfflineView : public PopUpBaseMask {
public:
    explicit BalootOfflineView(std::function<void()> onBack) : PopUpBaseMask(true), onBack_(std::move(onBack)) {}

protected:
    void onEnter() override;

private:
    const std::function<void()> onBack_;
};

} // namespace baloot
