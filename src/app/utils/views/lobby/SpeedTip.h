#pragma once

#include "app/utils/views/common/PopUpBase.h"

/// Shows for five seconds how long the XP booster still works, or the way to buy one. It hangs below the sign that
/// opened it.
class SpeedTip : public PopUpBase {
public:
    explicit SpeedTip(const Node& sign, std::function<void()> onStore);

protected:
    void onEnter() override;
    void onTouchBeganHandle(bool inside) override;
    void onTouchEndedHandle(bool, std::optional<Vec2>) override {}

private:
    void showTime() const;

    const Ref<const Node> sign_;
    const std::function<void()> onStore_;
    Node* panel_ = nullptr;
};
