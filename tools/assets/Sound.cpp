#include "Sound.h"

#include "Problem.h"
#include "Text.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <iterator>

namespace {

constexpr int kRate = 44100;
// Decibels below full scale: the loudness of every sound, by its loudest tenth of a second, as the ear hears it; and
// the highest peak allowed.
constexpr double kLoudness = -16, kPeak = -1.5;
// Hertz below which a phone's own speaker gives little, and decibels that a sound may lose without those tones.
constexpr int kLowest = 600;
constexpr double kMostLost = 15;

/// Runs a command, and returns what it has written. `succeeded` tells how it has ended.
std::string run(const std::string& command, bool& succeeded)
{
    std::string output;
    FILE* pipe = popen((command + " 2>&1").c_str(), "r");
    char part[1000];
    for (size_t size; pipe && (size = fread(part, 1, sizeof part, pipe)) > 0;)
        output.append(part, size);
    succeeded = pipe && pclose(pipe) == 0;
    return output;
}

class TemporaryFolder {
public:
    TemporaryFolder()
    {
        if (!mkdtemp(path_.data()))
            throw std::runtime_error("cannot make a folder in /tmp");
    }
    ~TemporaryFolder() { std::filesystem::remove_all(path_); }
    const std::string& path() const { return path_; }

private:
    std::string path_ = "/tmp/sound-XXXXXX";
};

std::string contentOf(const std::string& path)
{
    std::ifstream file(path, std::ios::binary);
    return std::string(std::istreambuf_iterator<char>(file), {});
}

/// How loud a sound is, in decibels.
struct Level {
    double loudness;
    double peak;

    /// The decibels to add, so that all sounds come out equally loud.
    double gain() const { return std::min(kLoudness - loudness, kPeak - peak); }
};

Level levelOf(const std::string& content)
{
    std::vector<float> samples(content.size() / sizeof(float));
    std::memcpy(samples.data(), content.data(), samples.size() * sizeof(float));
    constexpr size_t kWindow = kRate / 10;
    double peak = 1e-6, loudest = 1e-9;
    for (size_t start = 0; start < samples.size(); start += kWindow / 10) {
        double energy = 0;
        for (size_t i = start; i < std::min(start + kWindow, samples.size()); ++i) {
            energy += samples[i] * samples[i];
            peak = std::max(peak, std::abs(double(samples[i])));
        }
        loudest = std::max(loudest, energy / kWindow);
    }
    return {10 * std::log10(loudest), 20 * std::log10(peak)};
}

/// The length of the frame that begins at `start`, by its second and third byte, or 0 when none does. All frames are of
/// one kind: MPEG 1, layer 3.
size_t frameLength(const std::string& mp3, size_t start)
{
    constexpr int kBitRates[] = {0, 32, 40, 48, 56, 64, 80, 96, 112, 128, 160, 192, 224, 256, 320, 0};
    const auto byte = [&](size_t at) { return at < mp3.size() ? uint8_t(mp3[at]) : uint8_t(0); };
    const size_t length = size_t(144000 * kBitRates[byte(start + 2) >> 4] / kRate + (byte(start + 2) >> 1 & 1));
    const bool isFrame = byte(start) == 0xFF && byte(start + 1) == 0xFB && length > 4;
    return isFrame ? length : 0;
}

/// The format adds silence before and after each sound. This puts a frame in front that says how much, so that players
/// leave it out.
std::string withoutPadding(const std::string& mp3, size_t samples)
{
    constexpr size_t kSamplesInFrame = 1152, kDelay = 576;
    constexpr size_t kInfo = 21; // where it stands in a frame of one channel
    size_t frames = 0;
    for (size_t at = 0, length; (length = frameLength(mp3, at)); at += length)
        ++frames;
    const size_t padding = frames * kSamplesInFrame - kDelay - samples;
    std::string info = mp3.substr(0, 4);
    info[2] = char(info[2] & ~2); // without a byte of padding
    info.resize(frameLength(info, 0));
    size_t at = kInfo;
    const auto write = [&](const std::string& bytes) {
        info.replace(at, bytes.size(), bytes);
        at += bytes.size();
    };
    const auto number = [](size_t value) {
        return std::string{char(value >> 24), char(value >> 16), char(value >> 8), char(value)};
    };
    write("Info" + number(3) + number(frames) + number(mp3.size() + info.size()));
    write("LAME3.100");
    at += 12;
    write({char(kDelay >> 4), char((kDelay & 15) << 4 | padding >> 8), char(padding)});
    return info + mp3;
}

} // namespace

std::vector<Sound> readSounds(const std::string& text, const std::string& file)
{
    std::vector<Sound> sounds;
    int line = 0;
    for (const std::string& entry : split(text, '\n')) {
        ++line;
        if (trim(entry).empty() || entry[0] == '#')
            continue;
        if (entry[0] == ' ' && !sounds.empty()) {
            sounds.back().recipe += " " + trim(entry);
            continue;
        }
        const size_t colon = entry.find(':'), space = std::min(entry.find(' '), colon);
        if (colon == std::string::npos || space == 0)
            throw Problem(file, line, "expected a name, a colon and a recipe for sox");
        const double loudness = std::strtod(entry.substr(space, colon - space).c_str(), nullptr);
        sounds.push_back({entry.substr(0, space), loudness, trim(entry.substr(colon + 1)), line});
    }
    return sounds;
}

std::string makeSound(const Sound& sound, const std::string& file)
{
    // The recipe passes through a shell.
    const char* const allowed = "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789 .,:+-%#/_";
    if (const size_t strange = sound.recipe.find_first_not_of(allowed); strange != std::string::npos)
        throw Problem(file, sound.line, std::string("a recipe cannot hold ") + sound.recipe[strange]);

    const TemporaryFolder folder;
    const std::string samples = folder.path() + "/sound.f32", heard = folder.path() + "/heard.f32",
                      mp3 = folder.path() + "/sound.mp3";
    const std::string format = "-r " + std::to_string(kRate) + " -c 1 ";
    auto sox = [&](const std::string& arguments) {
        bool succeeded = false;
        const std::string output = run("sox " + arguments, succeeded);
        if (!succeeded)
            throw Problem(file, sound.line, sound.name + ": " + trim(output));
    };
    sox("-n " + format + samples + " " + sound.recipe);
    const std::string content = contentOf(samples);
    const Level level = levelOf(content);
    sox(format + samples + " " + format + heard + " sinc " + std::to_string(kLowest));
    if (const double lost = level.loudness - levelOf(contentOf(heard)).loudness; lost > kMostLost)
        throw Problem(file, sound.line,
                      sound.name + ": a phone's own speaker plays it " + number(std::round(lost)) +
                          " dB too softly, for want of tones above " + std::to_string(kLowest) + " Hz");
    sox(format + samples + " -C 96 " + mp3 + " gain " + number(level.gain() + sound.loudness));
    return withoutPadding(contentOf(mp3), content.size() / sizeof(float));
}
