#include "app/product/yahtzee/views/panel/GameHelp.h"

#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "engine/nodes/Label.h"
#include "engine/render/Pictures.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"

#include <algorithm>

namespace yahtzee {

namespace {

constexpr const char* kSheet = "common/lobby";
constexpr const char* kHeroes = "yahtzee_sd/heroes";
const Color kChosen{21, 89, 156}, kOther{165, 230, 255};
constexpr float kTabWidth = 170, kTitleWidth = 420;

struct Page {
    const char* tab;
    std::vector<std::string> paragraphs;
};
const Page kPages[] = {
    {"YA_HELP_PAGE_RULE", {"11", "11_1", "11_2", "12"}},
    {"YA_HELP_PAGE_CARD", {"21", "22", "23", "24", "25"}},
    {"YA_HELP_PAGE_AWARD", {"31", "32", "33", "34", "35", "36", "37", "38", "39", "310", "311", "312", "313", "314"}},
};

std::string numbered(const char* name, int page)
{
    return name + std::to_string(page + 1);
}

} // namespace

void GameHelp::onEnter()
{
    for (const char* sheet : {kSheet, kHeroes})
        Pictures::loadSheet(sheet);
    add(Layout::loadPopup("layout/yahtzee/Layer_Yahtzee_Help_Game.csb"));
    GlobalPopViewAction(find("bg"));
    showText(*this, "title", YahtzeeConfigHelp::getTip("YA_HELP_PAGE_HELP"), kTitleWidth);
    addClickEventListener(
        find("btn_close"), [this] { remove(); }, "cancel-click");
    for (int page = 0; page < int(std::size(kPages)); ++page) {
        Node* tab = find(numbered("btn_bg_", page));
        showText(*tab, "ttf", YahtzeeConfigHelp::getTip(kPages[page].tab), kTabWidth);
        addClickEventListener(
            tab, [this, page] { open(page); }, "dice-click", 1);
        fill(page);
    }
    open(0);
}

void GameHelp::onExit()
{
    Pictures::releaseSheet(kSheet);
    PopUpBase::onExit();
}

void GameHelp::fill(int page)
{
    std::string text;
    for (const std::string& paragraph : kPages[page].paragraphs)
        text += (text.empty() ? "" : "\n\n") + YahtzeeConfigHelp::getTip("YA_HELP_PAGE_" + paragraph);
    auto* view = find<ScrollView>(numbered("node_", page));
    auto* label = view->find<Label>("ttf");
    showText(*view, "ttf", text);
    label->setAlign(HAlign::Start);
    const float height = std::max(label->size().height, view->size().height);
    view->setInnerSize({view->size().width, height});
    label->setPosition(label->position().x, height);
}

void GameHelp::open(int page)
{
    for (int each = 0; each < int(std::size(kPages)); ++each) {
        const bool chosen = each == page;
        find(numbered("node_", each))->setVisible(chosen);
        auto* tab = find<Button>(numbered("btn_bg_", each));
        tab->setPicture(chosen ? "#lobby_tab_on.png" : "#lobby_tab_off.png");
        tab->setZ(chosen);
        tab->find<Label>("ttf")->setColor(chosen ? kChosen : kOther);
    }
}

} // namespace yahtzee
