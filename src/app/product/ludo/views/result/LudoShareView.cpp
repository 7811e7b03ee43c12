#include "app/product/ludo/views/result/LudoShareView.h"

#include "app/Globals.h"
#include "app/product/ludo/views/result/Podium.h"
#include "app/product/ludo/views/result/ResultHead.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/common/SideBySide.h"
#include "engine/nodes/Label.h"

#include <algorithm>

namespace ludo {

namespace {

constexpr float kOwnName = 390, kRankWidth = 100;
constexpr size_t kMostOthers = 3;
/// Where the heads of one, two or three other players lie, as shares of their row's width.
constexpr float kPlaces[kMostOthers][kMostOthers] = {{0.5f}, {0.35f, 0.65f}, {0.25f, 0.5f, 0.75f}};
bool isPlace(int place)
{
    return place >= 1 && place <= 4;
}

std::string ending(int place)
{
    constexpr const char* kEndings[]{"st", "nd", "rd", "th"};
    return isPlace(place) && LANGUAGE == "en" ? kEndings[place - 1] : "";
}

/// Returns the players with their ranks. In a match on one device, those who had not finished get a rank here.
std::vector<ResultRow> withPlaces(const GameUser& room, const Result& result)
{
    std::vector<ResultRow> players = result.ranking.empty() ? std::vector<ResultRow>() : result.ranking[0];
    for (size_t i = 0; i < players.size(); ++i)
        if (room.isOffline() && players[i].idx == 0)
            players[i].idx = int(i) + 1;
    return players;
}

std::string numbered(int place)
{
    return isPlace(place) ? std::to_string(place) + ending(place) : "";
}

} // namespace

LudoShareView::LudoShareView(const GameUser& room, const Result& result)
    : ShareCard(room), players_(ownFirst(withPlaces(room, result)))
{
}

void LudoShareView::onEnter()
{
    load("layout/ludo/Layer_Ludo_Share.csb");
    const ResultRow& own = players_[0];
    showOwnValues(own);
    showHero(part("hero"), own, isPlace(own.idx) ? own.idx : 4, own.idx == 1);
    showResultName(part<Label>("name_ttf"), own.playerName, kOwnName);
    showRank(own.idx);
    showOthers();
}

void LudoShareView::showRank(int place)
{
    showLabel("ranking_ttf", "LUDO_RANKING", kRankWidth);
    showText(*this, "nums_ttf", isPlace(place) ? std::to_string(place) : "");
    showText(*this, "ranking_name", ending(place));
    placeSideBySide({&part("nums_ttf"), &part("ranking_name")}, 0);
    part("place").setVisible(isPlace(place));
}

void LudoShareView::showOthers()
{
    const size_t others = std::min(players_.size() - 1, kMostOthers);
    for (size_t i = 0; i < kMostOthers; ++i) {
        Node& head = part("head_icon0" + std::to_string(i + 1));
        head.setVisible(i < others);
        if (i >= others)
            continue;
        const ResultRow& player = players_[i + 1];
        const float place = kPlaces[others - 1][LANGUAGE == "ar" ? others - 1 - i : i];
        head.setPosition(head.parent()->size().width * place, head.position().y);
        showOther(head, player);
        head.find<Label>("rank_ttf")->setText(numbered(player.idx));
        addPiece(part("figure_" + std::to_string(i + 1)), pieceColour(room_, player.player_id), Mood::Joy);
    }
}

} // namespace ludo
