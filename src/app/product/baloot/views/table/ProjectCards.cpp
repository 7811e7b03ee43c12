#include "app/product/baloot/views/table/ProjectCards.h"

#include "app/Platform.h"
#include "app/product/baloot/model/BalootType.h"
#include "app/product/baloot/views/table/CardNode.h"
#include "app/utils/common/Layout.h"
#include "engine/nodes/Label.h"
#include "engine/scene/Stage.h"

#include <algorithm>

namespace baloot {

namespace {

constexpr float kRow = 74, kCard = 52;

} // namespace

ProjectCards::ProjectCards(Projects projects, int viewSeat, float lift)
    : projects_(std::move(projects)), viewSeat_(viewSeat), lift_(lift)
{
}

std::unique_ptr<Node> ProjectCards::makeCard(int card)
{
    auto node = Layout::loadNode("layout/baloot/SmallCard.csb");
    std::string rank = BalootType::rankNames({card});
    rank.pop_back(); // rankNames() ends with a blank
    auto* label = node->find<Label>("rank");
    label->setText(rank);
    const bool isRed = suitOf(card) == Diamonds || suitOf(card) == Hearts;
    label->setColor(isRed ? Color(134, 2, 2) : Color(0, 0, 0));
    node->find<Sprite>("suit")->setPicture(CardNode::signOf(suitOf(card)));
    return node;
}

void ProjectCards::onEnter()
{
    const float shown = Platform::isDesktop() ? 7 : 4;
    constexpr float kBegins[] = {0.5f, 1, 0.5f, 0};
    fitToScreen([this] { place(); });
    std::stable_sort(projects_.begin(), projects_.end(),
                     [](const Cards& a, const Cards& b) { return a.size() > b.size(); });
    for (size_t row = 0; row < projects_.size(); ++row)
        for (size_t i = 0; i < projects_[row].size(); ++i) {
            const float x = kCard * (float(i) - float(projects_[row].size() - 1) * kBegins[viewSeat_ - 1]);
            add(makeCard(projects_[row][i]))->setPosition(x, kRow * float(row));
        }
    run(sequence(wait(shown), removeSelf()));
}

void ProjectCards::place()
{
    constexpr float kDesignWidth = 720;
    constexpr float kFromEdge = 20, kAboveBubble = 815, kMiddle = 640, kBelowTrick = 242, kAboveTrick = 240;
    const float width = Stage::get().size().width, scale = std::min(width / kDesignWidth, 1.0f);
    const float side = kFromEdge + scale * kCard / 2, above = kAboveBubble + scale * kRow / 2;
    const Vec2 places[] = {{width / 2, kMiddle - scale * kBelowTrick + lift_},
                           {width - side, above},
                           {width / 2, kMiddle + scale * kAboveTrick},
                           {side, above}};
    setPosition(places[viewSeat_ - 1]);
    setScale(scale);
}

} // namespace baloot
