#include "app/product/baloot/views/race/BalootRaceRankingList.h"

#include "app/GlobalFun.h"
#include "app/product/baloot/config/BalootConfigHelp.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "engine/base/Errors.h"
#include "engine/layout/LayoutFile.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/NineSlice.h"
#include "engine/nodes/Sprite.h"
#include "engine/ui/ScrollView.h"

namespace baloot {

namespace {

constexpr float kRow = 96;
constexpr int kMedals = 3;

} // namespace

void BalootRaceRankingList::onEnter()
{
    GlobalFun::load("baloot_race");
    open("layout/baloot/Layer_Baloot_Race_Ranking_List.csb");
    say("title_ttf", "RANKING_LIST", 360);
    say("ttf_rank", "RANK", 90);
    say("ttf_name", "NAME", 200);
    say("ttf_score", "MY_SCORE", 150);
    showText(part("btn_left"), "ttf", BalootConfigHelp::getTip("GAME_PLAYER"), 220);
    showText(part("btn_right"), "ttf", BalootConfigHelp::getTip("REWARD"), 220);
    click("btn_left", [this] { choose(false); });
    click("btn_right", [this] { choose(true); });
    showRows();
}

void BalootRaceRankingList::onCross()
{
    const auto onClosed = onClosed_;
    remove();
    notify(onClosed);
}

void BalootRaceRankingList::choose(bool prizes)
{
    part("players").setVisible(!prizes);
    part("node_reward").setVisible(prizes);
    const std::pair<const char*, bool> tabs[] = {{"btn_left", !prizes}, {"btn_right", prizes}};
    for (const auto& [name, isOn] : tabs) {
        auto& tab = part<NineSlice>(name);
        const Size size = tab.size();
        tab.setPicture(isOn ? "#baloot_race_tab_on.png" : "#baloot_race_tab_off.png");
        tab.setSize(size);
        tab.find<Label>("ttf")->setColor(isOn ? Color(61, 42, 120) : Color(169, 227, 194));
    }
}

void BalootRaceRankingList::showRows()
{
    constexpr float kNameWidth = 300;
    auto& list = part<ScrollView>("list");
    const std::vector<RankingRow> rows = room_.match_ranking.value_or(std::vector<RankingRow>());
    const float height = std::max(kRow * float(rows.size()), list.size().height);
    list.setInnerSize({list.size().width, height});
    float y = height - kRow / 2;
    for (const RankingRow& player : rows) {
        auto* row = dynamic_cast<NineSlice*>(list.add(Layout::loadNode("layout/baloot/Standing.csb")));
        row->setSize({list.size().width - 20, row->size().height});
        LayoutFile::fit(*row);
        row->setPosition(list.size().width / 2, y);
        y -= kRow;
        const bool hasMedal = player.no >= 1 && player.no <= kMedals;
        row->find("place")->setVisible(hasMedal);
        if (hasMedal)
            row->find<Sprite>("place")->setPicture("#baloot_race_place_" + std::to_string(player.no) + ".png");
        row->find<Label>("rank")->setText(hasMedal ? "" : std::to_string(player.no));
        showFitting(*row->find<Label>("name"), player.username, kNameWidth);
        row->find<Label>("score")->setText(std::to_string(player.matchScore.value_or(0)));
        if (player.playerId == room_.playerId) {
            const Size size = row->size();
            row->setPicture("#baloot_race_ranking_bg.png");
            row->setSize(size);
        }
    }
}

} // namespace baloot
