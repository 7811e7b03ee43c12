#include "app/product/spy/views/match/VoiceChannel.h"

#include "app/Platform.h"
#include "app/utils/common/Effects.h"
#include "engine/audio/Audio.h"
#include "engine/base/Errors.h"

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
    isHeld_ = false;
    close();
    hasJoined_ = false;
    Platform::leaveVoiceChannel();
}

void VoiceChannel::press()
{
    isHeld_ = true;
    refresh();
}

void VoiceChannel::release()
{
    isHeld_ = false;
    silence();
}

void VoiceChannel::allow(bool maySpeak)
{
    maySpeak_ = maySpeak;
    refresh();
}

void VoiceChannel::refresh()
{
    constexpr float kHold = 0.2f;
    const bool speaks = isHeld_ && maySpeak_;
    if (std::exchange(speaks_, speaks) == speaks)
        return;
    if (speaks)
        opening_ = delayCallBack(&scene_, kHold, [this] { open(); });
    else
        shut();
    notify(onChange_, speaks);
}

void VoiceChannel::open()
{
    if (!hasJoined_ || std::exchange(isOpen_, true))
        return;
    Audio::pauseEffects();
    Audio::pauseMusic();
    Platform::enableVoiceChannel(true);
}

void VoiceChannel::close()
{
    maySpeak_ = false;
    silence();
}

void VoiceChannel::silence()
{
    if (speaks_)
        refresh();
    else
        shut();
}

/// Closes the microphone, even if the game has not opened it: the host app may have opened it by itself.
void VoiceChannel::shut()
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
