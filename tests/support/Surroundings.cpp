#include "engine/io/Files.h"
#include "engine/io/Preferences.h"
#include "engine/io/Secrets.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>
#include <unistd.h>

namespace {

/// What every test finds, also when others have run before it: an empty writable folder, a sound device that nobody
/// hears, and no keyring, since tests must not touch the developer's own.
class Surroundings : public testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo&) override
    {
        setenv("SDL_AUDIODRIVER", "dummy", 1);
        std::filesystem::remove_all(folder_);
        Files::setWritableFolder(folder_);
        Preferences::load();
        Secrets::setKeyring(nullptr);
    }
    void OnTestProgramEnd(const testing::UnitTest&) override
    {
        Preferences::save();
        std::filesystem::remove_all(folder_);
    }

    std::string folder_ = std::filesystem::temp_directory_path() / ("client-test-" + std::to_string(getpid()));
};

[[maybe_unused]] const bool surroundings = [] {
    testing::UnitTest::GetInstance()->listeners().Append(new Surroundings);
    return true;
}();

} // namespace
