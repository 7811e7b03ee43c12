#include "looks/WindowFaults.h"

#include "engine/layout/Puppet.h"
#include "engine/nodes/Label.h"
#include "engine/scene/Stage.h"
#include "engine/ui/ScrollView.h"
#include "looks/TextFaults.h"
#include "looks/Viewer.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr float kOutOfPlace = 8; // points by which a node may be off
constexpr float kSettles = 1;    // seconds until a view has settled

/// Looks that are not compared, mostly since their own code places nodes, which then do not follow the window.
constexpr const char* kExceptions[] = {"effects/",
                                       "games",
                                       "ludo/art/",
                                       "ludo/match/voices",
                                       "ludo/guide-dialog",
                                       "ludo/hall/slide",
                                       "baloot/hall/tutorial",
                                       "chat/long"};

/// Looks that are not compared on tall phones. A match has another layout there, and keeps it when the window changes.
constexpr const char* kWithBoard[] = {"ludo/match/", "ludo/offline/", "ludo/result/offline"};

template <size_t count> bool isAmong(const char* const (&prefixes)[count], const std::string& name)
{
    return std::any_of(std::begin(prefixes), std::end(prefixes),
                       [&](const std::string prefix) { return name.rfind(prefix, 0) == 0; });
}

struct Part {
    std::string name;
    Rect area;
    bool moves;
    std::vector<Part> parts;
};

/// The area of a node in its parent. Of a text only the position counts: whether it fits is checked elsewhere.
Rect areaOf(const Node& node)
{
    if (dynamic_cast<const Label*>(&node))
        return {node.position().x, node.position().y, 0, 0};
    return node.transform().bounds({0, 0, node.size().width, node.size().height});
}

Part read(const Node& node)
{
    Part part{node.name(), areaOf(node), node.actionCount() > 0, {}};
    if (dynamic_cast<const Puppet*>(&node) || dynamic_cast<const Label*>(&node))
        return part;
    for (const Node* child : node.children())
        if (child->visible())
            part.parts.push_back(read(*child));
    if (const auto* view = dynamic_cast<const ScrollView*>(&node)) {
        std::stable_sort(part.parts.begin(), part.parts.end(), // the rows may have come in any order
                         [](const Part& a, const Part& b) { return a.area.y > b.area.y; });
        part.parts.push_back({"share that is scrolled", {view->percent().x, view->percent().y, 0, 0}, false, {}});
    }
    return part;
}

std::string textOf(const Rect& area)
{
    std::string text;
    for (float number : {area.x, area.y, area.width, area.height})
        text += (text.empty() ? "" : " ") + std::to_string(std::lround(number));
    return text;
}

void compare(const Part& wanted, const Part& found, const std::string& above, std::vector<std::string>& faults)
{
    const std::string path = above + "/" + (wanted.name.empty() ? "?" : wanted.name);
    const Rect &a = wanted.area, &b = found.area;
    const float off = std::max(
        {std::fabs(a.x - b.x), std::fabs(a.y - b.y), std::fabs(a.right() - b.right()), std::fabs(a.top() - b.top())});
    if (off > kOutOfPlace && !wanted.moves)
        faults.push_back(path + " stands at " + textOf(b) + " instead of " + textOf(a));
    if (wanted.parts.size() != found.parts.size()) {
        faults.push_back(path + " has " + std::to_string(found.parts.size()) + " parts instead of " +
                         std::to_string(wanted.parts.size()));
        return;
    }
    for (size_t i = 0; i < wanted.parts.size(); ++i)
        compare(wanted.parts[i], found.parts[i], path, faults);
}

} // namespace

std::vector<std::string> findWindowFaults(Viewer& viewer)
{
    Stage& stage = viewer.stage();
    const Size window = stage.size() * stage.pixelsPerPoint();
    const bool isTall = window.height >= 2 * window.width;
    if (isAmong(kExceptions, viewer.name()) || (isTall && isAmong(kWithBoard, viewer.name())))
        return {};
    viewer.play(kSettles);
    const Part wanted = read(*stage.scene());
    const std::vector<std::string> known = findTextFaults(*stage.scene());

    const Size before = window.width < window.height ? Size{1280, 720} : Size{720, 1280};
    stage.setWindow(before);
    viewer.open();
    for (float share = 0.25f; share <= 1; share += 0.25f) // as when somebody drags the window's edge
        stage.setWindow({before.width + (window.width - before.width) * share,
                         before.height + (window.height - before.height) * share});
    viewer.play(kSettles);
    std::vector<std::string> faults;
    compare(wanted, read(*stage.scene()), "", faults);
    for (const std::string& fault : findTextFaults(*stage.scene()))
        if (std::find(known.begin(), known.end(), fault) == known.end())
            faults.push_back(fault);
    return faults;
}
