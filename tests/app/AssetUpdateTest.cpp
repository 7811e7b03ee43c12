/*
 * Runs updates of the client's assets against a local HTTP server. offer() publishes a version,
 * update() lets an AssetUpdate run until it reports something other than progress, and
 * AssetUpdate::useDownloaded() then puts the kept files in front of the client's own. The tests
 * cover versions, interrupted or wrong downloads, damaged files and manifests that must be
 * refused.
 */
#include "update/AssetUpdate.h"
#include "engine/io/Files.h"
#include "engine/io/Hash.h"
#include "support/Eventually.h"
#include "support/HttpServer.h"
#include "support/StageTest.h"

#include <filesystem>
#include <unistd.h>

namespace {

using News = AssetUpdate::News;

class AssetUpdateTest : public StageTest {
protected:
    AssetUpdateTest()
    {
        // Downloads of an earlier test would otherwise count as already fetched. The shipped
        // manifest is version 1 and lists no assets.
        std::filesystem::remove_all(Files::writableFolder() + "update");
        Files::write("shipped.manifest", Manifest{"1", server.url("/"), {}}.text());
    }
    // The replacements are kept by Files and not by the fixture, so they would still redirect
    // reads in the next test.
    ~AssetUpdateTest() override { Files::setReplacements({}); }

    // Publishes files whose content names their version, such as "b.txt of 2", with matching hash
    // and size. The short version manifest carries no assets. The final "1" equals the version of
    // the shipped manifest.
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

    // Returns the final news. Progress may not fall, and `percent` survives the call, so a test
    // that starts a second full download sets it to 0 first, while one that expects the download
    // to be resumed leaves it.
    News update()
    {
        News last = News::Progress;
        AssetUpdate update("shipped.manifest", [&](News news, float share) {
            last = news;
            if (share > 0)
                EXPECT_GE(share, std::exchange(percent, share)) << "it goes back";
        });
        update.start();
        EXPECT_TRUE(eventually([&] {
            stage.advance(1 / 30.0f);
            return last != News::Progress;
        }));
        return last;
    }
    size_t requestsFor(const std::string& path)
    {
        size_t count = 0;
        for (const auto& request : server.requests())
            count += request.path == path;
        return count;
    }

    HttpServer server;
    float percent = 0;
};

TEST_F(AssetUpdateTest, BringsNewFilesAndKeepsThemForTheNextStart)
{
    offer("2", {"sound/a.mp3", "b.txt"});
    EXPECT_EQ(update(), News::Finished);
    AssetUpdate::useDownloaded("shipped.manifest");
    EXPECT_EQ(Files::read("res/sound/a.mp3"), "sound/a.mp3 of 2");
    EXPECT_EQ(Files::read("b.txt"), "b.txt of 2");
    EXPECT_EQ(update(), News::AlreadyUpToDate);

    // A new version of the client brings its own files. Neither earlier downloads nor the update that the server still
    // offers to the old version may replace them.
    Files::write("shipped.manifest", Manifest{"3", server.url("/"), {}}.text());
    AssetUpdate::useDownloaded("shipped.manifest");
    EXPECT_FALSE(Files::exists("b.txt"));
    EXPECT_EQ(update(), News::AlreadyUpToDate);
    AssetUpdate::useDownloaded("shipped.manifest");
    EXPECT_FALSE(Files::exists("b.txt"));
}

TEST_F(AssetUpdateTest, AServerThatHasWhatTheClientCameWithTakesBackItsUpdates)
{
    const std::string shipped = *Files::read("shipped.manifest");
    // Writing a file below this path makes a directory of it, so the update cannot store a
    // manifest under that name. Even then the withdrawn b.txt must no longer be used.
    const std::string inTheWay = "update/project.manifest." + std::to_string(getpid()) + ".new/full storage";
    for (const News end : {News::Finished, News::CannotStore}) {
        offer("2", {"b.txt"});
        EXPECT_EQ(update(), News::Finished);
        for (const char* file : {"/version.manifest", "/project.manifest"})
            server.answer(file, {{200, shipped}});
        if (end == News::CannotStore)
            Files::write(inTheWay, "");
        EXPECT_EQ(update(), end);
        AssetUpdate::useDownloaded("shipped.manifest");
        EXPECT_FALSE(Files::exists("b.txt"));
        percent = 0;
    }
}

TEST_F(AssetUpdateTest, DownloadsOnlyWhatTheClientHasNot)
{
    // The manifest lists a font file that the client already has with the same hash, and two names
    // with one content. So the font must not be requested, and a and b together cost one request.
    const std::string name = "fonts/fonts.json", own = *Files::read(name), fresh = "the same in both";
    const Manifest::Asset both{sha256(fresh), fresh.size()};
    Manifest manifest{"2", server.url("/"), {{name, {sha256(own), own.size()}}, {"a", both}, {"b", both}}, "1"};
    for (const char* file : {"/version.manifest", "/project.manifest"})
        server.answer(file, {{200, manifest.text()}});
    for (const char* file : {"/a", "/b"})
        server.answer(file, {{200, fresh}});
    EXPECT_EQ(update(), News::Finished);
    EXPECT_EQ(requestsFor("/" + name), 0u);
    EXPECT_EQ(requestsFor("/a") + requestsFor("/b"), 1u);
    AssetUpdate::useDownloaded("shipped.manifest");
    EXPECT_TRUE(Files::exists("a") && Files::exists("b"));
}

TEST_F(AssetUpdateTest, WhatIsLostOrDamagedLaterIsFetchedAgain)
{
    const std::string table = "config/ludo/tip/en.json";
    offer("2", {"a", table});
    EXPECT_EQ(update(), News::Finished);
    AssetUpdate::useDownloaded("shipped.manifest");
    const std::string kept = Files::find("a"), keptTable = Files::find(table);
    // The same length as "a of 2", so the size alone does not give the damage away.
    Files::write(kept, "a of 3");
    Files::remove(keptTable);
    EXPECT_TRUE(Files::exists(table)) << "there is still the client's own";
    AssetUpdate::useDownloaded("shipped.manifest");
    EXPECT_FALSE(Files::exists("a"));

    percent = 0;
    EXPECT_EQ(update(), News::Finished);
    EXPECT_EQ(Files::read(kept), "a of 2");
    EXPECT_TRUE(Files::exists(keptTable));
}

TEST_F(AssetUpdateTest, GoesOnWhereItWasWhenTheServerDiesHalfWay)
{
    offer("2", {"a", "b", "c", "d", "e"});
    for (std::string name : {"b", "c"}) {
        // The first two answers for b and c are cut off and the third is whole, so the first
        // update fails while a later one can finish.
        const HttpServer::Answer whole{200, name + " of 2"}, cutOff{200, name + " of 2", "", 0, 60};
        server.answer("/" + name, {cutOff, cutOff, whole});
    }
    EXPECT_EQ(update(), News::UpdateFailed);
    EXPECT_TRUE(Files::find("a").empty()) << "nothing is used before everything is there";

    server.stop();
    EXPECT_EQ(update(), News::ManifestDownloadFailed);
    server.start();

    EXPECT_EQ(update(), News::Finished);
    AssetUpdate::useDownloaded("shipped.manifest");
    EXPECT_EQ(Files::read("b"), "b of 2");
    // One request over all three updates: what arrived before the failure was kept. `percent` was
    // not reset either, so the last run had to continue from the progress already shown.
    EXPECT_EQ(requestsFor("/a"), 1u);
    EXPECT_EQ(percent, 100);
}

TEST_F(AssetUpdateTest, UsesNoFileThatIsNotWhatTheManifestSays)
{
    // Right length with other text, too short, and the right beginning with more behind it.
    for (const char* wrong : {"a of 3", "a", "a of 2, and more"}) {
        offer("2", {"a"});
        server.answer("/a", {{200, wrong}});
        EXPECT_EQ(update(), News::UpdateFailed) << wrong;
        EXPECT_TRUE(Files::find("a").empty());
    }
}

TEST_F(AssetUpdateTest, ManifestsThatReachOutsideOrMakeNoSenseAreRefused)
{
    const std::string hash(64, 'a');
    for (std::string name : {"../a", "/etc/a", "a/../../b", "a//b", "c:a", "a\\b", "", "a/"}) {
        Manifest manifest{"2", "", {{name, {hash, 1}}}};
        EXPECT_FALSE(Manifest::parse(manifest.text())) << name;
    }
    // Two dots inside a name are no step upwards and stay allowed.
    EXPECT_TRUE(Manifest::parse(Manifest{"2", "", {{"a..b/c", {hash, 1}}}}.text()));
    EXPECT_FALSE(Manifest::parse(R"({"version":"2","assets":{"a":{"sha256":"../../x","size":1}}})"));
    // Plain http is accepted for the own machine alone. In the third address "localhost:80" is the
    // user part before the @, and the host is files.example.
    for (std::string url : {"http://files.example/", "http://127.0.0.1.example/", "http://localhost:80@files.example/",
                            "ftp://127.0.0.1/", "files"})
        EXPECT_FALSE(Manifest::parse(Manifest{"2", url, {}}.text())) << url;
    for (std::string url : {"https://files.example/a", "http://127.0.0.1:80/a", "http://localhost"})
        EXPECT_EQ(Manifest::parse(Manifest{"2", url, {}}.text())->url, url + "/");

    // The page arrives with status 200, so it counts as a manifest that cannot be parsed, not as a
    // failed download.
    server.answer("/version.manifest", {{200, "<html>log in to the hotel's network</html>"}});
    EXPECT_EQ(update(), News::ManifestParseFailed);
}

} // namespace
