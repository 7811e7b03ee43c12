#pragma once

#include "app/utils/views/common/PopUpBase.h"

namespace baloot {

/// Asks whether the player doubles, triples and so on. With `hasModes`, a player who agrees is then asked whether
/// tricks may begin with a trump.
class DoubleQuestion : public PopUpBaseMask {
public:
    /// Called with the player's choice. Level 0 is a pass.
    using Callback = std::function<void(int level, int mode)>;
    DoubleQuestion(int level, bool hasModes, Callback onChosen)
        : PopUpBaseMask(kDark), level_(level), hasModes_(hasModes), onChosen_(std::move(onChosen))
    {
    }

protected:
    void onEnter() override;

private:
    void offer(const std::string& first, const std::string& second);
    void choose(int button);
    void askForMode();

    const int level_;
    const bool hasModes_;
    const Callback onChosen_;
    Node* panel_ = nullptr;
    bool isModeAsked_ = false;
};

} // namespace baloot
