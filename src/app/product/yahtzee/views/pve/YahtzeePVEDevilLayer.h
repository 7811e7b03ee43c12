#pragma once

#include "app/product/yahtzee/views/hall/ModeLayer.h"

struct PveInfo;
struct PveProgress;
struct PveStage;

namespace yahtzee {

/// The stages of a realm: who waits there, what a match costs and what it brings. Only the first stage that is not
/// cleared can be played. After a defeat it is locked for a while, unless the player pays. Once all are cleared, the
/// player's pet wears the boss's crown, and shows where to go on.
class YahtzeePVEDevilLayer : public ModeLayer {
public:
    /// `stage`: the stage that the player has just played; 0 for none.
    YahtzeePVEDevilLayer(int realm, int stage);

    /// Called when the player goes on from a realm that is cleared: to another realm, or with 0 to the road.
    std::function<void(int realm)> onGoneOn;

    /// Says that a new season has begun. The view closes with the message.
    void countDownEnd();

protected:
    void onEnter() override;

private:
    enum class State { Cleared, Current, Closed };

    PveProgress progress() const;
    State stateOf(const PveStage& stage) const;
    void showHead() const;
    void addStages();
    std::unique_ptr<Node> makeStage(const PveStage& stage) const;
    void showPet(const Node& row, const PveStage& stage, bool isAlive) const;
    Node& addThrone(Node& view, bool isNew);
    void takeCrown(Node& throne);
    static void dim(Node& row);
    void offer(const PveStage& stage, Node& row);
    void tickOff(Node& won);
    void openLock();
    void showLock() const;

    void play(const PveStage& stage);
    void offerKey();
    void unlock();

    const PveInfo& realm_;
    const int stage_;
    /// The row of the stage to play next.
    Ref<Node> current_;
    /// Asks whether to pay for the end of the wait.
    Ref<Node> question_;
};

} // namespace yahtzee
