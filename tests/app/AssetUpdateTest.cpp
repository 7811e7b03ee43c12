#include "update/AssetUpdate.h"
#include "engine/io/Files.h"
#include "engine/io/Hash.h"
#include "support/Eventually.h"
#include "support/HttpServer.h"
#include "support/StageTest.h"

#include <filesystem>

namespace {

using News = AssetUpdate::News;

class AssetUpdateTest : public StageTest {
protected:
    AssetUpdateTest()
    {
        std::filesystem::remove_all(Files::writableFolder() + "update");
        Files::write("shipped.manifest", Manifest{"1", server.url("/"), {}}.text());
    }
    ~AssetUpdateTest() override { Files::setReplacements({}); }

    /// Offers a version whose files hold their own name and the version.
    void offer(const std::string& version, const std::vector<std::string>& names)
    {
        Manifest manifest{version, server.url("/"), {}, "1"};
        for (const std::string& name : names) {
            std::string content = name + " of " + version;
            manifest.assets[name] = {sha256(content), content.size()};
            server.answer("/" + name, {{200, content}});
        }
        server.answer("/project.manifest", {{200, manifest.text()}});
        server.answer("/version.manifest", {{200, Manifest{version, "", {}, "1"}.text()}});
    }

    /// Runs an update until it reports one of these.
    News run(AssetUpdate& update, std::vector<News> ends)
    {
        news.clear();
        update.start();
        return await(ends);
    }
    News await(std::vector<News> ends)
    {
        EXPECT_TRUE(eventually([&] {
            stage.advance(1 / 30.0f);
            return !news.empty() && std::find(ends.begin(), ends.end(), news.back()) != ends.end();
        }));
        return news.empty() ? News::AssetFailed : news.back();
    }
    AssetUpdate update()
    {
        return AssetUpdate("shipped.manifest", [this](const AssetUpdate::Report& report) {
            news.push_back(report.news);
            if (report.percent > 0)
                EXPECT_GE(report.percent, std::exchange(percent, report.percent)) << "it goes back";
        });
    }
    size_t requestsFor(const std::string& path)
    {
        size_t count = 0;
        for (const auto& request : server.requests())
            count += request.path == path;
        return count;
    }

    HttpServer server;
    std::vector<News> news;
    float percent = 0;
    const std::vector<News> over{News::Finished,
                                 News::AlreadyUpToDate,
                                 News::UpdateFailed,
                                 News::ManifestParseFailed,
                                 News::ManifestDownloadFailed,
                                 News::NoLocalManifest};
};

TEST_F(AssetUpdateTest, BringsNewFilesAndKeepsThemForTheNextStart)
{
    offer("2", {"sound/a.mp3", "b.txt"});
    auto first = update();
    EXPECT_EQ(run(first, over), News::Finished);
    AssetUpdate::useDownloaded("shipped.manifest");
    EXPECT_EQ(Files::read("res/sound/a.mp3"), "sound/a.mp3 of 2");
    EXPECT_EQ(Files::read("b.txt"), "b.txt of 2");
    auto second = update();
    EXPECT_EQ(run(second, over), News::AlreadyUpToDate);

    // A new client has files of its own. Neither what was downloaded for the old one nor what there still is for it
    // must lie over them.
    Files::write("shipped.manifest", Manifest{"3", server.url("/"), {}}.text());
    AssetUpdate::useDownloaded("shipped.manifest");
    EXPECT_FALSE(Files::exists("b.txt"));
    auto ofNewClient = update();
    EXPECT_EQ(run(ofNewClient, over), News::AlreadyUpToDate);
    AssetUpdate::useDownloaded("shipped.manifest");
    EXPECT_FALSE(Files::exists("b.txt"));
}

TEST_F(AssetUpdateTest, AServerThatHasWhatTheClientCameWithTakesBackItsUpdates)
{
    offer("2", {"b.txt"});
    auto there = update();
    EXPECT_EQ(run(there, over), News::Finished);
    const std::string shipped = *Files::read("shipped.manifest");
    server.answer("/version.manifest", {{200, shipped}});
    server.answer("/project.manifest", {{200, shipped}});
    auto back = update();
    EXPECT_EQ(run(back, over), News::Finished);
    AssetUpdate::useDownloaded("shipped.manifest");
    EXPECT_FALSE(Files::exists("b.txt"));
}

TEST_F(AssetUpdateTest, DownloadsOnlyWhatTheClientHasNot)
{
    const std::string name = "fonts/fonts.json", own = *Files::read(name);
    Manifest manifest{"2", server.url("/"), {{name, {sha256(own), own.size()}}}, "1"};
    server.answer("/version.manifest", {{200, manifest.text()}});
    server.answer("/project.manifest", {{200, manifest.text()}});
    auto attempt = update();
    EXPECT_EQ(run(attempt, over), News::Finished);
    EXPECT_EQ(requestsFor("/" + name), 0u);
}

TEST_F(AssetUpdateTest, WhatIsLostOrDamagedLaterIsFetchedAgain)
{
    const std::string table = "config/ludo/tip/en.json";
    offer("2", {"a", table});
    auto first = update();
    EXPECT_EQ(run(first, over), News::Finished);
    AssetUpdate::useDownloaded("shipped.manifest");
    const std::string kept = Files::find("a"), keptTable = Files::find(table);
    Files::write(kept, "a of 3");
    Files::remove(keptTable);
    EXPECT_TRUE(Files::exists(table)) << "there is still the client's own";
    AssetUpdate::useDownloaded("shipped.manifest");
    EXPECT_FALSE(Files::exists("a"));

    percent = 0;
    auto second = update();
    EXPECT_EQ(run(second, over), News::Finished);
    EXPECT_EQ(Files::read(kept), "a of 2");
    EXPECT_TRUE(Files::exists(keptTable));
}

TEST_F(AssetUpdateTest, GoesOnWhereItWasWhenTheServerDiesHalfWay)
{
    offer("2", {"a", "b", "c", "d", "e"});
    for (std::string name : {"b", "c"})
        server.answer("/" + name, {{200, name + " of 2", "", 0, 60}, {200, name + " of 2"}});
    auto first = update();
    EXPECT_EQ(run(first, over), News::UpdateFailed);
    EXPECT_TRUE(Files::find("a").empty()) << "nothing is used before everything is there";

    server.stop();
    first.downloadFailed();
    EXPECT_EQ(await(over), News::UpdateFailed);
    server.start();

    auto afterRestart = update();
    EXPECT_EQ(run(afterRestart, over), News::Finished);
    AssetUpdate::useDownloaded("shipped.manifest");
    EXPECT_EQ(Files::read("b"), "b of 2");
    EXPECT_EQ(requestsFor("/a"), 1u);
    EXPECT_EQ(percent, 100);
}

TEST_F(AssetUpdateTest, UsesNoFileThatIsNotWhatTheManifestSays)
{
    for (const char* wrong : {"a of 3", "a", "a of 2, and more"}) {
        offer("2", {"a"});
        server.answer("/a", {{200, wrong}});
        auto attempt = update();
        EXPECT_EQ(run(attempt, over), News::UpdateFailed) << wrong;
        EXPECT_TRUE(Files::find("a").empty());
    }
}

TEST_F(AssetUpdateTest, FollowsAServerThatGetsANewerVersionMeanwhile)
{
    offer("2", {"a"});
    server.answer("/a", {{200, "a of 3"}});
    auto attempt = update();
    EXPECT_EQ(run(attempt, over), News::UpdateFailed);

    offer("3", {"a"});
    attempt.downloadFailed();
    EXPECT_EQ(await({News::Finished}), News::Finished);
    AssetUpdate::useDownloaded("shipped.manifest");
    EXPECT_EQ(Files::read("a"), "a of 3");
}

TEST_F(AssetUpdateTest, ManifestsThatReachOutsideOrMakeNoSenseAreRefused)
{
    const std::string hash(64, 'a');
    for (std::string name : {"../a", "/etc/a", "a/../../b", "a//b", "c:a", "a\\b", "", "a/"}) {
        Manifest manifest{"2", "", {{name, {hash, 1}}}};
        EXPECT_FALSE(Manifest::parse(manifest.text())) << name;
    }
    EXPECT_TRUE(Manifest::parse(Manifest{"2", "", {{"a..b/c", {hash, 1}}}}.text()));
    EXPECT_FALSE(Manifest::parse(R"({"version":"2","assets":{"a":{"sha256":"../../x","size":1}}})"));
    for (std::string url : {"http://files.example/", "http://127.0.0.1.example/", "http://localhost:80@files.example/",
                            "ftp://127.0.0.1/", "files"})
        EXPECT_FALSE(Manifest::parse(Manifest{"2", url, {}}.text())) << url;
    for (std::string url : {"https://files.example/a", "http://127.0.0.1:80/a", "http://localhost"})
        EXPECT_EQ(Manifest::parse(Manifest{"2", url, {}}.text())->url, url + "/");

    server.answer("/version.manifest", {{200, "<html>log in to the hotel's network</html>"}});
    auto attempt = update();
    EXPECT_EQ(run(attempt, over), News::ManifestParseFailed);
}

} // namespace
