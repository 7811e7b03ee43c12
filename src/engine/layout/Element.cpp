/*
 * Turns an XML file into a tree of Element values in which every element and attribute knows its
 * file and line, so that later findings can point there. One LineCounter accompanies the whole
 * conversion and only counts forwards, which is why elements are visited in document order. The
 * taking methods remove what they return, so a caller is left with what it has not dealt with yet.
 */
#include "engine/layout/Element.h"

#include "engine/io/Files.h"

#include <algorithm>
#include <pugixml.hpp>

namespace {

/// Finds the line in which a position of a text lies. Positions have to be asked for in ascending order.
class LineCounter {
public:
    LineCounter(std::string file, const std::string& text) : file_(std::move(file)), text_(text) {}

    // Counts only the line breaks since the last position, so a whole file costs a single pass. An
    // earlier position yields the line reached so far.
    std::string where(ptrdiff_t place)
    {
        size_t to = std::clamp<size_t>(size_t(place), counted_, text_.size());
        line_ += std::count(text_.begin() + ptrdiff_t(counted_), text_.begin() + ptrdiff_t(to), '\n');
        counted_ = to;
        return file_ + ":" + std::to_string(line_);
    }

private:
    std::string file_;
    // Only a reference: the text has to outlive the counter.
    const std::string& text_;
    size_t counted_ = 0;
    ptrdiff_t line_ = 1;
};

Element convert(pugi::xml_node node, LineCounter& lines)
{
    // An element asks for its line before its children do, which keeps the positions ascending.
    // Its attributes share that line, even when they are written further down.
    Element element{node.name(), lines.where(node.offset_debug())};
    for (pugi::xml_attribute attribute : node.attributes())
        element.attributes.push_back({attribute.name(), attribute.value(), element.where});
    for (pugi::xml_node child : node.children())
        if (child.type() == pugi::node_element)
            element.children.push_back(convert(child, lines));
    return element;
}

} // namespace

std::optional<Element> Element::read(const std::string& file, Findings& findings)
{
    auto text = Files::read(file);
    if (!text) {
        findings.add(file, "there is no such file");
        return std::nullopt;
    }
    LineCounter lines(file, *text);
    pugi::xml_document document;
    auto result = document.load_buffer(text->data(), text->size(), pugi::parse_default, pugi::encoding_utf8);
    if (!result) {
        findings.add(lines.where(result.offset), result.description());
        return std::nullopt;
    }
    return convert(document.document_element(), lines);
}

const Element::Attribute* Element::attribute(const std::string& name) const
{
    auto found = std::find_if(attributes.begin(), attributes.end(), [&](const auto& a) { return a.name == name; });
    return found == attributes.end() ? nullptr : &*found;
}

std::optional<Element::Attribute> Element::take(const std::string& name)
{
    const Attribute* found = attribute(name);
    if (!found)
        return std::nullopt;
    // Copied first, since `found` points into the vector that erase() shifts.
    Attribute taken = *found;
    attributes.erase(attributes.begin() + (found - attributes.data()));
    return taken;
}

std::vector<Element> Element::takeChildren(const std::string& name)
{
    // Stable, so that both the children taken and those that stay keep their order.
    auto rest =
        std::stable_partition(children.begin(), children.end(), [&](const Element& c) { return c.name != name; });
    std::vector<Element> taken(std::make_move_iterator(rest), std::make_move_iterator(children.end()));
    children.erase(rest, children.end());
    return taken;
}

std::string plainName(const std::string& clientName)
{
    std::string name = clientName.rfind("res/", 0) == 0 ? clientName.substr(4) : clientName;
    // The ending is looked for behind the last slash only: "res/a.b/c.csb" becomes "a.b/c".
    size_t file = name.rfind('/') + 1;
    return name.substr(0, name.find('.', file));
}
