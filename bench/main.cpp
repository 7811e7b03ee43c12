#include "bench/Contest.h"

#include <GLES2/gl2.h>
#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <ctime>
#include <sys/wait.h>
#include <unistd.h>

namespace {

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

/// The middle one of several rounds, so that what else the machine does matters little.
Cost measure(Contestant& contestant)
{
    int number = 0;
    while (number < kWarmUp)
        contestant.frame(number++);
    std::vector<double> thread, process;
    for (int round = 0; round < kRounds; ++round) {
        const Cost cost = measureRound(contestant, number);
        thread.push_back(cost.mainThread);
        process.push_back(cost.process);
    }
    std::sort(thread.begin(), thread.end());
    std::sort(process.begin(), process.end());
    return {thread[kRounds / 2], process[kRounds / 2]};
}

/// Each contestant has a process of its own: the two cannot share a graphics system.
Cost measureApart(const std::function<std::unique_ptr<Contestant>()>& make)
{
    fflush(stdout); // or the child would print it again
    int ends[2];
    if (pipe(ends) != 0)
        return {};
    const pid_t child = fork();
    if (child == 0) {
        const Cost cost = measure(*make());
        _exit(write(ends[1], &cost, sizeof cost) == sizeof cost ? 0 : 1);
    }
    close(ends[1]);
    Cost cost;
    const bool done = read(ends[0], &cost, sizeof cost) == sizeof cost;
    close(ends[0]);
    waitpid(child, nullptr, 0);
    return done ? cost : Cost{};
}

void print(const char* who, const Cost& cost)
{
    printf("    %-6s %12.2f %12.2f\n", who, cost.mainThread, cost.process);
}

/// Why SFML cannot take part, or nothing.
const char* sfmlObstacle(const Contest& contest)
{
    if (!contest.sfml)
        return "SFML is left out: install libsfml-dev and run cmake again";
    return getenv("DISPLAY") ? nullptr : "SFML is left out: it needs a display, so start this with xvfb-run -a";
}

} // namespace

int main()
{
    printf("Processor time per frame in ms, %d x %d\n", kWidth, kHeight);
    printf("    %-6s %12s %12s\n", "", "main thread", "process");
    for (const Contest& contest : spriteContests()) {
        printf("%s\n", contest.name.c_str());
        print("ours", measureApart(contest.ours));
        if (const char* obstacle = sfmlObstacle(contest))
            printf("    %s\n", obstacle);
        else
            print("SFML", measureApart(contest.sfml));
    }
}
