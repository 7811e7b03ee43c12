/*
 * Turns the elements of an XML file into a tree of blueprints, calling itself for children and for
 * the pieces that <Use> brings in. Attributes travel inwards: what a <Use> says either fills
 * blanks in the piece or takes precedence over the piece's root element. The chain of files being
 * read is kept in open_ to stop a piece from using itself. Mistakes are reported and reading goes
 * on, so one run finds as many as possible.
 */
#include "engine/layout/LayoutReader.h"

#include <algorithm>

namespace {

/// Whether an attribute of the element, or of one below it, has a blank for this parameter.
bool hasBlank(pugi::xml_node element, const std::string& parameter)
{
    for (pugi::xml_attribute attribute : element.attributes()) {
        std::string value = attribute.value();
        // The character after the name has to match too, so the parameter "text" is not mistaken
        // for the blank "{textSize}".
        if (value.find("{" + parameter + "}") != std::string::npos ||
            value.find("{" + parameter + ":") != std::string::npos)
            return true;
    }
    return std::any_of(element.begin(), element.end(),
                       [&](pugi::xml_node child) { return hasBlank(child, parameter); });
}

} // namespace

std::optional<Blueprint> LayoutReader::read(const XmlFile& file)
{
    // Begins with the file itself, so a piece that leads back to it is noticed.
    open_ = {file.name()};
    return readElement({&file, file.root()}, {}, {});
}

std::optional<Blueprint> LayoutReader::readElement(Place place, const Attributes& parameters, Attributes attributes)
{
    addAttributes(place, parameters, attributes);
    std::optional<Blueprint> blueprint;
    if (std::string name = place.element.name(); name == "Use") {
        blueprint = readUse(place, std::move(attributes));
    } else if (const NodeKind* kind = NodeKind::find(name)) {
        blueprint.emplace().kind = kind;
        addSetters(*blueprint, attributes);
    } else {
        // Leaves the blueprint empty, so the children of an unknown element are not read either.
        report(place, "there is no <" + name + ">");
    }
    // Children written inside a <Use> are added after the piece's own, and their blanks are filled
    // from the file that contains the <Use>, not from its attributes.
    if (blueprint)
        readChildren(place, parameters, *blueprint);
    return blueprint;
}

/// Attributes for which the piece has a blank go there, the others replace those of its root element.
std::optional<Blueprint> LayoutReader::readUse(Place place, Attributes attributes)
{
    // Taken out, so that it does not reach the piece as an attribute.
    auto named = attributes.extract("layout");
    if (named.empty()) {
        report(place, "<Use> does not say which layout");
        return std::nullopt;
    }
    const std::string name = "layout/" + named.mapped().value + ".xml";
    // Only files still being read count: using a piece twice side by side is fine, because its
    // name is removed after each use.
    if (std::find(open_.begin(), open_.end(), name) != open_.end()) {
        report(place, name + " uses itself");
        return std::nullopt;
    }
    auto piece = XmlFile::keep(name, findings_);
    if (!piece) {
        report(place, "uses what cannot be read");
        return std::nullopt;
    }
    Attributes parameters;
    for (auto it = attributes.begin(); it != attributes.end();) {
        // Fetched beforehand, since `it` cannot be advanced once its entry has been extracted.
        auto next = std::next(it);
        if (hasBlank(piece->root(), it->first))
            parameters.insert(attributes.extract(it));
        it = next;
    }
    open_.push_back(name);
    auto blueprint = readElement({piece.get(), piece->root()}, parameters, std::move(attributes));
    open_.pop_back();
    return blueprint;
}

void LayoutReader::readChildren(Place place, const Attributes& parameters, Blueprint& parent)
{
    // Movements are skipped directly below a file's root only; deeper down the name is treated
    // like any other element.
    bool isRoot = place.element == place.file->root();
    for (pugi::xml_node child : place.element.children()) {
        if (child.type() != pugi::node_element || (isRoot && child.name() == std::string("Movement")))
            continue;
        if (auto blueprint = readElement({place.file, child}, parameters, {}))
            parent.children.push_back(std::move(*blueprint));
    }
}

void LayoutReader::addSetters(Blueprint& blueprint, const Attributes& attributes)
{
    size_t understood = 0;
    // Goes by the order of the kind, not of the file, so a setter can rely on those listed before
    // it, as a button's text does on its pictures.
    for (const NodeKind::Attribute& known : blueprint.kind->attributes()) {
        auto given = attributes.find(known.name);
        if (given == attributes.end())
            continue;
        // Counted before the value is read, so a bad value is not taken for an unknown attribute.
        // Only if the count falls short are the names searched for strangers.
        ++understood;
        const Attribute& attribute = given->second;
        try {
            blueprint.setters.push_back(known.read(attribute.value));
        } catch (const std::invalid_argument& error) {
            report(attribute.place, known.name + ": " + error.what());
        }
        if (known.isPicture && findings_.knowsPicture && !findings_.knowsPicture(attribute.value))
            report(attribute.place, "there is no picture " + attribute.value);
    }
    if (understood == attributes.size())
        return;
    for (const auto& [name, attribute] : attributes)
        if (!blueprint.kind->hasAttribute(name))
            report(attribute.place, "<" + blueprint.kind->name() + "> has no attribute " + name);
}

/// Adds what the element says to what those who use it have said already.
void LayoutReader::addAttributes(Place place, const Attributes& parameters, Attributes& attributes)
{
    // emplace() keeps an entry that exists: with width="80" on the <Use>, a width="50" on the
    // piece's root is ignored. An attribute with an open blank is left out altogether.
    for (pugi::xml_attribute attribute : place.element.attributes())
        if (auto filled = fillIn({attribute.value(), place}, parameters))
            attributes.emplace(attribute.name(), std::move(*filled));
}

/// Puts parameters into the blanks "{name}" and "{name:otherwise}" of a value. Nothing when one is left open.
std::optional<LayoutReader::Attribute> LayoutReader::fillIn(Attribute attribute, const Attributes& parameters)
{
    std::string& value = attribute.value;
    // "{x:10} 5" becomes "10 5", or "3 5" if the parameter x is 3. A brace that is never closed
    // stays as it is.
    for (size_t from = value.find('{'); from != std::string::npos; from = value.find('{', from)) {
        size_t to = value.find('}', from);
        if (to == std::string::npos)
            break;
        std::string blank = value.substr(from + 1, to - from - 1);
        // Only the first colon separates, so "{keys:0:1}" has the default "0:1".
        size_t colon = blank.find(':');
        auto given = parameters.find(blank.substr(0, colon));
        if (given == parameters.end() && colon == std::string::npos)
            return std::nullopt;
        std::string filling = given == parameters.end() ? blank.substr(colon + 1) : given->second.value;
        // A mistake in the value is then reported where the parameter was written, not where the
        // blank is.
        if (given != parameters.end())
            attribute.place = given->second.place;
        value.replace(from, to + 1 - from, filling);
        // Goes on behind the filling, so braces inside it are not filled in turn and cannot cause
        // an endless loop.
        from += filling.size();
    }
    return attribute;
}

void LayoutReader::report(Place place, const std::string& what)
{
    findings_.lines.push_back(place.file->where(place.element) + ": " + what);
}
