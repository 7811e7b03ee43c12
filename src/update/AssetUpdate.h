#pragma once

#include "engine/io/HttpClient.h"
#include "engine/scene/Ref.h"
#include "update/Manifest.h"

#include <functional>
#include <string>
#include <vector>

constexpr const char* kShippedManifest = "res/project.manifest";

/// Brings the client's files to the version that the server has. A later update must be able to mend whatever this one
/// breaks. So the update itself runs with the files that the client came with: downloaded files are used only after
/// useDownloaded(), and no update replaces the settings or the client's manifest.
///
/// Each file that has arrived whole and with the right hash is kept in the writable folder under its hash. Only when
/// all are there does the new manifest, one small file, take the place of the old one. So the client may be killed at
/// any moment: it then runs with the old version, and the next update downloads only what is still missing.
class AssetUpdate : public Trackable {
public:
    /// What an update reports. All but `Progress` end it.
    enum class News {
        NoLocalManifest,
        Progress,
        ManifestDownloadFailed,
        ManifestParseFailed,
        UpdateFailed, // there are files that do not arrive
        CannotStore,  // there is no room, or nothing can be written
        AlreadyUpToDate,
        Finished,
    };
    /// Called with the news. With `Progress`, `percent` is the share of the update's files that are there, or 0 as long
    /// as that is not known.
    using Listener = std::function<void(News news, float percent)>;

    /// Makes the client read its own files again, until useDownloaded().
    AssetUpdate(const std::string& shippedManifest, Listener listener);

    void start();

    /// Makes the client read the files that updates have brought, unless the client itself has been replaced since.
    static void useDownloaded(const std::string& shippedManifest);

private:
    void fetch(const std::string& manifest, void (AssetUpdate::*take)(const Manifest&));
    bool isForThisClient(const Manifest& manifest) const;
    void stay();
    void compareVersions(const Manifest& remote);
    void takeManifest(const Manifest& remote);
    void findChanged();
    bool canStore() const;
    void downloadMore();
    void take(const std::string& name, const HttpReply& reply);
    void cannotStore();
    void finish();
    void report(News news, float percent = 0);

    Listener listener_;
    std::optional<Manifest> shipped_;
    std::optional<Manifest> local_;
    Manifest remote_;
    std::vector<std::string> waiting_;
    /// Files that did not arrive. They are asked for again as long as others arrive.
    std::vector<std::string> failed_;
    bool hasArrived_ = false;
    size_t underWay_ = 0;
    size_t arrived_ = 0;
    bool hasEnded_ = false;
};
