#pragma once

#include <functional>
#include <string>

struct HttpReply {
    int status = 0;
    std::string body;
    /// Why the reply has not arrived, or not whole; "" if it has, whatever its status.
    std::string error;

    bool ok() const { return error.empty() && status >= 200 && status <= 206; }
    std::string fault() const { return error.empty() ? "the server says " + std::to_string(status) : error; }
};

/// Limits beyond which a request fails like a lost connection.
struct HttpLimits {
    /// Seconds in which no byte is sent or received.
    float silence = 20;
    /// Seconds for the whole request.
    float total = 60;
    /// The most bytes that the reply's body may have.
    size_t bytes = 16 << 20;
};

/// Requests to web servers. The callback is called once, in a later frame; wrap it in whileAlive() when its owner may
/// have gone by then. Requests under way when the stage ends are dropped.
class HttpClient {
public:
    using Callback = std::function<void(const HttpReply&)>;

    static void get(const std::string& url, Callback callback, HttpLimits limits = {});
    /// Sends the request only once, and to this address only: a redirection is not followed, but handed to the
    /// callback.
    static void post(const std::string& url, std::string body, Callback callback, HttpLimits limits = {});
};
