#include "update/AssetUpdate.h"

#include "engine/base/Log.h"
#include "engine/io/Files.h"
#include "engine/io/Hash.h"
#include "engine/io/Url.h"
#include "engine/text/Fonts.h"

#include <algorithm>
#include <filesystem>
#include <limits>
#include <set>
#include <utility>

namespace fs = std::filesystem;

namespace {

constexpr size_t kAtOnce = 4;
constexpr double kRoomForOthers = 8 << 20;
/// Files by which the client finds the next update. No update may replace them.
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

/// Limits for a download, which may take as long as it needs. If it were broken off, it would begin again, and the
/// player would pay for its data again.
HttpLimits untilSilence(size_t bytes = HttpLimits().bytes)
{
    HttpLimits limits;
    limits.total = std::numeric_limits<float>::infinity();
    limits.bytes = bytes;
    return limits;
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

/// The manifest of the last update. Nothing when there was none, or when the client itself has been replaced since:
/// then its own files are newer.
std::optional<Manifest> downloaded(const std::optional<Manifest>& shipped)
{
    auto manifest = read(manifestFile());
    return manifest && shipped && manifest->over == shipped->version ? manifest : std::nullopt;
}

/// Removes the downloaded files that none of the manifests lists, and unfinished copies of files that are complete.
/// Other unfinished files stay, since another client on this device may be writing them.
void keepOnly(const std::vector<const Manifest*>& manifests)
{
    std::set<std::string> needed;
    for (const Manifest* manifest : manifests)
        for (const auto& [name, asset] : manifest->assets)
            needed.insert(asset.sha256);
    const std::string files = folder() + "files/";
    Files::clear(files, [&](const std::string& name) {
        const std::string whole = name.substr(0, name.find('.'));
        return needed.count(whole) && (name == whole || !Files::exists(files + whole));
    });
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

AssetUpdate::AssetUpdate(const std::string& shippedManifest, Listener listener)
    : listener_(std::move(listener)), shipped_(read(shippedManifest)), local_(downloaded(shipped_))
{
    Files::setReplacements({});
    if (!local_)
        local_ = shipped_;
}

void AssetUpdate::report(News news, float percent)
{
    listener_(news, percent);
}

void AssetUpdate::start()
{
    if (!shipped_)
        return report(News::NoLocalManifest);
    fetch("version.manifest", &AssetUpdate::compareVersions);
}

void AssetUpdate::fetch(const std::string& manifest, void (AssetUpdate::*take)(const Manifest&))
{
    const std::string url = shipped_->url + manifest;
    const auto hear = [this, url, take](const HttpReply& reply) {
        const auto remote = reply.ok() ? Manifest::parse(reply.body) : std::nullopt;
        if (!remote) {
            logLine("update: no manifest at %s: %s", url.c_str(),
                    reply.ok() ? "the server sends something else" : reply.fault().c_str());
            return report(reply.ok() ? News::ManifestParseFailed : News::ManifestDownloadFailed);
        }
        report(News::Progress);
        isForThisClient(*remote) ? (this->*take)(*remote) : stay();
    };
    HttpClient::get(url, whileAlive(this, hear), untilSilence());
}

/// Whether a manifest is an update for this client, or names the version that the client came with. By naming that one,
/// a server takes back its updates.
bool AssetUpdate::isForThisClient(const Manifest& manifest) const
{
    return manifest.over == shipped_->version || manifest.version == shipped_->version;
}

void AssetUpdate::stay()
{
    keepOnly({&*local_});
    report(News::AlreadyUpToDate);
}

void AssetUpdate::compareVersions(const Manifest& remote)
{
    if (remote.version == local_->version && isWhole(*local_))
        stay();
    else
        fetch("project.manifest", &AssetUpdate::takeManifest);
}

void AssetUpdate::takeManifest(const Manifest& remote)
{
    remote_ = remote;
    if (remote_.url.empty())
        remote_.url = shipped_->url;
    for (const char* name : kClientsOwn)
        remote_.assets.erase(name);
    findChanged();
    keepOnly({&remote_, &*local_});
    if (canStore())
        downloadMore();
    else
        cannotStore();
}

void AssetUpdate::findChanged()
{
    auto& assets = remote_.assets;
    for (auto asset = assets.begin(); asset != assets.end();)
        asset = hasRight(asset->first, asset->second) ? assets.erase(asset) : std::next(asset);
    std::set<std::string> missing;
    for (const auto& [name, asset] : assets)
        if (!isKept(asset) && missing.insert(asset.sha256).second)
            waiting_.push_back(name);
    arrived_ = assets.size() - waiting_.size();
}

bool AssetUpdate::canStore() const
{
    if (waiting_.empty())
        return true;
    double bytes = kRoomForOthers;
    for (const std::string& name : waiting_)
        bytes += double(remote_.assets.at(name).size);
    std::error_code unknown; // if the free space is unknown, it counts as endless
    return double(fs::space(Files::writableFolder(), unknown).available) >= bytes &&
           Files::write(folder() + "attempt", "");
}

void AssetUpdate::cannotStore()
{
    hasEnded_ = true;
    report(News::CannotStore);
}

void AssetUpdate::downloadMore()
{
    while (underWay_ < kAtOnce && !waiting_.empty()) {
        const std::string name = std::move(waiting_.back());
        waiting_.pop_back();
        ++underWay_;
        HttpClient::get(remote_.url + Url::encodePath(name),
                        whileAlive(this, [this, name](const HttpReply& reply) { take(name, reply); }),
                        untilSilence(remote_.assets[name].size));
    }
    if (underWay_ > 0)
        return;
    if (failed_.empty())
        return finish();
    if (!std::exchange(hasArrived_, false))
        return report(News::UpdateFailed);
    waiting_ = std::exchange(failed_, {});
    downloadMore();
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
    } else if (Files::write(keptAs(wanted), reply.body) || isKept(wanted)) { // another client may have written it
        hasArrived_ = true;
        report(News::Progress, 100.0f * ++arrived_ / remote_.assets.size());
    } else {
        return cannotStore();
    }
    downloadMore();
}

void AssetUpdate::finish()
{
    remote_.over = shipped_->version;
    if (remote_.assets.empty())
        Files::remove(manifestFile()); // works on a full phone, too: the client goes back to its own files
    if (!Files::write(manifestFile(), remote_.text()))
        return cannotStore();
    local_ = remote_;
    keepOnly({&remote_});
    report(News::Finished);
}
