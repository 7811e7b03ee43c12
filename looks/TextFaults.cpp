#include "looks/TextFaults.h"

#include "app/utils/config/TextTables.h"
#include "engine/nodes/Clip.h"
#include "engine/nodes/ColorLayer.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/Sprite.h"
#include "engine/scene/Stage.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace {

constexpr float kSmallest = 15; // the least size of a text that can be read, in points
constexpr float kSlack = 2;     // points by which texts may stick out or overlap
constexpr float kPlateEdge = 6; // points at the edge of a button or stretched picture that a text must not cover
constexpr float kSeen = 0.35f;  // a node with less opacity counts as invisible

/// Something that lies over what was drawn before it, and on which a text can stand.
struct Surface {
    Rect area;
    bool isPlate; // a button or a stretched picture: a text on it has to fit in
    Rect shown;   // without what is scrolled out of sight
};

struct Text {
    std::string words;
    std::vector<Rect> lines;
    Rect area;
    size_t below; // how many surfaces were drawn before the text
};

/// Reads a scene in the order in which it is drawn, and notes the faults.
class Reader {
public:
    explicit Reader(Size screen) : screen_{0, 0, screen.width, screen.height} {}

    void read(const Node& node, float alpha, const Rect& window);
    std::vector<std::string> faults;

private:
    void readText(const Label& label, const Rect& window);
    void checkPlace(const Text& text, const Rect& window);
    void checkNeighbours(const Text& text);
    bool liesBetween(const Rect& place, const Text& lower) const;
    void report(std::string words, const std::string& fault);

    Rect screen_;
    std::vector<Surface> surfaces_;
    std::vector<Text> texts_;
};

Rect placeOf(const Node& node)
{
    return node.screenTransform().bounds({0, 0, node.size().width, node.size().height});
}

Rect grown(const Rect& rect, float by)
{
    return {rect.x - by, rect.y - by, rect.width + 2 * by, rect.height + 2 * by};
}

Vec2 middleOf(const Rect& rect)
{
    return {rect.x + rect.width / 2, rect.y + rect.height / 2};
}

float excess(const Rect& inner, const Rect& outer)
{
    return std::max({outer.x - inner.x, inner.right() - outer.right(), outer.y - inner.y, inner.top() - outer.top()});
}

void Reader::read(const Node& node, float alpha, const Rect& window)
{
    if (!node.visible())
        return;
    const float own = alpha * node.opacity() / 255;
    Rect shown = window;
    if (dynamic_cast<const ScrollView*>(&node))
        shown = window & placeOf(node);
    else if (auto* clip = dynamic_cast<const Clip*>(&node); clip && clip->stencil())
        shown = window & placeOf(*clip->stencil());

    const std::vector<Node*> children = node.children();
    const float below = node.cascadesOpacity() ? own : alpha;
    for (const Node* child : children)
        if (child->z() < 0)
            read(*child, below, shown);
    if (own > kSeen) {
        const bool isPlate = dynamic_cast<const NineSlice*>(&node) || dynamic_cast<const Button*>(&node);
        if (auto* label = dynamic_cast<const Label*>(&node))
            readText(*label, window);
        else if (isPlate || dynamic_cast<const Sprite*>(&node) || dynamic_cast<const ColorLayer*>(&node))
            surfaces_.push_back({placeOf(node), isPlate, placeOf(node) & window});
    }
    for (const Node* child : children)
        if (child->z() >= 0)
            read(*child, below, shown);
}

void Reader::readText(const Label& label, const Rect& window)
{
    const Affine toScreen = label.screenTransform();
    Text text{label.text(), {}, {}, surfaces_.size()};
    for (const Rect& line : label.lines())
        if (!line.empty()) {
            text.lines.push_back(toScreen.bounds(line));
            text.area = text.area | text.lines.back();
        }
    if (text.area.empty() || !window.contains(middleOf(text.area)))
        return;
    const float size = label.textSize() * std::hypot(toScreen.c, toScreen.d);
    if (size < kSmallest)
        report(text.words, "is too small to read");
    if (label.isCut())
        report(text.words, "has lost lines");
    checkPlace(text, window);
    checkNeighbours(text);
    texts_.push_back(text);
}

void Reader::report(std::string words, const std::string& fault)
{
    std::replace(words.begin(), words.end(), '\n', ' ');
    faults.push_back("\"" + words + "\" " + fault);
}

void Reader::checkPlace(const Text& text, const Rect& window)
{
    const bool leavesScreen = excess(text.area, screen_) > kSlack;
    const auto below = std::find_if(surfaces_.rbegin(), surfaces_.rend(), [&](const Surface& surface) {
        return surface.shown.contains(middleOf(text.area));
    });
    if (leavesScreen) {
        // Texts may leave the screen together with their card, which slides in from the side later.
        const bool looksIn =
            below != surfaces_.rend() && below->area.width < screen_.width && excess(below->area, screen_) > kSlack;
        if (!looksIn)
            report(text.words, "leaves the screen");
    } else if (below != surfaces_.rend() && below->isPlate &&
               excess(text.area & window, grown(below->area, -kPlateEdge)) > kSlack) {
        report(text.words, "leaves its plate");
    }
}

void Reader::checkNeighbours(const Text& text)
{
    // A text may lie over a copy of itself, which is its outline.
    const auto isEdge = [&](const Text& other) {
        const Vec2 way = middleOf(other.area) - middleOf(text.area);
        return other.words == text.words && std::hypot(way.x, way.y) < 1;
    };
    for (const Text& other : texts_) {
        if (isEdge(other))
            continue;
        for (const Rect& line : text.lines)
            for (const Rect& covered : other.lines) {
                const Rect common = line & covered;
                if (common.width > kSlack && common.height > kSlack && !liesBetween(common, other)) {
                    report(text.words, "covers \"" + other.words + "\"");
                    return;
                }
            }
    }
}

bool Reader::liesBetween(const Rect& place, const Text& lower) const
{
    for (size_t i = lower.below; i < surfaces_.size(); ++i)
        if (surfaces_[i].shown.contains(middleOf(place)))
            return true;
    return false;
}

} // namespace

std::vector<std::string> findTextFaults(const Scene& scene)
{
    const Size screen = Stage::get().size();
    Reader reader(screen);
    reader.read(scene, 1, {0, 0, screen.width, screen.height});
    for (const std::string& key : std::exchange(TextTables::missing, {}))
        reader.faults.push_back("no text has the key " + key);
    return reader.faults;
}
