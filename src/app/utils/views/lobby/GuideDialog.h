#pragma once

#include "app/utils/common/ExitFlow.h"
#include "app/utils/views/common/PopUpBase.h"

#include <functional>
#include <string>
#include <vector>

/// The tutorial's mascot tells something, one text after the other, each touch the next one. Lies over the running
/// scene.
class GuideDialog : public PopUpBaseMask {
public:
    /// The texts, by their keys.
    explicit GuideDialog(std::vector<std::string> texts) : PopUpBaseMask(0.6f), texts_(std::move(texts)) {}

    void onBack() override { endToQelHandle(); }
    bool isHint() const override { return true; }

    /// The player has read them all. The dialog has gone.
    std::function<void()> onRead;

protected:
    void onEnter() override;
    void onTouchEndedHandle(bool inside, std::optional<Vec2> point) override;

private:
    void sayNext();

    const std::vector<std::string> texts_;
    size_t said_ = 0;
    bool isReady_ = false;
    Ref<Node> box_;
};
