#include "app/product/yahtzee/views/pve/RoadPlayer.h"

#include "app/MyApp.h"
#include "app/utils/common/Avatars.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/LanguageHandles.h"
#include "app/utils/common/Numbers.h"
#include "app/utils/models/UserData.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/NineSlice.h"
#include "engine/nodes/Sprite.h"

#include <algorithm>

namespace yahtzee {

bool RoadPlayer::isMe() const
{
    return playerId == app->userData->playerId;
}

std::vector<RoadPlayer> rankPlayers(const nlohmann::json& rows)
{
    std::vector<RoadPlayer> players;
    for (const nlohmann::json& row : toList(rows))
        players.push_back({toInteger(row, "playerId"), toText(row, "username"), toText(row, "icon"),
                           toText(row, "country_id"), int(toInteger(row, "pve_score"))});
    std::stable_sort(players.begin(), players.end(),
                     [](const RoadPlayer& a, const RoadPlayer& b) { return a.score > b.score; });
    for (size_t i = 0; i < players.size(); ++i)
        players[i].place = int(i) + 1;
    return players;
}

void showPlayer(Node& row, const RoadPlayer& player, std::vector<WaitingFace>& faces)
{
    constexpr int kMedals = 3;
    constexpr float kFace = 66, kNameWidth = 200;
    constexpr Color kOnWhite{217, 134, 0}, kOnGold{138, 74, 0};
    const bool hasMedal = player.place <= kMedals;
    auto* medal = row.find<Sprite>("icon");
    medal->setVisible(hasMedal);
    if (hasMedal)
        medal->setPicture("#yahtzee_ranking_rank_0" + std::to_string(player.place) + ".png");
    row.find<Label>("rank")->setText(hasMedal ? "" : std::to_string(player.place));
    showFitting(*row.find<Label>("ttf_name"), player.name, kNameWidth);
    GlobalLoadCountryHandle(row.find<Sprite>("country"), player.country);
    auto* score = row.find<Label>("ttf_pts");
    score->setText(std::to_string(player.score) + "pts");
    score->setColor(player.isMe() ? kOnGold : kOnWhite);
    dynamic_cast<NineSlice&>(row).setPicture(player.isMe() ? "#kit_row_own.png" : "#kit_row.png");
    faces.push_back({row.find("head"), player.playerId, player.icon, kFace});
}

} // namespace yahtzee
