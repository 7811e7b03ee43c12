#pragma once

#include <string>
#include <string_view>

namespace server {

struct HttpRequest {
    enum class State { Incomplete, Complete, Damaged };

    std::string method;
    std::string path;
    std::string body;

    static constexpr size_t kLongestBody = 1 << 20;
    /// Reads the request from all that has arrived so far.
    State read(std::string_view received);
};

std::string httpAnswer(int status, std::string_view body);

} // namespace server
