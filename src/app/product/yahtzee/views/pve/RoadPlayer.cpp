#include "app/product/yahtzee/views/pve/RoadPlayer.h"

#include "app/MyApp.h"
#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"
#include "app/utils/common/Avatars.h"
#include "app/utils/common/JsonValues.h"
#include "app/utils/common/LanguageHandles.h"
#include "app/utils/common/Placeholders.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/models/UserData.h"
#include "engine/nodes/Label.h"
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
    constexpr float kFace = 66, kNameAndScore = 308, kNameWithFlag = 136, kBeforeFlag = 26;
    constexpr Color kOnWhite{21, 89, 156}, kPoints{217, 134, 0}, kOnGold{122, 61, 0};
    row.find("plain")->setVisible(!player.isMe());
    row.find("own")->setVisible(player.isMe());

    const bool hasMedal = player.place <= kMedals;
    const std::string place = std::to_string(player.place);
    row.find<Label>("rank")->setText(hasMedal ? "" : place);
    for (const auto& [name, picture] :
         {std::pair{"icon", "#yahtzee_ranking_rank_0"}, {"corner", "#yahtzee_ranking_index_0"}})
        if (auto* medal = row.find<Sprite>(name)) {
            medal->setVisible(hasMedal);
            if (hasMedal)
                medal->setPicture(picture + place + ".png");
        }

    auto* score = row.find<Label>("ttf_pts");
    score->setText(row.find("star") ? std::to_string(player.score)
                                    : fillFormat(YahtzeeConfigHelp::getTip("YA_ACH_POINTS"), player.score));

    auto* name = row.find<Label>("ttf_name");
    auto* flag = row.find<Sprite>("country");
    showFitting(*name, player.name, flag ? kNameWithFlag : kNameAndScore - score->size().width);
    if (flag) {
        GlobalLoadCountryHandle(flag, player.country);
        const float behind = name->size().width + kBeforeFlag;
        flag->setPosition(name->position().x + (UserData::isArLanguage() ? -behind : behind), flag->position().y);
    }

    for (const char* text : {"rank", "ttf_name"})
        row.find<Label>(text)->setColor(player.isMe() ? kOnGold : kOnWhite);
    score->setColor(player.isMe() ? kOnGold : kPoints);
    Node* head = row.find("head");
    head->removeChildren(); // an earlier player's face may still be downloading, and must not appear here later
    faces.push_back({head->add<Node>(), player.playerId, player.icon, kFace});
}

} // namespace yahtzee
