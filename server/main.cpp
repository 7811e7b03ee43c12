#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/io/Files.h"
#include "engine/io/Options.h"
#include "server/DevServer.h"
#include "server/lobby/Halls.h"

#include <chrono>
#include <cstdio>
#include <filesystem>
#include <map>
#include <stdexcept>
#include <thread>

namespace {

struct Wanted {
    int port = 8480;
    int match = 0;
    int mode = 1;
    bool isShort = false;
    bool isStrange = false;
    bool logsTables = false;
    std::string update;
    server::Trouble trouble;
};

const std::map<std::string, server::Trouble::Answers> kAnswers{{"lost", server::Trouble::Lost},
                                                               {"refused", server::Trouble::Refused},
                                                               {"wordless", server::Trouble::Wordless},
                                                               {"expired", server::Trouble::SessionEnded},
                                                               {"page", server::Trouble::WebPage}};

std::vector<Option> optionsFor(Wanted& wanted)
{
    server::Trouble& trouble = wanted.trouble;
    return {
        {"--port", "NUMBER", "answers requests at http://127.0.0.1:NUMBER/, and has matches 10 ports further (8480)",
         into(wanted.port)},
        {"--match", "HALL", "every login leads back to a match in this hall",
         [&](const std::string& hall) {
             wanted.match = numberOf(hall);
             if (!server::findHall(wanted.match))
                 throw std::invalid_argument("there is no such hall");
         }},
        {"--mode", "NUMBER",
         "the mode of that match: in Ludo 1 is classic, 2 master, 3 quick; among friends at dice (hall 11)\n"
         "1 is a room, 2 a challenge, 3 a friend's challenge; in the dice game's campaign (hall 10) the stage (1)",
         into(wanted.mode)},
        {"--short", "1", "Baloot's tournaments begin every three minutes and have a deal a round",
         into(wanted.isShort)},
        {"--update", "FOLDER", "offers the files in it to the client's update",
         [&](const std::string& folder) { wanted.update = folder; }},
        {"--strange", "1",
         "matches send their messages as another server might: late, twice, in parts, in another order",
         into(wanted.isStrange)},
        {"--talk", "1", "logs all messages between clients and tables", into(wanted.logsTables)},
        {"--slow", "SECONDS", "everything takes so long, to the server and back", into(trouble.eachWay)},
        {"--late", "SECONDS", "everything from the server arrives so much later", into(trouble.late)},
        {"--piece", "BYTES", "everything from the server arrives in pieces of this size", into(trouble.piece)},
        {"--break", "BYTES", "each connection breaks when so many bytes have come from the server",
         into(trouble.breakAfterSent)},
        {"--damage", "BYTE", "this byte of each connection arrives wrong", into(trouble.damage)},
        {"--late-answers", "SECONDS", "requests are answered late, and matches go on", into(trouble.answersLate)},
        {"--answers", "KIND",
         "to all requests: lost (though all has been done), refused, wordless, expired (the session)\nor page",
         [&](const std::string& kind) { trouble.answers = kAnswers.at(kind); }},
        {"--to", "REQUEST", "--answers only for this request, by its number in HttpRpcCode.h", into(trouble.answersTo)},
    };
}

void prepare(server::DevServer& server, const Wanted& wanted)
{
    server.lobby.matchAtLogin = wanted.match;
    server.lobby.modeAtLogin = wanted.mode;
    server.lobby.isStrange = wanted.isStrange;
    server.lobby.logsTables = wanted.logsTables;
    if (wanted.isShort)
        server.lobby.tournaments = server::Lobby::kShortTournaments;
    if (!wanted.update.empty())
        server.update.offer(wanted.update);
    server.trouble = wanted.trouble;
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
    Wanted wanted;
    if (const std::optional<int> answered = takeOptions("A server to play against, on this machine: server [OPTION]...",
                                                        optionsFor(wanted), count, words))
        return *answered;
    try {
        Files::setRoots({"res", "build/assets"});
        if (Files::find("config/client.json").empty() || !std::filesystem::exists("server/players"))
            throw std::runtime_error(
                "The server finds its files only in the project's folder. Start build/server there.");
        server::DevServer server(wanted.port);
        prepare(server, wanted);
        logLine("the server answers at %s", server.url().c_str());
        run(server);
    } catch (const std::exception& error) {
        fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
