#pragma once

#include "tests/robot/Finger.h"
#include "tests/robot/Troubles.h"

#include <stdexcept>

namespace robot {

struct Fault : std::runtime_error {
    using runtime_error::runtime_error;
};

/// Checks what must hold, whatever the player does and whatever goes wrong. A Fault ends the run when something does
/// not hold.
class Demands {
public:
    Demands(World& world, const Troubles& troubles);

    void check();
    /// To be called before the robot does something, with what can be pressed now.
    void noteTouch(const std::vector<Target>& targets);
    /// To be called when the robot does nothing for a moment, with what it could press.
    void notePause(const std::vector<Target>& targets);
    /// Whether touches have changed nothing for a while.
    bool isQuiet() const;
    /// To be called when the program has started anew.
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
    std::string screen_;          // what could be pressed at the last touch
    int commands_ = 0;            // number of the player's commands to tables
    int asked_ = 0;               // `commands_` at the last touch
    double changed_ = 0;          // when a touch last changed the screen or sent a command
    double pressed_ = 0;          // when there was last anything to press
    double lit_ = 0;              // when a button for the player's turn was last lit, or it was not their turn
    double turn_ = 0;             // when the turn began, as the player sees it
    Ref<Node> cover_;             // what lies over a button that the turn needs
    double covered_ = 0;          // since when `cover_` lies there
    double settled_ = 0;          // when the gold in a hall was last right, or could not be checked
    double paid_ = 0;             // when the player last had all that they had paid for
    std::optional<double> given_; // when the player paid for a gift that the table has yet to receive
    double seated_ = 0;           // the last time at which no match played on without the player
    using Purse = std::pair<long long, long long>; // gold and gems
    Purse purse_;                                  // what the player had on the server at the last check
    bool isUntold_ = false;                        // whether the client has sent no request since `purse_` changed
    int asks_ = 0, counted_ = 0;                   // number of the client's requests: now, and at the last check
    std::weak_ptr<server::Table> table_;
    int refusals_ = 0; // how often `table_` had refused something by the last check
    double looked_ = 0;
    std::map<int, Request> requests_; // key: `protocolNo`; value: the last request with it
    std::string doubled_;
};

} // namespace robot
