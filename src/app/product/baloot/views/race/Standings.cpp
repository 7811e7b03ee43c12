#include "app/product/baloot/views/race/Standings.h"

#include "app/product/baloot/config/BalootConfigHelp.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/models/UserData.h"
#include "app/utils/views/common/Loading.h"
#include "app/utils/views/lobby/PinnedRow.h"
#include "engine/base/Errors.h"
#include "engine/layout/LayoutFile.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/NineSlice.h"
#include "engine/nodes/Sprite.h"
#include "engine/ui/ListView.h"

#include <cstring>

namespace baloot {

namespace {

constexpr int kMedals = 3;
// These marks keep ranks and amounts in order where the line runs from right to left.
constexpr const char *kFromLeft = "\u200e", *kFromRight = "\u200f";

constexpr struct {
    int lastPlace;
    const char *places, *gold;
} kPrizes[] = {{1, "1", "50 K"}, {2, "2", "20 K"}, {3, "3", "10 K"}, {6, "4~6", "0.5 K"}, {10, "7~10", "0.1 K"}};

std::string prizeText(const char* amount)
{
    constexpr const char* kMarker = "|value|";
    std::string gold = BalootConfigHelp::getTip("MATCH_COINS_COUNT");
    if (const size_t marker = gold.find(kMarker); marker != std::string::npos)
        gold.replace(marker, strlen(kMarker), std::string(kFromLeft) + amount);
    return gold;
}

} // namespace

void Standings::onEnter()
{
    open("layout/baloot/Layer_Baloot_Race_Ranking_List.csb");
    say("title_ttf", "RANKING_LIST", 360);
    say("ttf_rank", "RANK", 90);
    say("ttf_name", "NAME", 200);
    say("ttf_score", "MY_SCORE", 150);
    showText(part("btn_left"), "ttf", BalootConfigHelp::getTip("GAME_PLAYER"), 220);
    showText(part("btn_right"), "ttf", BalootConfigHelp::getTip("REWARD"), 220);
    click("btn_left", [this] { choose(false); });
    click("btn_right", [this] { choose(true); });
    showPrizes();
    showRows();
}

std::string Standings::prizeOf(int place)
{
    for (const auto& prize : kPrizes)
        if (place >= 1 && place <= prize.lastPlace)
            return (UserData::isArLanguage() ? kFromRight : "") + prizeText(prize.gold);
    return "";
}

void Standings::onCross()
{
    const auto onClosed = onClosed_;
    remove();
    notify(onClosed);
}

void Standings::choose(bool prizes)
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

void Standings::showPrizes()
{
    constexpr const char* kGap = "      ";
    int number = 0;
    for (const auto& [lastPlace, places, gold] : kPrizes) {
        const std::string line = UserData::isArLanguage() ? kFromRight : "";
        showText(part("node_reward"), "ttf_No" + std::to_string(++number),
                 line + kFromLeft + places + line + kGap + prizeText(gold), 440);
    }
}

void Standings::await()
{
    showText(part("players"), "ttf_empty", "");
    wait_ = WaitingSign::addTo(&panel());
}

void Standings::showRows()
{
    KW::remove(wait_);
    KW::remove(ownRow_);
    const std::vector<RankingRow> rows = room_.match_ranking.value_or(std::vector<RankingRow>());
    showText(part("players"), "ttf_empty", rows.empty() ? BalootConfigHelp::getTip("MATCH_MSG_EMPTY") : "");
    auto& list = part<ListView>("list");
    list.removeChildren();
    Node *own = nullptr, *copy = nullptr;
    for (const RankingRow& player : rows) {
        Node* row = list.add(makeRow(player));
        if (player.playerId != room_.playerId || own)
            continue;
        own = row;
        copy = part("players").add(makeRow(player));
        copy->setPosition(part("own").position());
        ownRow_ = copy;
    }
    LayoutFile::fit(part("players"));
    list.scrollToTop();
    if (own)
        pinRow(list, *own, *copy);
}

std::unique_ptr<Node> Standings::makeRow(const RankingRow& player) const
{
    constexpr float kNameWidth = 300;
    std::unique_ptr<Node> made = Layout::loadNode("layout/baloot/Standing.csb");
    auto& row = dynamic_cast<NineSlice&>(*made);
    if (player.playerId == room_.playerId)
        row.setPicture("#baloot_race_ranking_bg.png");
    const bool hasMedal = player.no >= 1 && player.no <= kMedals;
    row.find("place")->setVisible(hasMedal);
    if (hasMedal)
        row.find<Sprite>("place")->setPicture("#baloot_race_place_" + std::to_string(player.no) + ".png");
    row.find<Label>("rank")->setText(hasMedal ? "" : std::to_string(player.no));
    showFitting(*row.find<Label>("name"), player.username, kNameWidth);
    row.find<Label>("score")->setText(std::to_string(player.matchScore.value_or(0)));
    return made;
}

} // namespace baloot
