#pragma once

#include "app/Platform.h"
#include "app/utils/views/guide/GuideOverlay.h"

#include <memory>
#include <vector>

/// Base of the games' tutorials. Views tell a tutorial what has happened, and it decides what to show. While another
/// game runs, it is silent.
class GuideController {
public:
    GuideController();
    virtual ~GuideController();
    GuideController(const GuideController&) = delete;

    /// Returns a game's tutorial for the account that is logged in, and begins it if it does not run yet.
    template <class Guide> static Guide& begin()
    {
        if (!dynamic_cast<Guide*>(current_) || !current_->knowsPlayer())
            take(std::make_unique<Guide>());
        return dynamic_cast<Guide&>(*current_);
    }
    static GuideController* current() { return current_ && current_->gameId == Platform::gameId ? current_ : nullptr; }
    /// Whether a tutorial leads the player now. False, too, as long as none has begun.
    static bool isLearning();

    const int gameId = Platform::gameId;

    /// The point of the tutorial that the player has to reach next.
    int currentStep = 0;
    /// The hint that was shown last, or kNoStage.
    int currentStage = kNoStage;
    static constexpr int kNoStage = 1;

    /// Tells the tutorial that the player has reached these points. It goes on if it waits for one of them.
    virtual void stepManage(const std::vector<int>& steps) = 0;
    /// Shows a hint, unless the player knows it.
    virtual void stageManage(int stage) {}
    /// Whether hints may show before the tutorial is over.
    virtual bool hintsMeanwhile() const { return false; }
    /// Removes all that the tutorial shows but its words, so that the player sees what happens now.
    static void clearSight();
    /// The view that the tutorial shows over the running scene, even if it is hidden for the moment; null if there is
    /// none.
    static Node* shown() { return current() ? current_->shown_.get() : nullptr; }

    // ---- For views to call, with or without a tutorial

    /// Shows a hint that the player does not know yet, unless it would disturb the tutorial.
    static void offerStage(int stage);
    /// Removes this hint: the player has done what it is about, or can no longer do it.
    static void endStage(int stage);
    /// Removes this hint, since something else needs the player. Ludo's first hint can be offered again.
    static void postponeStage(int stage);
    static void removeGuideLayer();

protected:
    /// What to show at a point of the tutorial, or for a hint.
    virtual const GuideStep* stepAt(int point) const { return nullptr; }
    virtual void show(const GuideStep& row) {}
    /// Shows what belongs to the point that the player has reached, and waits for the next one.
    void showPoint();

    /// Tells the server how far the player is in the tutorial and, with `stage`, that this hint has been shown. The
    /// next login returns both.
    static void report(int step, int stage = 0);

    // ---- For subclasses to show something over the running scene, one view at a time

    void lay(std::unique_ptr<Node> view, int z);
    /// Dims all but a control. If the control stays away, the tutorial goes back to an earlier point, but a hint ends.
    GuideOverlay& uncover(const GuideStep& row, GuideOverlay::Manner manner, int z);
    /// Lets the mascot say something, and then goes on to the next point.
    void tell(const GuideStep& row);
    /// Shows a control and says something about it. A touch anywhere leads on. Without the control, goes on at once.
    void explain(const GuideStep& row);
    /// Lets a finger point at a control, and keeps touches from all else. `lasts`: seconds until that ends; 0 for
    /// never.
    GuideOverlay& pointAt(const GuideStep& row, float lasts = 0);

private:
    static void take(std::unique_ptr<GuideController> guide);
    bool knowsPlayer() const;
    void leadBackFrom(int point);

    static inline GuideController* current_ = nullptr;

    const long long playerId_;
    Ref<Node> shown_;
};
