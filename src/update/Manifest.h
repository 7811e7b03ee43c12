#pragma once

#include <cstddef>
#include <map>
#include <optional>
#include <string>

/// What belongs to a version of the client's files:
///
///     {"version": "1.0.1", "url": "https://…/", "assets": {"sound/ludo/click.mp3": {"sha256": "…", "size": 4711}}}
///
/// The server has the manifest as "project.manifest", and without the assets as "version.manifest".
struct Manifest {
    struct Asset {
        std::string sha256;
        size_t size = 0;
    };

    std::string version;
    /// The address below which the files lie. Ends with a slash. If it is empty, an update uses the `url` of the
    /// client's own manifest.
    std::string url;
    std::map<std::string, Asset> assets;
    /// For an update: the version that the client came with. The update replaces some of that version's files.
    std::string over;

    /// Reads a manifest. Returns nothing when the text is damaged, names a file outside the client's own folders, or
    /// has an unsafe `url`: updates come over https, or from this machine.
    static std::optional<Manifest> parse(const std::string& text);
    std::string text() const;
};
