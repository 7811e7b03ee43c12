#pragma once

#include <functional>
#include <string>

/// What became of a request.
struct HttpReply {
    /// 4 when the whole reply has arrived, whatever its status. Less when the line failed before, and then `error` says
    /// how.
    int readyState = 0;
    /// 0 when none has arrived.
    int status = 0;
    std::string body;
    std::string error;

    /// Arrived whole, and with a status that brings what was asked for.
    bool ok() const { return readyState == 4 && status >= 200 && status <= 206; }
    /// Why it is not ok(), for the log.
    std::string fault() const { return error.empty() ? "the server says " + std::to_string(status) : error; }
};

/// When a request is given up. That counts as a failure of the line. The time is the stage's, and no frame counts for
/// more than a second: who was away finds the answer that came meanwhile.
struct HttpLimits {
    /// Seconds in which not a byte moves, in either direction.
    float silence = 20;
    /// Seconds for everything.
    float total = 60;
    /// Length of the reply's body.
    size_t bytes = 16 << 20;
};

/// Requests to web servers. Every call returns at once. The callback comes once, in a later frame; wrap it in
/// whileAlive() when its owner may have gone by then. What is under way when the stage ends is dropped.
class HttpClient {
public:
    using Callback = std::function<void(const HttpReply&)>;

    static void get(const std::string& url, Callback callback, HttpLimits limits = {});
    /// Goes out once, and is never sent on to another address: a redirection is an answer like others.
    static void post(const std::string& url, std::string body, Callback callback, HttpLimits limits = {});
};
