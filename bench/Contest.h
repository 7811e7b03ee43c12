#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

/// One side of a contest, our engine or SFML: draws a scene frame by frame, and changes it before each frame.
class Contestant {
public:
    virtual ~Contestant() = default;
    virtual void frame(int number) = 0;
    virtual void save(const std::string& path) = 0;
};

/// A scene that our engine and SFML both draw, to compare what it costs.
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
