#pragma once

#include <cstddef>
#include <map>
#include <optional>
#include <string>

/// What belongs to a version of the client's files:
///
///     {"version": "1.0.1", "url": "http://…/", "assets": {"sound/ludo/click.mp3": {"sha256": "…", "size": 4711}}}
///
/// The files lie below `url`, together with "project.manifest" and "version.manifest", which holds the version alone.
struct Manifest {
    struct Asset {
        std::string sha256;
        size_t size = 0;
    };

    std::string version;
    /// Ends with a slash, or is empty.
    std::string url;
    std::map<std::string, Asset> assets;
    /// Of what has been downloaded: the version of the client's own files that it was made to lie over.
    std::string over;

    /// Nothing when the text is no manifest, names a file outside the client's own folders, or a place that others
    /// could answer for: updates come over https, or from this machine.
    static std::optional<Manifest> parse(const std::string& text);
    std::string text() const;
};
