#include "engine/layout/AnimationFile.h"

#include "engine/base/Log.h"
#include "engine/layout/Pieces.h"
#include "engine/render/Pictures.h"

#include <cstring>
#include <map>

namespace {

/// Never destroyed: at the end of the program, the sheets that animations release may be gone before them.
auto& files_ = *new std::map<std::string, std::shared_ptr<const AnimationFile>>;

std::shared_ptr<const std::string> useSheet(const std::string& name)
{
    static auto& used = *new std::map<std::string, std::weak_ptr<const std::string>>;
    auto sheet = used[name].lock();
    if (!sheet) {
        auto release = [](const std::string* name) {
            Pictures::releaseSheet(*name);
            delete name;
        };
        used[name] = sheet = std::shared_ptr<const std::string>(new std::string(name), release);
    }
    return sheet;
}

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

Movement readMovement(const Element& element, const Node& figure, Findings& findings)
{
    Movement movement = Movement::read(element, findings);
    for (const MovementTrack& track : movement.tracks)
        if (!figure.find(track.part()))
            findings.add(element.where, "there is no part \"" + track.part() + "\" to move");
    return movement;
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
    auto root = Pieces(findings).read(file);
    if (!root)
        return nullptr;
    // The root's attributes are for the puppet itself, which takes what every node has.
    if (root->name != "Animation" && root->name != "Node") {
        findings.add(root->where, "is no <Animation>");
        return nullptr;
    }
    auto movements = root->takeChildren("Movement");
    auto sheet = root->take("sheet");
    auto animation = std::make_shared<AnimationFile>(AnimationFile{file, *Blueprint::read(*root, findings), {}, {}});
    for (const std::string& name : splitWords(sheet ? sheet->value : ""))
        animation->sheets.push_back(useSheet(name));
    Node sample;
    animation->figure.furnish(sample);
    for (const Element& element : movements)
        animation->add(readMovement(element, sample, findings));
    return animation;
}

/// One of the same name is replaced: so a file may change what its piece does.
void AnimationFile::add(Movement movement)
{
    if (movement.name.empty())
        movement.name = std::to_string(movements.size() + 1);
    for (Movement& known : movements)
        if (known.name == movement.name) {
            known = std::move(movement);
            return;
        }
    movements.push_back(std::move(movement));
}

void AnimationFile::release(const std::string& file)
{
    files_.erase(file);
}

std::string AnimationFile::nameFor(const std::string& clientName)
{
    std::string name = withoutOwnFolder(plainName(clientName));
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

void AnimationFile::loadSheets() const
{
    for (const auto& sheet : sheets)
        Pictures::loadSheet(*sheet);
}

const Movement* AnimationFile::movement(const std::string& name) const
{
    for (const Movement& movement : movements)
        if (movement.name == name)
            return &movement;
    logLine("%s has no movement \"%s\"", this->name.c_str(), name.c_str());
    return nullptr;
}
