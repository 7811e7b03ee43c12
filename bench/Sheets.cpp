/*
 * Measures the memory of a process that holds ten copies of our largest sheet. The work happens in
 * a forked child, so its memory does not mix with that of other measurements, and the parent only
 * waits for it and checks how it ended.
 */
#include "bench/Client.h"
#include "bench/OurContestant.h"
#include "bench/Process.h"
#include "engine/nodes/Sprite.h"
#include "engine/render/Pictures.h"

#include <cstdio>
#include <filesystem>
#include <stdexcept>
#include <sys/wait.h>
#include <unistd.h>

namespace {

constexpr int kSheets = 10;
constexpr const char* kLargest = "build/assets/common/kit";

/// Shows a picture of each sheet, so that all of them are in the graphics memory.
class TenSheets : public OurContestant {
public:
    TenSheets()
    {
        namespace fs = std::filesystem;
        const fs::path folder = fs::temp_directory_path();
        for (int i = 0; i < kSheets; ++i) {
            const std::string sheet = folder / ("bench_sheet" + std::to_string(i));
            for (const char* ending : {".json", ".png"})
                fs::copy_file(std::string(kLargest) + ending, sheet + ending, fs::copy_options::overwrite_existing);
            Pictures::loadSheet(sheet);
            scene().add<Sprite>("#kit_paper.png")->setPosition(100.0f * i, 100);
        }
    }

protected:
    void change(int) override {}
};

} // namespace

void measureSheets(bool)
{
    // The child inherits what is still in the buffer and would print it a second time.
    fflush(stdout);
    const pid_t child = fork();
    if (child != 0) {
        int status = 0;
        waitpid(child, &status, 0);
        // Not zero if a signal ended the child, or if it threw and so left through the handler in
        // `main`.
        if (status != 0)
            throw std::runtime_error("The sheets cannot be shown.");
        return;
    }
    TenSheets sheets;
    for (int frame = 0; frame < 10; ++frame)
        sheets.frame(frame);
    printf("%d sheets as large as our largest: %s\n", kSheets, memoryOf(getpid()).c_str());
    fflush(stdout);
    // Leaves without destructors or exit handlers and does not flush stdio, hence the fflush
    // before it.
    _exit(0);
}
