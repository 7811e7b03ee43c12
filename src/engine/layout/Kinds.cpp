/*
 * Defines which elements a layout file may contain and which attributes each of them understands,
 * every attribute being paired with the function that applies its value to a node. The small
 * structs at the top exist so that the type of a setter's parameter selects the readValue()
 * overload that parses the text. Kinds build on one another through like(), with plainNode() at
 * the bottom, so a general kind has to be complete before a special one refers to it.
 * NodeKind::find() gathers them all on its first call and answers from that list from then on.
 */
#include "engine/layout/NodeKind.h"
#include "engine/layout/Placement.h"
#include "engine/nodes/Clip.h"
#include "engine/nodes/ColorLayer.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/NineSlice.h"
#include "engine/nodes/Progress.h"
#include "engine/nodes/Sprite.h"
#include "engine/ui/CheckBox.h"
#include "engine/ui/ListView.h"
#include "engine/ui/PageView.h"
#include "engine/ui/TextField.h"

#include <algorithm>

namespace {

// ---- Values of a single attribute

struct Outline {
    Color color;
    float width = 0;
};

/// "#00000080 2 -2 1": a colour, how far right and up it lies, and how blurred it is.
struct Shadow {
    Color color;
    Vec2 offset;
    float blur = 0;
};

// The initial values count where the text is silent: a single word sets only the horizontal side
// and leaves the vertical one centred.
struct Align {
    HAlign horizontal = HAlign::Start;
    VAlign vertical = VAlign::Centre;
};

// Wraps the enum of Progress, as the structs below do with theirs, to give its words a readValue()
// overload of their own.
struct Filling {
    Progress::Kind kind;
};

struct Way {
    ScrollView::Direction direction;
};

struct Gravity {
    ListView::Gravity side;
};

// Needed because `mirror` is no plain yes or no: besides "true" and "false" it knows "picture".
struct Mirroring {
    Placement::Mirror mirror;
};

// Splits at the first space: "#00000080 2 -2 1" gives the colour "#00000080" and the numbers " 2
// -2 1". `least` and `most` say how many numbers the attribute allows.
std::vector<float> readColorAndNumbers(const std::string& text, Color& color, size_t least, size_t most)
{
    // Without a space the whole text is the colour and the rest is empty; substr() accepts a start
    // equal to the size, but not npos.
    size_t space = std::min(text.find(' '), text.size());
    readValue(text.substr(0, space), color);
    return readNumbers(text.substr(space), least, most);
}

void readValue(const std::string& text, Outline& value)
{
    // Exactly one number is asked for, which is what makes taking [0] possible.
    value.width = readColorAndNumbers(text, value.color, 1, 1)[0];
}

void readValue(const std::string& text, Shadow& value)
{
    // The blur may be left out: "#00000080 2 -2" gives the offset (2, -2) and a blur of 0.
    auto numbers = readColorAndNumbers(text, value.color, 2, 3);
    value.offset = {numbers[0], numbers[1]};
    value.blur = numbers.size() > 2 ? numbers[2] : 0;
}

void readValue(const std::string& text, Align& value)
{
    // The first word is always looked up among the horizontal sides, so a vertical one such as
    // "top" cannot stand alone; "centre top" is the way to write it.
    auto words = splitWords(text);
    if (words.empty() || words.size() > 2)
        throw std::invalid_argument("\"" + text + "\" is not like \"left\" or \"left top\"");
    value.horizontal = choose<HAlign>(
        words[0],
        {{"start", HAlign::Start}, {"left", HAlign::Left}, {"centre", HAlign::Centre}, {"right", HAlign::Right}});
    if (words.size() > 1)
        value.vertical =
            choose<VAlign>(words[1], {{"top", VAlign::Top}, {"centre", VAlign::Centre}, {"bottom", VAlign::Bottom}});
}

void readValue(const std::string& text, Filling& value)
{
    // The words for the two straight directions name the side where the filling begins, those for
    // the round ones the sense in which it turns.
    value.kind = choose<Progress::Kind>(text, {{"left", Progress::Kind::FromLeft},
                                               {"bottom", Progress::Kind::FromBottom},
                                               {"clockwise", Progress::Kind::Clockwise},
                                               {"counterclockwise", Progress::Kind::CounterClockwise}});
}

void readValue(const std::string& text, Way& value)
{
    value.direction = choose<ScrollView::Direction>(text, {{"vertical", ScrollView::Direction::Vertical},
                                                           {"horizontal", ScrollView::Direction::Horizontal},
                                                           {"both", ScrollView::Direction::Both}});
}

void readValue(const std::string& text, Gravity& value)
{
    value.side = choose<ListView::Gravity>(
        text,
        {{"start", ListView::Gravity::Start}, {"centre", ListView::Gravity::Centre}, {"end", ListView::Gravity::End}});
}

void readValue(const std::string& text, Mirroring& value)
{
    // "true" selects Mirror::Place and "picture" selects Mirror::Picture, so these are two
    // different effects and not degrees of one.
    value.mirror = choose<Placement::Mirror>(text, {{"true", Placement::Mirror::Place},
                                                    {"false", Placement::Mirror::No},
                                                    {"picture", Placement::Mirror::Picture}});
}

// ---- The attributes of each kind of node

template <Placement::Side side> void place(Node& node, Length length)
{
    // The side is a template argument so that place<Placement::X> and its siblings are functions
    // of just a node and a length, which with() can take like any other setter.
    Placement::set(node, side, length);
}

// Built on the first call and kept for the rest of the run, so the reference that it returns stays
// valid and the other kinds can all refer to the same one.
const NodeKind& plainNode()
{
    // Lambdas stand where a setter is overloaded or wants more than one value. scaleX passes on
    // the current scaleY and the other way round, so with both given, neither undoes the other,
    // whichever is applied first. `scale` sets both axes and overwrites what came before.
    static const NodeKind node =
        KindOf<Node>("Node")
            .with("name", &Node::setName)
            .with("tag", &Node::setTag)
            .with("z", &Node::setZ)
            .with("anchor", &Node::setAnchor)
            .with("width", place<Placement::Width>)
            .with("widest", &Placement::setWidest)
            .with("height", place<Placement::Height>)
            .with("x", place<Placement::X>)
            .with("y", place<Placement::Y>)
            .with("scale", [](Node& node, float scale) { node.setScale(scale); })
            .with("scaleX", [](Node& node, float scale) { node.setScale(scale, node.scaleY()); })
            .with("scaleY", [](Node& node, float scale) { node.setScale(node.scaleX(), scale); })
            .with("rotation", &Node::setRotation)
            .with("visible", &Node::setVisible)
            .with("opacity", &Node::setOpacity)
            .with("cascadesOpacity", &Node::setCascadesOpacity)
            .with("color", &Node::setColor)
            .with("grey", &Node::setGrey)
            .with("mirror", [](Node& node, Mirroring given) { Placement::setMirror(node, given.mirror); })
            .with("needsPause", [](Node& node, bool needsPause) { node.needsPause = needsPause; });
    return node;
}

std::vector<NodeKind> pictureKinds()
{
    // Progress and ColorLayer bring a function that makes the node, because they are constructed
    // with arguments. These are only starting values: `from` replaces the kind of a Progress, and
    // `color`, which comes from plainNode(), can replace the black. flipX and flipY each pass on
    // the other's current state, as the scales do.
    return {
        KindOf<Sprite>("Sprite")
            .with("picture", [](Sprite& sprite, const PictureName& name) { sprite.setPicture(name); })
            .with("flipX", [](Sprite& sprite, bool flip) { sprite.setFlip(flip, sprite.flipY()); })
            .with("flipY", [](Sprite& sprite, bool flip) { sprite.setFlip(sprite.flipX(), flip); })
            .like(plainNode()),
        KindOf<NineSlice>("NineSlice")
            .with("picture", [](NineSlice& slice, const PictureName& name) { slice.setPicture(name); })
            .with("middle", &NineSlice::setMiddle)
            .like(plainNode()),
        KindOf<Progress>("Progress", [] { return std::make_unique<Progress>("", Progress::Kind::FromLeft); })
            .with("picture", [](Progress& progress, const PictureName& name) { progress.setPicture(name); })
            .with("from", [](Progress& progress, Filling from) { progress.setKind(from.kind); })
            .with("percent", &Progress::setPercent)
            .like(plainNode()),
        KindOf<ColorLayer>("ColorLayer", [] { return std::make_unique<ColorLayer>(Color::black()); }).like(plainNode()),
        KindOf<Clip>("Clip")
            .with("threshold", &Clip::setAlphaThreshold)
            .with("inverted", &Clip::setInverted)
            .adoptWith([](Clip& clip, std::unique_ptr<Node> child) {
                // The order of the children matters: the first one becomes the stencil and each
                // later one is added as content. Of three children, the first gives the shape and
                // the other two are clipped by it.
                if (clip.stencil())
                    clip.add(std::move(child));
                else
                    clip.setStencil(std::move(child));
            })
            .like(plainNode()),
    };
}

// Adds the text attributes to any kind that has a Label somewhere. `label` finds it in the node: a
// Label returns itself, a Button its title.
template <class T> KindOf<T> withText(KindOf<T> kind, Label& (*label)(T&))
{
    // Captures by value, because the setters are kept and run long after this call has returned; a
    // reference to `label` would dangle by then.
    return kind.with("text", [=](T& node, const std::string& text) { label(node).setText(text); })
        .with("textSize", [=](T& node, float size) { label(node).setTextSize(size); })
        .with("font", [=](T& node, const std::string& font) { label(node).setFont(font); })
        .with("bold", [=](T& node, bool bold) { label(node).setBold(bold); })
        .with("outline", [=](T& node, Outline line) { label(node).setOutline(line.color, line.width); })
        .with("shadow", [=](T& node, Shadow s) { label(node).setShadow(s.color, s.offset, s.blur); });
}

std::vector<NodeKind> textKinds()
{
    // TextField does not go through withText(), since it offers no Label but setters of its own.
    // Its maxLength is raised to at least 0 before the cast: -1 would otherwise turn into the
    // largest size_t and mean no limit at all.
    return {
        withText<Label>(KindOf<Label>("Label"), [](Label& label) -> Label& { return label; })
            .with("align", [](Label& label, Align align) { label.setAlign(align.horizontal, align.vertical); })
            .with("lineSpacing", &Label::setLineSpacing)
            .like(plainNode()),
        KindOf<TextField>("TextField")
            .with("background", [](TextField& field, const PictureName& name) { field.setBackground(name); })
            .with("middle", &TextField::setMiddle)
            .with("text", &TextField::setText)
            .with("textSize", &TextField::setTextSize)
            .with("textColor", &TextField::setTextColor)
            .with("font", &TextField::setFont)
            .with("align", [](TextField& field, Align align) { field.setAlign(align.horizontal); })
            .with("placeholder", &TextField::setPlaceholder)
            .with("placeholderSize", &TextField::setPlaceholderSize)
            .with("placeholderColor", &TextField::setPlaceholderColor)
            .with("maxLength", [](TextField& field, int length) { field.setMaxLength(size_t(std::max(length, 0))); })
            .with("numeric", &TextField::setNumeric)
            .with("secret", &TextField::setSecret)
            .like(plainNode()),
    };
}

std::vector<NodeKind> buttonKinds()
{
    // The pictures come first: they give the button the size in whose middle the text lies.
    auto pictures =
        KindOf<Button>("Button")
            .with("picture", [](Button& button, const PictureName& name) { button.setPicture(name); })
            .with("pressed", [](Button& button, const PictureName& name) { button.setPressedPicture(name); })
            .with("disabled", [](Button& button, const PictureName& name) { button.setDisabledPicture(name); })
            .with("middle", &Button::setMiddle)
            .with("pressZoom", &Button::setPressZoom)
            .with("enabled", &Button::setEnabled);
    // The text attributes are added to `pictures` and so come after them. What begins with "text"
    // concerns the title, while plain `color`, `x` and `y` concern the button itself. textX and
    // textY go through Placement like the positions of nodes.
    const NodeKind button =
        withText<Button>(pictures, [](Button& button) -> Label& { return button.title(); })
            .with("textColor", [](Button& button, Color color) { button.title().setColor(color); })
            .with("textX", [](Button& button, Length x) { Placement::set(button.title(), Placement::X, x); })
            .with("textY", [](Button& button, Length y) { Placement::set(button.title(), Placement::Y, y); })
            .like(plainNode());
    // The check box is based on the finished button, so pictures, title and pressZoom work for it
    // as well; only the tick is new.
    return {
        button,
        KindOf<CheckBox>("CheckBox")
            .with("tick", [](CheckBox& box, const PictureName& name) { box.setTickPicture(name); })
            .with("ticked", &CheckBox::setTicked)
            .like(button),
    };
}

std::vector<NodeKind> scrollKinds()
{
    // Kept in a variable because it is a kind in its own right and also the base of the two below.
    const NodeKind scrollView =
        KindOf<ScrollView>("ScrollView")
            .with("direction", [](ScrollView& view, Way way) { view.setDirection(way.direction); })
            .with("innerSize", &ScrollView::setInnerSize)
            .with("bounce", &ScrollView::setBounce)
            .with("bar", &ScrollView::setBar)
            .with("touchEnabled", &ScrollView::setTouchEnabled)
            .with("swallow", &ScrollView::setSwallow)
            .with("background", [](ScrollView& view, const PictureName& name) { view.setBackground(name); })
            .with("middle", &ScrollView::setMiddle)
            .like(plainNode());
    // PageView has no attributes beyond those of a scroll view. It needs an entry all the same, so
    // that its element creates a node of its own class.
    return {
        scrollView,
        KindOf<ListView>("ListView")
            .with("margin", &ListView::setMargin)
            .with("gravity", [](ListView& list, Gravity gravity) { list.setGravity(gravity.side); })
            .like(scrollView),
        KindOf<PageView>("PageView").like(scrollView),
    };
}

std::vector<NodeKind> allKinds()
{
    std::vector<NodeKind> kinds{
        plainNode(),
        KindOf<Node>("Animation").like(plainNode()), // the root element of an animation file
    };
    // The elements of a braced list are const, so the kinds are copied here, not moved. That
    // happens just once, since find() keeps the result.
    for (const auto& more : {pictureKinds(), textKinds(), buttonKinds(), scrollKinds()})
        kinds.insert(kinds.end(), more.begin(), more.end());
    return kinds;
}

} // namespace

// Returns nullptr for an unknown name, which LayoutReader reports as a finding. The comparison is
// exact, including upper and lower case.
const NodeKind* NodeKind::find(const std::string& element)
{
    // Never changed after it is built, so the pointers returned stay valid and a blueprint can
    // hold on to its kind. A new kind has to be listed in allKinds() to be found here.
    static const std::vector<NodeKind> kinds = allKinds();
    auto found = std::find_if(kinds.begin(), kinds.end(), [&](const NodeKind& kind) { return kind.name_ == element; });
    return found == kinds.end() ? nullptr : &*found;
}
