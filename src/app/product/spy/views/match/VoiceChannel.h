#pragma once

#include "engine/scene/Node.h"

namespace spy {

/// What the players of a voice room say to each other. The host app carries it; this says when the player can be heard,
/// and nobody else touches the microphone. The game keeps silent while it is open.
class VoiceChannel {
public:
    explicit VoiceChannel(Node& scene) : scene_(scene) {}
    ~VoiceChannel() { leave(); }
    VoiceChannel(const VoiceChannel&) = delete;

    /// Once; later calls do nothing.
    void join(long long roomId);
    void leave();

    /// The player holds the talk button. A short press opens nothing.
    void press();
    /// He has not held it long enough yet.
    bool isOpening() const { return opening_.running(); }
    /// He has let go, or may not speak any more.
    void close();

private:
    void open();

    Node& scene_;
    ActionRun opening_;
    bool hasJoined_ = false;
    bool isOpen_ = false;
};

} // namespace spy
