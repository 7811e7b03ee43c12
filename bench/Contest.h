#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

/// Draws one scene again and again, each time with what has changed since.
class Contestant {
public:
    virtual ~Contestant() = default;
    virtual void frame(int number) = 0;
    /// Writes the picture of the last frame into a PNG.
    virtual void save(const std::string& path) = 0;
};

/// The same picture made by our engine and by SFML.
struct Contest {
    std::string name;
    std::function<std::unique_ptr<Contestant>()> ours;
    std::function<std::unique_ptr<Contestant>()> sfml;
};

constexpr int kWidth = 1280;
constexpr int kHeight = 720;

std::vector<Contest> spriteContests();
Contest labelContest();
Contest rowContest();
