#include "server/UpdateFiles.h"

#include "engine/base/Log.h"
#include "engine/io/Files.h"
#include "engine/io/Hash.h"

#include <filesystem>
#include <stdexcept>

namespace server {

namespace fs = std::filesystem;

namespace {

bool isManifest(const std::string& name)
{
    return name == "version.manifest" || name == "project.manifest";
}

/// Whether the client accepts a file of this name. One name that it refuses would make it refuse the whole manifest.
bool isTaken(const std::string& name, const Manifest::Asset& asset)
{
    const auto heard = Manifest::parse(Manifest{"", "", {{name, asset}}}.text());
    return heard && heard->assets.count(name);
}

} // namespace

void UpdateFiles::offer(const std::string& folder)
{
    if (!fs::is_directory(folder))
        throw std::runtime_error("There is no folder " + folder + " to update from.");
    folder_ = fs::canonical(folder);
    list();
}

void UpdateFiles::list()
{
    manifest_ = {};
    if (const auto own = Manifest::parse(Files::read("project.manifest").value_or("")))
        manifest_.over = own->version;
    std::error_code gone;
    for (const fs::path& file : fs::recursive_directory_iterator(folder_, gone)) {
        const std::string name = file.lexically_relative(folder_);
        const auto content = Files::read(file);
        if (!content || isManifest(name))
            continue;
        const Manifest::Asset asset{sha256(*content), content->size()};
        if (isTaken(name, asset))
            manifest_.assets[name] = asset;
        else
            logLine("not offered, since the client takes no such name: %s", name.c_str());
    }
    manifest_.version = sha256(manifest_.text()).substr(0, 8);
}

std::optional<std::string> UpdateFiles::read(const std::string& name)
{
    if (folder_.empty())
        return isManifest(name) ? Files::read("project.manifest") : std::nullopt;
    if (name == "version.manifest") {
        list();
        return Manifest{manifest_.version, "", {}, manifest_.over}.text();
    }
    if (name == "project.manifest")
        return manifest_.text();
    return manifest_.assets.count(name) ? Files::read(folder_ + "/" + name) : std::nullopt;
}

} // namespace server
