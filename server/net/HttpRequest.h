#pragma once

#include <string>
#include <string_view>

namespace server {

/// A request to a web server, which is to answer it with httpAnswer() and then close the line.
struct HttpRequest {
    enum class State { Incomplete, Complete, Damaged };

    std::string method;
    std::string path;
    std::string body;

    /// Longer requests count as damaged.
    static constexpr size_t kLongestBody = 1 << 20;
    /// Takes the request from what has arrived so far.
    State read(std::string_view received);
};

std::string httpAnswer(int status, std::string_view body);

} // namespace server
