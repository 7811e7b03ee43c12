#pragma once

#include "tests/robot/World.h"

namespace robot {

/// What goes wrong around the client: one thing after the other, and time to play in between. Trips to the background
/// come at any time.
class Troubles {
public:
    explicit Troubles(World& world) : world_(world) {}

    static constexpr const char* kNonsense = "the game server talks nonsense";
    /// The name of the only trouble that may come, or null for all.
    const char* only = nullptr;

    void advance();
    /// Ends the present trouble and forgets earlier ones, since the program starts anew.
    void end();

    /// Seconds since the last trouble, trip to the background or start of the program; 0 during a trouble.
    double calm() const { return current_ ? 0 : world_.time() - over_; }
    /// Like calm(), but gives the client time to notice dead lines that a trouble has left behind. Negative until that
    /// time is over.
    double order() const { return current_ ? 0 : world_.time() - found_; }

private:
    struct Kind {
        const char* name;
        /// The shortest and the longest time that the trouble lasts, in seconds.
        double least, most;
        void (*begin)(World& world);
        void (*end)(World& world);
        /// Whether the trouble leaves dead lines behind that still seem open.
        bool killsLines = false;
    };
    static const std::vector<Kind>& kinds();
    void makeTrip();

    World& world_;
    const Kind* current_ = nullptr;
    double next_ = 0;
    double trip_ = 60; // when the next trip to the background begins
    double over_ = 0;
    double found_ = 0;
};

} // namespace robot
