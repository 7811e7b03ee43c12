#pragma once

#include "engine/io/HttpClient.h"
#include "engine/scene/Ref.h"
#include "engine/scene/Timer.h"
#include "update/Manifest.h"

#include <functional>
#include <string>
#include <vector>

/// The version that the client came with.
constexpr const char* kShippedManifest = "res/project.manifest";

/// Brings the client's files to the version that the server has. Whatever an update has brought, the next one must be
/// able to mend it. So its files are in use only from useDownloaded() on, and what leads to the next update, the
/// settings and the client's manifest, is never part of one.
///
/// Each file that has arrived whole and with the right hash is kept in the writable folder under its hash. Only when
/// all are there does the new manifest, one small file, take the place of the old one. So the client may be killed at
/// any moment: it then runs with the old version and downloads no file twice.
class AssetUpdate : public Trackable {
public:
    enum class News {
        NoLocalManifest,
        Progress, // `asset` has arrived; `percent` of the update's files are there
        ManifestDownloadFailed,
        ManifestParseFailed,
        AssetFailed,
        UpdateFailed, // all others are there; downloadFailed() tries again
        CannotStore,  // there is no room, or nothing can be written; the update is over
        AlreadyUpToDate,
        Finished,
    };
    struct Report {
        News news;
        std::string asset;
        float percent = 0;
    };
    /// The ids under which the two small files report their progress.
    static constexpr const char* kVersionId = "@version";
    static constexpr const char* kManifestId = "@manifest";

    /// The client reads its own files again.
    AssetUpdate(const std::string& shippedManifest, std::function<void(const Report&)> listener);

    void start();
    void downloadFailed();

    /// Makes the client read the files that updates have brought, unless it has become newer than they are.
    static void useDownloaded(const std::string& shippedManifest);

private:
    std::optional<Manifest> manifestIn(const HttpReply& reply);
    bool isForThisClient(const Manifest& manifest) const;
    void compareVersions(const HttpReply& reply);
    void stay();
    void takeManifest(const HttpReply& reply);
    void findChanged();
    bool hasRoom() const;
    void downloadMore();
    void take(const std::string& name, const HttpReply& reply);
    void cannotStore();
    void finish();
    void report(News news, const std::string& asset = {}, float percent = 0);

    std::function<void(const Report&)> listener_;
    /// What the client came with. It alone says where there are updates.
    std::optional<Manifest> shipped_;
    std::optional<Manifest> local_;
    Manifest remote_;
    std::vector<std::string> waiting_;
    std::vector<std::string> failed_;
    bool hasEnded_ = false;
    size_t underWay_ = 0;
    size_t arrived_ = 0;
    size_t arrivedBefore_ = 0;
    Timer retry_;
};
