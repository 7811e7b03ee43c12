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
constexpr int kMostPages = 3;
constexpr float kTabWidth = 170, kTitleWidth = 420;

constexpr const char* kTitle = "YA_HELP_PAGE_HELP";

const std::vector<GameHelp::Page>& rules()
{
    static const std::vector<GameHelp::Page> pages{
        {"YA_HELP_PAGE_RULE", kTitle, {"YA_HELP_PAGE_11", "YA_HELP_PAGE_11_1", "YA_HELP_PAGE_11_2", "YA_HELP_PAGE_12"}},
        {"YA_HELP_PAGE_CARD",
         kTitle,
         {"YA_HELP_PAGE_21", "YA_HELP_PAGE_22", "YA_HELP_PAGE_23", "YA_HELP_PAGE_24", "YA_HELP_PAGE_25"}},
        {"YA_HELP_PAGE_AWARD",
         kTitle,
         {"YA_HELP_PAGE_31", "YA_HELP_PAGE_32", "YA_HELP_PAGE_33", "YA_HELP_PAGE_34", "YA_HELP_PAGE_35",
          "YA_HELP_PAGE_36", "YA_HELP_PAGE_37", "YA_HELP_PAGE_38", "YA_HELP_PAGE_39", "YA_HELP_PAGE_310",
          "YA_HELP_PAGE_311", "YA_HELP_PAGE_312", "YA_HELP_PAGE_313", "YA_HELP_PAGE_314"}}};
    return pages;
}

std::string numbered(const char* name, int page)
{
    return name + std::to_string(page + 1);
}

} // namespace

GameHelp::GameHelp() : GameHelp(rules()) {}

void GameHelp::onEnter()
{
    for (const char* sheet : {kSheet, kHeroes})
        Pictures::loadSheet(sheet);
    add(Layout::loadPopup("layout/yahtzee/Layer_Yahtzee_Help_Game.csb"));
    GlobalPopViewAction(find("bg"));
    addClickEventListener(
        find("btn_close"), [this] { remove(); }, "cancel-click");
    for (int page = 0; page < kMostPages; ++page) {
        Node* tab = find(numbered("btn_bg_", page));
        tab->setVisible(page < int(pages_.size()));
        if (!tab->visible())
            continue;
        showText(*tab, "ttf", YahtzeeConfigHelp::getTip(pages_[page].tab), kTabWidth);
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
    for (const std::string& paragraph : pages_[page].paragraphs)
        text += (text.empty() ? "" : "\n\n") + YahtzeeConfigHelp::getTip(paragraph);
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
    showText(*this, "title", YahtzeeConfigHelp::getTip(pages_[page].title), kTitleWidth);
    for (int each = 0; each < int(pages_.size()); ++each) {
        const bool chosen = each == page;
        find(numbered("node_", each))->setVisible(chosen);
        auto* tab = find<Button>(numbered("btn_bg_", each));
        tab->setPicture(chosen ? "#lobby_tab_on.png" : "#lobby_tab_off.png");
        tab->setZ(chosen);
        tab->find<Label>("ttf")->setColor(chosen ? kChosen : kOther);
    }
}

} // namespace yahtzee
