#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/io/Files.h"
#include "server/DevServer.h"

#include <chrono>
#include <cstdio>
#include <functional>
#include <map>
#include <stdexcept>
#include <thread>

namespace {

constexpr const char* kUsage = R"(A server to play against, on this machine: server [OPTION VALUE]...

    --port N         answers at http://127.0.0.1:N/, and at N + 10 for matches (8480)
    --match HID      whoever logs in has left a match in this hall, and comes back to it
    --mode N         its play mode; in Ludo 1 is classic, 2 master, 3 quick; among friends at dice (hall 11) 1 is a room,
                     2 a challenge, 3 a friend's; in the dice game's campaign (hall 10) the stage (1)
    --short 1        Baloot's tournaments begin every three minutes and have a deal a round
    --update FOLDER  offers the files in it to the client's update
    --strange 1      matches are told as another server might: late, twice, in parts, in another order

On a bad line:
    --late SECONDS   everything arrives late
    --piece BYTES    and in pieces
    --break BYTES    each connection breaks when so many bytes have come from the server
    --damage BYTE    this byte of each connection arrives wrong
    --answers KIND   to all requests: lost (though all has been done), refused, wordless, expired (the session) or page
    --to NUMBER      only to this request, by its number in HttpRpcCode.h
)";

const std::map<std::string, server::Trouble::Answers> kAnswers{{"lost", server::Trouble::Lost},
                                                               {"refused", server::Trouble::Refused},
                                                               {"wordless", server::Trouble::Wordless},
                                                               {"expired", server::Trouble::SessionEnded},
                                                               {"page", server::Trouble::WebPage}};

using Options = std::map<std::string, std::string>;

/// Throws when the words make no sense.
Options read(int count, char** words)
{
    Options options{{"--port", "8480"}};
    for (int i = 1; i + 1 < count; i += 2)
        options[words[i]] = words[i + 1];
    if (count % 2 == 0)
        throw std::invalid_argument(kUsage);
    return options;
}

void apply(const Options& options, server::DevServer& server)
{
    using Value = const std::string&;
    const std::map<std::string, std::function<void(Value)>> known{
        {"--port", [](Value) {}},
        {"--match", [&](Value hid) { server.lobby.matchAtLogin = std::stoi(hid); }},
        {"--mode", [&](Value mode) { server.lobby.modeAtLogin = std::stoi(mode); }},
        {"--short",
         [&](Value on) {
             if (on != "0")
                 server.lobby.tournaments = server::Lobby::kShortTournaments;
         }},
        {"--strange", [&](Value on) { server.lobby.isStrange = on != "0"; }},
        {"--update", [&](Value folder) { server.update.offer(folder); }},
        {"--late", [&](Value seconds) { server.trouble.late = std::stod(seconds); }},
        {"--piece", [&](Value bytes) { server.trouble.piece = std::stoul(bytes); }},
        {"--break", [&](Value bytes) { server.trouble.breakAfterSent = std::stoul(bytes); }},
        {"--damage", [&](Value byte) { server.trouble.damage = std::stoul(byte); }},
        {"--answers", [&](Value kind) { server.trouble.answers = kAnswers.at(kind); }},
        {"--to", [&](Value request) { server.trouble.answersTo = std::stoi(request); }},
    };
    for (const auto& [name, value] : options) {
        if (!known.count(name))
            throw std::invalid_argument(kUsage);
        known.at(name)(value);
    }
}

void run(server::DevServer& server)
{
    for (double last = Clock::monotonic();;) {
        const double now = Clock::monotonic();
        server.advance(now - last);
        last = now;
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
    }
}

} // namespace

int main(int count, char** words)
{
    try {
        Files::setRoots({"res", "build/assets"});
        if (Files::find("config/client.json").empty())
            throw std::runtime_error(
                "The server finds its files only in the project's folder. Start build/server there.");
        const Options options = read(count, words);
        server::DevServer server(std::stoi(options.at("--port")));
        apply(options, server);
        logLine("the server answers at %s", server.url().c_str());
        run(server);
    } catch (const std::logic_error&) { // of what reads the options
        fputs(kUsage, stderr);
        return 2;
    } catch (const std::exception& error) {
        fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
