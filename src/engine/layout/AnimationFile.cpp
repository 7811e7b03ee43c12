/*
 * Loads animations, each a figure with the movements of its parts, and shares them by file name.
 * open() goes through the table files_ and logs the findings, whereas read() leaves the table
 * alone and hands the findings to its caller. nameFor() turns a client's name into a key for
 * open(), and its answer for a bare name depends on what is loaded at that moment.
 */
#include "engine/layout/AnimationFile.h"

#include "engine/base/Log.h"
#include "engine/layout/Pieces.h"

#include <algorithm>
#include <cstring>
#include <map>

namespace {

std::map<std::string, std::shared_ptr<const AnimationFile>> files_;

/// Removes the last part of a path when it repeats the folder's name: "wow/wow" becomes "wow".
std::string withoutOwnFolder(const std::string& path)
{
    size_t slash = path.rfind('/');
    if (slash == std::string::npos)
        return path;
    // The name keeps its slash, so that a folder's whole name must match: "pet/vexo/vexo" becomes
    // "pet/vexo", but "pet/myvexo/vexo" stays.
    std::string folder = path.substr(0, slash), name = path.substr(slash);
    bool repeated = folder.size() >= name.size() && folder.compare(folder.size() - name.size(), name.size(), name) == 0;
    return repeated ? folder : path;
}

// Searches the elements below the figure at any depth; the figure's own name does not count.
bool hasPart(const Element& figure, const std::string& name)
{
    return std::any_of(figure.children.begin(), figure.children.end(), [&](const Element& part) {
        const Element::Attribute* own = part.attribute("name");
        return (own && own->value == name) || hasPart(part, name);
    });
}

Movement readMovement(const Element& element, const Element& figure, Findings& findings)
{
    Movement movement = Movement::read(element, findings);
    // A track without its part is noted, but the movement is kept with all its tracks.
    for (const MovementTrack& track : movement.tracks)
        if (!hasPart(figure, track.part()))
            findings.add(element.where, "there is no part \"" + track.part() + "\" to move");
    return movement;
}

} // namespace

std::shared_ptr<const AnimationFile> AnimationFile::open(const std::string& file)
{
    std::shared_ptr<const AnimationFile>& known = files_[file];
    // A file that could not be read leaves null in the table, so the next call tries it again.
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
    // The puppet gets the root's attributes, and knows only those that every node has.
    if (root->name != "Animation" && root->name != "Node") {
        findings.add(root->where, "is no <Animation>");
        return nullptr;
    }
    // The movements must be out of the root before Blueprint::read(), which takes each child for a
    // node.
    auto movements = root->takeChildren("Movement");
    auto animation = std::make_shared<AnimationFile>(AnimationFile{file, *Blueprint::read(*root, findings), {}, {}});
    if (const Element::Attribute* sheet = root->attribute("sheet"))
        animation->sheets = splitWords(sheet->value);
    // Blueprint::read() has removed the root's sheets from the findings again, so they are put
    // back while the movements are read, and cleared afterwards.
    findings.sheets = animation->sheets;
    for (const Element& element : movements)
        animation->add(readMovement(element, *root, findings));
    findings.sheets.clear();
    return animation;
}

/// Adds a movement. It replaces one of the same name, so a file can change the movements of a piece that it uses.
void AnimationFile::add(Movement movement)
{
    // A movement without a name is called by its place: after two others it becomes "3".
    if (movement.name.empty())
        movement.name = std::to_string(movements.size() + 1);
    for (Movement& known : movements)
        if (known.name == movement.name) {
            known = std::move(movement);
            return;
        }
    movements.push_back(std::move(movement));
}

// Those who still hold the animation keep it alive; the next open() reads the file anew.
void AnimationFile::release(const std::string& file)
{
    files_.erase(file);
}

std::string AnimationFile::nameFor(const std::string& clientName)
{
    std::string name = withoutOwnFolder(plainName(clientName));
    // A bare name such as "vexo" fits a loaded "animate/yahtzee/pet/vexo.xml". The slash in the
    // comparison keeps it from fitting "myvexo.xml", and of several matches the first in
    // alphabetical order wins.
    if (name.find('/') == std::string::npos)
        for (const auto& [file, animation] : files_)
            if (animation && "/" + name + ".xml" == file.substr(file.rfind('/')))
                return file;
    constexpr const char* kFolder = "/animate/";
    if (size_t folder = name.find(kFolder); folder != std::string::npos) {
        std::string game = name.substr(0, folder);
        if (size_t quality = game.rfind("_sd"); quality != std::string::npos)
            game.erase(quality);
        // The rest begins with the folder's last slash: "yahtzee_sd/animate/pet/vexo" gives the
        // game "yahtzee" and the rest "/pet/vexo", together "animate/yahtzee/pet/vexo".
        name = "animate/" + game + name.substr(folder + strlen(kFolder) - 1);
    }
    return name + ".xml";
}

// The result points into this animation's list, so it must not outlive the animation.
const Movement* AnimationFile::movement(const std::string& name) const
{
    for (const Movement& movement : movements)
        if (movement.name == name)
            return &movement;
    logLine("%s has no movement \"%s\"", this->name.c_str(), name.c_str());
    return nullptr;
}
