#include "Sound.h"

#include "Problem.h"
#include "Text.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <iterator>

namespace {

// Of the loudest twentieth of a second, in decibels below full scale; and the highest peak allowed.
constexpr double kLoudness = -17, kPeak = -1.5;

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

/// The value that sox writes behind a name in its statistics.
double statistic(const std::string& statistics, const std::string& name)
{
    const size_t start = statistics.find(name);
    return start == std::string::npos ? 0 : std::strtod(statistics.c_str() + start + name.size(), nullptr);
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
    const std::string wave = folder.path() + "/sound.wav", mp3 = folder.path() + "/sound.mp3";
    auto sox = [&](const std::string& arguments) {
        bool succeeded = false;
        const std::string output = run("sox " + arguments, succeeded);
        if (!succeeded)
            throw Problem(file, sound.line, sound.name + ": " + trim(output));
        return output;
    };
    sox("-n -r 44100 -c 1 -b 24 " + wave + " " + sound.recipe);
    const std::string statistics = sox(wave + " -n stats");
    const double gain = std::min(kLoudness + sound.loudness - statistic(statistics, "RMS Pk dB"),
                                 kPeak - statistic(statistics, "Pk lev dB"));
    sox(wave + " -C 96 " + mp3 + " gain " + number(gain));
    std::ifstream result(mp3, std::ios::binary);
    return std::string(std::istreambuf_iterator<char>(result), {});
}
