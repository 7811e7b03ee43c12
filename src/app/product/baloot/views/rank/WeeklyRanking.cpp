#include "app/product/baloot/views/rank/WeeklyRanking.h"

#include "app/MyApp.h"
#include "app/product/baloot/views/rank/TournamentRules.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/Numbers.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/HttpRpcCode.h"
#include "app/utils/views/common/Loading.h"
#include "app/utils/views/lobby/Profile.h"
#include "engine/io/Json.h"
#include "engine/layout/LayoutFile.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/Sprite.h"
#include "engine/ui/ScrollView.h"

#include <algorithm>

namespace baloot {

namespace {

constexpr size_t kOnStand = 3;
/// Up to here a player's level lies on gold.
constexpr size_t kGolden = 10;
constexpr float kStand = 390, kRow = 160, kCell = 98;

} // namespace

void WeeklyRanking::onEnter()
{
    open("layout/baloot/Layer_Baloot_Rankings.csb", "bg", "btn_exit");
    say("ttf_title", "RANKING_LIST", kTitleWidth);
    click("btn_explain", [this] { add<TournamentRules>(); });
    constexpr long long kThisWeek = 0;
    const Ref<Node> wait = WaitingSign::addTo(&panel());
    HttpRpcCode::getBalootMatchRanking(
        kThisWeek, whileAlive(this, [this](const json& ranking, const json& last) { show(ranking, last); }),
        [wait] { KW::remove(wait); });
}

void WeeklyRanking::show(const json& ranking, const json& lastRanking)
{
    auto& list = part<ScrollView>("scrollview");
    list.removeChildren();
    faces_.clear();
    const std::vector<json> players = toList(ranking);
    const size_t columns = list.size().width >= 7 * kCell ? 6 : 5;
    const size_t others = players.size() - std::min(players.size(), kOnStand);
    const float rows = float((others + columns - 1) / columns);
    const float height = std::max(2 * kStand + rows * kRow, list.size().height);
    list.setInnerSize({list.size().width, height});
    addStand("THIS_WEEK_RANKINGS", players, height);
    addStand("THREE_LAST_WEEK", toList(lastRanking), height - kStand);
    for (size_t i = 0; i < others; ++i) {
        const size_t column = UserData::isArLanguage() ? columns - 1 - i % columns : i % columns;
        addPlayer(players[kOnStand + i], kOnStand + i + 1,
                  {list.size().width * (float(column) + 0.5f) / float(columns),
                   height - 2 * kStand - kRow * (float(i / columns) + 0.5f)});
    }
    list.scrollToTop();
    showFaces(std::move(faces_));
}

void WeeklyRanking::addStand(const char* title, const std::vector<json>& players, float top)
{
    auto& list = part<ScrollView>("scrollview");
    Node* stand = list.add(Layout::loadNode("layout/baloot/Node_Baloot_Rankings_Item.csb"));
    stand->setPosition(list.size().width / 2, top - kStand);
    Node* back = stand->find("bg");
    back->setSize({list.size().width, back->size().height});
    LayoutFile::fit(*back);
    showText(*stand, "rankings_ttf", LobbyStyle::text(title), list.size().width - 80);
    for (size_t place = 0; place < std::min(players.size(), kOnStand); ++place) {
        Node* spot = stand->find("item" + std::to_string(place + 1));
        spot->find("player")->setVisible(true);
        fill(*spot, players[place], spot->find("head")->size().width);
        addClickEventListener(spot->find("win"),
                              [this, id = toInteger(players[place], "playerId")] { openProfile(id); });
    }
}

void WeeklyRanking::addPlayer(const json& player, size_t place, Vec2 position)
{
    constexpr float kScoreWidth = 110;
    Node* cell = part<ScrollView>("scrollview").add(Layout::loadNode("layout/baloot/RankedPlayer.csb"));
    cell->setPosition(position);
    fill(*cell, player, cell->find("head")->size().width);
    if (place > kGolden)
        cell->find<Sprite>("level_bg")->setPicture("#baloot_top_level_normal_bg.png");
    showText(*cell, "score", LobbyStyle::text("SCORE") + " " + std::to_string(toInteger(player, "matchScore")),
             kScoreWidth);
    addClickEventListener(cell, [this, id = toInteger(player, "playerId")] { openProfile(id); });
}

void WeeklyRanking::fill(Node& node, const json& player, float faceSize)
{
    constexpr float kMargin = 8;
    faces_.push_back({node.find("face"), toInteger(player, "playerId"), toText(player, "icon"), faceSize});
    auto* name = node.find<Label>("name");
    showFitting(*name, toText(player, "username"), name->parent()->size().width - kMargin);
    node.find<Label>("level")->setText("lv" + std::to_string(toInteger(player, "lv")));
}

void WeeklyRanking::openProfile(long long playerId)
{
    if (playerId == app->userData->playerId)
        Profile::open(*this);
    else
        Profile::openOf(*this, playerId);
}

} // namespace baloot
