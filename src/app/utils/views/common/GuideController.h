#pragma once

#include "app/Platform.h"
#include "app/utils/views/lobby/GuideOverlay.h"

#include <memory>
#include <vector>

/// The tutorial of the game that runs, as the other views speak to it: they tell it what has happened, and it decides
/// what to show. Each game derives its own, which is `current()` as long as it exists, and says nothing at a friend's
/// table of another game. Without one nobody is guided.
class GuideController {
public:
    GuideController();
    virtual ~GuideController();
    GuideController(const GuideController&) = delete;

    /// A game's guide leads whoever is logged in from now on, as long as the client runs.
    template <class Guide> static Guide& begin()
    {
        if (!dynamic_cast<Guide*>(current_) || !current_->knowsPlayer())
            take(std::make_unique<Guide>());
        return dynamic_cast<Guide&>(*current_);
    }
    static GuideController* current() { return current_ && current_->gameId == Platform::gameId ? current_ : nullptr; }
    /// It leads the player now. Nobody learns anything before there is somebody who teaches it.
    static bool isLearning();

    const int gameId = Platform::gameId;

    /// The point of the tutorial that is awaited next.
    int currentStep = 0;
    /// The hint that was shown last.
    int currentStage = kNoStage;
    static constexpr int kNoStage = 1;

    /// Something has happened that completes any of these points.
    virtual void stepManage(const std::vector<int>& steps) = 0;
    /// Shows a hint, unless it has been shown. Some games have none.
    virtual void stageManage(int stage) {}
    /// Whether there is time for hints, though the tutorial is not over.
    virtual bool hintsMeanwhile() const { return false; }
    /// The player wants to see what happens now: of what lies there, only the words stay.
    static void clearSight();
    /// What it lays over the running scene, also while that sleeps. Nothing most of the time.
    static Node* shown() { return current() ? current_->shown_.get() : nullptr; }

    // ---- For views, whether somebody guides or not

    /// Time for a hint. The tutorial itself is not disturbed, and nobody sees a hint twice.
    static void offerStage(int stage);
    /// The player has done what the hint is about, or can no longer do it.
    static void endStage(int stage);
    /// Something else needs the player: a hint that is still shown goes, and can be offered again.
    static void postponeStage(int stage);
    /// Takes away what is shown on the running scene.
    static void removeGuideLayer();

protected:
    /// What a point of the tutorial shows, or a hint.
    virtual const GuideStep* stepAt(int point) const { return nullptr; }
    virtual void show(const GuideStep& row) {}
    /// The point that was awaited is reached: what it shows takes the place of what lies there, and the next is
    /// awaited.
    void showPoint();

    /// So that the server knows where to go on at the next login.
    static void report(int step, int stage = 0);

    // ---- What it may show over the running scene, one at a time

    void lay(std::unique_ptr<Node> view, int z);
    /// The player is led back when the control has gone and nothing has come of it.
    GuideOverlay& uncover(const GuideStep& row, GuideOverlay::Manner manner, int z);
    /// The mascot tells something, and then the next point begins.
    void tell(const GuideStep& row);
    /// Shows a control and says something about it. A touch anywhere leads on.
    void explain(const GuideStep& row);
    /// A finger points at a control, and nothing else can be touched; for so many seconds, where that is not 0.
    GuideOverlay& pointAt(const GuideStep& row, float lasts = 0);

private:
    static void take(std::unique_ptr<GuideController> guide);
    bool knowsPlayer() const;
    void leadBackFrom(int point);

    static inline GuideController* current_ = nullptr;

    const long long playerId_;
    Ref<Node> shown_;
};
