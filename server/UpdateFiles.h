#pragma once

#include "update/Manifest.h"

#include <optional>
#include <string>

namespace server {

/// What the client's update finds: only the manifest of the version that the client already has, until offer() names
/// files.
class UpdateFiles {
public:
    /// Offers the files in a folder, under their paths in it, to all clients of the version that is built here. The
    /// folder is read anew whenever a client asks for the version. Throws when there is no such folder.
    void offer(const std::string& folder);
    /// Returns the content of a manifest or of an offered file, or nothing when there is no such file.
    std::optional<std::string> read(const std::string& name);

private:
    void list();

    std::string folder_;
    Manifest manifest_;
};

} // namespace server
