#pragma once

#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"
#include "engine/scene/Node.h"

class Puppet;

/// A pet from head to foot, standing on the point where this node is placed. It loads itself when it comes on stage.
/// Shows nothing for a pet that the tables lack, or that has no animation.
class PetAnimation : public Node {
public:
    /// With `isLoop`, the movements for resting, winning and losing play in turn, as long as this node exists.
    /// Otherwise the pet stands still at first, and standByAnimation() follows each winAnimation() and loseAnimation().
    explicit PetAnimation(const ItemId& petId, bool isLoop = false);

    void standByAnimation() { play(Standby, true); }
    void standByAnimationOneWay() { play(Standby, false); }
    void winAnimation() { play(Win, false); }
    void loseAnimation() { play(Lose, false); }
    /// Puts a crown on the pet's head, which it follows from then on. It stays where it is on the screen.
    void wear(Node& crown) const;

protected:
    void onEnter() override;

private:
    enum Kind { Standby, Win, Lose };

    void play(Kind kind, bool loop);
    void createObj(const std::string& fileName);
    void goOn();
    const std::string& file(Kind kind) const;
    const std::string& action(Kind kind) const;

    ItemId petId_;
    bool isLoop_;
    const PetConfig* pet_ = nullptr;
    std::string fileName_;
    Ref<Puppet> puppet_;
    Kind kind_ = Standby;
    ActionRun next_;
};
