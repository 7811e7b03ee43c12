#include "bench/Client.h"
#include "bench/Contest.h"
#include "engine/io/Files.h"

#include <GLES2/gl2.h>
#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <ctime>
#include <sys/wait.h>
#include <unistd.h>

namespace {

constexpr const char* kHelp =
    R"(Prints what a frame costs our engine and what the same picture costs SFML, how the client starts and rests, and
what matches of Ludo cost.

  client_bench [WORD] [--pictures FOLDER]

  WORD        only what has this word in its name: sprites, nodes, labels, rows, client, sheets, match,
              drawing or dice
  --pictures  writes both sides' last picture of each scene into the folder
)";

constexpr int kWarmUp = 30;
constexpr int kRounds = 9;
constexpr int kFramesPerRound = 40;

/// Milliseconds of processor time per frame.
struct Cost {
    double mainThread = 0;
    double process = 0;
};

double milliseconds(clockid_t clock)
{
    timespec time{};
    clock_gettime(clock, &time);
    return time.tv_sec * 1e3 + time.tv_nsec / 1e6;
}

Cost measureRound(Contestant& contestant, int& number)
{
    const double thread = milliseconds(CLOCK_THREAD_CPUTIME_ID), process = milliseconds(CLOCK_PROCESS_CPUTIME_ID);
    for (int i = 0; i < kFramesPerRound; ++i) {
        contestant.frame(number++);
        glFinish(); // drawing goes on beside the program
    }
    return {(milliseconds(CLOCK_THREAD_CPUTIME_ID) - thread) / kFramesPerRound,
            (milliseconds(CLOCK_PROCESS_CPUTIME_ID) - process) / kFramesPerRound};
}

/// The best of several rounds: whatever else the machine does can only add to the cost.
Cost measure(Contestant& contestant)
{
    int number = 0;
    while (number < kWarmUp)
        contestant.frame(number++);
    Cost best = measureRound(contestant, number);
    for (int round = 1; round < kRounds; ++round) {
        const Cost cost = measureRound(contestant, number);
        best = {std::min(best.mainThread, cost.mainThread), std::min(best.process, cost.process)};
    }
    return best;
}

/// Each contestant has a process of its own: the two cannot share a graphics system.
Cost measureApart(const std::function<std::unique_ptr<Contestant>()>& make, const std::string& picture)
{
    fflush(stdout); // or the child would print it again
    int ends[2];
    if (pipe(ends) != 0)
        return {};
    const pid_t child = fork();
    if (child == 0) {
        const std::unique_ptr<Contestant> contestant = make();
        const Cost cost = measure(*contestant);
        if (!picture.empty())
            contestant->save(picture);
        _exit(write(ends[1], &cost, sizeof cost) == sizeof cost ? 0 : 1);
    }
    close(ends[1]);
    Cost cost;
    const bool done = read(ends[0], &cost, sizeof cost) == sizeof cost;
    close(ends[0]);
    waitpid(child, nullptr, 0);
    return done ? cost : Cost{};
}

/// Why SFML cannot take part, or nothing.
const char* sfmlObstacle(const Contest& contest)
{
    if (!contest.sfml)
        return "SFML is left out: install libsfml-dev and run cmake again";
    return getenv("DISPLAY") ? nullptr : "SFML is left out: it needs a display, so start this with xvfb-run -a";
}

void hold(const Contest& contest, const std::string& pictures)
{
    auto compete = [&](const char* who, const std::function<std::unique_ptr<Contestant>()>& make) {
        const Cost cost =
            measureApart(make, pictures.empty() ? "" : pictures + "/" + contest.name + " " + who + ".png");
        printf("    %-6s %12.2f %12.2f\n", who, cost.mainThread, cost.process);
    };
    printf("%s\n", contest.name.c_str());
    compete("ours", contest.ours);
    if (const char* obstacle = sfmlObstacle(contest))
        printf("    %s\n", obstacle);
    else
        compete("SFML", contest.sfml);
}

void holdAll(const std::string& wanted, const std::string& pictures)
{
    std::vector<Contest> contests = spriteContests();
    contests.push_back(labelContest());
    contests.push_back(rowContest());
    printf("Processor time per frame in ms, %d x %d\n", kWidth, kHeight);
    printf("    %-6s %12s %12s\n", "", "main thread", "process");
    for (const Contest& contest : contests)
        if (contest.name.find(wanted) != std::string::npos)
            hold(contest, pictures);
}

} // namespace

int main(int count, char** words)
{
    std::string wanted, pictures;
    for (int i = 1; i < count; ++i) {
        if (!strcmp(words[i], "--help"))
            return fputs(kHelp, stdout) < 0;
        if (!strcmp(words[i], "--pictures") && i + 1 < count)
            pictures = words[++i];
        else
            wanted = words[i];
    }
    Files::setRoots({"res", "build/assets"});
    if (wanted != "client" && wanted != "sheets" && wanted != "match" && wanted != "drawing" && wanted != "dice")
        holdAll(wanted, pictures);
    if (wanted.empty() || wanted == "client")
        measureClient();
    if (wanted.empty() || wanted == "sheets")
        measureSheets();
    if (wanted.empty() || wanted == "match")
        measureMatches();
    if (wanted.empty() || wanted == "drawing")
        measureDrawing();
    if (wanted.empty() || wanted == "dice")
        playDiceMatches();
}
