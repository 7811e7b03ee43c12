/*
 * Turns a sheet into plain SVG texts, with variables, sums, references to other files, captions
 * and emoji worked out. `frames` and `whole` lead to `picture`, which builds a new document and
 * lets `copy` walk down the source, element by element. A Scope goes along by value with the file,
 * the variables and the size of the viewport, so that what an element sets reaches only its
 * descendants. `evaluate` works out attributes, and `define` copies what they refer to into the
 * defs of the picture. As those are a member, pictures must be made in turn.
 */
#include "SvgExpander.h"

#include "Emoji.h"
#include "Length.h"
#include "Text.h"

#include <glib.h>

#include <algorithm>
#include <sstream>

namespace {

// Levels of elements, those entered through references included. A piece that refers to itself
// would otherwise go on without end.
constexpr int kDeepest = 50;

bool isOneOf(const std::string& name, std::initializer_list<const char*> names)
{
    return std::find(names.begin(), names.end(), name) != names.end();
}

/// A name that a drawing program uses for notes of its own, as in "inkscape:label".
bool isForeign(const std::string& name)
{
    // So "xlink:href" is foreign too, and is read by `referenceOf` instead, while "xml:space" is
    // kept.
    return name.rfind("xmlns", 0) == 0 || (name.find(':') != std::string::npos && name.rfind("xml:", 0) != 0);
}

/// Whether an element shows nothing where it stands.
bool isHidden(pugi::xml_node node)
{
    // Text counts as hidden as well, so `copyChildren` looks for it first. What stands in defs is
    // copied when something refers to it.
    return node.type() != pugi::node_element || isForeign(node.name()) ||
           isOneOf(node.name(), {"defs", "symbol", "style", "title", "desc", "metadata"});
}

std::string referenceOf(pugi::xml_node node)
{
    const pugi::xml_attribute plain = node.attribute("href");
    return plain ? plain.value() : node.attribute("xlink:href").value();
}

void set(pugi::xml_node node, const char* name, const std::string& value)
{
    pugi::xml_attribute attribute = node.attribute(name);
    if (!attribute)
        attribute = node.append_attribute(name);
    attribute.set_value(value.c_str());
}

/// The bracket that closes the one before `from`.
size_t closingBracket(const std::string& text, size_t from)
{
    // In "var(--a, calc(1 + 2))" the count starts at 1 inside var, rises to 2 in calc, and falls
    // to 0 at the last bracket.
    for (int open = 1; from < text.size(); ++from) {
        open += text[from] == '(' ? 1 : text[from] == ')' ? -1 : 0;
        if (open == 0)
            return from;
    }
    return std::string::npos;
}

/// Puts the answer of replace(inside) in the place of every "name(inside)".
template <class Replace> std::string replaceCalls(std::string text, const std::string& name, Replace replace)
{
    for (size_t start = 0; (start = text.find(name + "(", start)) != std::string::npos;) {
        const size_t inside = start + name.size() + 1, end = closingBracket(text, inside);
        if (end == std::string::npos)
            break;
        const std::string replacement = replace(text.substr(inside, end - inside));
        text.replace(start, end + 1 - start, replacement);
        // Goes on behind the answer. `evaluate` replaces url(...) by another url(...), which would
        // be found again without end.
        start += replacement.size();
    }
    return text;
}

bool hasLetters(const std::string& text)
{
    return std::any_of(text.begin(), text.end(), [](unsigned char c) { return c > 127 || std::isalpha(c); });
}

/// Dosis, and the fonts that have what it lacks. Chinese characters differ between the two scripts.
std::string fontsFor(const std::string& language)
{
    return std::string("Dosis, Noto Sans Arabic, Noto Sans CJK ") + (language == "tw" ? "TC" : "SC");
}

} // namespace

// `file` uses `sources_` and `files_`, so the class must declare both before `sheet_`.
SvgExpander::SvgExpander(Sources& sources, const std::string& name, const Captions* captions)
    : sources_(sources), captions_(captions), sheet_(file(name))
{
}

// ---- Pictures

bool SvgExpander::isEmpty() const
{
    const auto children = sheet_.root().children();
    return std::all_of(children.begin(), children.end(), isHidden);
}

double SvgExpander::density() const
{
    const double density = sheet_.root().attribute("data-density").as_double(1);
    if (density <= 0)
        throw sheet_.problem(sheet_.root(), "data-density is the number of texels to a point");
    return density;
}

Problem SvgExpander::problem(const std::string& frame, const std::string& message) const
{
    const pugi::xml_node node = sheet_.byId(frame);
    return sheet_.problem(node ? node : sheet_.root(), message);
}

std::vector<PlainSvg> SvgExpander::frames()
{
    std::vector<PlainSvg> frames;
    for (pugi::xml_node node : sheet_.root().children("svg")) {
        const std::string id = node.attribute("id").value();
        if (id.empty())
            continue;
        if (sheet_.byId(id) != node)
            throw sheet_.problem(node, "there are two frames " + id);
        frames.push_back(picture(node));
    }
    return frames;
}

PlainSvg SvgExpander::whole()
{
    return picture(sheet_.root());
}

PlainSvg SvgExpander::measure(pugi::xml_node source) const
{
    PlainSvg plain{source.attribute("id").value(), source.attribute("width").as_double(),
                   source.attribute("height").as_double()};
    if (plain.width <= 0 || plain.height <= 0)
        throw sheet_.problem(source, "this needs a width and a height in points");
    if (const pugi::xml_attribute corners = source.attribute("data-corners")) {
        // "12" means corners of 12 by 12, "12 8" of 12 by 8. A first word that is no number leaves
        // 0, which is refused below, as is 20 for a width of 40.
        std::istringstream numbers(corners.value());
        if (numbers >> plain.cornerWidth && !(numbers >> plain.cornerHeight))
            plain.cornerHeight = plain.cornerWidth;
        if (std::min(plain.cornerWidth, plain.cornerHeight) <= 0 || plain.cornerWidth * 2 >= plain.width ||
            plain.cornerHeight * 2 >= plain.height)
            throw sheet_.problem(source, "data-corners leave nothing to stretch");
    }
    return plain;
}

PlainSvg SvgExpander::picture(pugi::xml_node source)
{
    PlainSvg plain = measure(source);
    pugi::xml_document document;
    pugi::xml_node root = document.append_child("svg");
    // Must stand before anything is copied, because `define` adds to it.
    definitions_ = root.append_child("defs");
    Scope scope{&sheet_, {}, plain.width, plain.height};
    const std::string language = captions_ ? captions_->language() : "en";
    // A class with the name of the language can set variables, which the style of the root may
    // then replace.
    for (const auto& [name, value] : sheet_.style().forClasses(language))
        scope.variables[name] = value;
    const std::string style = takeStyle(scope, sheet_.root());
    // A frame gets the attributes of the sheet's root as well, such as its fill. The size and the
    // viewBox are then overwritten with those of the picture.
    copyAttributes(scope, sheet_.root(), root, style);
    if (!root.attribute("font-family"))
        set(root, "font-family", fontsFor(language));
    if (!root.attribute("font-weight"))
        set(root, "font-weight", "800");
    set(root, "xmlns", "http://www.w3.org/2000/svg");
    set(root, "width", number(plain.width));
    set(root, "height", number(plain.height));
    set(root, "viewBox", "0 0 " + number(plain.width) + " " + number(plain.height));

    pugi::xml_node content = copy(scope, source, root);
    // They place the frame on the sheet. Here a frame at x 200 would be pushed out of a picture
    // 100 wide.
    content.remove_attribute("x");
    content.remove_attribute("y");
    std::ostringstream text;
    document.save(text, "", pugi::format_raw | pugi::format_no_declaration);
    plain.text = text.str();
    return plain;
}

// ---- Elements

pugi::xml_node SvgExpander::copy(Scope scope, pugi::xml_node from, pugi::xml_node to)
{
    if (++scope.depth > kDeepest)
        throw scope.file->problem(from, "this piece is made of itself");
    const bool isUse = from.name() == std::string("use");
    pugi::xml_node node = to.append_child(isUse ? "g" : from.name());
    // Before the attributes, because it puts the element's own variables into the scope.
    const std::string style = takeStyle(scope, from);
    copyAttributes(scope, from, node, style);
    if (isUse)
        use(scope, from, node);
    // After the attributes, as it reads the width and height that they have set, and before the
    // children, which are measured by them.
    if (from.name() == std::string("svg"))
        enterViewport(scope, from, node);
    copyChildren(scope, from, node);
    return node;
}

void SvgExpander::copyChildren(const Scope& scope, pugi::xml_node from, pugi::xml_node to)
{
    for (pugi::xml_node child : from.children()) {
        if (child.type() == pugi::node_pcdata || child.type() == pugi::node_cdata)
            copyText(scope, child, to);
        else if (!isHidden(child))
            copy(scope, child, to);
    }
}

void SvgExpander::copyAttributes(const Scope& scope, pugi::xml_node from, pugi::xml_node to, const std::string& style)
{
    const std::string element = from.name();
    for (pugi::xml_attribute attribute : from.attributes()) {
        const std::string name = attribute.name();
        const bool isPlace = element == "use" && isOneOf(name, {"x", "y", "width", "height"});
        // Ids are dropped because one piece can be copied many times; `define` gives new ones.
        // Class and style arrive together in `style`.
        if (!isPlace && !isForeign(name) && !isOneOf(name, {"id", "class", "style", "href"}))
            set(to, name.c_str(), evaluate(scope, name, attribute.value(), from));
    }
    if (!style.empty())
        set(to, "style", evaluate(scope, "style", style, from));
    if (element == "image")
        set(to, "href", emoji(scope, from));
    else if (element != "use" && !referenceOf(from).empty())
        set(to, "href", define(scope, from, referenceOf(from)));
}

void SvgExpander::copyText(const Scope& scope, pugi::xml_node text, pugi::xml_node to)
{
    const std::string english = trim(text.value());
    if (!captions_ || !hasLetters(english)) {
        to.append_child(pugi::node_pcdata).set_value(text.value());
        return;
    }
    const std::string translation = captions_->translate(english);
    if (translation.empty())
        throw scope.file->problem(text, "\"" + english + "\" is not in texts.txt");
    to.append_child(pugi::node_pcdata).set_value(translation.c_str());
}

void SvgExpander::use(const Scope& scope, pugi::xml_node from, pugi::xml_node to)
{
    const Target target = find(scope, from, referenceOf(from));
    // The piece keeps the variables and the viewport of the place that uses it, but its classes
    // and its "#id" references are looked up in its own file.
    Scope inner = scope;
    inner.file = target.file;
    if (isOneOf(target.node.name(), {"symbol", "svg"}))
        return useViewport(scope, from, inner, target.node, to);
    // A group of its own, because `to` may already carry a transform from the use.
    pugi::xml_node moved = to.append_child("g");
    const std::string x = evaluate(scope, "x", from.attribute("x").as_string("0"), from);
    const std::string y = evaluate(scope, "y", from.attribute("y").as_string("0"), from);
    set(moved, "transform", "translate(" + x + " " + y + ")");
    copy(inner, target.node, moved);
}

void SvgExpander::useViewport(const Scope& outer, pugi::xml_node from, Scope inner, pugi::xml_node target,
                              pugi::xml_node to)
{
    pugi::xml_node viewport = to.append_child("svg");
    const std::string style = takeStyle(inner, target);
    copyAttributes(inner, target, viewport, style);
    // The use has the last word on place and size. Its values are worked out in the scope around
    // it, where variables of the target are unknown.
    for (const char* name : {"x", "y", "width", "height"})
        if (from.attribute(name))
            set(viewport, name, evaluate(outer, name, from.attribute(name).value(), from));
    enterViewport(inner, target, viewport);
    copyChildren(inner, target, viewport);
}

std::string SvgExpander::emoji(const Scope& scope, pugi::xml_node image) const
{
    const std::string reference = withVariables(scope, image, referenceOf(image)), scheme = "emoji:";
    if (reference.rfind(scheme, 0) != 0)
        throw scope.file->problem(image, "an image can only be an emoji, as in href=\"emoji:🌹\"");
    const std::string png = emojiPng(reference.substr(scheme.size()));
    if (png.empty())
        throw scope.file->problem(image, "there is no emoji \"" + reference.substr(scheme.size()) + "\"");
    char* text = g_base64_encode(reinterpret_cast<const guchar*>(png.data()), png.size());
    std::string data = std::string("data:image/png;base64,") + text;
    g_free(text);
    return data;
}

// ---- Values

std::string SvgExpander::takeStyle(Scope& scope, pugi::xml_node node) const
{
    Stylesheet::Declarations all = scope.file->style().forClasses(node.attribute("class").value());
    const Stylesheet::Declarations own = Stylesheet::parse(node.attribute("style").value());
    // The element's own style comes last, so it wins over its classes.
    all.insert(all.end(), own.begin(), own.end());
    std::string rest;
    for (const auto& [name, value] : all) {
        // Worked out at once, so a value can use only variables set before it, and "--a: var(--a)"
        // takes the earlier one. From "--face: red; fill: var(--face)" only "fill:var(--face);" is
        // returned, for `evaluate` to finish.
        if (name.rfind("--", 0) == 0)
            scope.variables[name] = withVariables(scope, node, value);
        else
            rest += name + ":" + value + ";";
    }
    return rest;
}

void SvgExpander::enterViewport(Scope& scope, pugi::xml_node place, pugi::xml_node viewport) const
{
    const auto width = lengthOf(viewport.attribute("width").as_string("100%"), scope.width);
    const auto height = lengthOf(viewport.attribute("height").as_string("100%"), scope.height);
    if (!width || !height)
        throw scope.file->problem(place, "the width or height is no length");
    scope.width = *width;
    scope.height = *height;
    // Inside, lengths count in units of the viewBox: "0 0 24 24" on a width of 48 leaves 24 as the
    // whole width.
    if (double x, y; viewport.attribute("viewBox"))
        std::istringstream(viewport.attribute("viewBox").value()) >> x >> y >> scope.width >> scope.height;
}

std::string SvgExpander::withVariables(const Scope& scope, pugi::xml_node place, const std::string& value) const
{
    return replaceCalls(value, "var", [&](const std::string& inside) {
        // Only the first comma parts the name from the fallback, so "var(--a, var(--b, 3))" falls
        // back to "var(--b, 3)", which is worked out in turn.
        const size_t comma = inside.find(',');
        const auto variable = scope.variables.find(trim(inside.substr(0, comma)));
        if (variable != scope.variables.end())
            return variable->second;
        if (comma == std::string::npos)
            throw scope.file->problem(place, "nothing sets " + inside);
        return withVariables(scope, place, trim(inside.substr(comma + 1)));
    });
}

std::string SvgExpander::evaluate(const Scope& scope, const std::string& name, const std::string& value,
                                  pugi::xml_node place)
{
    // Percentages of these go by the height, all others by the width: in a viewport of 200 by 80,
    // calc(50%) is 40 for y and 100 for x.
    const bool upright = isOneOf(name, {"y", "height", "cy", "ry", "y1", "y2", "dy", "fy"});
    // Variables first, since they may stand inside calc or hold one, then the sums, then the
    // references.
    const std::string sums = replaceCalls(withVariables(scope, place, value), "calc", [&](const std::string& inside) {
        const auto length = lengthOf(inside, upright ? scope.height : scope.width);
        if (!length)
            throw scope.file->problem(place, "cannot calculate " + inside);
        return number(*length);
    });
    return replaceCalls(sums, "url",
                        [&](const std::string& inside) { return "url(" + define(scope, place, trim(inside)) + ")"; });
}

// ---- References

SvgExpander::Target SvgExpander::find(const Scope& scope, pugi::xml_node place, const std::string& reference)
{
    const std::string name = withVariables(scope, place, reference);
    const size_t hash = name.find('#');
    if (hash == std::string::npos)
        throw scope.file->problem(place, "expected file.svg#id or #id, not \"" + name + "\"");
    const std::string path = hash == 0 ? scope.file->name() : scope.file->resolve(name.substr(0, hash));
    if (!sources_.exists(path))
        throw scope.file->problem(place, "there is no file " + path);
    const Target target{&file(path), file(path).byId(name.substr(hash + 1))};
    if (!target.node)
        throw scope.file->problem(place, "there is no " + name);
    return target;
}

std::string SvgExpander::define(const Scope& scope, pugi::xml_node place, const std::string& reference)
{
    const Target target = find(scope, place, reference);
    Scope inner = scope;
    inner.file = target.file;
    // Each reference gets a copy and an id of its own, since the same gradient can look different
    // under other variables. The number is taken before the copy, which may define more: the outer
    // one is d1, the one inside it d2.
    const std::string id = "d" + std::to_string(++definitionCount_);
    pugi::xml_node definition = copy(inner, target.node, definitions_);
    set(definition, "id", id);
    return "#" + id;
}

const SvgFile& SvgExpander::file(const std::string& name)
{
    // Files are read once and stay at their address, so a Target may keep pointing to them. If
    // reading throws, the entry stays null and the next call tries again.
    std::unique_ptr<SvgFile>& file = files_[name];
    if (!file)
        file = std::make_unique<SvgFile>(sources_, name);
    return *file;
}
