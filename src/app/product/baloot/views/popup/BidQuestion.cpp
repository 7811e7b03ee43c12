#include "app/product/baloot/views/popup/BidQuestion.h"

#include "app/product/baloot/config/BalootConfigHelp.h"
#include "app/product/baloot/model/BalootType.h"
#include "app/product/baloot/model/Cards.h"
#include "app/product/baloot/views/guide/Hints.h"
#include "app/product/baloot/views/popup/Answers.h"
#include "app/product/baloot/views/table/CardNode.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "engine/base/Errors.h"

namespace baloot {

BidQuestion::BidQuestion(int stage, int openCard, std::vector<int> offers, std::function<void(int bid)> onChosen)
    : stage_(stage), openCard_(openCard), offers_(std::move(offers)), onChosen_(std::move(onChosen))
{
}

void BidQuestion::onEnter()
{
    constexpr int kEntries[] = {Hokom, Sun, Ashkal, Pass};
    Node* panel = add(Layout::loadLayer("layout/baloot/Layer_Baloot_Select.csb"))->find("bg");
    panel->find("hint")->setTag(tagOf(BidHint));
    showText(*panel, "ttf", BalootConfigHelp::getTip("FIRST_ROUND"), 330);
    panel->find("card_3")->add<CardNode>(openCard_);
    auto* suit = panel->find<Sprite>("color_sign");
    suit->setPicture(CardNode::signOf(suitOf(openCard_)));
    suit->setVisible(stage_ != SecondBids); // then it is the one that nobody can choose
    const std::vector<std::string> names = BalootType::bidTexts(stage_);
    for (size_t i = 0; i < names.size(); ++i) {
        const int bid = kEntries[i];
        const bool offered = mayBid(bid) || (bid == Pass && !mayBid(Sun) && !mayBid(Ashkal) && !mayBid(Hokom));
        showAnswer(*panel, int(i) + 1, names[i], offered, [this, bid] { notify(onChosen_, bid); });
    }
}

bool BidQuestion::mayBid(int bid) const
{
    return bid <= int(offers_.size()) && offers_[size_t(bid - 1)] == 1;
}

} // namespace baloot
