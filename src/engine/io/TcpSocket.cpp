/*
 * Makes and runs a TCP connection without blocking its owner. Each connect() takes one look at the
 * progress: first at a lookup, then at one attempt per address found, of which the first to stand
 * is kept and the rest are closed. From then on the connection lives in socket_, and both send()
 * and receive() push out what is left in waiting_. close() takes all of this back to the start, so
 * a later connect() begins with a new lookup.
 */
#include "engine/io/TcpSocket.h"

#include "engine/io/Wire.h"

#include <algorithm>
#include <arpa/inet.h>
#include <cerrno>
#include <cstring>
#include <fcntl.h>
#include <future>
#include <netdb.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>
#include <utility>

namespace {

struct Address {
    sockaddr_storage value{};
    socklen_t size = 0;
};

using Addresses = std::vector<Address>;

Address localAddress(int port)
{
    const Wire::Address local = Wire::at(port);
    Address address;
    memcpy(&address.value, &local.value, local.size);
    // The size is part of the address here: a name that begins with a zero byte has no end mark,
    // so the system takes its length from the size.
    address.size = local.size;
    return address;
}

Addresses addressesOf(const std::string& host, int port, int family)
{
    if (Wire::isLocal)
        return {localAddress(port)};
    addrinfo wanted{};
    wanted.ai_family = family;
    wanted.ai_socktype = SOCK_STREAM;
    // With AI_V4MAPPED, a host without IPv6 addresses yields its IPv4 ones in IPv6 form, which fit
    // the same kind of socket.
    wanted.ai_flags = AI_NUMERICSERV | (family == AF_INET6 ? AI_V4MAPPED : 0);
    addrinfo* first = nullptr;
    Addresses addresses;
    if (getaddrinfo(host.c_str(), std::to_string(port).c_str(), &wanted, &first) != 0)
        return addresses;
    for (addrinfo* found = first; found; found = found->ai_next) {
        Address& address = addresses.emplace_back();
        memcpy(&address.value, found->ai_addr, found->ai_addrlen);
        address.size = found->ai_addrlen;
    }
    freeaddrinfo(first);
    return addresses;
}

bool isNumeric(const std::string& host)
{
    in6_addr ignored;
    return inet_pton(AF_INET, host.c_str(), &ignored) == 1 || inet_pton(AF_INET6, host.c_str(), &ignored) == 1;
}

#ifdef TCP_USER_TIMEOUT
constexpr int kNoSignal = MSG_NOSIGNAL;
constexpr int kSilenceOption = TCP_KEEPIDLE;
constexpr int kPatienceOption = TCP_USER_TIMEOUT, kPatienceUnits = 1000; // the option counts milliseconds
#else // iOS, where prepare() turns the signal off for the whole socket
constexpr int kNoSignal = 0;
constexpr int kSilenceOption = TCP_KEEPALIVE;
constexpr int kPatienceOption = TCP_RXT_CONNDROPTIME, kPatienceUnits = 1;
#endif

void set(int file, int level, int option, int value)
{
    setsockopt(file, level, option, &value, sizeof value);
}

void prepare(int file)
{
    fcntl(file, F_SETFL, fcntl(file, F_GETFL) | O_NONBLOCK);
    set(file, IPPROTO_TCP, TCP_NODELAY, true);
#ifdef SO_NOSIGPIPE
    set(file, SOL_SOCKET, SO_NOSIGPIPE, true);
#endif
}

/// Has the system end the connection when the other side gives no sign of life for some seconds.
void endWhenDead(int file)
{
    // An idle connection ends after 4 seconds of silence and 2 unanswered signs, 2 seconds apart:
    // 4 + 2 * 2 = 8 seconds. The last option sets the same limit for sent data that is not
    // confirmed, as 8000 where it counts milliseconds and as 8 elsewhere.
    constexpr int kSilentSeconds = 4, kSecondsBetween = 2, kSigns = 2;
    set(file, SOL_SOCKET, SO_KEEPALIVE, true);
    set(file, IPPROTO_TCP, kSilenceOption, kSilentSeconds);
    set(file, IPPROTO_TCP, TCP_KEEPINTVL, kSecondsBetween);
    set(file, IPPROTO_TCP, TCP_KEEPCNT, kSigns);
    set(file, IPPROTO_TCP, kPatienceOption, (kSilentSeconds + kSecondsBetween * kSigns) * kPatienceUnits);
}

int beginConnecting(const Address& address)
{
    const int file = Wire::open(address.value.ss_family);
    if (file < 0)
        return -1;
    prepare(file);
    endWhenDead(file);
    // EINPROGRESS is the usual answer for a socket that does not block; stateOf() finds out later
    // how the attempt ended.
    if (connect(file, reinterpret_cast<const sockaddr*>(&address.value), address.size) == 0 || errno == EINPROGRESS)
        return file;
    close(file);
    return -1;
}

TcpSocket::State stateOf(int attempt)
{
    pollfd socket{attempt, POLLOUT, 0};
    if (poll(&socket, 1, 0) <= 0)
        return TcpSocket::State::Connecting;
    // A failed attempt can be reported as writable too, so the error bits decide and not POLLOUT.
    return socket.revents & (POLLERR | POLLHUP) ? TcpSocket::State::Failed : TcpSocket::State::Connected;
}

} // namespace

/// Finds the addresses of a server. A name is looked up on a thread of its own, which nobody waits for, since the
/// system may take many seconds.
struct TcpSocket::Lookup {
    std::future<Addresses> result;

    Lookup(const std::string& host, int port, Family family)
    {
        int wanted = family == Family::IPv4 ? AF_INET : family == Family::IPv6 ? AF_INET6 : AF_UNSPEC;
        std::packaged_task<Addresses()> task([=] { return addressesOf(host, port, wanted); });
        result = task.get_future();
        // A numeric address needs no name server, so the task runs right here and done() is true
        // at once. Otherwise the thread works on its own copies, and the future of a
        // packaged_task, unlike that of std::async, does not wait when it is destroyed. So close()
        // can drop a lookup that is still under way.
        if (isNumeric(host))
            task();
        else
            std::thread(std::move(task)).detach();
    }

    bool done() const { return result.wait_for(std::chrono::seconds(0)) == std::future_status::ready; }
};

TcpSocket::TcpSocket(std::string host, int port, Family family) : host_(std::move(host)), port_(port), family_(family)
{
}

TcpSocket::TcpSocket(int socket) : socket_(socket)
{
    // receive() reads until the system has no more, which would hang on a socket that blocks.
    prepare(socket);
}

TcpSocket::~TcpSocket()
{
    close();
}

TcpSocket::State TcpSocket::connect()
{
    if (socket_ >= 0)
        return State::Connected;
    if (attempts_.empty()) {
        if (!lookup_)
            lookup_ = std::make_unique<Lookup>(host_, port_, family_);
        if (!lookup_->done())
            return State::Connecting;
        // Empties lookup_ along the way, so that the next try after a failure asks for the
        // addresses anew.
        for (const Address& address : std::exchange(lookup_, nullptr)->result.get())
            if (int attempt = beginConnecting(address); attempt >= 0)
                attempts_.push_back(attempt);
    }
    // All addresses are tried at the same time, so that one that does not answer does not hold up the others.
    auto is = [](State state) { return [state](int attempt) { return stateOf(attempt) == state; }; };
    auto first = std::find_if(attempts_.begin(), attempts_.end(), is(State::Connected));
    if (first != attempts_.end()) {
        int connected = *first;
        // Must leave the list before close(), which closes every attempt that is still in it.
        attempts_.erase(first);
        close();
        socket_ = connected;
        return State::Connected;
    }
    // This holds for an empty list as well, so a host for which no attempt could begin counts as
    // failed instead of connecting forever.
    if (!std::all_of(attempts_.begin(), attempts_.end(), is(State::Failed)))
        return State::Connecting;
    close();
    return State::Failed;
}

std::optional<std::string> TcpSocket::receive()
{
    if (socket_ < 0)
        return std::nullopt;
    sendWaiting();
    constexpr size_t kMostAtOnce = 1 << 20; // bytes; without a limit, a fast sender could keep the loop going
    std::string bytes;
    while (bytes.size() < kMostAtOnce) {
        char piece[16 << 10];
        ssize_t count = recv(socket_, piece, sizeof piece, 0);
        if (count > 0)
            bytes.append(piece, size_t(count));
        else if (count < 0 && errno == EAGAIN)
            return bytes;
        else if (count == 0 || errno != EINTR)
            break;
    }
    // What came before the end is handed out first. The next call then reads nothing, and closes.
    if (!bytes.empty())
        return bytes;
    close();
    return std::nullopt;
}

bool TcpSocket::send(std::string_view bytes)
{
    if (socket_ < 0)
        return false;
    waiting_ += bytes;
    sendWaiting();
    return true;
}

// Offers the waiting bytes until none are left or the system's buffer is full. If it takes 60 of
// 100 bytes and then reports EAGAIN, the last 40 stay at the front for the next call.
void TcpSocket::sendWaiting()
{
    size_t sent = 0;
    while (socket_ >= 0 && sent < waiting_.size()) {
        ssize_t count = ::send(socket_, waiting_.data() + sent, waiting_.size() - sent, kNoSignal);
        if (count > 0)
            sent += size_t(count);
        else if (errno == EAGAIN)
            break;
        else if (errno != EINTR)
            sent = waiting_.size(); // drops the rest: the connection is lost, as receive() will report
    }
    waiting_.erase(0, sent);
}

void TcpSocket::abandon()
{
    // Lingering for zero seconds makes the system reset the connection on closing and discard
    // unsent data, instead of delivering it in the background.
    const linger atOnce{1, 0};
    if (socket_ >= 0)
        setsockopt(socket_, SOL_SOCKET, SO_LINGER, &atOnce, sizeof atOnce);
    close();
}

void TcpSocket::close()
{
    // The members are emptied as they are closed, so a second call, such as the destructor's,
    // closes no descriptor twice.
    for (int attempt : std::exchange(attempts_, {}))
        ::close(attempt);
    if (socket_ >= 0)
        ::close(std::exchange(socket_, -1));
    lookup_.reset();
    waiting_.clear();
}
