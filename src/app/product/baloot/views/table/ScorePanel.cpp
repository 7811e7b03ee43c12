#include "app/product/baloot/views/table/ScorePanel.h"

#include "app/product/baloot/config/BalootConfigHelp.h"
#include "app/product/baloot/model/BalootType.h"
#include "app/product/baloot/views/table/CardNode.h"
#include "app/utils/common/Placeholders.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/views/common/CommonAnimation.h"
#include "engine/nodes/Label.h"

namespace baloot {

ScorePanel::ScorePanel(const Node& layout) : panel_(*layout.find("ranking")->find("bg"))
{
    showText(panel_, "name_1", BalootConfigHelp::getTip("US"), 110);
    showText(panel_, "name_2", BalootConfigHelp::getTip("THEM"), 110);
    showRound(0);
}

void ScorePanel::showContract(const GameUser& room)
{
    constexpr float kWord = 130, kName = 120, kLevel = 64;
    const bool hasTrumps = room.getTrumps().suit != 0;
    auto* sign = panel_.find<Sprite>("color_sign");
    sign->setVisible(hasTrumps);
    panel_.find("no_trump")->setVisible(!hasTrumps);
    if (hasTrumps)
        sign->setPicture(CardNode::signOf(room.getTrumps().suit));
    const std::string key = hasTrumps || room.isMatch ? "" : BalootType::contractKey(room.contract.name);
    showText(panel_, "ttf_sun", key.empty() ? "" : BalootConfigHelp::getTip(key), kWord);
    showText(panel_, "times",
             room.level < Gahwa ? BalootType::timesText(room.level) : BalootType::doubleText(Gahwa, NoMode), kLevel);
    const PlayerInfo* buyer = room.getPlayerInfo(room.contract.playerId);
    showFitting(*panel_.find<Label>("ttf_name"), buyer ? buyer->nickname : "", kName);
}

void ScorePanel::showScores(const Scores& scores)
{
    const Color white = Color::white(), gold(255, 215, 94);
    showNumber("ttf_us_all_score", scores.us.all, white);
    showNumber("ttf_us_cur_score", scores.us.current, gold);
    showNumber("ttf_them_all_score", scores.them.all, white);
    showNumber("ttf_them_cur_score", scores.them.current, gold);
}

void ScorePanel::showNumber(const char* name, int number, Color colour)
{
    auto* label = panel_.find<Label>(name);
    const std::string text = std::to_string(number);
    if (number > 0 && label->text() != text)
        CommonAnimation::shine(label, colour);
    label->setText(text);
}

void ScorePanel::showRound(int round)
{
    const std::string text = fillMarkers(BalootConfigHelp::getTip("ROUND_TITLE"), {{"round", std::to_string(round)}});
    showText(panel_, "ttf_desition", round ? text : "");
}

} // namespace baloot
