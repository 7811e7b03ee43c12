#pragma once

#include "engine/nodes/Sprite.h"

#include <string>
#include <vector>

/// The loudspeakers beside a chat's voice messages. At most one of them moves at a time.
class VoiceIcons {
public:
    /// The frames' names are `picture` with 1, 2 and 3 after it; the last one shows a loudspeaker at rest.
    explicit VoiceIcons(std::string picture) : picture_(std::move(picture)) {}

    Sprite* addTo(Node& parent);
    /// Lets the host app play a message, and moves the message's icon for so many seconds.
    void play(Sprite& icon, const std::string& moId, float seconds);

private:
    std::string frame(int number) const { return "#" + picture_ + std::to_string(number) + ".png"; }

    std::string picture_;
    std::vector<Ref<Sprite>> icons_;
};
