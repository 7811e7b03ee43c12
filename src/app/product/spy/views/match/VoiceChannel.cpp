#include "app/product/spy/views/match/VoiceChannel.h"

#include "app/Platform.h"
#include "app/utils/common/Effects.h"
#include "engine/audio/Audio.h"

#include <utility>

namespace spy {

void VoiceChannel::join(long long roomId)
{
    if (!std::exchange(hasJoined_, true))
        Platform::joinVoiceChannel(roomId);
}

void VoiceChannel::leave()
{
    if (!hasJoined_)
        return;
    close();
    hasJoined_ = false;
    Platform::leaveVoiceChannel();
}

void VoiceChannel::press()
{
    constexpr float kHold = 0.2f;
    opening_.stop();
    opening_ = delayCallBack(&scene_, kHold, [this] { open(); });
}

void VoiceChannel::open()
{
    if (!hasJoined_ || std::exchange(isOpen_, true))
        return;
    Audio::pauseEffects();
    Audio::pauseMusic();
    Platform::enableVoiceChannel(true);
}

/// The host is told in any case: it may have opened the microphone by itself.
void VoiceChannel::close()
{
    opening_.stop();
    if (std::exchange(isOpen_, false)) {
        Audio::resumeEffects();
        Audio::resumeMusic();
    }
    if (hasJoined_)
        Platform::enableVoiceChannel(false);
}

} // namespace spy
