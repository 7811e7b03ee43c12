#include "app/product/yahtzee/views/pve/YahtzeePVEHelpNode.h"

#include "app/GlobalFun.h"
#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "engine/layout/LayoutFile.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/Sprite.h"
#include "engine/ui/PageView.h"

#include <algorithm>

namespace yahtzee {

namespace {

constexpr const char* kPages = "pages";
constexpr float kHeight = 960, kTurn = 1;
constexpr float kTitleWidth = 500, kPrizesWidth = 400;
constexpr float kArrow = 44;

} // namespace

void YahtzeePVEHelpNode::onEnter()
{
    for (const char* sheet : {"heroes", "yahtzee_icon"})
        GlobalFun::load(sheet);
    auto* pages = add<PageView>();
    pages->setName(kPages);
    pages->setBar(false);
    pages->setTouchEnabled(false);
    pages->setSize({size().width, kHeight});
    pages->setPosition(size().width / 2, size().height / 2);
    addPage("Node_Yahtzee_Pve_Help_Two", "ttf_f", "YA_PVE_HELP_WELCOME", "YA_PVE_HELP_WELCOME_CEN");
    addPage("Node_Yahtzee_Pve_Help", "ttf", "YA_PVE_HELP_DICEMASTERS", "YA_PVE_HELP_DICEMASTERS_CEN");
    showText(*find("center"), "ttf", YahtzeeConfigHelp::getTip("YA_RANK_RRIZES"), kPrizesWidth);
    for (bool forward : {false, true})
        addArrow(forward);
    turnTo(0);
    GlobalPopViewAction(pages);
}

void YahtzeePVEHelpNode::addPage(const char* layout, const char* title, const char* heading, const char* text)
{
    auto loaded = Layout::loadNode("layout/yahtzee/" + std::string(layout) + ".csb");
    loaded->setAnchor({0.5f, 0.5f});
    loaded->setSize({size().width, loaded->size().height});
    LayoutFile::fit(*loaded);
    Node* page = find(kPages)->add(std::move(loaded));
    Node* panel = page->find("bg");
    GlobalAutoSize(panel);
    showText(*panel, title, YahtzeeConfigHelp::getTip(heading), kTitleWidth);
    showText(*panel, "ttf_text", YahtzeeConfigHelp::getTip(text));
    auto* view = panel->find<ScrollView>("scrollView");
    auto* label = view->find<Label>("ttf_text");
    const float height = std::max(label->size().height, view->size().height);
    view->setInnerSize({0, height});
    view->setTouchEnabled(label->size().height > view->size().height);
    view->setBar(label->size().height > view->size().height);
    label->setPosition(label->position().x, height);
    addClickEventListener(
        panel->find("btn_close"), [this] { remove(); }, "cancel-click");
}

void YahtzeePVEHelpNode::addArrow(bool forward)
{
    auto* arrow = add<Sprite>("#kit_round_blue.png");
    auto* sign = arrow->add<Sprite>("#kit_sign_back.png");
    sign->setPosition(arrow->size().width / 2, arrow->size().height / 2 + 4);
    sign->setFlip(forward, false);
    arrow->setPosition(forward ? size().width - kArrow : kArrow, size().height / 2);
    addGameClick(arrow, [this, forward] { turnTo(forward); });
    arrows_[forward] = arrow;
}

void YahtzeePVEHelpNode::turnTo(int page)
{
    find<PageView>(kPages)->scrollToPage(page, kTurn);
    arrows_[0]->setVisible(page > 0);
    arrows_[1]->setVisible(page == 0);
}

} // namespace yahtzee
