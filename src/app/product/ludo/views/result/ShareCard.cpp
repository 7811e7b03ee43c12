#include "app/product/ludo/views/result/ShareCard.h"

#include "app/product/ludo/config/LudoConfigHelp.h"
#include "app/product/ludo/views/result/ResultHead.h"
#include "app/utils/common/Formats.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/common/SideBySide.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/Sprite.h"

#include <algorithm>

namespace ludo {

namespace {

constexpr float kLabelWidth = 180, kCaptionWidth = 190;
constexpr float kRewardGap = 12;
constexpr float kFace = 192;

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
    layout_->fitToScreen([this] { fitHero(); });
}

void ShareCard::fitHero()
{
    constexpr float kTitle = 206, kHeight = 580, kLargest = 1.4f;
    const float top = part("panel").position().y + part("panel").size().height;
    part("hero").setPosition(part("hero").position().x, top);
    part("hero").setScale(std::clamp((layout_->size().height - top - kTitle) / kHeight, 1.0f, kLargest));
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
    showLabel("get_ttf", "LUDO_GET", kCaptionWidth);
    showText(*this, "ttf_eat_nums", std::to_string(own.kill));
    showText(*this, "ttf_kill_nums", std::to_string(own.killed));
    showText(*this, "ttf_time_nums", serverFormatNumber1(own.time));
    showText(*this, "ttf_experience_nums", std::to_string(own.exp));
    showText(*this, "gold_nums", NumberFormatInternational(double(own.count)));
    placeSideBySide({&part("get_ttf"), &part("icon"), &part("gold_nums")}, kRewardGap);
}

void ShareCard::hideUncounted(const ResultRow& own)
{
    constexpr float kOnlyHeads = 250;
    part("reward").setVisible(own.count > 0);
    part("figures").setVisible(own.time > 0);
    if (own.time > 0)
        return;
    Node& panel = part("panel");
    panel.setSize({panel.size().width, kOnlyHeads});
    fitHero();
}

void ShareCard::showHero(Node& hero, const ResultRow& player, int place, bool isCrowned)
{
    hero.find<Sprite>("body")->setPicture("#ludo_share_body_" + pieceColour(room_, player.player_id) + ".png");
    hero.find<Sprite>("frame")->setPicture("#ludo_share_frame_" + std::to_string(place) + ".png");
    for (const char* name : {"wreath", "sign"})
        hero.find(name)->setVisible(isCrowned);
    showResultHead(hero, room_, player.player_id, kFace);
}

void ShareCard::showOther(Node& head, const ResultRow& player)
{
    constexpr float kNameWidth = 104, kSize = 80;
    showResultName(*head.find<Label>("name_ttf"), player.playerName, kNameWidth);
    showResultHead(head, room_, player.player_id, kSize);
}

} // namespace ludo
