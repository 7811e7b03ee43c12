#pragma once

#include "engine/layout/Puppet.h"

#include <functional>
#include <memory>

/// Effects that all games share. Their animations lie in res/animate/common.
class CommonAnimation {
public:
    /// Loads an effect in the background and hands it over, not yet playing. `created` is not called if there is no
    /// such effect.
    static void load(const std::string& name, std::function<void(std::unique_ptr<Puppet>)> created);

    using Callback = std::function<void(Puppet& armature)>;
    /// Puts the gift of this name onto a node, as its child "armature_", and removes an earlier gift there. The gift
    /// then plays, unless `holdBack` is set: a gift that has to fly first is played by the caller when it arrives. A
    /// `movement` other than 1 also holds it back.
    static void cartoonPlay(const Ref<Node>& node, const std::string& name, Callback created = nullptr,
                            Callback completed = nullptr, int movement = 1, bool holdBack = false);

    /// A sheep that jumps for joy.
    static std::unique_ptr<Puppet> actionZSJYang();
    /// Lets a node flash red four times. `own` is its usual colour.
    static void shine(const Ref<Node>& node, Color own = Color::white());
};
