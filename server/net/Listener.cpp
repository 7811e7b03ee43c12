#include "server/net/Listener.h"

#include "engine/io/Wire.h"

#include <cerrno>
#include <netinet/in.h>
#include <poll.h>
#include <sys/socket.h>
#include <system_error>
#include <unistd.h>

namespace {

constexpr int kMostWaiting = 128;

[[noreturn]] void fail(int port)
{
    throw std::system_error(errno, std::generic_category(), "cannot listen at port " + std::to_string(port));
}

int listenWithin(int port)
{
    const int file = socket(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0);
    const Wire::Address address = Wire::at(port);
    if (bind(file, &address.value, address.size) != 0 || listen(file, kMostWaiting) != 0)
        fail(port);
    return file;
}

} // namespace

Listener::Listener(int port, bool ipv6)
{
    if (port > UINT16_MAX) {
        errno = EADDRNOTAVAIL;
        fail(port);
    }
    if (Wire::isLocal) {
        static int lastPort = 0;
        port_ = port ? port : ++lastPort;
        socket_ = listenWithin(port_);
        return;
    }
    socket_ = ::socket(ipv6 ? AF_INET6 : AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    sockaddr_in6 address{};
    if (ipv6) {
        address.sin6_family = AF_INET6;
        address.sin6_addr = in6addr_loopback;
    } else {
        auto& old = reinterpret_cast<sockaddr_in&>(address);
        old.sin_family = AF_INET;
        old.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    }
    address.sin6_port = htons(uint16_t(port)); // both kinds of address have the port in the same place
    auto* any = reinterpret_cast<sockaddr*>(&address);
    socklen_t size = ipv6 ? sizeof(sockaddr_in6) : sizeof(sockaddr_in);
    const int yes = 1;
    setsockopt(socket_, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    if (bind(socket_, any, size) != 0 || listen(socket_, kMostWaiting) != 0 || getsockname(socket_, any, &size) != 0)
        fail(port);
    port_ = ntohs(address.sin6_port);
}

Listener::~Listener()
{
    close(socket_);
}

bool Listener::hasClient() const
{
    pollfd socket{socket_, POLLIN, 0};
    return poll(&socket, 1, 0) > 0;
}

int Listener::accept() const
{
    return ::accept4(socket_, nullptr, nullptr, SOCK_CLOEXEC);
}
