#include "app/product/baloot/views/result/ShareCard.h"

#include "app/Globals.h"
#include "app/product/baloot/config/BalootConfigHelp.h"
#include "app/product/baloot/views/table/RoundFace.h"
#include "app/utils/common/Formats.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "engine/nodes/Label.h"

#include <algorithm>

namespace baloot {

std::vector<ResultPlayer> ShareCard::ownFirst() const
{
    std::vector<ResultPlayer> players = result_.us.players;
    std::stable_partition(players.begin(), players.end(),
                          [this](const ResultPlayer& player) { return player.playerId == room_.playerId; });
    return players;
}

void ShareCard::onEnter()
{
    constexpr float kOwn = 153, kPartner = 130, kOther = 100;
    constexpr float kLower = 45;
    const bool won = result_.win == GameResult::Won;
    const auto& tip = BalootConfigHelp::getTip;
    layout_ = add(Layout::loadPopup("layout/baloot/Layer_Baloot_Share_View.csb"));
    showText(*this, "title_ttf", tip(won ? "BALOOT_FX_WELL_PLAY" : "BALOOT_FX_GOOD_GAME"), 600);
    if (!won)
        part("title_ttf").setPosition(part("title_ttf").position() - Vec2{0, kLower});
    const std::vector<ResultPlayer> us = ownFirst();
    for (size_t i = 0; i < 2; ++i) {
        const std::string head = "head_" + std::to_string(i + 1), other = "head_icon0" + std::to_string(i + 1);
        part(head).setVisible(i < us.size());
        part(head).find("sign")->setVisible(won);
        if (i < us.size())
            showHead(head, us[i], i == 0 ? kOwn : kPartner);
        part(other).setVisible(i < result_.them.players.size());
        if (i < result_.them.players.size())
            showHead(other, result_.them.players[i], kOther);
    }
    showText(*this, "fail_ttf", tip(won ? "BALOOT_FX_SHIBAI" : "BALOOT_FX_SHENGLI"), 300);

    PlayerPoints own;
    for (const PlayerPoints& row : result_.points)
        if (row.playerId == room_.playerId)
            own = row;
    showFigure("eat", "BALOOT_FX_DIANSHU", std::to_string(own.points - own.projects));
    showFigure("kill", "BALOOT_FX_ZUHE", std::to_string(own.projects));
    showFigure("time", "BALOOT_FX_SHICHANG", serverFormatNumber1(result_.time));
    showFigure("experience", "BALOOT_FX_EXP", std::to_string(result_.us.score));
    showGold();
}

void ShareCard::showFigure(const std::string& name, const std::string& key, const std::string& figure)
{
    constexpr float kWidth = 280;
    Node& line = part(name + "_bg");
    showText(line, "ttf", BalootConfigHelp::getTip(key) + ":", kWidth);
    showText(line, "ttf_" + name + "_nums", figure);
}

/// Caption, coin and number side by side, in the order in which one reads.
void ShareCard::showGold()
{
    constexpr float kGap = 12;
    const std::vector<ResultPlayer> us = ownFirst();
    showText(*this, "get_ttf", BalootConfigHelp::getTip("BALOOT_FX_HUODE") + ":");
    showText(*this, "gold_nums", NumberFormatInternational(us.empty() ? 0 : double(us[0].gold)));
    std::vector<Node*> row{&part("get_ttf"), &part("gold_icon"), &part("gold_nums")};
    if (LANGUAGE == "ar")
        std::reverse(row.begin(), row.end());
    float width = -kGap;
    for (const Node* node : row)
        width += node->size().width * node->scale() + kGap;
    float left = -width / 2;
    for (Node* node : row) {
        node->setAnchor({0, 0.5f});
        node->setPosition(left, node->position().y);
        left += node->size().width * node->scale() + kGap;
    }
}

void ShareCard::showHead(const std::string& name, const ResultPlayer& player, float size)
{
    constexpr float kNameWidth = 180;
    Node& head = part(name);
    showFitting(*head.find<Label>("name_ttf"), player.nickname, kNameWidth);
    showRoundFace(*head.find("cont"), player.playerId, player.icon, size);
}

} // namespace baloot
