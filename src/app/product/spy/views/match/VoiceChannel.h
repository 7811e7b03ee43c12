#pragma once

#include "engine/scene/Node.h"

#include <functional>

namespace spy {

/// The channel in which the players of a voice room talk. The host app runs it. Only this class opens and closes the
/// microphone, and the game is silent while that is open.
class VoiceChannel {
public:
    /// `onChange` is called when the player begins or ends to speak.
    explicit VoiceChannel(Node& scene, std::function<void(bool speaks)> onChange = nullptr)
        : scene_(scene), onChange_(std::move(onChange))
    {
    }
    ~VoiceChannel() { leave(); }
    VoiceChannel(const VoiceChannel&) = delete;

    /// Joins the channel of a room. Further calls do nothing.
    void join(long long roomId);
    void leave();

    /// Opens the microphone in a moment, if the player may speak and still holds the talk button then.
    void press();
    /// Whether the player holds the button, but not yet long enough for the microphone to open.
    bool isOpening() const { return opening_.running(); }
    void release();
    /// Sets whether the player may speak. If they hold the button already, the microphone opens.
    void allow(bool maySpeak);
    /// Silences the player until allow() is called.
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
