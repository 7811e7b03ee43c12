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
// The ear hears as loud what lasts a tenth of a second, in decibels below full scale; and the highest peak allowed.
constexpr double kLoudness = -16, kPeak = -1.5;

/// What the command said; `succeeded` tells how it ended.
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

/// The decibels that bring a sound of 32-bit floats to the common loudness.
double levellingGain(const std::string& content)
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
    return std::min(kLoudness - 10 * std::log10(loudest), kPeak - 20 * std::log10(peak));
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
    const std::string samples = folder.path() + "/sound.f32", mp3 = folder.path() + "/sound.mp3";
    const std::string format = "-r " + std::to_string(kRate) + " -c 1 ";
    auto sox = [&](const std::string& arguments) {
        bool succeeded = false;
        const std::string output = run("sox " + arguments, succeeded);
        if (!succeeded)
            throw Problem(file, sound.line, sound.name + ": " + trim(output));
    };
    sox("-n " + format + samples + " " + sound.recipe);
    const double gain = levellingGain(contentOf(samples)) + sound.loudness;
    sox(format + samples + " -C 96 " + mp3 + " gain " + number(gain));
    return contentOf(mp3);
}
