#include "engine/io/TcpSocket.h"
#include "support/Peer.h"

#include <gtest/gtest.h>

#include <net/if.h>
#include <netinet/in.h>
#include <sched.h>
#include <sys/wait.h>

namespace {

using State = TcpSocket::State;

bool connects(TcpSocket& socket)
{
    return eventually([&] { return socket.connect() != State::Connecting; }) && socket.connect() == State::Connected;
}

std::string receiveAll(TcpSocket& socket, size_t most = std::string::npos)
{
    std::string all;
    EXPECT_TRUE(eventually([&] {
        std::optional<std::string> bytes = socket.receive();
        all += bytes.value_or("");
        return !bytes || all.size() >= most;
    }));
    return all;
}

TEST(TcpSocketTest, ReachesNamesAndAddressesOfBothKinds)
{
    using Family = TcpSocket::Family;
    struct Case {
        const char* host;
        Family family;
        bool ipv6Server, reached;
    };
    for (const Case& c : {Case{"127.0.0.1", Family::Any, false, true}, Case{"127.0.0.1", Family::IPv4, false, true},
                          Case{"127.0.0.1", Family::IPv6, false, true}, Case{"::1", Family::Any, true, true},
                          Case{"::1", Family::IPv6, true, true}, Case{"::1", Family::IPv4, true, false},
                          Case{"localhost", Family::IPv4, false, true}, Case{"no host", Family::Any, false, false}}) {
        Listener listener(0, c.ipv6Server);
        TcpSocket socket(c.host, listener.port(), c.family);
        ASSERT_EQ(connects(socket), c.reached) << c.host << " " << int(c.family);
        EXPECT_EQ(socket.send("hello"), c.reached);
        if (!c.reached)
            continue;
        Peer peer(listener);
        peer.write("good day");
        EXPECT_EQ(receiveAll(socket, 8), "good day");
        EXPECT_EQ(peer.read(), "hello");
    }
}

TEST(TcpSocketTest, ConnectsLaterToAServerThatComesLater)
{
    int port = Listener().port();
    TcpSocket socket("localhost", port, TcpSocket::Family::IPv4);
    EXPECT_FALSE(connects(socket));
    Listener listener(port);
    EXPECT_TRUE(eventually([&] {
        bool connected = socket.connect() == State::Connected;
        EXPECT_EQ(socket.receive().has_value(), connected);
        return connected;
    }));
}

TEST(TcpSocketTest, SendsWholeFramesToASlowReader)
{
    Listener listener;
    TcpSocket socket("127.0.0.1", listener.port());
    ASSERT_TRUE(connects(socket));
    Peer peer(listener);
    std::string sent, received;
    for (int i = 0; i < 100; ++i) {
        std::string frame(60000 + size_t(i), char('a' + i % 26));
        EXPECT_TRUE(socket.send(frame));
        sent += frame;
    }
    EXPECT_TRUE(eventually([&] {
        EXPECT_EQ(socket.receive(), "");
        received += peer.read();
        return received.size() >= sent.size();
    }));
    EXPECT_TRUE(received == sent);
}

TEST(TcpSocketTest, ReportsTheEndAfterTheLastBytesAndConnectsAnew)
{
    Listener listener;
    TcpSocket socket("127.0.0.1", listener.port());
    for (bool crash : {false, true}) {
        ASSERT_TRUE(connects(socket));
        Peer peer(listener);
        std::string last(crash ? 0 : 3000000, 'z');
        std::thread writer([&] {
            peer.write(last);
            crash ? peer.reset() : peer.close();
        });
        EXPECT_TRUE(receiveAll(socket) == last);
        writer.join();
        EXPECT_FALSE(socket.send("into the void"));
    }
    ASSERT_TRUE(connects(socket));
    Peer peer(listener);
    peer.close();
    // The other side has closed this connection. Sending into it, even again and again, must not end the program.
    for (int i = 0; i < 100; ++i)
        socket.send(std::string(10000, 'x'));
    EXPECT_EQ(receiveAll(socket), "");
}

/// Switches the network on or off for this process alone, which has a network of its own.
void setNetwork(bool on)
{
    ifreq request{};
    strcpy(request.ifr_name, "lo");
    request.ifr_flags = on ? IFF_UP : 0;
    int any = ::socket(AF_INET, SOCK_DGRAM, 0);
    EXPECT_EQ(ioctl(any, SIOCSIFFLAGS, &request), 0);
    close(any);
}

double secondsToNotice(bool sending)
{
    setNetwork(true);
    Listener listener;
    TcpSocket socket("127.0.0.1", listener.port());
    EXPECT_TRUE(connects(socket));
    Peer peer(listener);
    setNetwork(false);
    const double begin = Clock::monotonic();
    if (sending)
        socket.send("is anybody there?");
    EXPECT_TRUE(eventually([&] { return !socket.receive(); }));
    return Clock::monotonic() - begin;
}

TEST(TcpSocketTest, NoticesThatALineHasGoneDead)
{
    constexpr int kNotAllowed = 2;
    std::vector<pid_t> children;
    for (bool sending : {false, true})
        if (children.push_back(fork()); children.back() == 0) {
            if (unshare(CLONE_NEWUSER | CLONE_NEWNET) != 0)
                _exit(kNotAllowed);
            const double seconds = secondsToNotice(sending);
            _exit(HasFailure() || seconds > 12);
        }
    for (pid_t child : children) {
        int state = 0;
        waitpid(child, &state, 0);
        EXPECT_TRUE(WIFEXITED(state) && (WEXITSTATUS(state) == 0 || WEXITSTATUS(state) == kNotAllowed));
    }
}

} // namespace
