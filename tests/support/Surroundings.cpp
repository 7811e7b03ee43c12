#include "engine/io/Files.h"
#include "engine/io/Preferences.h"
#include "engine/io/Secrets.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>
#include <unistd.h>

namespace {

/// What every test finds: a writable folder of its own, a sound device that nobody hears, and no keyring, since the
/// developer's own is not for us.
class Surroundings : public testing::Environment {
    void SetUp() override
    {
        setenv("SDL_AUDIODRIVER", "dummy", 1);
        Files::setWritableFolder(folder_);
        Secrets::setKeyring(nullptr);
    }
    void TearDown() override
    {
        Preferences::save();
        std::filesystem::remove_all(folder_);
    }

    std::string folder_ = std::filesystem::temp_directory_path() / ("client-test-" + std::to_string(getpid()));
};

[[maybe_unused]] const auto* surroundings = testing::AddGlobalTestEnvironment(new Surroundings);

} // namespace
