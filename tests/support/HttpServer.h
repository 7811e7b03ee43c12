#pragma once

#include <atomic>
#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

class Listener;

/// A web server on this machine that answers as the test tells it, or fails to.
class HttpServer {
public:
    struct Answer {
        int status = 200;
        std::string body;
        /// Further header lines of the answer, each ending with "\r\n".
        std::string headers;
        /// Seconds until the server sends the first byte.
        double delay = 0;
        /// How many bytes of the answer, its head included, go out before the line is cut.
        size_t cutAfter = std::string::npos;
        bool keepsLine = false;
    };
    struct Request {
        std::string method;
        std::string path;
        std::string headers;
        std::string body;
    };

    HttpServer();
    ~HttpServer();

    std::string url(const std::string& path) const;
    /// Sets what a path answers. Several answers are given one after the other, and the last one also to all later
    /// requests. Other paths answer 404.
    void answer(const std::string& path, std::vector<Answer> answers);
    std::vector<Request> requests() const;

    /// Cuts all lines and refuses new ones, until start() opens the same address again.
    void stop();
    void start();

private:
    struct Connection;

    void run();
    void serve(Connection& connection);
    Answer nextAnswer(const Request& request);

    int port_ = 0;
    std::unique_ptr<Listener> listener_;
    std::thread thread_;
    std::atomic<bool> stopping_{false};
    mutable std::mutex mutex_;
    std::map<std::string, std::vector<Answer>> answers_;
    std::vector<Request> requests_;
};
