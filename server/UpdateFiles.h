#pragma once

#include "update/Manifest.h"

#include <optional>
#include <string>

namespace server {

/// The files that the client's update finds: those of the version that the client already has, until offer() names
/// others.
class UpdateFiles {
public:
    /// Offers the files below a folder, which are named as in the client, to all clients of the version that is built
    /// here. The folder is read anew whenever a client asks for the version. Throws when there is no such folder.
    void offer(const std::string& folder);
    /// Returns a manifest or one of the offered files, or nothing when there is no such file.
    std::optional<std::string> read(const std::string& name);

private:
    void list();

    std::string folder_;
    Manifest manifest_;
};

} // namespace server
