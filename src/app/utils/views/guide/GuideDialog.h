#pragma once

#include "app/utils/common/ExitFlow.h"
#include "app/utils/views/common/PopUpBase.h"

#include <functional>
#include <string>
#include <vector>

/// A dialog over the running scene, in which the tutorial's mascot says one text after the other. Each touch leads to
/// the next one. The dialog is hidden while anything else lies over the scene.
class GuideDialog : public PopUpBaseMask {
public:
    /// The keys of the texts.
    explicit GuideDialog(std::vector<std::string> texts) : PopUpBaseMask(0.6f), texts_(std::move(texts)) {}

    void onBack() override { endToQelHandle(); }
    bool isHint() const override { return true; }

    /// Called when the player has read all texts, and the dialog has gone.
    std::function<void()> onRead;

protected:
    void onEnter() override;
    void onTouchEndedHandle(bool inside, std::optional<Vec2> point) override;

private:
    void sayNext();
    void say();

    const std::vector<std::string> texts_;
    size_t said_ = 0;
    bool isReady_ = false;
    Ref<Node> box_;
};
