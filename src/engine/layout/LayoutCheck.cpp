#include "engine/layout/LayoutCheck.h"

#include "engine/io/Files.h"
#include "engine/layout/AnimationFile.h"
#include "engine/layout/Blueprint.h"
#include "engine/nodes/ParticleStyle.h"

#include <filesystem>
#include <nlohmann/json.hpp>
#include <set>

namespace fs = std::filesystem;

namespace {

/// Names of the files below a folder of any root.
std::set<std::string> filesBelow(const std::string& folder, const std::string& ending)
{
    std::set<std::string> names;
    for (const fs::path root : Files::roots()) {
        std::error_code missing;
        for (const fs::directory_entry& entry : fs::recursive_directory_iterator(root / folder, missing))
            if (entry.path().extension() == ending)
                names.insert(entry.path().lexically_relative(root).generic_string());
    }
    return names;
}

/// The frames of all sheets there are.
std::set<std::string> allFrames()
{
    std::set<std::string> frames;
    for (const std::string& name : filesBelow("", ".json")) {
        auto sheet = nlohmann::json::parse(Files::read(name).value_or(""), nullptr, false);
        if (sheet.is_object() && sheet.contains("frames"))
            for (const auto& frame : sheet["frames"].items())
                frames.insert(frame.key());
    }
    return frames;
}

} // namespace

std::vector<std::string> checkLayouts()
{
    Findings findings;
    if (auto frames = allFrames(); !frames.empty())
        findings.knowsPicture = [frames](const std::string& picture) {
            return picture[0] == '#' ? frames.count(picture.substr(1)) > 0 : Files::exists(picture);
        };
    for (const std::string& name : filesBelow("layout", ".xml"))
        Blueprint::readFile(name, findings);
    for (const std::string& name : filesBelow("animate", ".xml"))
        AnimationFile::read(name, findings);
    for (const std::string& name : filesBelow("particles", ".xml"))
        ParticleStyle::read(name, findings);
    // What is wrong with a piece is found wherever it is used.
    std::set<std::string> lines(findings.lines.begin(), findings.lines.end());
    return {lines.begin(), lines.end()};
}
