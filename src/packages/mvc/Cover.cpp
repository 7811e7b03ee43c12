#include "packages/mvc/Cover.h"

#include "engine/scene/Stage.h"

#include <algorithm>
#include <functional>

Node& Cover::node()
{
    return dynamic_cast<Node&>(*this);
}

std::vector<Cover*> Cover::all()
{
    std::vector<Cover*> found;
    const std::function<void(Node&)> look = [&](Node& node) {
        if (!node.visible())
            return;
        const std::vector<Node*> children = node.children();
        const auto front = std::find_if(children.begin(), children.end(), [](Node* child) { return child->z() >= 0; });
        std::for_each(children.begin(), front, [&](Node* child) { look(*child); });
        if (auto* cover = dynamic_cast<Cover*>(&node))
            found.push_back(cover);
        std::for_each(front, children.end(), [&](Node* child) { look(*child); });
    };
    if (Scene* scene = Stage::get().scene())
        look(*scene);
    return found;
}

Cover* Cover::top()
{
    const std::vector<Cover*> open = all();
    return open.empty() ? nullptr : open.back();
}

Cover* Cover::over(const Node& node)
{
    const std::vector<Cover*> open = all();
    const auto found = std::find_if(open.rbegin(), open.rend(), [&](Cover* cover) {
        return !cover->isHint() && &cover->node() != &node && !node.liesAbove(cover->node());
    });
    return found == open.rend() ? nullptr : *found;
}

bool Cover::isAnyOpen()
{
    const std::vector<Cover*> open = all();
    return std::any_of(open.begin(), open.end(), [](const Cover* cover) { return !cover->isHint(); });
}

bool Cover::closePastimes()
{
    std::vector<Ref<Node>> pastimes;
    for (Cover* cover : all())
        if (cover->isPastime())
            pastimes.push_back(&cover->node());
    for (const Ref<Node>& pastime : pastimes)
        if (pastime)
            pastime->remove();
    return !pastimes.empty();
}

void Cover::belongTo(Node& owner)
{
    owner.whenLeft([self = Ref<Node>(&node())] {
        if (self)
            self->remove();
    });
}
