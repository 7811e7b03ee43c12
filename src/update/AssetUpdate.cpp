#include "update/AssetUpdate.h"

#include "engine/base/Log.h"
#include "engine/io/Files.h"
#include "engine/io/Hash.h"
#include "engine/io/Url.h"
#include "engine/scene/Stage.h"
#include "engine/text/Fonts.h"

#include <algorithm>
#include <filesystem>
#include <limits>
#include <set>

namespace fs = std::filesystem;

namespace {

constexpr size_t kAtOnce = 4;
constexpr float kPauseAfterFailure = 3;
/// An update leaves so many bytes free, since the client and the phone have more to write.
constexpr double kRoomForOthers = 8 << 20;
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

bool isRight(const std::string& content, const Manifest::Asset& asset)
{
    return content.size() == asset.size && sha256(content) == asset.sha256;
}

bool hasRight(const std::string& file, const Manifest::Asset& asset)
{
    std::error_code missing;
    if (fs::file_size(Files::find(file), missing) != asset.size)
        return false;
    const auto content = Files::read(file);
    return content && isRight(*content, asset);
}

bool isKept(const Manifest::Asset& asset)
{
    return hasRight(keptAs(asset), asset);
}

bool isWhole(const Manifest& manifest)
{
    return std::all_of(manifest.assets.begin(), manifest.assets.end(),
                       [](const auto& entry) { return isKept(entry.second); });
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

/// Removes the files of other versions, and what a killed client left half-written.
void keepOnly(const std::vector<const Manifest*>& manifests)
{
    std::set<std::string> needed;
    for (const Manifest* manifest : manifests)
        for (const auto& [name, asset] : manifest->assets)
            needed.insert(asset.sha256);
    Files::clear(folder() + "files", [&](const std::string& name) { return needed.count(name) > 0; });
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
    Files::setReplacements({});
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

void AssetUpdate::stay()
{
    keepOnly({&*local_});
    report(News::AlreadyUpToDate);
}

void AssetUpdate::compareVersions(const HttpReply& reply)
{
    const auto remote = manifestIn(reply);
    if (!remote)
        return;
    report(News::Progress, kVersionId);
    if (!isForThisClient(*remote) || (remote->version == local_->version && isWhole(*local_)))
        return stay();
    HttpClient::get(shipped_->url + "project.manifest",
                    whileAlive(this, [this](const HttpReply& reply) { takeManifest(reply); }));
}

void AssetUpdate::takeManifest(const HttpReply& reply)
{
    const auto remote = manifestIn(reply);
    if (!remote)
        return;
    if (!isForThisClient(*remote))
        return stay();
    remote_ = *remote;
    if (remote_.url.empty())
        remote_.url = shipped_->url;
    for (const char* name : kClientsOwn)
        remote_.assets.erase(name);
    report(News::Progress, kManifestId);
    findChanged();
    keepOnly({&remote_, &*local_});
    if (hasRoom())
        downloadMore();
    else
        cannotStore();
}

/// What came with the client is no part of the update.
void AssetUpdate::findChanged()
{
    waiting_.clear();
    auto& assets = remote_.assets;
    for (auto asset = assets.begin(); asset != assets.end();)
        asset = hasRight(asset->first, asset->second) ? assets.erase(asset) : std::next(asset);
    for (const auto& [name, asset] : assets)
        if (!isKept(asset))
            waiting_.push_back(name);
    arrived_ = arrivedBefore_ = assets.size() - waiting_.size();
}

bool AssetUpdate::hasRoom() const
{
    double bytes = kRoomForOthers;
    for (const std::string& name : waiting_)
        bytes += double(remote_.assets.at(name).size);
    std::error_code unknown; // then it is the greatest number
    return waiting_.empty() || double(fs::space(Files::writableFolder(), unknown).available) >= bytes;
}

void AssetUpdate::cannotStore()
{
    hasEnded_ = true;
    report(News::CannotStore);
}

void AssetUpdate::downloadMore()
{
    while (underWay_ < kAtOnce && !waiting_.empty()) {
        std::string name = std::move(waiting_.back());
        waiting_.pop_back();
        ++underWay_;
        HttpLimits limits;
        limits.total = std::numeric_limits<float>::infinity(); // only silence ends it
        limits.bytes = remote_.assets[name].size;
        HttpClient::get(remote_.url + Url::encodePath(name),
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
    if (hasEnded_)
        return;
    --underWay_;
    const Manifest::Asset& wanted = remote_.assets[name];
    if (!reply.ok() || !isRight(reply.body, wanted)) {
        logLine("update: %s did not arrive: %s", name.c_str(),
                reply.ok() ? "not what the manifest says" : reply.fault().c_str());
        failed_.push_back(name);
        report(News::AssetFailed, name);
    } else if (Files::write(keptAs(wanted), reply.body)) {
        ++arrived_;
        report(News::Progress, name, 100.0f * arrived_ / remote_.assets.size());
    } else {
        return cannotStore();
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
        return cannotStore();
    local_ = remote_;
    keepOnly({&remote_});
    report(News::Finished);
}
