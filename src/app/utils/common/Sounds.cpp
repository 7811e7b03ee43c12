#include "app/utils/common/Sounds.h"

#include "engine/audio/Audio.h"
#include "engine/io/Preferences.h"

namespace {

bool isOn(const char* soundSwitch)
{
    return Preferences::flag(soundSwitch, true);
}

std::string yahtzeeFile(const std::string& name)
{
    return "sound/yahtzee/" + name + ".mp3";
}
std::string guessFile(const std::string& name)
{
    return "sound/guess/" + name + ".mp3";
}

} // namespace

void playSound(const std::string& file, bool loop)
{
    Audio::play(file, loop);
}
void playIfOn(const char* soundSwitch, const std::string& file)
{
    if (isOn(soundSwitch))
        Audio::play(file);
}
void playLudoEffect(const std::string& file)
{
    playIfOn(SoundSwitch::Ludo, file);
}
void playBalootEffect(const std::string& file)
{
    playIfOn(SoundSwitch::Baloot, file);
}
void playSpyEffect(const std::string& file)
{
    playIfOn(SoundSwitch::Spy, file);
}
void playYahtzeeEffect(const std::string& name)
{
    playIfOn(SoundSwitch::Yahtzee, yahtzeeFile(name));
}
void playGuessEffect(const std::string& name)
{
    playIfOn(SoundSwitch::Guess, guessFile(name));
}

void loadYahtzeeEffect(const std::string& name)
{
    if (isOn(SoundSwitch::Yahtzee))
        Audio::preload(yahtzeeFile(name));
}
void loadGuessEffect(const std::string& name)
{
    if (isOn(SoundSwitch::Guess))
        Audio::preload(guessFile(name));
}
void loadSpyEffect(const std::string& name)
{
    Audio::preload("sound/spy/" + name + ".mp3");
}

void playMusic(std::string name, bool loop, bool keepPrefix)
{
    if (!Preferences::flag(SoundSwitch::Music, false))
        return;
    const std::string prefix = "sound/";
    for (size_t at; !keepPrefix && (at = name.find(prefix)) != std::string::npos;)
        name.erase(at, prefix.size());
    Audio::playMusic(prefix + name + ".mp3", loop);
}
void playYahtzeeMusic(const std::string& name)
{
    if (isOn(SoundSwitch::YahtzeeMusic))
        Audio::playMusic(yahtzeeFile(name), true);
}
void playYahtzeeMusicOnce(const std::string& name)
{
    if (isOn(SoundSwitch::YahtzeeMusic))
        Audio::playMusic(yahtzeeFile(name), false);
}
void stopAllYahtzeeMusic()
{
    Audio::stopMusic();
}
