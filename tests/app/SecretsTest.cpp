#include "engine/io/Secrets.h"
#include "engine/io/Files.h"
#include "engine/io/Keyring.h"
#include "engine/io/Preferences.h"
#include "support/Eventually.h"
#include "support/StageTest.h"

#include <filesystem>
#include <fstream>
#include <map>
#include <mutex>
#include <sstream>

namespace {

/// A keyring that takes more time to save a longer secret.
class SlowKeyring : public Keyring {
public:
    std::string find(const std::string& name) override
    {
        std::this_thread::sleep_for(std::chrono::milliseconds(20));
        std::lock_guard<std::mutex> lock(mutex_);
        return kept_[name];
    }
    void keep(const std::string& name, const std::string& secret) override
    {
        std::this_thread::sleep_for(std::chrono::milliseconds(secret.size()));
        std::lock_guard<std::mutex> lock(mutex_);
        kept_[name] = secret;
    }

private:
    std::mutex mutex_;
    std::map<std::string, std::string> kept_;
};

class SecretsTest : public StageTest {
protected:
    ~SecretsTest() override { Secrets::setKeyring(nullptr); }

    std::string secret(const std::string& key)
    {
        std::optional<std::string> answer;
        Secrets::get(key, [&](const std::string& secret) { answer = secret; });
        EXPECT_FALSE(answer) << "answered before the call returned";
        eventually([&] {
            stage.advance(0);
            return answer.has_value();
        });
        return answer.value_or("no answer");
    }
};

TEST_F(SecretsTest, AreKeptByTheKeyring)
{
    auto keyring = std::make_shared<SlowKeyring>();
    Secrets::setKeyring(keyring);
    EXPECT_EQ(secret("password"), "");
    Secrets::set("password", "a long one that takes a while to be kept");
    Secrets::set("password", "hush");
    EXPECT_EQ(secret("password"), "hush");
    EXPECT_TRUE(eventually([&] { return keyring->find("password") == "hush"; }));
    std::this_thread::sleep_for(std::chrono::milliseconds(60));

    Secrets::setKeyring(keyring); // as after a new start of the client
    EXPECT_EQ(secret("password"), "hush") << "an older one was kept last";
}

TEST_F(SecretsTest, AreForgottenWithoutAKeyring)
{
    Secrets::set("password", "hush hush");
    EXPECT_EQ(secret("password"), "hush hush");
    Preferences::setText("name", "Layla");
    Preferences::save();
    for (const auto& file : std::filesystem::recursive_directory_iterator(Files::writableFolder())) {
        std::stringstream content;
        content << std::ifstream(file.path()).rdbuf();
        EXPECT_EQ(content.str().find("hush hush"), std::string::npos) << file.path();
    }
    Secrets::setKeyring(nullptr);
    EXPECT_EQ(secret("password"), "");
}

} // namespace
