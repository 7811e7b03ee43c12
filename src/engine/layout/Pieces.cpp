/*
 * Builds one complete element tree out of a layout file and the pieces that it uses. read() starts
 * at the file's root, and complete() copies the tree from the top down, filling blanks as it goes.
 * At a <Use> it turns to pieceFor(), which calls complete() again on the root of the other file,
 * with new parameters. Pieces are kept unfilled in kept_, which all readers share, so each use
 * fills a copy of its own.
 */
#include "engine/layout/Pieces.h"

#include <algorithm>
#include <map>
#include <memory>

namespace {

std::map<std::string, std::shared_ptr<const Element>> kept_;

// A piece that cannot be read is not kept, so the next use tries the file again.
std::shared_ptr<const Element> readPiece(const std::string& file, Findings& findings)
{
    if (auto known = kept_.find(file); known != kept_.end())
        return known->second;
    auto root = Element::read(file, findings);
    return root ? kept_[file] = std::make_shared<Element>(std::move(*root)) : nullptr;
}

// Searches the whole piece, since a blank may stand far below its root.
bool hasBlank(const Element& element, const std::string& name)
{
    auto isBlankIn = [&](const Element::Attribute& attribute) {
        return attribute.value.find("{" + name + "}") != std::string::npos ||
               attribute.value.find("{" + name + ":") != std::string::npos;
    };
    return std::any_of(element.attributes.begin(), element.attributes.end(), isBlankIn) ||
           std::any_of(element.children.begin(), element.children.end(),
                       [&](const Element& child) { return hasBlank(child, name); });
}

// Returns false when a blank has neither a parameter nor a default; the caller then drops the
// attribute. Without a parameter w, "{w:40}" becomes "40"; with w="60" it becomes "60".
bool fillBlanks(Element::Attribute& attribute, const std::vector<Element::Attribute>& parameters)
{
    std::string& value = attribute.value;
    for (size_t from = value.find('{'); from != std::string::npos; from = value.find('{', from)) {
        size_t to = value.find('}', from);
        if (to == std::string::npos)
            break;
        std::string blank = value.substr(from + 1, to - from - 1);
        size_t colon = blank.find(':');
        auto given = std::find_if(parameters.begin(), parameters.end(),
                                  [&](const auto& parameter) { return parameter.name == blank.substr(0, colon); });
        if (given == parameters.end() && colon == std::string::npos)
            return false;
        std::string filling = given == parameters.end() ? blank.substr(colon + 1) : given->value;
        // Findings about this value then point to where it was given, not to the piece.
        if (given != parameters.end())
            attribute.where = given->where;
        value.replace(from, to + 1 - from, filling);
        // Goes on behind the filling, so braces within a filled-in value are not taken for blanks.
        from += filling.size();
    }
    return true;
}

} // namespace

void Pieces::releaseAll()
{
    kept_.clear();
}

std::optional<Element> Pieces::read(const std::string& file)
{
    open_ = {file};
    auto root = Element::read(file, findings_);
    return root ? complete(*root, {}) : std::nullopt;
}

/// Fills the blanks in an element and all below it, and puts in the pieces. The element also gets the attributes in
/// `more`. They replace its own of the same names, except `sheet`, whose sheets are added to the element's own.
std::optional<Element> Pieces::complete(const Element& element, const Attributes& parameters, const Attributes& more)
{
    std::optional<Element> whole = Element{element.name, element.where};
    for (Element::Attribute attribute : element.attributes)
        if (fillBlanks(attribute, parameters))
            whole->attributes.push_back(std::move(attribute));
    for (Element::Attribute attribute : more) {
        if (auto own = whole->take(attribute.name); own && attribute.name == "sheet")
            attribute.value += " " + own->value;
        whole->attributes.push_back(std::move(attribute));
    }
    // From here on `whole` is the root of the piece. The children of <Use> are added after the
    // piece's own, and their blanks are filled with the parameters of the file in which they
    // stand.
    if (element.name == "Use")
        whole = pieceFor(std::move(*whole));
    if (whole)
        for (const Element& child : element.children)
            if (auto completed = complete(child, parameters))
                whole->children.push_back(std::move(*completed));
    return whole;
}

std::optional<Element> Pieces::pieceFor(Element use)
{
    auto layout = use.take("layout"), animation = use.take("animation");
    if (!layout && !animation) {
        findings_.add(use.where, "<Use> names no layout");
        return std::nullopt;
    }
    const std::string file = layout ? "layout/" + layout->value + ".xml" : "animate/" + animation->value + ".xml";
    // open_ holds the chain of files that are being put in. Without this check, a file that uses
    // itself, even by way of others, would recurse without end. Using a piece twice side by side
    // is fine, as it is popped in between.
    if (std::find(open_.begin(), open_.end(), file) != open_.end()) {
        findings_.add(use.where, file + " uses itself");
        return std::nullopt;
    }
    auto piece = readPiece(file, findings_);
    if (!piece) {
        findings_.add(use.where, "cannot use " + file);
        return std::nullopt;
    }
    // Attributes that fit a blank go to the front and become parameters; the rest go to the root.
    auto forRoot = std::partition(use.attributes.begin(), use.attributes.end(),
                                  [&](const auto& attribute) { return hasBlank(*piece, attribute.name); });
    open_.push_back(file);
    auto root = complete(*piece, {use.attributes.begin(), forRoot}, {forRoot, use.attributes.end()});
    open_.pop_back();
    return root;
}
