#include "app/product/baloot/views/table/ProjectCards.h"

#include "app/product/baloot/model/BalootType.h"
#include "app/product/baloot/views/table/CardNode.h"
#include "app/utils/common/Layout.h"
#include "engine/nodes/Label.h"
#include "engine/scene/Stage.h"

#include <algorithm>

namespace baloot {

ProjectCards::ProjectCards(Projects projects, int viewSeat) : projects_(std::move(projects)), viewSeat_(viewSeat) {}

std::unique_ptr<Node> ProjectCards::makeCard(int card)
{
    auto node = Layout::loadNode("layout/baloot/SmallCard.csb");
    std::string rank = BalootType::getCardWeight({card});
    rank.pop_back(); // the blank
    auto* label = node->find<Label>("rank");
    label->setText(rank);
    const bool isRed = suitOf(card) == Diamonds || suitOf(card) == Hearts;
    label->setColor(isRed ? Color(134, 2, 2) : Color(0, 0, 0));
    node->find<Sprite>("suit")->setPicture(CardNode::signOf(suitOf(card)));
    return node;
}

/// The longest lies at the bottom.
void ProjectCards::onEnter()
{
    constexpr float kShown = 4, kRow = 74, kCard = 52;
    // Where it begins, or on the right side ends: from the middle or the edges of the screen.
    const Size screen = Stage::get().size();
    const Vec2 kPlaces[] = {{screen.width / 2 - 100, 440},
                            {screen.width - 45, 0.7f * screen.height},
                            {screen.width / 2 - 100, screen.height - 520},
                            {45, 0.7f * screen.height}};
    setPosition(kPlaces[viewSeat_ - 1]);
    std::stable_sort(projects_.begin(), projects_.end(),
                     [](const Cards& a, const Cards& b) { return a.size() > b.size(); });
    for (size_t row = 0; row < projects_.size(); ++row)
        for (size_t i = 0; i < projects_[row].size(); ++i) {
            const float x = viewSeat_ == 2 ? -kCard * float(projects_[row].size() - 1 - i) : kCard * float(i);
            add(makeCard(projects_[row][i]))->setPosition(x, kRow * float(row));
        }
    run(sequence(wait(kShown), removeSelf()));
}

} // namespace baloot
