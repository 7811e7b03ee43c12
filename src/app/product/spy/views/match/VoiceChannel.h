#pragma once

#include "engine/scene/Node.h"

#include <functional>

namespace spy {

/// What the players of a voice room say to each other. The host app carries it; this says when the player can be heard,
/// and nobody else touches the microphone. The game keeps silent while it is open.
class VoiceChannel {
public:
    /// `onChange` hears whether the player speaks.
    explicit VoiceChannel(Node& scene, std::function<void(bool speaks)> onChange = nullptr)
        : scene_(scene), onChange_(std::move(onChange))
    {
    }
    ~VoiceChannel() { leave(); }
    VoiceChannel(const VoiceChannel&) = delete;

    /// Once; later calls do nothing.
    void join(long long roomId);
    void leave();

    /// The player holds the talk button. A short press opens nothing.
    void press();
    /// He has not held it long enough yet.
    bool isOpening() const { return opening_.running(); }
    void release();
    /// Whether it is his turn. Who holds on is heard as soon as he may speak again.
    void allow(bool maySpeak);
    /// Nobody is heard, until somebody may speak.
    void close();

private:
    void refresh();
    void silence();
    void open();
    void shut();

    Node& scene_;
    const std::function<void(bool speaks)> onChange_;
    ActionRun opening_;
    bool hasJoined_ = false;
    bool isHeld_ = false;
    bool maySpeak_ = true;
    bool speaks_ = false;
    bool isOpen_ = false;
};

} // namespace spy
