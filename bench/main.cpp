/*
 * Runs the benchmarks that a word on the command line selects, or all of them. There are contests,
 * in which our engine and SFML draw the same scene, and parts, which measure something by
 * themselves. Each contestant runs in a forked child that sends its cost back through a pipe,
 * while the parent prints the table. An exception from any of this reaches `main`, which prints it
 * and returns 1.
 */
#include "bench/Client.h"
#include "bench/Contest.h"
#include "bench/ProjectFiles.h"

#include <GLES2/gl2.h>
#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <ctime>
#include <stdexcept>
#include <sys/wait.h>
#include <unistd.h>

namespace {

constexpr const char* kHelp =
    R"(Prints what a frame costs our engine and what the same picture costs SFML, how the client starts and rests, and
what matches cost.

  client_bench [WORD] [--short] [--pictures FOLDER]

  WORD        only what has this word in its name: sprites, nodes, labels, rows, client, sheets, match,
              drawing, parties, dice or opening
  --short     one quick round: shows that all can be measured, and no figures to rely on
  --pictures  writes both sides' last picture of each scene into the folder
)";

constexpr int kWarmUp = 30;
constexpr int kRounds = 9;
constexpr int kFramesPerRound = 40;

struct Part {
    const char* name;
    void (*measure)(bool isShort);
};
/// Parts that fork come first: a process forked later would lack the threads that read pictures.
constexpr Part kParts[] = {{"opening", measureOpening}, {"client", measureClient},   {"sheets", measureSheets},
                           {"match", measureMatches},   {"drawing", measureDrawing}, {"parties", measureParties},
                           {"dice", playDiceMatches}};

// An empty `word` selects everything, and an empty `pictures` means that none are saved. If
// several words are given, the last one counts.
struct Wanted {
    std::string word, pictures;
    bool isShort = false;
};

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

// `number` runs on from round to round, so the scene keeps moving instead of starting over.
Cost measureRound(Contestant& contestant, int& number)
{
    // The process clock adds up all threads, so it also holds work that the main thread's figure
    // leaves out, and may be the larger one.
    const double thread = milliseconds(CLOCK_THREAD_CPUTIME_ID), process = milliseconds(CLOCK_PROCESS_CPUTIME_ID);
    for (int i = 0; i < kFramesPerRound; ++i) {
        contestant.frame(number++);
        glFinish(); // waits until the frame is drawn, so that its whole cost is measured
    }
    return {(milliseconds(CLOCK_THREAD_CPUTIME_ID) - thread) / kFramesPerRound,
            (milliseconds(CLOCK_PROCESS_CPUTIME_ID) - process) / kFramesPerRound};
}

/// Returns the lowest cost of all rounds, since other programs can only add to it.
Cost measure(Contestant& contestant, bool isShort)
{
    int number = 0;
    // The first frames also pay for work done only once, so they are not measured. A full run has
    // 30 of them and then 9 * 40 measured ones; a short run has 1 and 40.
    while (number < (isShort ? 1 : kWarmUp))
        contestant.frame(number++);
    Cost best = measureRound(contestant, number);
    for (int round = 1; round < (isShort ? 1 : kRounds); ++round) {
        const Cost cost = measureRound(contestant, number);
        // Each figure has its own minimum, so the two may come from different rounds.
        best = {std::min(best.mainThread, cost.mainThread), std::min(best.process, cost.process)};
    }
    return best;
}

/// Measures a contestant in a process of its own, since our engine and SFML cannot share a graphics system.
Cost measureApart(const std::function<std::unique_ptr<Contestant>()>& make, const std::string& picture, bool isShort)
{
    // A child that throws reaches the handler in `main`, which flushes stdout, and would print
    // inherited text a second time.
    fflush(stdout);
    int ends[2];
    if (pipe(ends) != 0)
        throw std::runtime_error("There is no pipe to a child.");
    const pid_t child = fork();
    if (child == 0) {
        const std::unique_ptr<Contestant> contestant = make();
        const Cost cost = measure(*contestant, isShort);
        if (!picture.empty())
            contestant->save(picture);
        // Sends the bytes of `Cost` as they are, which works because both ends are the same
        // program. _exit skips the destructors and handlers copied from the parent.
        _exit(write(ends[1], &cost, sizeof cost) == sizeof cost ? 0 : 1);
    }
    // Has to come before the read: while the parent holds this end open, a child that dies without
    // writing would leave the read waiting forever.
    close(ends[1]);
    Cost cost;
    // Waits for the child's result. If the child ended without one, read returns 0 and `done` is
    // false.
    const bool done = read(ends[0], &cost, sizeof cost) == sizeof cost;
    close(ends[0]);
    // Collects the ended child, also when its result is missing, and so comes before the throw.
    waitpid(child, nullptr, 0);
    if (!done)
        throw std::runtime_error("This cannot be drawn.");
    return cost;
}

// Returns nullptr when SFML can compete, otherwise the line to print in place of its figures.
const char* sfmlObstacle(const Contest& contest)
{
    if (!contest.sfml)
        return "SFML is left out: install libsfml-dev and run cmake again";
    return getenv("DISPLAY") ? nullptr : "SFML is left out: it needs a display, so start this with xvfb-run -a";
}

void hold(const Contest& contest, const Wanted& wanted)
{
    auto compete = [&](const char* who, const std::function<std::unique_ptr<Contestant>()>& make) {
        const std::string& folder = wanted.pictures;
        // With the folder "out", our picture of the rows goes to "out/500 rows with round avatars
        // scroll ours.png".
        const Cost cost =
            measureApart(make, folder.empty() ? "" : folder + "/" + contest.name + " " + who + ".png", wanted.isShort);
        printf("    %-6s %12.2f %12.2f\n", who, cost.mainThread, cost.process);
    };
    printf("%s\n", contest.name.c_str());
    compete("ours", contest.ours);
    if (const char* obstacle = sfmlObstacle(contest))
        printf("    %s\n", obstacle);
    else
        compete("SFML", contest.sfml);
}

void holdAll(const Wanted& wanted)
{
    std::vector<Contest> contests = spriteContests();
    contests.push_back(labelContest());
    contests.push_back(rowContest());
    // An empty word is found in every name, so it keeps all contests.
    contests.erase(
        std::remove_if(contests.begin(), contests.end(),
                       [&](const Contest& each) { return each.name.find(wanted.word) == std::string::npos; }),
        contests.end());
    if (contests.empty())
        throw std::runtime_error("There is nothing to measure with " + wanted.word + " in its name.");
    printf("Processor time per frame in ms, %d x %d\n", kWidth, kHeight);
    printf("    %-6s %12s %12s\n", "", "main thread", "process");
    for (const Contest& contest : contests)
        hold(contest, wanted);
}

void measureAll(const Wanted& wanted)
{
    findProjectFiles();
    const auto isWanted = [&](const Part& part) { return wanted.word.empty() || wanted.word == part.name; };
    // A word that is exactly a part's name runs that part alone. Any other word is looked for in
    // the contests' names: "rows" finds one, and a word that fits nothing makes `holdAll` throw.
    if (wanted.word.empty() || std::none_of(std::begin(kParts), std::end(kParts), isWanted))
        holdAll(wanted);
    for (const Part& part : kParts)
        if (isWanted(part))
            part.measure(wanted.isShort);
}

} // namespace

int main(int count, char** words)
{
    Wanted wanted;
    for (int i = 1; i < count; ++i) {
        // fputs returns a negative number when it fails, so the exit code is 0 once the help is
        // printed.
        if (!strcmp(words[i], "--help"))
            return fputs(kHelp, stdout) < 0;
        if (!strcmp(words[i], "--short"))
            wanted.isShort = true;
        else if (!strcmp(words[i], "--pictures") && i + 1 < count)
            wanted.pictures = words[++i];
        else
            wanted.word = words[i];
    }
    try {
        measureAll(wanted);
        return 0;
    } catch (const std::exception& error) {
        // Brings out the figures printed so far before the message, as stderr does not wait for
        // stdout.
        fflush(stdout);
        fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
