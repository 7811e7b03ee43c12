#include "engine/text/Fonts.h"

#include "engine/base/Log.h"
#include "engine/io/Files.h"

#include <fontconfig/fontconfig.h>
#include <nlohmann/json.hpp>

#include <list>
#include <map>

using nlohmann::json;

namespace {

constexpr const char* kFile = "fonts/fonts.json";

Color readColor(const json& rgb)
{
    return {rgb.at(0).get<int>(), rgb.at(1).get<int>(), rgb.at(2).get<int>()};
}

bool installed(const std::string& family)
{
    FcPattern* wanted = FcPatternBuild(nullptr, FC_FAMILY, FcTypeString, family.c_str(), nullptr);
    FcObjectSet* nothing = FcObjectSetCreate();
    FcFontSet* found = FcFontList(nullptr, wanted, nothing);
    bool any = found && found->nfont > 0;
    if (found)
        FcFontSetDestroy(found);
    FcObjectSetDestroy(nothing);
    FcPatternDestroy(wanted);
    return any;
}

std::string joined(const std::vector<std::string>& families)
{
    std::string list;
    for (const std::string& family : families)
        list += (list.empty() ? "" : ",") + family;
    return list;
}

Font readFont(const json& entry)
{
    Font font;
    font.families = joined(entry.at("families").get<std::vector<std::string>>());
    font.weight = entry.at("weight");
    font.boldWeight = entry.at("bold");
    font.size = entry.value("size", 0.0f);
    if (auto fill = entry.find("fill"); fill != entry.end()) {
        font.top = readColor(fill->at(0));
        font.bottom = readColor(fill->at(1));
    }
    if (auto outline = entry.find("outline"); outline != entry.end()) {
        font.outline = {readColor(outline->at("color")), outline->at("width").get<float>()};
    }
    return font;
}

void reportMissingFamilies(const json& fonts)
{
    std::map<std::string, bool> known;
    for (const json& entry : fonts)
        for (const std::string& family : entry.at("families").get<std::vector<std::string>>())
            if (known.emplace(family, true).second && !installed(family))
                logLine("the font family %s is not installed; other letters stand in", family.c_str());
}

std::map<std::string, Font> readFonts()
{
    std::map<std::string, Font> fonts;
    try {
        json file = json::parse(Files::read(kFile).value_or(""));
        for (const auto& [name, entry] : file.items())
            fonts[name] = readFont(entry);
        reportMissingFamilies(file);
    } catch (const json::exception& error) {
        logLine("%s is missing or damaged: %s", kFile, error.what());
    }
    fonts.try_emplace("");
    return fonts;
}

/// All fonts that have been read from the file: one map for each reading, the latest last. Older maps stay, since texts
/// still refer to their fonts.
std::list<std::map<std::string, Font>>& editions()
{
    static std::list<std::map<std::string, Font>> all{readFonts()};
    return all;
}

} // namespace

void Fonts::prepare()
{
    FcInit();
}

void Fonts::readAgain()
{
    editions().push_back(readFonts());
}

const Font& Fonts::find(const std::string& name)
{
    const std::map<std::string, Font>& fonts = editions().back();
    auto found = fonts.find(name);
    return found != fonts.end() ? found->second : fonts.at("");
}
