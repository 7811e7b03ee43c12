#include "engine/layout/AnimationFile.h"

#include "engine/base/Log.h"
#include "engine/layout/LayoutReader.h"
#include "engine/render/Pictures.h"

#include <cstring>
#include <map>

namespace {

std::map<std::string, std::shared_ptr<const AnimationFile>> files_;

/// Without the name that the client gives to the last folder as well: "wow/wow" is "wow".
std::string withoutOwnFolder(const std::string& path)
{
    size_t slash = path.rfind('/');
    if (slash == std::string::npos)
        return path;
    std::string folder = path.substr(0, slash), name = path.substr(slash);
    bool repeated = folder.size() >= name.size() && folder.compare(folder.size() - name.size(), name.size(), name) == 0;
    return repeated ? folder : path;
}

/// Notes the tracks of a movement whose part the figure does not have.
void checkParts(const Node& figure, const Movement& movement, const std::string& where, Findings& findings)
{
    for (const MovementTrack& track : movement.tracks)
        if (!figure.find(track.part()))
            findings.lines.push_back(where + ": there is no part \"" + track.part() + "\" to move");
}

} // namespace

std::shared_ptr<const AnimationFile> AnimationFile::open(const std::string& file)
{
    std::shared_ptr<const AnimationFile>& known = files_[file];
    if (!known) {
        Findings findings;
        known = read(file, findings);
        findings.log();
    }
    return known;
}

std::shared_ptr<const AnimationFile> AnimationFile::read(const std::string& file, Findings& findings)
{
    auto xml = XmlFile::read(file, findings);
    if (!xml)
        return nullptr;
    auto animation = std::make_shared<AnimationFile>();
    std::string root = xml->root().name();
    auto figure = LayoutReader(findings).read(*xml);
    if (!figure || (root != "Animation" && root != "Node")) {
        findings.lines.push_back(xml->where(xml->root()) + ": is no <Animation>");
        return nullptr;
    }
    animation->name = file;
    animation->figure = std::move(*figure);
    animation->sheet = xml->root().attribute("sheet").value();
    Node sample;
    animation->figure.furnish(sample);
    for (pugi::xml_node element : xml->root().children("Movement")) {
        Movement movement = Movement::read(*xml, element, findings);
        checkParts(sample, movement, xml->where(element), findings);
        if (movement.name.empty())
            movement.name = std::to_string(animation->movements.size() + 1);
        animation->movements.push_back(std::move(movement));
    }
    return animation;
}

void AnimationFile::release(const std::string& file)
{
    files_.erase(file);
}

std::string AnimationFile::nameFor(const std::string& clientName)
{
    std::string name = withoutOwnFolder(XmlFile::plainName(clientName));
    if (name.find('/') == std::string::npos)
        for (const auto& [file, animation] : files_)
            if (animation && "/" + name + ".xml" == file.substr(file.rfind('/')))
                return file;
    constexpr const char* kFolder = "/animate/";
    if (size_t folder = name.find(kFolder); folder != std::string::npos) {
        std::string game = name.substr(0, folder);
        if (size_t quality = game.rfind("_sd"); quality != std::string::npos)
            game.erase(quality);
        name = "animate/" + game + name.substr(folder + strlen(kFolder) - 1);
    }
    return name + ".xml";
}

const Movement* AnimationFile::movement(const std::string& name) const
{
    for (const Movement& movement : movements)
        if (movement.name == name)
            return &movement;
    logLine("%s has no movement \"%s\"", this->name.c_str(), name.c_str());
    return nullptr;
}
