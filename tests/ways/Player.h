#pragma once

#include "tests/robot/Finger.h"
#include "tests/robot/World.h"

#include <functional>
#include <optional>
#include <stdexcept>
#include <string>

namespace ways {

/// There is nothing to tap where he wants to go.
struct NoWay : std::runtime_error {
    using runtime_error::runtime_error;
};

/// Who sits before the screen. He knows what he sees there, and touches it.
class Player {
public:
    explicit Player(robot::World& world) : world_(world) {}

    /// Runs in each frame.
    std::function<void()> whileTimePasses;
    void wait(double seconds);
    /// False when it has not come by then.
    bool waitFor(const std::function<bool()>& condition, double seconds = 15);

    /// Presses what is called so, as soon as he can: "btn_back", or "bg/btn_back" by what it lies in, or "@card" where
    /// he touches a picture that is no button by itself. What lies beside the screen he draws in. Throws NoWay when it
    /// does not come.
    void tap(const std::string& name, double thought = kThought);
    /// One after the other: "btn_menu btn_sure".
    void tapAll(const std::string& names);
    /// Waits until he could tap it.
    void lookFor(const std::string& name);
    /// Where he would tap it now.
    std::optional<Vec2> find(const std::string& name);
    void pressBack();
    /// The way out that the notice of a lost line offers, after some seconds.
    void tapNotice();

    /// He has said YES to a question that says he would lose his stake.
    bool hasAgreed() const { return hasAgreed_; }

    /// For who wants to know what he has done.
    void note(const std::string& what);
    const std::string& story() const { return story_; }

private:
    static constexpr double kThought = 0.6; // seconds until he touches what has come

    void act();

    robot::World& world_;
    robot::Finger finger_;
    double nextLook_ = 0;
    bool hasAgreed_ = false;
    std::string story_;
};

} // namespace ways
