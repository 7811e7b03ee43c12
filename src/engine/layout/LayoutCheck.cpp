/*
 * Reads the layout and animation files just for their findings and drops what was read. Before
 * that it gathers the frame names of the sheets, so that picture names can be checked against
 * them. If there are no sheets, knowsPicture stays unset and pictures are not checked at all.
 */
#include "engine/layout/LayoutCheck.h"

#include "engine/io/Files.h"
#include "engine/layout/AnimationFile.h"
#include "engine/layout/Blueprint.h"
#include "engine/nodes/Sheets.h"

#include <algorithm>
#include <filesystem>
#include <map>
#include <nlohmann/json.hpp>
#include <set>

namespace fs = std::filesystem;

namespace {

// Names are relative to their root and written with forward slashes, so a file that lies in
// several roots is listed once.
std::set<std::string> filesBelow(const std::string& folder, const std::string& ending)
{
    std::set<std::string> names;
    for (const fs::path root : Files::roots()) {
        // With an error code, a root that lacks the folder gives an empty range instead of an
        // exception.
        std::error_code missing;
        for (const fs::directory_entry& entry : fs::recursive_directory_iterator(root / folder, missing))
            if (entry.path().extension() == ending)
                names.insert(entry.path().lexically_relative(root).generic_string());
    }
    return names;
}

std::map<std::string, std::set<std::string>> framesOfSheets()
{
    std::map<std::string, std::set<std::string>> sheets;
    for (const std::string& name : filesBelow("", ".json")) {
        // Parsing without exceptions turns damaged or empty text into a value that is no object,
        // which the next check skips along with JSON files that are no sheets.
        auto sheet = nlohmann::json::parse(Files::read(name).value_or(""), nullptr, false);
        if (sheet.is_object() && sheet.contains("frames"))
            for (const auto& frame : sheet["frames"].items())
                sheets[plainName(name)].insert(frame.key());
    }
    return sheets;
}

} // namespace

std::vector<std::string> checkLayouts()
{
    Findings findings;
    // `known` ends with this if statement, but the function is called further down, so it keeps a
    // copy.
    if (const auto known = framesOfSheets(); !known.empty())
        findings.knowsPicture = [known](const std::string& picture, const std::vector<std::string>& sheets) {
            // "#coin" is a frame and is looked up as "coin" in the given sheets; a name without #
            // has to be a file.
            return picture[0] != '#' ? Files::exists(picture)
                                     : std::any_of(sheets.begin(), sheets.end(), [&](const std::string& name) {
                                           const auto sheet = known.find(Sheets::fileOf(name));
                                           return sheet != known.end() && sheet->second.count(picture.substr(1));
                                       });
        };
    for (const std::string& name : filesBelow("layout", ".xml"))
        Blueprint::readFile(name, findings);
    for (const std::string& name : filesBelow("animate", ".xml"))
        AnimationFile::read(name, findings);
    // A mistake in a piece is found each time that the piece is used, but listed only once.
    std::set<std::string> lines(findings.lines.begin(), findings.lines.end());
    return {lines.begin(), lines.end()};
}
