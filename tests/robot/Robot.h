#pragma once

#include "tests/robot/Demands.h"
#include "tests/ways/Friends.h"

#include <deque>
#include <map>
#include <string>

namespace robot {

/// A player who taps anywhere: comes again and again, gets to the end of matches by mostly tapping what lights up, and
/// tries everything else besides.
class Robot {
public:
    /// `isNew`: the player has never played this game, and gets its tutorial.
    Robot(World& world, int gameId, bool isNew);

    Troubles& troubles() { return troubles_; }

    void play(double seconds);
    std::string story() const;
    /// What the server has counted for the robot, such as games won and lost.
    std::string record() const;

private:
    void come();
    void beCalled(Visit& visit);
    void act();
    void walkOut(const std::vector<Target>& targets);
    void letMatchBegin(server::Table& table);
    const Target& chooseNew(const std::vector<Target>& targets);
    void logIn();
    void pressBack();
    void write();
    void follow(const Hint& hint);
    void rub(const Rect& area);
    void touch(const Target& target);
    void touchAnything();
    void touchBesides();
    void note(const std::string& what);
    void noteScene();

    World& world_;
    const int gameId_;
    Troubles troubles_{world_};
    Demands demands_{world_, troubles_};
    Finger finger_, other_{1};
    ways::Friends friends_{world_.dev};
    std::string player_;
    /// How many touches in a hundred may go anywhere, and not only to what the turn needs or what leads to a match.
    int restlessness_ = 0;
    double leaves_ = 0;
    double next_ = 0;
    std::map<std::string, int> tried_;
    std::string scene_;
    std::deque<std::string> story_;
};

} // namespace robot
