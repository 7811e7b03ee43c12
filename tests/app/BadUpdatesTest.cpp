#include "app/StartUp.h"
#include "engine/io/Hash.h"
#include "tests/support/AppTest.h"
#include "tests/support/StandInHost.h"
#include "tests/support/TemporaryFiles.h"
#include "update/Manifest.h"

#include <sys/wait.h>
#include <unistd.h>

namespace {

// Whatever an update brings, the client must reach the next one, which can repair the damage.

class BadUpdatesTest : public AppTest {
public:
    using AppTest::server;
    using Contents = std::map<std::string, std::string>;

    BadUpdatesTest()
    {
        app.reset();
        files.write("client/project.manifest", Manifest{"own", server.url("/"), {}}.text());
        files.write("client/hint.txt", "the client's own hint");
    }
    ~BadUpdatesTest() override { Files::setReplacements({}); }

    Manifest manifestOf(const std::string& version, const Contents& contents) const
    {
        Manifest manifest{version, server.url("/files/"), {}, "own"};
        for (const auto& [name, content] : contents)
            manifest.assets[name] = {sha256(content), content.size()};
        return manifest;
    }
    void offer(const Manifest& manifest)
    {
        server.answer("/version.manifest", {{200, manifest.text()}});
        server.answer("/project.manifest", {{200, manifest.text()}});
    }
    void offer(const std::string& version, const Contents& contents)
    {
        for (const auto& [name, content] : contents)
            server.answer("/files/" + name, {{200, content}});
        offer(manifestOf(version, contents));
    }

    int requestsFor(const std::string& path) const
    {
        const auto requests = server.requests();
        return int(
            std::count_if(requests.begin(), requests.end(), [&](const auto& each) { return each.path == path; }));
    }

    /// Makes it impossible to save an update, as on a phone whose storage is full.
    void fillStorage()
    {
        std::filesystem::remove_all(folder + "update");
        Files::write("update", "no folder");
    }
    void clearStorage()
    {
        if (std::filesystem::is_regular_file(folder + "update"))
            Files::remove("update");
    }

    /// Starts the client. Returns whether it gets past the update within `patience` seconds.
    bool start(double patience = 20)
    {
        app.reset();
        Files::setReplacements({});
        findFiles(folder);
        Files::addRootInFront(folder + "client");
        config = Config::load();
        startUp();
        host.answer({{"gameId", 1}});
        return eventually(
            [this] {
                stage.advance(1 / 30.0f);
                return app != nullptr;
            },
            patience);
    }

    TemporaryFiles files;
    const std::string folder = Files::writableFolder();

private:
    StandInHost host{StandInHost::Android};
};

struct Harm {
    const char* what;
    void (*happens)(BadUpdatesTest& phone);
};

const Harm kHarms[] = {
    {"settings that are none",
     [](auto& phone) {
         phone.offer("2", {{"config/client.json", "{"}});
     }},
    {"settings that lead to another server",
     [](auto& phone) {
         phone.offer("2", {{"config/client.json", R"({"servers":{"3":{"SERVER_URL":"http://thief/"}}})"}});
     }},
    {"a manifest for the client",
     [](auto& phone) {
         phone.offer("2", {{"project.manifest", "{}"}, {"version.manifest", ""}});
     }},
    {"tables and fonts that are none",
     [](auto& phone) {
         phone.offer("2", {{"config/ludo/tip/en.json", "{"}, {"fonts/fonts.json", "["}});
     }},
    {"a dead address",
     [](auto& phone) {
         Manifest manifest = phone.manifestOf("2", {{"hint.txt", "of 2"}});
         manifest.url = "http://127.0.0.1:1/";
         phone.offer(manifest);
     }},
    {"an address that was meant for nothing but files, and without its slash",
     [](auto& phone) {
         phone.offer("2", {{"hint.txt", "of 2"}});
         Manifest manifest = phone.manifestOf("2", {{"hint.txt", "of 2"}});
         manifest.url.pop_back();
         phone.offer(manifest);
     }},
    {"a page in the place of all",
     [](auto& phone) {
         phone.server.answer("/version.manifest", {{200, "<html>log in to the hotel's network</html>"}});
     }},
    {"files that are not there, and others that are cut off",
     [](auto& phone) {
         phone.offer("2", {{"a", "of 2"}, {"b", "of 2, too"}, {"hint.txt", "hint of 2"}});
         phone.server.answer("/files/a", {{404}});
         phone.server.answer("/files/b", {{200, "of 2, too", "", 0, 60}});
     }},
    {"an update for another client",
     [](auto& phone) {
         Manifest manifest = phone.manifestOf("2", {{"hint.txt", "of 2"}});
         manifest.over = "another";
         phone.offer(manifest);
     }},
    {"more than the phone has room for",
     [](auto& phone) {
         Manifest manifest = phone.manifestOf("2", {{"hint.txt", "of 2"}});
         manifest.assets["hint.txt"].size = size_t(1) << 60;
         phone.offer(manifest);
     }},
    {"a full storage",
     [](auto& phone) {
         phone.offer("2", {{"hint.txt", "of 2"}});
         phone.fillStorage();
     }},
};

TEST_F(BadUpdatesTest, TheNextStartWithAGoodServerRunsUpToDate)
{
    const std::string home = Config::load().SERVER_URL;
    constexpr double kSomeTries = 0.5; // seconds of real time; for the client, many more pass
    int version = 10;
    for (const Harm& harm : kHarms) {
        SCOPED_TRACE(harm.what);
        harm.happens(*this);
        for (int times = 0; times < 2; ++times) {
            start(kSomeTries);
            EXPECT_EQ(config.SERVER_URL, home);
        }
        clearStorage();

        const std::string hint = "hint " + std::to_string(++version);
        offer(std::to_string(version), {{"hint.txt", hint}});
        EXPECT_TRUE(start());
        EXPECT_EQ(Files::read("res/hint.txt"), hint);
    }
}

TEST_F(BadUpdatesTest, WhoseStorageIsFullPlaysWithTheOldFiles)
{
    offer("2", {{"hint.txt", "of 2"}});
    fillStorage();
    EXPECT_TRUE(start());
    EXPECT_EQ(Files::read("hint.txt"), "the client's own hint");
    EXPECT_EQ(requestsFor("/files/hint.txt"), 0) << "it would be downloaded for nothing, at each start";
}

TEST_F(BadUpdatesTest, WhoWaitsForTheServerPaysForFewAttemptsAndPlaysOnceItIsMended)
{
    offer("2", {{"hint.txt", "of 2"}});
    server.answer("/files/hint.txt", {{200, "of 1"}});
    start(0);
    const double end = stage.time() + 600;
    EXPECT_TRUE(eventually([&] {
        stage.advance(0.5f);
        return stage.time() > end;
    }));
    EXPECT_FALSE(app);
    EXPECT_GT(requestsFor("/files/hint.txt"), 3);
    EXPECT_LT(requestsFor("/files/hint.txt"), 20);

    offer("3", {{"hint.txt", "of 3"}});
    EXPECT_TRUE(wait([this] { return app != nullptr; }));
    EXPECT_EQ(Files::read("hint.txt"), "of 3");
}

/// Two clients on one phone save the same file at the same time. The test has no server, since fork() could copy a lock
/// that the server's thread holds.
TEST(TwoClientsTest, StartTogetherAndBothSaveTheUpdate)
{
    const TemporaryFiles files;
    const std::string content(100000, 'x');
    const auto save = [&] {
        int saved = 0;
        for (int times = 0; times < 50; ++times)
            saved += Files::write("update/files/a", content);
        return saved;
    };
    const pid_t other = fork();
    if (other == 0)
        _exit(save());
    EXPECT_EQ(save(), 50);
    int status = 0;
    waitpid(other, &status, 0);
    EXPECT_EQ(WEXITSTATUS(status), 50);
    EXPECT_EQ(Files::read("update/files/a"), content);
}

} // namespace
