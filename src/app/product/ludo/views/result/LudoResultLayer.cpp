#include "app/product/ludo/views/result/LudoResultLayer.h"

#include "app/MyApp.h"
#include "app/product/ludo/config/LudoConfigHelp.h"
#include "app/product/ludo/views/common/TallLayout.h"
#include "app/product/ludo/views/guide/GuideAnchorTags.h"
#include "app/product/ludo/views/guide/Hints.h"
#include "app/product/ludo/views/result/LudoShareTeamView.h"
#include "app/product/ludo/views/result/LudoShareView.h"
#include "app/product/ludo/views/result/Podium.h"
#include "app/product/ludo/views/result/ResultHead.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/Formats.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/common/SideBySide.h"
#include "app/utils/common/SoundType.h"
#include "app/utils/seats/Seats.h"
#include "app/utils/views/guide/GuideController.h"
#include "engine/base/Errors.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/NineSlice.h"

#include <algorithm>

namespace ludo {

namespace {

constexpr size_t kRows = 4;
constexpr float kNameWidth = 112, kNameAlone = 240, kCountWidth = 76;
constexpr float kHeadSize = 80;
constexpr float kOwnSize = 1.06f;
constexpr float kToRead = 6;
constexpr Color kOnGold{0x7a, 0x3d, 0x00};

} // namespace

LudoResultLayer::LudoResultLayer(const GameUser& room, Result result)
    : PopUpBaseMask(kDark),
      room_(room),
      result_(std::move(result)),
      nothingCounted_(room.isOffline() && result_.isOffline != Result::Tutorial)
{
    if (!result_.isTeam && !room.isOffline())
        for (std::vector<ResultRow>& players : result_.ranking)
            std::stable_sort(players.begin(), players.end(), [](const ResultRow& a, const ResultRow& b) {
                return std::pair(a.idx == 0, a.idx) < std::pair(b.idx == 0, b.idx); // 0 means no rank, and comes last
            });
}

void LudoResultLayer::onEnter()
{
    SoundType::LUDO_EFFECT(LudoSound::Cheer);
    const char* layout =
        result_.isTeam ? "layout/ludo/Layer_Ludo_Team_Result.csb" : "layout/ludo/Layer_Ludo_Result.csb";
    layout_ = add(Layout::loadLayer(layout));
    for (const char* drawn : {"stage", "table"})
        fitToPhone(part(drawn));
    showPodium(part("stage"), fitPanel(), room_, result_);
    GlobalPopViewAction(&part("inner_bg"));
    if (!app->seats->isLeaving(room_)) // a player who has given up has nothing to share
        hintComes_ = delayCallBack(this, kToRead, [] { GuideController::offerStage(ShareHint); });

    showTexts();
    part("time_nums").setVisible(false);
    if (result_.isTeam)
        showTeams();
    else
        showPlayers();

    part("btn_lobby").setTag(GuideAnchorTags::Lobby);
    part("btn_share").setTag(GuideAnchorTags::Share);
    part("bg").setTag(GuideAnchorTags::ResultPanel);
    addClickEventListener(&part("btn_lobby"), [this] { notify(onLobby); });
    addClickEventListener(&part("btn_share"), [this] { share(); });
}

/// Takes the room of missing players off the panel, and returns where its upper edge is.
float LudoResultLayer::fitPanel()
{
    constexpr float kRow = 96;
    Node& panel = part("bg");
    const size_t players = result_.isTeam || result_.ranking.empty() ? kRows : result_.ranking[0].size();
    const float spared = kRow * float(kRows - std::min(players, kRows));
    panel.setSize({panel.size().width, panel.size().height - spared});
    return panel.position().y + panel.size().height;
}

void LudoResultLayer::showTexts()
{
    const auto& tip = LudoConfigHelp::getTip;
    const bool won = result_.resultType == 1;
    if (!won && !room_.isOffline()) // on one device, the winners look on, too
        dress();
    showText(*this, "ttf_title", tip(won ? "JIESUAN_WELL_PLAYER" : "JIESUAN_GOOD_GAME"), 390);
    showText(*this, "btn_lobby", tip(result_.isOffline == Result::Removal ? "HOME" : "LOBBY"), 132);
    showText(*this, "btn_share", tip("SHARE"), 132);
    showText(*this, "winnner", tip("WINNER"), 180);
    const Node& columns = part("title_bg");
    showText(columns, "ranking", tip("LUDO_RANKING"), 72);
    showText(columns, "name", tip("NAME"), 100);
    showText(columns, "kill", tip("LUDO_KILL2") + "/" + tip("LUDO_KILLED2"), 136);
    showText(columns, "coins", tip("COINS"), 90);
}

/// Turns the sky to night for a player who has lost.
void LudoResultLayer::dress()
{
    part("sky").setColor(Color(140, 130, 200));
    auto& ribbon = part<NineSlice>("ribbon");
    const Size size = ribbon.size();
    ribbon.setPicture("#ludo_result_ribbon.png");
    ribbon.setSize(size);
    part<Label>("ttf_title").setOutline(Color(0x2b, 0x16, 0x80), 5);
}

// ---- Who has won what

void LudoResultLayer::showPlayers()
{
    const std::vector<ResultRow> none;
    const std::vector<ResultRow>& players = result_.ranking.empty() ? none : result_.ranking[0];
    for (size_t i = 0; i < kRows; ++i) {
        Node& row = part("player_" + std::to_string(i + 1));
        row.setVisible(i < players.size());
        if (i < players.size())
            showPlayer(row, players[i], !nothingCounted_, !nothingCounted_);
    }
    for (const char* column : {"kill", "coins"})
        part("title_bg").find(column)->setVisible(!nothingCounted_);
}

void LudoResultLayer::showTeams()
{
    const bool both = result_.ranking.size() == 2;
    const std::vector<ResultRow> none;
    const std::vector<ResultRow>& winners = both ? result_.ranking[0] : none;
    showTeam(winners, "win_player", !nothingCounted_);
    showTeam(both ? result_.ranking[1] : none, "fail_player", true);
    const std::string letter = winners.empty() ? "A" : teamLetter(winners.back().player_id);
    showText(*this, "team", LudoConfigHelp::getTip("TEAM") + letter, 180);
    part("title_bg").find("coins")->setVisible(!nothingCounted_);
    placeSideBySide({&part("winner_sign"), &part("winnner"), &part("team")}, 8);
}

void LudoResultLayer::showTeam(const std::vector<ResultRow>& players, const std::string& name, bool coins)
{
    for (size_t i = 0; i < 2; ++i) {
        Node& row = part(name + std::to_string(i + 1));
        row.setVisible(i < players.size());
        if (i >= players.size())
            continue;
        showPlayer(row, players[i], coins, true);
        row.find<Label>("ttf_1")->setText(teamLetter(players[i].player_id));
    }
}

void LudoResultLayer::showPlayer(Node& row, const ResultRow& player, bool coins, bool captures)
{
    showResultName(*row.find<Label>("name"), player.playerName, captures ? kNameWidth : kNameAlone);
    if (player.player_id == room_.playerId)
        markOwn(row, player);
    showCoins(row, player, coins);
    row.find("kill_ttf")->setVisible(captures);
    if (nothingCounted_ && !result_.isTeam)
        addPiece(*row.find("piece"), pieceColour(room_, player.player_id),
                 &player == &result_.ranking[0][0] ? Mood::Joy : Mood::Glad);
    const bool isFromRight = LANGUAGE == "ar"; // the numbers change sides with the words above them
    const int first = isFromRight ? player.killed : player.kill;
    const int second = isFromRight ? player.kill : player.killed;
    row.find<Label>("kill_ttf")->setText(std::to_string(first) + "/" + std::to_string(second));
    showResultHead(row, room_, player.player_id, kHeadSize);
}

void LudoResultLayer::markOwn(Node& row, const ResultRow& player)
{
    row.find("own")->setVisible(true);
    row.find("count")->setColor(kOnGold);
    if (!result_.isTeam) // a team's letter stays white
        row.find("ttf_1")->setColor(kOnGold);
    row.setScale(kOwnSize);
    row.setZ(1);
    part("time_nums").setVisible(!nothingCounted_);
    showText(*this, "time_nums", LudoConfigHelp::getTip("LUDO_TIME") + " " + serverFormatNumber1(player.time));
}

void LudoResultLayer::showCoins(Node& row, const ResultRow& player, bool shown) const
{
    const PlayerInfo* seat = room_.getPlayerInfo(player.player_id);
    const bool hasWon = player.count > 0, hasLeft = seat && seat->isOffLine;
    row.find("gold")->setVisible(shown && hasWon);
    row.find("count")->setVisible(shown && (hasWon || hasLeft));
    showText(row, "count", hasWon ? NumberFormatInternational(double(player.count)) : LudoConfigHelp::getTip("LEFT"),
             kCountWidth);
    if (!hasWon)
        row.find("count")->setPosition(row.find("gold")->position());
}

std::string LudoResultLayer::teamLetter(long long playerId) const
{
    const PlayerInfo* player = room_.getPlayerInfo(playerId);
    return player ? player->getLetter() : "B";
}

void LudoResultLayer::share()
{
    hintComes_.stop();
    GuideController::endStage(ShareHint);
    std::unique_ptr<Node> card;
    if (result_.isTeam)
        card = std::make_unique<LudoShareTeamView>(room_, result_);
    else
        card = std::make_unique<LudoShareView>(room_, result_);
    share_.share(std::move(card), part("btn_share"));
}

} // namespace ludo
