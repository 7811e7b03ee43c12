/*
 * Keeps one blueprint for each layout file and builds a new node tree from it on every load. A
 * loaded tree is fitted to the stage first and then mirrored if the interface runs from the right.
 */
#include "engine/layout/LayoutFile.h"

#include "engine/layout/Blueprint.h"
#include "engine/layout/Pieces.h"
#include "engine/layout/Placement.h"
#include "engine/scene/Stage.h"

#include <map>

namespace {

std::map<std::string, std::unique_ptr<const Blueprint>> blueprints_;

const Blueprint* blueprint(const std::string& file)
{
    if (auto known = blueprints_.find(file); known != blueprints_.end())
        return known->second.get();
    Findings findings;
    // A file that cannot be read is not remembered, so each further request tries again and logs
    // its findings again.
    auto made = Blueprint::readFile(file, findings);
    findings.log();
    if (!made)
        return nullptr;
    return (blueprints_[file] = std::make_unique<Blueprint>(std::move(*made))).get();
}

} // namespace

bool (*LayoutFile::isFromRight)() = [] { return false; };

std::unique_ptr<Node> LayoutFile::load(const std::string& name)
{
    const Blueprint* found = blueprint(plainName(name) + ".xml");
    if (!found)
        return nullptr;
    std::unique_ptr<Node> root = found->build();
    // The root comes first, since shares further down depend on its size.
    Placement::fitInto(*root, Stage::get().size());
    Placement::fit(*root);
    changeSides(*root);
    return root;
}

void LayoutFile::readAhead(const std::string& name)
{
    if (const Blueprint* found = blueprint(plainName(name) + ".xml"))
        found->readPicturesAhead();
}

void LayoutFile::fit(Node& root)
{
    Placement::fit(root);
}

void LayoutFile::changeSides(Node& root)
{
    Placement::changeSides(root, isFromRight());
}

void LayoutFile::releaseAll()
{
    // Pointers from blueprint() end here; later loads read their files anew.
    blueprints_.clear();
    Pieces::releaseAll();
}
