#include "app/utils/views/chat/VoiceIcons.h"

#include "app/Platform.h"

#include <cmath>

namespace {

constexpr float kStep = 0.2f;

} // namespace

Sprite* VoiceIcons::addTo(Node& parent)
{
    auto* icon = parent.add<Sprite>(frame(3));
    icons_.push_back(icon);
    return icon;
}

void VoiceIcons::play(Sprite& icon, const std::string& moId, float seconds)
{
    for (const Ref<Sprite>& other : icons_)
        if (other) {
            other->stopActions();
            other->setPicture(frame(3));
        }
    std::vector<std::string> frames;
    for (int step = 0; step < int(std::ceil(seconds / kStep)); ++step)
        frames.push_back(frame(step % 3 + 1));
    frames.push_back(frame(3));
    icon.run(showFrames(frames, kStep));
    Platform::startPlayAudio(moId);
}
