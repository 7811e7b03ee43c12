#include "app/product/baloot/views/popup/BidQuestion.h"

#include "app/product/baloot/config/BalootConfigHelp.h"
#include "app/product/baloot/model/BalootType.h"
#include "app/product/baloot/model/Cards.h"
#include "app/product/baloot/views/guide/Hints.h"
#include "app/product/baloot/views/popup/Answers.h"
#include "app/product/baloot/views/table/CardNode.h"
#include "app/product/baloot/views/table/RoundFace.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "engine/base/Errors.h"

namespace baloot {

namespace {

void showOtherSuits(Sprite& sign, int without)
{
    constexpr float kScale = 0.56f, kAside = 13;
    Vec2 place = sign.position() + Vec2{-kAside, -kAside * 0.7f};
    for (int suit = Diamonds; suit <= Spades; ++suit) {
        if (suit == without)
            continue;
        auto* other = sign.parent()->add<Sprite>(CardNode::signOf(suit));
        other->setAnchor({0.5f, 0.5f});
        other->setScale(kScale);
        other->setPosition(place);
        place = place.x < sign.position().x ? place + Vec2{2 * kAside, 0} : sign.position() + Vec2{0, kAside};
    }
    sign.setVisible(false);
}

} // namespace

BidQuestion::BidQuestion(const GameUser& room, std::vector<int> offers, std::function<void(int bid)> onChosen)
    : AuctionQuestion(room), offers_(std::move(offers)), onChosen_(std::move(onChosen))
{
}

Node* BidQuestion::showMenu()
{
    constexpr int kEntries[] = {Hokom, Sun, Ashkal, Pass};
    Node* layout = add(Layout::loadLayer("layout/baloot/Layer_Baloot_Select.csb"));
    layout->find("hint")->setTag(tagOf(BidHint));
    Node* panel = layout->find("bg");
    showText(*panel, "ttf", BalootConfigHelp::getTip("FIRST_ROUND"), 330);
    panel->find("card_3")->add<CardNode>(room_.openCard);
    auto* suit = panel->find<Sprite>("color_sign");
    suit->setPicture(CardNode::signOf(suitOf(room_.openCard)));
    if (room_.isSecondRound)
        showOtherSuits(*suit, suitOf(room_.openCard));
    showCaller(*panel->find<Sprite>("caller"));
    const std::vector<std::string> names = BalootType::bidTexts(room_.room_state);
    for (size_t i = 0; i < names.size(); ++i) {
        const int bid = kEntries[i];
        const bool offered = mayBid(bid) || (bid == Pass && !mayBid(Sun) && !mayBid(Ashkal) && !mayBid(Hokom));
        showAnswer(*panel, int(i) + 1, names[i], offered, [this, bid] { notify(onChosen_, bid); });
    }
    panel->find("item_4")->needsPause = false; // players who pass every time need not pause before they tap
    return layout;
}

/// Shows which other player has called Hokom, and whether that is the partner, since the question covers the table.
void BidQuestion::showCaller(Sprite& frame) const
{
    const PlayerInfo* caller = room_.getHokomCaller();
    frame.setVisible(caller && !caller->isMine());
    if (!frame.visible())
        return;
    const bool isPartner = (caller->seatId - room_.getMyInfo()->seatId) % 2 == 0;
    frame.setPicture(isPartner ? "#baloot_gh_us.png" : "#baloot_gh_them.png");
    showFaceInRing(frame, *caller);
}

bool BidQuestion::mayBid(int bid) const
{
    return bid <= int(offers_.size()) && offers_[size_t(bid - 1)] == 1;
}

} // namespace baloot
