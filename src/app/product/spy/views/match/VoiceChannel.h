#pragma once

#include "engine/scene/Node.h"

#include <functional>

namespace spy {

/// The channel in which the players of a voice room talk. The host app runs it. While the player's microphone is open,
/// the game plays no sounds.
class VoiceChannel {
public:
    /// `onChange` is called with true once the player holds the talk button and may speak, and with false when they
    /// let go of it, or may speak no longer.
    explicit VoiceChannel(Node& scene, std::function<void(bool speaks)> onChange = nullptr)
        : scene_(scene), onChange_(std::move(onChange))
    {
    }
    ~VoiceChannel() { leave(); }
    VoiceChannel(const VoiceChannel&) = delete;

    /// Joins the channel of a room, unless a channel has been joined already.
    void join(long long roomId);
    void leave();

    /// Opens the microphone in a moment, if the player may speak and still holds the talk button then.
    void press();
    /// Whether the player holds the button, but not yet long enough for the microphone to open.
    bool isOpening() const { return opening_.running(); }
    void release();
    /// Sets whether the player may speak. If they are holding the talk button, the microphone opens or closes.
    void allow(bool maySpeak);
    /// Closes the microphone until allow(true) is called.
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
