#pragma once

#include "app/Platform.h"

#include <vector>

/// The tutorial of the game that runs, as the other views speak to it: they tell it what has happened, and it decides
/// what to show. Each game derives its own, which is `current()` as long as it exists. Without one nobody is guided.
class GuideController {
public:
    GuideController() { current_ = this; }
    virtual ~GuideController();
    GuideController(const GuideController&) = delete;

    static GuideController* current() { return current_; }

    const int gameId = Platform::gameId;

    /// The point of the tutorial that is awaited next.
    int currentStep = 0;
    /// The hint that was shown last; 1 for none.
    int currentStage = 1;

    /// Something has happened that completes any of these points.
    virtual void stepManage(const std::vector<int>& steps) = 0;
    /// Shows a hint, unless it has been shown.
    virtual void stageManage(int stage) = 0;
    /// What points at a control is in the way now.
    virtual void removeFinger() = 0;

    // ---- For views, whether somebody guides or not

    /// Time for a hint. The tutorial itself is never disturbed, and nobody sees a hint twice.
    static void offerStage(int stage);
    /// The player has done what the hint is about, or can no longer do it.
    static void endStage(int stage);
    /// Takes away what is shown on the running scene.
    static void removeGuideLayer();

    static constexpr int kLayerTag = 999;

private:
    static inline GuideController* current_ = nullptr;
};
