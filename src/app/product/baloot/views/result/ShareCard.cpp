#include "app/product/baloot/views/result/ShareCard.h"

#include "app/product/baloot/config/BalootConfigHelp.h"
#include "app/utils/common/Formats.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/common/SideBySide.h"
#include "app/utils/views/common/HeadUrl0.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/NineSlice.h"
#include "engine/nodes/Sprite.h"

#include <algorithm>

namespace baloot {

namespace {

const Color kGold(255, 215, 94);

/// Fills `window`, which is square, with a player's picture. The card's opening is higher: above the picture, its upper
/// third shows once more, upside down.
void showPicture(Node& window, const std::string& path)
{
    auto &picture = *window.find<Sprite>("picture"), &tip = *window.find<Sprite>("tip");
    if (!picture.setPicture(path))
        return;
    picture.setSize(window.size());
    auto third = std::make_shared<Frame>(*picture.frame());
    third->area.height /= 3;
    third->size.height /= 3;
    tip.setFrame(third);
    tip.setSize({window.size().width, window.size().height / 3});
}

} // namespace

std::vector<ResultPlayer> ShareCard::ownFirst() const
{
    std::vector<ResultPlayer> players = result_.us.players;
    std::stable_partition(players.begin(), players.end(),
                          [this](const ResultPlayer& player) { return player.playerId == room_.playerId; });
    return players;
}

void ShareCard::onEnter()
{
    constexpr float kTitleWidth = 400, kOutcomeWidth = 130;
    const bool won = result_.win == GameResult::Won;
    const auto& tip = BalootConfigHelp::getTip;
    layout_ = add(Layout::loadLayer("layout/baloot/Layer_Baloot_Share_View.csb"));
    if (!won) {
        dynamic_cast<NineSlice&>(part("ribbon")).setPicture("#baloot_result_ribbon.png");
        find<Label>("title_ttf")->setOutline(Color(5, 48, 31), 5);
    }
    showText(*this, "title_ttf", tip(won ? "BALOOT_FX_WELL_PLAY" : "BALOOT_FX_GOOD_GAME"), kTitleWidth);
    const std::vector<ResultPlayer> us = ownFirst();
    const std::vector<ResultPlayer>& them = result_.them.players;
    for (size_t i = 0; i < 2; ++i) {
        showPlayer("head_" + std::to_string(i + 1), i < us.size() ? &us[i] : nullptr, won);
        showPlayer("head_icon0" + std::to_string(i + 1), i < them.size() ? &them[i] : nullptr, !won);
    }
    showText(*this, "fail_ttf", tip(won ? "BALOOT_FX_SHIBAI" : "BALOOT_FX_SHENGLI"), kOutcomeWidth);
    if (!won)
        part("fail_ttf").setColor(kGold);

    PlayerPoints own;
    for (const PlayerPoints& row : result_.points)
        if (row.playerId == room_.playerId)
            own = row;
    showFigure("eat", "BALOOT_FX_DIANSHU", std::to_string(own.points - own.projects));
    showFigure("kill", "BALOOT_FX_ZUHE", std::to_string(own.projects));
    showFigure("time", "BALOOT_FX_SHICHANG", serverFormatNumber1(result_.time));
    showFigure("experience", "BALOOT_FX_EXP", std::to_string(result_.us.score));
    showGold(us.empty() ? 0 : us[0].gold);
}

void ShareCard::showFigure(const std::string& name, const std::string& key, const std::string& figure)
{
    constexpr float kMargin = 20, kGap = 10;
    Node& plate = part(name + "_bg");
    const std::string number = "ttf_" + name + "_nums";
    const float room = plate.size().width - 2 * kMargin - kGap;
    showText(plate, number, figure, room * 2 / 3);
    const Node& shown = *plate.find(number);
    showText(plate, "ttf", BalootConfigHelp::getTip(key) + ":", room - shown.size().width * shown.scale());
}

void ShareCard::showGold(long long gold)
{
    constexpr float kGap = 12, kWidth = 310;
    showText(*this, "get_ttf", BalootConfigHelp::getTip("BALOOT_FX_HUODE") + ":", kWidth / 3);
    showText(*this, "gold_nums", NumberFormatInternational(double(gold)), kWidth / 2);
    if (gold < 0)
        part("gold_nums").setColor(Color(255, 157, 146));
    placeSideBySide({&part("get_ttf"), &part("gold_icon"), &part("gold_nums")}, kGap);
    const Node& coin = part("gold_icon");
    part("light").setPosition(coin.position() + Vec2{coin.size().width / 2, 0});
}

void ShareCard::showPlayer(const std::string& name, const ResultPlayer* player, bool won)
{
    constexpr float kNameWidth = 106; // less than the card's width: the partner's card covers a corner
    constexpr int kPaleGlow = 115;
    Node& card = part(name);
    card.setVisible(player);
    if (!player)
        return;
    card.find("sign")->setVisible(won);
    if (!won)
        card.find("glow")->setOpacity(kPaleGlow);
    auto& nickname = *card.find<Label>("name_ttf");
    showFitting(nickname, player->nickname, kNameWidth / nickname.scale());

    Node* window = card.find("cont");
    const HeadUrl0::Callback show =
        whileAlive(window, [window](const std::string& path) { showPicture(*window, path); });
    show(HeadUrl0(player->playerId, player->icon, show).getHeadImgPath());
}

} // namespace baloot
