#pragma once

#include "tests/robot/Finger.h"
#include "tests/robot/World.h"

#include <functional>
#include <string>

namespace ways {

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
    /// he touches a picture that is no button by itself. What lies beside the screen he draws in. False when it does
    /// not come.
    bool tap(const std::string& name, double thought = kThought);
    /// One after the other: "btn_menu btn_sure".
    bool tapAll(const std::string& names);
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

    bool tapNow(const std::string& name);
    bool touch(const std::string& name, Vec2 place);
    void act();

    robot::World& world_;
    robot::Finger finger_;
    double nextLook_ = 0;
    bool hasAgreed_ = false;
    std::string story_;
};

} // namespace ways
