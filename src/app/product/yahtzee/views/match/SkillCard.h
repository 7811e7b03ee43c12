#pragma once

#include "engine/scene/Node.h"
#include "engine/scene/Ref.h"

namespace yahtzee {

class PlayerInfo;

/// What the skill of the player's pet does, and how far the player has come with it. The card goes after some seconds.
class SkillCard : public Node {
public:
    static constexpr const char* kName = "skill_card";

    SkillCard(const PlayerInfo& player, int skill);

protected:
    void onEnter() override;

private:
    const PlayerInfo& player_;
    const int skill_;
};

} // namespace yahtzee
