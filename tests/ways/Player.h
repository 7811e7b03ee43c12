#pragma once

#include "tests/robot/Finger.h"
#include "tests/robot/World.h"

#include <functional>
#include <optional>
#include <stdexcept>
#include <string>

namespace ways {

struct NoWay : std::runtime_error {
    using runtime_error::runtime_error;
};

/// The person before the screen, who knows only what it shows, and touches it.
class Player {
public:
    explicit Player(robot::World& world) : world_(world) {}

    std::function<void()> whileTimePasses;
    void wait(double seconds);
    bool waitFor(const std::function<bool()>& condition, double seconds = 15);

    /// Taps the node with this name as soon as it can be tapped: "btn_back", or "bg/btn_back" with the name of a node
    /// around it, or "@card" for a picture that is no button. Throws NoWay when none comes.
    void tap(const std::string& name, double thought = kThought);
    /// Taps several things, one after the other: "btn_menu btn_sure".
    void tapAll(const std::string& names);
    /// Waits until a node with this name can be tapped. Throws NoWay when none comes.
    void lookFor(const std::string& name);
    /// Where a node with this name can be tapped now, or nothing. If the node lies beside the screen, begins a swipe to
    /// it.
    std::optional<Vec2> find(const std::string& name);
    void pressBack();
    /// Taps the way out that the notice of a lost line offers after some seconds.
    void tapNotice();

    /// Whether the player has agreed to lose the stake.
    bool hasAgreed() const { return hasAgreed_; }

    /// Adds a line to the story, which tells developers what has happened.
    void note(const std::string& what);
    const std::string& story() const { return story_; }

private:
    static constexpr double kThought = 0.6; // seconds that the player thinks before a tap

    void act();

    robot::World& world_;
    robot::Finger finger_;
    double nextLook_ = 0;
    bool hasAgreed_ = false;
    std::string story_;
};

} // namespace ways
