#include "app/product/yahtzee/views/pve/YahtzeePVEHelpNode.h"

#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"
#include "app/product/yahtzee/views/common/LongText.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/models/UserData.h"
#include "engine/nodes/Sheets.h"
#include "engine/nodes/Sprite.h"
#include "engine/ui/PageView.h"

namespace yahtzee {

namespace {

constexpr const char* kHelpPages = "pages";
constexpr float kHeight = 960, kTurn = 1;
constexpr float kHelpTitleWidth = 500, kPrizesWidth = 400;
constexpr float kArrow = 44;

constexpr struct {
    const char *layout, *title, *heading, *text;
} kTexts[] = {{"Node_Yahtzee_Pve_Help_Two", "ttf_f", "YA_PVE_HELP_WELCOME", "YA_PVE_HELP_WELCOME_CEN"},
              {"Node_Yahtzee_Pve_Help", "ttf", "YA_PVE_HELP_DICEMASTERS", "YA_PVE_HELP_DICEMASTERS_CEN"}};

int placeOf(int page)
{
    return UserData::isArLanguage() ? 1 - page : page;
}

} // namespace

void YahtzeePVEHelpNode::onEnter()
{
    Sheets::use(*this, "yahtzee_sd/heroes yahtzee_sd/yahtzee_icon common/kit");
    auto* pages = add<PageView>();
    pages->setName(kHelpPages);
    pages->setBar(false);
    pages->setTouchEnabled(false);
    pages->setSize({size().width, kHeight});
    pages->setPosition(size().width / 2, size().height / 2);
    for (int place : {0, 1}) {
        const auto& text = kTexts[placeOf(place)];
        addPage(text.layout, text.title, text.heading, text.text);
    }
    showText(*find("center"), "ttf", YahtzeeConfigHelp::getTip("YA_RANK_RRIZES"), kPrizesWidth);
    for (bool forward : {false, true})
        addArrow(forward);
    turnTo(false, 0);
    GlobalPopViewAction(pages);
}

void YahtzeePVEHelpNode::addPage(const char* layout, const char* title, const char* heading, const char* text)
{
    auto loaded = Layout::loadNode("layout/yahtzee/" + std::string(layout) + ".csb");
    loaded->setAnchor({0.5f, 0.5f});
    loaded->setSize({size().width, loaded->size().height});
    Node* page = find(kHelpPages)->add(std::move(loaded));
    Node* panel = page->find("bg");
    GlobalAutoSize(panel);
    showText(*panel, title, YahtzeeConfigHelp::getTip(heading), kHelpTitleWidth);
    showLongText(*panel->find<ScrollView>("scrollView"), "ttf_text", YahtzeeConfigHelp::getTip(text));
    addClickEventListener(
        panel->find("btn_close"), [this] { remove(); }, "cancel-click");
}

void YahtzeePVEHelpNode::addArrow(bool forward)
{
    const bool pointsRight = placeOf(forward);
    auto* arrow = add<Sprite>("#kit_round_blue.png");
    auto* sign = arrow->add<Sprite>("#kit_sign_back.png");
    sign->setPosition(arrow->size().width / 2, arrow->size().height / 2 + 4);
    sign->setFlip(pointsRight, false);
    arrow->setPosition(pointsRight ? size().width - kArrow : kArrow, size().height / 2);
    addClickEventListener(arrow, [this, forward] { turnTo(forward, kTurn); });
    arrows_[forward] = arrow;
}

void YahtzeePVEHelpNode::turnTo(bool second, float seconds)
{
    find<PageView>(kHelpPages)->scrollToPage(placeOf(second), seconds);
    arrows_[0]->setVisible(second);
    arrows_[1]->setVisible(!second);
}

} // namespace yahtzee
