#pragma once

#include "tests/robot/Finger.h"
#include "tests/robot/Troubles.h"

#include <stdexcept>

namespace robot {

/// Something that must never be.
struct Fault : std::runtime_error {
    using runtime_error::runtime_error;
};

/// What holds at any time, whatever the player does and whatever goes wrong. Whoever breaks it ends the run with a
/// Fault.
class Demands {
public:
    Demands(World& world, const Troubles& troubles);

    /// Once in each frame.
    void check();
    /// Before each touch: this is what can be pressed now.
    void noteTouch(const std::vector<Target>& targets);
    /// Touches have changed nothing for a while: it is time to try whether any does.
    bool isQuiet() const;
    /// The program has started anew.
    void begin();

private:
    struct Request {
        std::string fields;
        double time, answered;
    };

    void checkLife() const;
    void checkTurn();
    void checkCover(const Node& needed);
    void checkPurse();
    void checkPayment();
    void checkGift();
    void checkSeat();
    void checkTable();
    void hear(const nlohmann::json& parameter);

    World& world_;
    const Troubles& troubles_;
    std::string screen_;                           // what could be pressed at the last touch
    int commands_ = 0;                             // of his to tables
    int asked_ = 0;                                // by then
    double changed_ = 0;                           // when either was something else
    double pressed_ = 0;                           // when there was anything to press
    double lit_ = 0;                               // the last time that his turn had what it needs, or there was none
    double turn_ = 0;                              // it began, as he sees it
    Ref<Node> cover_;                              // what lies over what he needs
    double covered_ = 0;                           // since when
    double settled_ = 0;                           // his gold was the server's
    double paid_ = 0;                              // he had received what he had paid for
    std::optional<double> given_;                  // when he has paid for a gift of which his table has yet to hear
    double seated_ = 0;                            // no match went on without him
    using Purse = std::pair<long long, long long>; // gold and gems
    Purse purse_;                                  // as the server had it
    bool isUntold_ = false;                        // it has changed, and he has not asked since
    int asks_ = 0, counted_ = 0;                   // his requests
    std::weak_ptr<server::Table> table_;
    int refusals_ = 0; // of his table
    double looked_ = 0;
    std::map<int, Request> requests_; // the last ones, by number
    std::string doubled_;
};

} // namespace robot
