/*
 * Runs a small web server on a thread of its own. In each round, run() accepts a new connection
 * and lets serve() move every connection on: receive, look for a whole request, choose its answer,
 * send it when due. The connections belong to that thread alone, while the answers and recorded
 * requests are shared with the test under the mutex.
 */
#include "tests/support/HttpServer.h"

#include "engine/base/Clock.h"
#include "server/net/Listener.h"

#include <algorithm>
#include <list>
#include <poll.h>
#include <sstream>
#include <sys/socket.h>
#include <unistd.h>

struct HttpServer::Connection {
    explicit Connection(int socket) : socket(socket) {}
    ~Connection() { close(socket); }
    Connection(const Connection&) = delete;

    int socket;
    std::string received;
    std::string answer;
    double answerAt = 0;
    bool answering = false;
    bool isKept = false;
    bool ended = false;

    void receive();
    void send();
    bool readRequest(Request& request) const;
};

void HttpServer::Connection::receive()
{
    char piece[64 << 10];
    ssize_t count = recv(socket, piece, sizeof piece, MSG_DONTWAIT);
    if (count > 0)
        received.append(piece, size_t(count));
    // Zero means that the client has closed its side. A negative count, as when nothing has
    // arrived yet, leaves the connection open.
    ended |= count == 0;
}

void HttpServer::Connection::send()
{
    ssize_t count = ::send(socket, answer.data(), answer.size(), MSG_DONTWAIT | MSG_NOSIGNAL);
    // The socket may take only a part, and a failed call counts as zero bytes. The rest stays for
    // the next round.
    answer.erase(0, size_t(std::max<ssize_t>(count, 0)));
    if (!answer.empty())
        return;
    received.clear();
    answering = false;
    ended |= !isKept;
}

bool HttpServer::Connection::readRequest(Request& request) const
{
    size_t head = received.find("\r\n\r\n");
    if (head == std::string::npos)
        return false;
    size_t lines = received.find("\r\n") + 2;
    // The header lines keep their last line break. For "GET /a HTTP/1.1\r\nHost: b\r\n\r\n", head
    // is 24 and lines is 17, which gives the 9 characters "Host: b\r\n"; the body starts at 28.
    request.headers = received.substr(lines, head + 2 - lines);
    size_t length = request.headers.find("Content-Length: ");
    if (length != std::string::npos && received.size() < head + 4 + std::stoul(request.headers.substr(length + 16)))
        return false;
    std::istringstream(received.substr(0, lines)) >> request.method >> request.path;
    request.body = received.substr(head + 4);
    return true;
}

HttpServer::HttpServer()
{
    start();
}

HttpServer::~HttpServer()
{
    stop();
}

std::string HttpServer::url(const std::string& path) const
{
    return "http://127.0.0.1:" + std::to_string(port_) + path;
}

void HttpServer::answer(const std::string& path, std::vector<Answer> answers)
{
    std::lock_guard<std::mutex> lock(mutex_);
    answers_[path] = std::move(answers);
}

std::vector<HttpServer::Request> HttpServer::requests() const
{
    std::lock_guard<std::mutex> lock(mutex_);
    return requests_;
}

void HttpServer::start()
{
    stop();
    listener_ = std::make_unique<Listener>(port_);
    // The port is kept for the next start(), so that url() stays valid after a stop().
    port_ = listener_->port();
    stopping_ = false;
    thread_ = std::thread([this] { run(); });
}

void HttpServer::stop()
{
    stopping_ = true;
    // The thread uses the listener, so it must have ended before the listener goes.
    if (thread_.joinable())
        thread_.join();
    listener_.reset();
}

void HttpServer::run()
{
    std::list<Connection> connections;
    while (!stopping_) {
        std::vector<pollfd> files{{listener_->socket(), POLLIN, 0}};
        for (const Connection& connection : connections)
            files.push_back({connection.socket, POLLIN, 0});
        // Waits 2 milliseconds at most, so that delayed answers and stopping_ are noticed without
        // any traffic.
        poll(files.data(), files.size(), 2);
        if (files[0].revents)
            connections.emplace_back(listener_->accept());
        for (Connection& connection : connections)
            serve(connection);
        connections.remove_if([](const Connection& connection) { return connection.ended; });
    }
}

void HttpServer::serve(Connection& connection)
{
    connection.receive();
    Request request;
    if (!connection.answering && connection.readRequest(request)) {
        Answer answer = nextAnswer(request);
        connection.answer = "HTTP/1.1 " + std::to_string(answer.status) + " As told\r\n" + answer.headers +
                            "Content-Length: " + std::to_string(answer.body.size()) +
                            (answer.keepsLine ? "" : "\r\nConnection: close") + "\r\n\r\n" + answer.body;
        // Cut only after Content-Length was written, so a client is promised the full body and
        // gets less.
        connection.answer.resize(std::min(connection.answer.size(), answer.cutAfter));
        connection.answerAt = Clock::monotonic() + answer.delay;
        connection.answering = true;
        connection.isKept = answer.keepsLine;
    }
    if (connection.answering && Clock::monotonic() >= connection.answerAt)
        connection.send();
}

HttpServer::Answer HttpServer::nextAnswer(const Request& request)
{
    std::lock_guard<std::mutex> lock(mutex_);
    // Recorded before the lookup, so requests() also shows those that get a 404 or still wait for
    // a delayed answer.
    requests_.push_back(request);
    auto it = answers_.find(request.path);
    if (it == answers_.end() || it->second.empty())
        return {404, "there is nothing at " + request.path};
    Answer answer = it->second.front();
    if (it->second.size() > 1)
        it->second.erase(it->second.begin());
    return answer;
}
