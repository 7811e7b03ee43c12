#include "app/product/baloot/views/popup/SuitQuestion.h"

#include "app/product/baloot/config/BalootConfigHelp.h"
#include "app/product/baloot/model/BalootType.h"
#include "app/product/baloot/model/Cards.h"
#include "app/product/baloot/views/popup/Answers.h"
#include "app/product/baloot/views/table/CardNode.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/common/SoundType.h"
#include "engine/base/Errors.h"
#include "engine/ui/Button.h"

namespace baloot {

namespace {

bool isOffered(const std::vector<int>& suits, int suit)
{
    return suit <= int(suits.size()) && suits[size_t(suit - 1)] == 1;
}

std::string nameOf(int suit)
{
    return BalootConfigHelp::getTip(BalootType::suitKey(suit));
}

} // namespace

void SuitQuestion::onEnter()
{
    Node* panel = add(Layout::loadLayer("layout/baloot/Layer_Baloot_Select_Color.csb"))->find("bg");
    showText(*panel, "ttf", BalootConfigHelp::getTip("CHOOSE_HOKOM_SUIT"), 430);
    for (int suit = Diamonds; suit <= Spades; ++suit)
        showAnswer(*panel, suit, nameOf(suit), isOffered(suits_, suit), [this, suit] { notify(onChosen_, suit); });
}

Node* TournamentSuitQuestion::showMenu()
{
    Node* layout = add(Layout::loadLayer("layout/baloot/Layer_Baloot_Select_Match.csb"));
    Node* panel = layout->find("bg");
    showText(*panel, "ttf", BalootConfigHelp::getTip("FIRST_ROUND"), 330);
    panel->find("card_3")->add<CardNode>(room_.openCard);
    for (int suit = Diamonds; suit <= Spades; ++suit) {
        const std::string number = std::to_string(suit);
        showText(*panel, "ttf_title_" + number, nameOf(suit), 196);
        auto* answer = panel->find<Button>("item_" + number);
        answer->setVisible(isOffered(suits_, suit));
        answer->needsPause = true;
        answer->onClick = [this, suit] {
            SoundType::BALOOT_EFFECT(BalootSound::ModelSelect);
            notify(onChosen_, suit);
        };
    }
    auto* pass = panel->find<Button>("btn_pass");
    showText(*pass, "ttf_pass", BalootConfigHelp::getTip("PASS"), 200);
    allowClick(*pass, mayPass_);
    pass->onClick = [this] {
        SoundType::BALOOT_EFFECT(BalootSound::Click);
        notify(onChosen_, kNoSuit);
    };
    return layout;
}

} // namespace baloot
