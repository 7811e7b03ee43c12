/*
 * Starts the real client several times as a child process and reports the quickest start, then
 * what the last child costs once it idles. The child's standard error comes back through a pipe,
 * and a line in it marks the first picture. Processor time is read from the system's clock for the
 * child process. Each child ends with its Client object, so two of them never run side by side.
 */
#include "bench/Client.h"

#include "bench/Process.h"
#include "engine/base/Clock.h"

#include <algorithm>
#include <csignal>
#include <cstdio>
#include <cstring>
#include <ctime>
#include <filesystem>
#include <stdexcept>
#include <string>
#include <sys/wait.h>
#include <unistd.h>

namespace {

constexpr int kStarts = 7;
constexpr int kIdleSeconds = 5;

class Client {
public:
    Client()
    {
        // Resolved from the benchmark's own executable, so the working directory does not matter.
        const std::string program = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "../client";
        int ends[2];
        if (pipe(ends) != 0)
            return;
        process_ = fork();
        if (process_ == 0) {
            dup2(ends[1], STDERR_FILENO);
            execl(program.c_str(), program.c_str(), "--server", "1", "--report-first-picture", nullptr);
            // Reached only when execl() fails. The pipe then closes, and waitForFirstPicture()
            // returns false.
            _exit(1);
        }
        // If the parent kept this end open, fgets() would never see the end of the log when the
        // client dies.
        close(ends[1]);
        log_ = fdopen(ends[0], "r");
    }
    ~Client()
    {
        kill(process_, SIGTERM);
        waitpid(process_, nullptr, 0);
        fclose(log_);
    }

    bool waitForFirstPicture()
    {
        char line[4096];
        while (fgets(line, sizeof line, log_))
            if (strstr(line, "the first picture shows"))
                return true;
        return false;
    }

    /// Seconds for which the client has kept a core busy.
    double processorTime() const
    {
        clockid_t clock{};
        timespec time{};
        clock_getcpuclockid(process_, &clock);
        clock_gettime(clock, &time);
        return double(time.tv_sec) + time.tv_nsec / 1e9;
    }

    std::string memory() const { return memoryOf(process_); }

private:
    pid_t process_ = 0;
    FILE* log_ = nullptr;
};

} // namespace

void measureClient(bool isShort)
{
    const int starts = isShort ? 1 : kStarts, idleSeconds = isShort ? 1 : kIdleSeconds;
    double wait = 1e9, work = 1e9, idle = 0;
    std::string memory;
    for (int start = 0; start < starts; ++start) {
        const double before = Clock::monotonic();
        Client client;
        if (!client.waitForFirstPicture())
            throw std::runtime_error("The client does not start. Is it built, and is there a display?");
        // The minimum over the starts leaves out delays that other programs cause.
        wait = std::min(wait, Clock::monotonic() - before);
        work = std::min(work, client.processorTime());
        if (start < starts - 1)
            continue;
        sleep(1);
        const double settled = client.processorTime();
        sleep(unsigned(idleSeconds));
        // 0.1 s of work in 5 s gives 0.02, printed as 2.0 %.
        idle = (client.processorTime() - settled) / idleSeconds;
        memory = client.memory();
    }
    printf("The client on its first screen\n");
    printf("    first picture after %.2f s, for which the processor works %.2f s\n", wait, work);
    printf("    idle: %.1f %% of one core\n", idle * 100);
    printf("    memory: %s\n", memory.c_str());
}
