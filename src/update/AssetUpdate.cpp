#include "update/AssetUpdate.h"

#include "engine/base/Log.h"
#include "engine/io/Files.h"
#include "engine/io/Hash.h"
#include "engine/scene/Stage.h"
#include "engine/text/Fonts.h"

#include <filesystem>
#include <set>

namespace fs = std::filesystem;

namespace {

constexpr size_t kAtOnce = 4;
constexpr float kPauseAfterFailure = 3;
/// What leads to the next update. None brings these.
constexpr const char* kClientsOwn[] = {"config/client.json", "project.manifest", "version.manifest"};

std::string folder()
{
    return Files::writableFolder() + "update/";
}
std::string manifestFile()
{
    return folder() + "project.manifest";
}
std::string keptAs(const Manifest::Asset& asset)
{
    return folder() + "files/" + asset.sha256;
}

bool isKept(const Manifest::Asset& asset)
{
    std::error_code error;
    return fs::file_size(keptAs(asset), error) == asset.size && !error;
}

bool cameWithTheClient(const std::string& name, const Manifest::Asset& asset)
{
    std::error_code error;
    const std::string path = Files::find(name);
    if (path.empty() || fs::file_size(path, error) != asset.size)
        return false;
    auto content = Files::read(path);
    return content && sha256(*content) == asset.sha256;
}

std::optional<Manifest> read(const std::string& file)
{
    auto text = Files::read(file);
    return text ? Manifest::parse(*text) : std::nullopt;
}

/// What the last update has brought. Nothing when the client itself has been replaced since: its own files are newer.
std::optional<Manifest> downloaded(const std::optional<Manifest>& shipped)
{
    auto manifest = read(manifestFile());
    return manifest && shipped && manifest->over == shipped->version ? manifest : std::nullopt;
}

/// Files of earlier versions, and what a killed client left half-written.
void removeOthers(const Manifest& manifest)
{
    std::set<std::string> needed;
    for (const auto& [name, asset] : manifest.assets)
        needed.insert(asset.sha256);
    std::error_code error;
    for (const auto& file : fs::directory_iterator(folder() + "files", error))
        if (!needed.count(file.path().filename().string()))
            fs::remove(file.path(), error);
}

} // namespace

void AssetUpdate::useDownloaded(const std::string& shippedManifest)
{
    std::map<std::string, std::string> replacements;
    if (auto manifest = downloaded(read(shippedManifest)))
        for (const auto& [name, asset] : manifest->assets)
            if (isKept(asset))
                replacements[name] = keptAs(asset);
    const bool bringsFonts = replacements.count("fonts/fonts.json");
    Files::setReplacements(std::move(replacements));
    if (bringsFonts)
        Fonts::readAgain();
}

AssetUpdate::AssetUpdate(const std::string& shippedManifest, std::function<void(const Report&)> listener)
    : listener_(std::move(listener)), shipped_(read(shippedManifest)), local_(downloaded(shipped_))
{
    if (!local_)
        local_ = shipped_;
}

void AssetUpdate::report(News news, const std::string& asset, float percent)
{
    listener_({news, asset, percent});
}

void AssetUpdate::start()
{
    if (!shipped_)
        return report(News::NoLocalManifest);
    HttpClient::get(shipped_->url + "version.manifest",
                    whileAlive(this, [this](const HttpReply& reply) { compareVersions(reply); }));
}

/// Reports why there is none.
std::optional<Manifest> AssetUpdate::manifestIn(const HttpReply& reply)
{
    auto manifest = reply.ok() ? Manifest::parse(reply.body) : std::nullopt;
    if (!manifest) {
        logLine("update: no manifest: %s", reply.ok() ? "the server sends something else" : reply.fault().c_str());
        report(reply.ok() ? News::ManifestParseFailed : News::ManifestDownloadFailed);
    }
    return manifest;
}

/// A server may also have the version that the client came with: it takes back its updates.
bool AssetUpdate::isForThisClient(const Manifest& manifest) const
{
    return manifest.over == shipped_->version || manifest.version == shipped_->version;
}

void AssetUpdate::compareVersions(const HttpReply& reply)
{
    const auto remote = manifestIn(reply);
    if (!remote)
        return;
    report(News::Progress, kVersionId);
    if (!isForThisClient(*remote) || remote->version == local_->version)
        return report(News::AlreadyUpToDate);
    HttpClient::get(shipped_->url + "project.manifest",
                    whileAlive(this, [this](const HttpReply& reply) { takeManifest(reply); }));
}

void AssetUpdate::takeManifest(const HttpReply& reply)
{
    const auto remote = manifestIn(reply);
    if (!remote)
        return;
    if (!isForThisClient(*remote))
        return report(News::AlreadyUpToDate);
    remote_ = *remote;
    if (remote_.url.empty())
        remote_.url = shipped_->url;
    for (const char* name : kClientsOwn)
        remote_.assets.erase(name);
    report(News::Progress, kManifestId);
    findChanged();
    downloadMore();
}

void AssetUpdate::findChanged()
{
    waiting_.clear();
    for (const auto& [name, asset] : remote_.assets)
        if (!isKept(asset) && !cameWithTheClient(name, asset))
            waiting_.push_back(name);
    wanted_ = waiting_.size();
    arrived_ = arrivedBefore_ = 0;
}

void AssetUpdate::downloadMore()
{
    while (underWay_ < kAtOnce && !waiting_.empty()) {
        std::string name = std::move(waiting_.back());
        waiting_.pop_back();
        ++underWay_;
        HttpLimits limits;
        limits.total = 600;
        limits.bytes = remote_.assets[name].size;
        HttpClient::get(remote_.url + name,
                        whileAlive(this, [this, name](const HttpReply& reply) { take(name, reply); }), limits);
    }
    if (underWay_ > 0)
        return;
    if (failed_.empty())
        finish();
    else
        report(News::UpdateFailed);
}

void AssetUpdate::take(const std::string& name, const HttpReply& reply)
{
    --underWay_;
    const Manifest::Asset& wanted = remote_.assets[name];
    const bool right = reply.ok() && reply.body.size() == wanted.size && sha256(reply.body) == wanted.sha256;
    if (right && Files::write(keptAs(wanted), reply.body)) {
        ++arrived_;
        report(News::Progress, name, 100.0f * arrived_ / wanted_);
    } else {
        if (!right) // else writing it has told the log what is wrong
            logLine("update: %s did not arrive: %s", name.c_str(),
                    reply.ok() ? "not what the manifest says" : reply.fault().c_str());
        failed_.push_back(name);
        report(News::AssetFailed, name);
    }
    downloadMore();
}

void AssetUpdate::downloadFailed()
{
    waiting_ = std::exchange(failed_, {});
    // While nothing gets through, asking again at once would only keep the line and the server busy. And the server may
    // have gone on to another version, whose files these are.
    const bool stuck = arrived_ == std::exchange(arrivedBefore_, arrived_);
    const auto again = [this, stuck] {
        retry_.stop();
        stuck ? start() : downloadMore();
    };
    retry_.stop();
    retry_ = Stage::get().scheduler().schedule(whileAlive(this, again), stuck ? kPauseAfterFailure : 0);
}

void AssetUpdate::finish()
{
    remote_.over = shipped_->version;
    if (!Files::write(manifestFile(), remote_.text()))
        return report(News::UpdateFailed);
    local_ = remote_;
    removeOthers(remote_);
    report(News::Finished);
}
