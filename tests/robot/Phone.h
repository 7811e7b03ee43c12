#pragma once

#include "tests/support/StandInHost.h"

#include <map>

namespace robot {

class World;

/// The player's phone with the host app on it, which agrees to everything, and takes the money for it. A moody host app
/// may also answer at once, late, twice, with a no, or never.
class Phone {
public:
    explicit Phone(World& world);

    void advance();

private:
    void listen(const std::string& method, const nlohmann::json& values, const HostReply& reply);
    void answer(const std::string& method, const std::function<void()>& first, const std::function<void()>& again);
    nlohmann::json serve(const std::string& method, const nlohmann::json& values);

    World& world_;
    StandInHost host_;
    std::multimap<double, std::function<void()>> answers_;
};

} // namespace robot
