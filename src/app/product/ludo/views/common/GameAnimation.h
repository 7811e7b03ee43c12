#pragma once

#include "engine/layout/Puppet.h"
#include "engine/nodes/Sprite.h"

#include <functional>
#include <string>

namespace ludo {

class GameAnimation {
public:
    using Done = std::function<void()>;

    /// Lets the die tumble and land on a value. 0 shows the blank die at once.
    static void shaizi(Sprite& die, int value, Done onDone = nullptr);
    /// Shows a value at once; 0 is the blank die.
    static void defaultShaiZi(Sprite& die, int value);
    /// Lets the die tumble until shaizi() or defaultShaiZi() gives it a value.
    static void shaiziAuto(Sprite& die);

    using Callback = std::function<void(Puppet& armature)>;
    /// Loads an effect, and plays it on a node. Removes the effect that the node showed before. `onComplete` is also
    /// called when the file is missing.
    static void cartoon(const Ref<Node>& node, const std::string& name, Callback onLoaded = nullptr,
                        Callback onComplete = nullptr, int movement = 1);
    static std::string fileOf(const std::string& name);
};

} // namespace ludo
