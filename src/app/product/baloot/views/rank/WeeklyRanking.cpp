#include "app/product/baloot/views/rank/WeeklyRanking.h"

#include "app/MyApp.h"
#include "app/product/baloot/model/Requests.h"
#include "app/product/baloot/views/rank/TournamentRules.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/JsonValues.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/models/UserData.h"
#include "app/utils/views/common/Loading.h"
#include "app/utils/views/lobby/Profile.h"
#include "engine/io/Json.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/Sprite.h"
#include "engine/ui/ScrollView.h"

#include <algorithm>

namespace baloot {

namespace {

constexpr size_t kOnStand = 3;
constexpr size_t kGolden = 10;
constexpr float kStand = 390, kRow = 160, kCell = 98;

} // namespace

void WeeklyRanking::onEnter()
{
    open("layout/baloot/Layer_Baloot_Rankings.csb", "bg", "btn_exit");
    say("ttf_title", "RANKING_LIST", kTitleWidth);
    click("btn_explain", [this] { add<TournamentRules>(); });
    part("scrollview").whenScreenChanges([this] { arrange(); });
    wait_ = WaitingSign::addTo(&panel());
    Requests::getWeeklyRanking(whileAlive(this, [this](const json& ranking, const json& last) { show(ranking, last); }),
                               whileAlive(this, [this] {
                                   if (stands_.empty())
                                       show(nullptr, nullptr);
                               }));
}

void WeeklyRanking::show(const json& ranking, const json& lastRanking)
{
    auto& list = part<ScrollView>("scrollview");
    KW::remove(wait_);
    list.removeChildren();
    faces_.clear();
    stands_.clear();
    others_.clear();
    const std::vector<json> players = toList(ranking);
    addStand("THIS_WEEK_RANKINGS", players);
    addStand("THREE_LAST_WEEK", toList(lastRanking));
    for (size_t place = kOnStand + 1; place <= players.size(); ++place)
        addPlayer(players[place - 1], place);
    arrange();
    list.scrollToTop();
    showFaces(std::move(faces_));
}

void WeeklyRanking::arrange() const
{
    auto& list = part<ScrollView>("scrollview");
    const float width = list.size().width;
    const size_t columns = width >= 7 * kCell ? 6 : 5;
    const float rows = float((others_.size() + columns - 1) / columns);
    const float height = std::max(2 * kStand + rows * kRow, list.size().height);
    list.setInnerSize({width, height});
    float foot = height;
    for (Node* stand : stands_) {
        stand->setPosition(width / 2, foot -= kStand);
        Node* back = stand->find("bg");
        back->setSize({width, back->size().height});
    }
    for (size_t i = 0; i < others_.size(); ++i) {
        const size_t column = UserData::isArLanguage() ? columns - 1 - i % columns : i % columns;
        others_[i]->setPosition(width * (float(column) + 0.5f) / float(columns),
                                foot - kRow * (float(i / columns) + 0.5f));
    }
}

void WeeklyRanking::addStand(const char* title, const std::vector<json>& players)
{
    auto& list = part<ScrollView>("scrollview");
    Node* stand = list.add(Layout::loadNode("layout/baloot/Node_Baloot_Rankings_Item.csb"));
    stands_.push_back(stand);
    showText(*stand, "rankings_ttf", LobbyStyle::text(title), list.size().width - 80);
    for (size_t place = 0; place < std::min(players.size(), kOnStand); ++place) {
        Node* spot = stand->find("item" + std::to_string(place + 1));
        spot->find("player")->setVisible(true);
        fill(*spot, players[place], spot->find("head")->size().width);
        addClickEventListener(spot->find("win"), [this, player = players[place]] { openProfile(player); });
    }
}

void WeeklyRanking::addPlayer(const json& player, size_t place)
{
    constexpr float kScoreWidth = 110;
    Node* cell = part<ScrollView>("scrollview").add(Layout::loadNode("layout/baloot/RankedPlayer.csb"));
    others_.push_back(cell);
    fill(*cell, player, cell->find("head")->size().width);
    if (place > kGolden)
        cell->find<Sprite>("level_bg")->setPicture("#baloot_top_level_normal_bg.png");
    showText(*cell, "score", LobbyStyle::text("SCORE") + " " + std::to_string(toInteger(player, "matchScore")),
             kScoreWidth);
    addClickEventListener(cell, [this, player] { openProfile(player); });
}

void WeeklyRanking::fill(Node& node, const json& player, float faceSize)
{
    constexpr float kMargin = 8;
    faces_.push_back({node.find("face"), toInteger(player, "playerId"), toText(player, "icon"), faceSize});
    auto* name = node.find<Label>("name");
    showFitting(*name, toText(player, "username"), name->parent()->size().width - kMargin);
    node.find<Label>("level")->setText("lv" + std::to_string(toInteger(player, "lv")));
}

void WeeklyRanking::openProfile(const json& player)
{
    const long long playerId = toInteger(player, "playerId");
    if (playerId == app->userData->playerId)
        Profile::open(*this);
    else
        Profile::openOf(*this, playerId, nullptr, kZ, player);
}

} // namespace baloot
