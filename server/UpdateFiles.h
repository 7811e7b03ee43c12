#pragma once

#include "update/Manifest.h"

#include <optional>
#include <string>

namespace server {

/// What the client's update finds: the version that it has, unless somebody offers another.
class UpdateFiles {
public:
    /// The files below a folder, by the names that the client gives them, to the client that has been built here. Each
    /// client that asks for the version gets them as they are then.
    void offer(const std::string& folder);
    /// A manifest or one of the files.
    std::optional<std::string> read(const std::string& name);

private:
    void list();

    std::string folder_;
    Manifest manifest_;
};

} // namespace server
