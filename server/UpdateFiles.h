#pragma once

#include "update/Manifest.h"

#include <optional>
#include <string>

namespace server {

/// The server's files for the client's update. Until offer() is called, there is only the manifest of the client's own
/// version, and so nothing to update.
class UpdateFiles {
public:
    /// Offers the files in a folder to clients of the version that was built together with this server. Each file's
    /// name is its path in the folder. The folder is read anew whenever a client asks for the version.
    void offer(const std::string& folder);
    /// Returns the content of a manifest or of an offered file.
    std::optional<std::string> read(const std::string& name);

private:
    void list();

    std::string folder_;
    Manifest manifest_;
};

} // namespace server
