/*
 * Turns elements of a file into a tree of blueprints, from which build() makes nodes as often as
 * needed. Reading does the checking: names are looked up in NodeKind, values become setters, and
 * mistakes go to the findings while the rest is still read. Building then runs the stored setters
 * without the file. readPicturesAhead() can go over the same tree beforehand to request its sheets
 * and pictures.
 */
#include "engine/layout/Blueprint.h"

#include "engine/layout/Pieces.h"
#include "engine/nodes/Sheets.h"
#include "engine/render/Pictures.h"

#include <algorithm>

namespace {

/// Hands the attribute `mirror` down to all elements within one that has it, except those that have their own. What
/// lies in an element with mirror="picture" gets mirror="true".
void handDownMirror(Element& element)
{
    const Element::Attribute* mirror = element.attribute("mirror");
    for (Element& child : element.children) {
        // The child gets its attribute before the call below looks at it, which is how the value
        // travels on to deeper levels. An element with its own value passes that one on instead.
        if (mirror && !child.attribute("mirror"))
            child.attributes.push_back({"mirror", mirror->value == "false" ? "false" : "true", mirror->where});
        handDownMirror(child);
    }
}

} // namespace

std::optional<Blueprint> Blueprint::readFile(const std::string& file, Findings& findings)
{
    auto root = Pieces(findings).read(file);
    if (!root)
        return std::nullopt;
    // Drops the movements, since read() would take them for nodes.
    root->takeChildren("Movement");
    handDownMirror(*root);
    root->take("mirror"); // the root itself is not mirrored: whoever loads the file places it
    return read(*root, findings);
}

std::optional<Blueprint> Blueprint::read(const Element& element, Findings& findings)
{
    const NodeKind* kind = NodeKind::find(element.name);
    if (!kind) {
        findings.add(element.where, "there is no <" + element.name + ">");
        return std::nullopt;
    }
    Blueprint blueprint(*kind);
    // findings.sheets works as a stack: an element's sheets are known to itself and its children,
    // and cutting the list back to this size hides them from its siblings.
    const size_t sheetsAround = findings.sheets.size();
    blueprint.readSheets(element, findings.sheets);
    blueprint.readAttributes(element, findings);
    // A child that cannot be read is left out with all that lies in it; its siblings stay.
    for (const Element& child : element.children)
        if (auto read = Blueprint::read(child, findings))
            blueprint.children_.push_back(std::move(*read));
    findings.sheets.resize(sheetsAround);
    return blueprint;
}

void Blueprint::readSheets(const Element& element, std::vector<std::string>& known)
{
    const Element::Attribute* given = element.attribute("sheet");
    for (const std::string& name : splitWords(given ? given->value : "")) {
        // A sheet that an element further out has brought in is not listed again, so furnish()
        // uses it once, on the outermost node that names it.
        if (std::find(known.begin(), known.end(), name) != known.end())
            continue;
        known.push_back(name);
        sheets_.push_back(name);
    }
}

void Blueprint::readAttributes(const Element& element, Findings& findings)
{
    for (const Element::Attribute& attribute : element.attributes)
        if (attribute.name != "sheet" && !kind_->hasAttribute(attribute.name))
            findings.add(attribute.where, "<" + element.name + "> has no attribute " + attribute.name);
    // Goes by the kind's order of attributes, not the file's, so setters run in the same order
    // however the file is written.
    for (const NodeKind::Attribute& known : kind_->attributes()) {
        const Element::Attribute* given = element.attribute(known.name);
        if (!given)
            continue;
        try {
            // A value that makes no sense adds no setter, so the node keeps what it had for this
            // attribute.
            setters_.push_back(known.read(given->value));
        } catch (const std::invalid_argument& error) {
            findings.add(given->where, known.name + ": " + error.what());
        }
        if (!known.isPicture)
            continue;
        findings.addPicture(given->where, given->value);
        // Values that begin with "#" are noted as pictures above, but are not among the files to
        // read ahead.
        if (!given->value.empty() && given->value[0] != '#')
            files_.push_back(given->value);
    }
}

std::unique_ptr<Node> Blueprint::build() const
{
    auto node = kind_->make();
    furnish(*node);
    return node;
}

void Blueprint::readPicturesAhead() const
{
    for (const std::string& sheet : sheets_)
        Sheets::readAhead(sheet);
    for (const std::string& file : files_)
        Pictures::readAhead(file);
    for (const Blueprint& child : children_)
        child.readPicturesAhead();
}

// Sheets come first, then attributes, then children. Each child is furnished completely by its own
// build() before the node adopts it. The node must be of this blueprint's kind, since setters and
// adopt() belong to that kind.
void Blueprint::furnish(Node& node) const
{
    for (const std::string& sheet : sheets_)
        Sheets::use(node, sheet);
    for (const NodeKind::Setter& set : setters_)
        set(node);
    for (const Blueprint& child : children_)
        kind_->adopt(node, child.build());
}
