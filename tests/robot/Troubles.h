#pragma once

#include "tests/robot/World.h"

namespace robot {

/// What goes wrong around the client: one thing after the other, and time to play in between. Trips to the background
/// come at any time.
class Troubles {
public:
    explicit Troubles(World& world) : world_(world) {}

    static constexpr const char* kNonsense = "the game server talks nonsense";
    /// All others stay away, when it is named.
    const char* only = nullptr;

    /// Once in each frame.
    void advance();
    /// The program starts anew: what happened before is forgotten.
    void end();

    /// For how many seconds nothing has gone wrong.
    double calm() const { return current_ ? 0 : world_.time() - over_; }
    /// The same, once the client has found out which lines are dead.
    double order() const { return current_ ? 0 : world_.time() - found_; }
    /// The last one, for who wants to know what has led to a fault.
    const char* last() const { return last_; }

private:
    struct Kind {
        const char* name;
        /// For so many seconds.
        double least, most;
        void (*begin)(World& world);
        void (*end)(World& world);
        /// It leaves lines behind that are dead, and do not say so.
        bool killsLines = false;
    };
    static const std::vector<Kind>& kinds();
    void makeTrip();

    World& world_;
    const Kind* current_ = nullptr;
    const char* last_ = "nothing";
    double next_ = 0;
    double trip_ = 60; // the next one to the background
    double over_ = 0;
    double found_ = 0;
};

} // namespace robot
