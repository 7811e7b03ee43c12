#include "server/UpdateFiles.h"

#include "engine/io/Files.h"
#include "engine/io/Hash.h"

#include <filesystem>

namespace server {

namespace fs = std::filesystem;

namespace {

bool isManifest(const std::string& name)
{
    return name == "version.manifest" || name == "project.manifest";
}

} // namespace

void UpdateFiles::offer(const std::string& folder)
{
    folder_ = fs::absolute(folder);
    manifest_ = {};
    if (const auto own = Manifest::parse(Files::read("project.manifest").value_or("")))
        manifest_.over = own->version;
    for (const fs::directory_entry& file : fs::recursive_directory_iterator(folder_))
        if (file.is_regular_file() && !isManifest(file.path().lexically_relative(folder_))) {
            const std::string content = Files::read(file.path()).value_or("");
            manifest_.assets[file.path().lexically_relative(folder_)] = {sha256(content), content.size()};
        }
    manifest_.version = sha256(manifest_.text()).substr(0, 8);
}

std::optional<std::string> UpdateFiles::read(const std::string& name) const
{
    if (folder_.empty())
        return isManifest(name) ? Files::read("project.manifest") : std::nullopt;
    if (name == "version.manifest")
        return Manifest{manifest_.version, "", {}, manifest_.over}.text();
    if (name == "project.manifest")
        return manifest_.text();
    return manifest_.assets.count(name) ? Files::read(folder_ + "/" + name) : std::nullopt;
}

} // namespace server
