#include "app/product/ludo/views/result/ShareCard.h"

#include "app/Globals.h"
#include "app/product/ludo/config/LudoConfigHelp.h"
#include "app/product/ludo/views/result/ResultHead.h"
#include "app/utils/common/Formats.h"
#include "app/utils/common/LanguageHandles.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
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
    layout_ = add(Layout::loadPopup(layout));
    if (LANGUAGE != "ar")
        return;
    for (Node* figure : part("figures").children())
        GlobalViewFlipping(figure);
    GlobalViewFlippingPortion(&part("inner_bg"), {"fail_ttf", "head_icon01", "head_icon02", "icon_team_inner"});
}

void ShareCard::showLabel(const std::string& name, const std::string& key, float width) const
{
    showText(*this, name, LudoConfigHelp::getTip(key) + ":", width);
}

void ShareCard::showOwnValues(const ResultRow& own)
{
    if (room_.isOffline())
        hideUncounted(own);
    showLabel("ttf_eat", "LUDO_KILL", kLabelWidth);
    showLabel("ttf_kill", "LUDO_KILLED", kLabelWidth);
    showLabel("ttf_time", "LUDO_TIME", kLabelWidth);
    showLabel("ttf_experience", "LUDO_EXP", kLabelWidth);
    showLabel("get_ttf", "LUDO_GET");
    showText(*this, "ttf_eat_nums", std::to_string(own.kill));
    showText(*this, "ttf_kill_nums", std::to_string(own.killed));
    showText(*this, "ttf_time_nums", serverFormatNumber1(own.time));
    showText(*this, "ttf_experience_nums", std::to_string(own.exp));
    showText(*this, "gold_nums", NumberFormatInternational(double(own.count)));
    centreReward();
}

/// On one device nothing can be won, and often nothing but the places has been counted.
void ShareCard::hideUncounted(const ResultRow& own)
{
    constexpr float kOnlyHeads = 300;
    for (const char* name : {"reward", "get_ttf", "icon", "gold_nums"})
        part(name).setVisible(own.count > 0);
    part("figures").setVisible(own.time > 0);
    if (own.time == 0)
        part("inner_bg").setSize({part("inner_bg").size().width, kOnlyHeads});
}

/// Caption, coin and number side by side, in the order in which one reads.
void ShareCard::centreReward()
{
    std::vector<Node*> row{&part("get_ttf"), &part("icon"), &part("gold_nums")};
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

void ShareCard::showHead(Node& head, const ResultRow& player, float nameWidth, float size)
{
    showResultName(*head.find<Label>("name_ttf"), player.playerName, nameWidth);
    showResultHead(head, room_, player.player_id, size);
}

} // namespace ludo
