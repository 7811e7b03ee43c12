#include "app/product/ludo/views/result/ShareCard.h"

#include "app/GlobalFun.h"
#include "app/Globals.h"
#include "app/product/ludo/config/LudoConfigHelp.h"
#include "app/product/ludo/views/result/ResultHead.h"
#include "app/utils/common/Formats.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/LanguageHandles.h"
#include "app/utils/common/Layout.h"
#include "engine/nodes/Label.h"

#include <algorithm>

namespace ludo {

namespace {

constexpr float kLabelWidth = 250;
constexpr float kRewardGap = 10;

} // namespace

std::vector<ResultRow> ShareCard::ownFirst(const std::vector<ResultRow>& players) const
{
    std::vector<ResultRow> sorted = players;
    auto own = std::find_if(sorted.begin(), sorted.end(),
                            [this](const ResultRow& row) { return row.player_id == room_.playerId; });
    if (own == sorted.end())
        own = sorted.insert(sorted.end(), ResultRow{});
    std::rotate(sorted.begin(), own, own + 1);
    return sorted;
}

void ShareCard::load(const std::string& layout)
{
    GlobalFun::load("ludo_result");
    panel_ = add(Layout::loadPopup(layout));
    if (LANGUAGE == "ar")
        GlobalViewFlippingPortion(&part("inner_bg"),
                                  {"ttf_eat", "ttf_eat_nums", "line_01", "ttf_kill", "ttf_kill_nums", "line_02",
                                   "ttf_time", "ttf_time_nums", "line_03", "ttf_experience", "ttf_experience_nums",
                                   "line_04", "fail_ttf", "head_icon01", "head_icon02", "icon_team_inner"});
}

Node& ShareCard::part(const std::string& name) const
{
    return *panel_->find(name);
}

void ShareCard::show(const std::string& name, const std::string& text, float width)
{
    GlobalLoadLanguageHandle(&part(name), text, true, true);
    if (width > 0)
        fitText(dynamic_cast<Label&>(part(name)), width);
}

void ShareCard::showLabel(const std::string& name, const std::string& key, float width)
{
    show(name, LudoConfigHelp::getTip(key) + ":", width);
}

void ShareCard::showOwnValues(const ResultRow& own)
{
    showLabel("ttf_eat", "LUDO_KILL", kLabelWidth);
    showLabel("ttf_kill", "LUDO_KILLED", kLabelWidth);
    showLabel("ttf_time", "LUDO_TIME", kLabelWidth);
    showLabel("ttf_experience", "LUDO_EXP", kLabelWidth);
    showLabel("get_ttf", "LUDO_GET");
    show("ttf_eat_nums", std::to_string(own.kill));
    show("ttf_kill_nums", std::to_string(own.killed));
    show("ttf_time_nums", serverFormatNumber1(own.time));
    show("ttf_experience_nums", std::to_string(own.exp));
    show("gold_nums", NumberFormatInternational(double(own.count)));
    centreReward();
}

/// Caption, coin and number side by side, in the order in which one reads.
void ShareCard::centreReward()
{
    std::vector<Node*> row{&part("get_ttf"), &part("gold"), &part("gold_nums")};
    if (LANGUAGE == "ar")
        std::reverse(row.begin(), row.end());
    float width = -kRewardGap;
    for (const Node* node : row)
        width += node->size().width * node->scale() + kRewardGap;
    float left = (part("get_ttf").parent()->size().width - width) / 2;
    for (Node* node : row) {
        node->setAnchor({0, 0.5f});
        node->setPosition(left, node->position().y);
        left += node->size().width * node->scale() + kRewardGap;
    }
}

void ShareCard::showHead(Node& head, const ResultRow& player, int nameLength, float size)
{
    auto* name = head.find<Label>("name_ttf");
    name->setText(resultName(player.playerName, nameLength));
    showResultHead(head, room_, player.player_id, "#ludo_result_head.png", size);
}

} // namespace ludo
