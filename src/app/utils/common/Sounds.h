#pragma once

#include <string>

/// The players' sound switches: device preferences that the settings views set. Until the player has set them, all but
/// Music are on.
namespace SoundSwitch {
constexpr const char* Ludo = "settingSound";
constexpr const char* Baloot = "isBalootSound";
constexpr const char* Yahtzee = "yahtzeeSettingSound";
constexpr const char* YahtzeeMusic = "yahtzeemusic";
constexpr const char* Guess = "guessSound";
constexpr const char* Spy = "spySettingVoice";
constexpr const char* Music = "backgroundMusic";
} // namespace SoundSwitch

// Sounds of a game play while its switch is on. A `file` is played as it is; a `name` stands for the file in the game's
// sound folder.

/// Plays a sound even when the switches are off.
void playSound(const std::string& file, bool loop = false);
void playIfOn(const char* soundSwitch, const std::string& file);
void playLudoEffect(const std::string& file);
void playBalootEffect(const std::string& file);
void playSpyEffect(const std::string& file);
void playYahtzeeEffect(const std::string& name);
void playGuessEffect(const std::string& name);

/// Loads a sound ahead, so that it begins without a delay.
void loadYahtzeeEffect(const std::string& name);
void loadGuessEffect(const std::string& name);
void loadSpyEffect(const std::string& name);

/// Plays music while its switch is on. `name` is a path below the sound folder; a "sound/" in it is left out, unless
/// `keepPrefix`.
void playMusic(std::string name, bool loop = false, bool keepPrefix = false);
void playYahtzeeMusic(const std::string& name);
void playYahtzeeMusicOnce(const std::string& name);
void stopAllYahtzeeMusic();
