#pragma once

#include "tests/support/StandInHost.h"

#include <map>

namespace robot {

class World;

/// The phone of who comes to play, with the host app on it: it agrees to all, and takes the money for it. When it is
/// moody, it answers at once, late, twice, with a no, or never.
class Phone {
public:
    explicit Phone(World& world);

    /// Once in each frame.
    void advance();

private:
    void listen(const std::string& method, const nlohmann::json& values, const HostReply& reply);
    void answer(const std::string& method, const std::function<void()>& first, const std::function<void()>& again);
    nlohmann::json serve(const std::string& method, const nlohmann::json& values);

    World& world_;
    StandInHost host_;
    std::multimap<double, std::function<void()>> answers_; // by the time when they are due
};

} // namespace robot
