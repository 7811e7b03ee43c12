#include "app/product/baloot/views/race/BalootRaceGameScene.h"

#include "app/product/baloot/BalootEntries.h"
#include "app/product/baloot/config/BalootConfigHelp.h"
#include "app/product/baloot/model/Account.h"
#include "app/product/baloot/model/Requests.h"
#include "app/product/baloot/views/popup/SuitQuestion.h"
#include "app/product/baloot/views/race/TournamentCup.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/Placeholders.h"
#include "app/utils/models/UserData.h"
#include "app/utils/views/match/PrivateRoomTip.h"
#include "engine/base/Errors.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/Sprite.h"
#include "engine/scene/Stage.h"

#include <algorithm>

namespace baloot {

namespace {

enum { kWaitingZ = 30, kBannerZ = 110, kRankingZ = 201 };
constexpr int kRounds = 4;

std::unique_ptr<Node> makeRoundBanner(int round)
{
    constexpr float kGap = -14; // negative, since both pictures have empty margins
    auto banner = std::make_unique<Node>();
    Node* parts[] = {banner->add<Sprite>("#baloot_race_round.png"),
                     banner->add<Sprite>("#baloot_game_0" + std::to_string(round) + ".png")};
    if (UserData::isArLanguage())
        std::swap(parts[0], parts[1]);
    const float width = parts[0]->size().width + kGap + parts[1]->size().width;
    banner->setSize({width, parts[0]->size().height});
    banner->setAnchor({0.5f, 0.5f});
    parts[0]->setPosition(parts[0]->size().width / 2, banner->size().height / 2);
    parts[1]->setPosition(width - parts[1]->size().width / 2, banner->size().height / 2);
    return banner;
}

} // namespace

void BalootRaceGameScene::onEnter()
{
    BalootGameScene::onEnter();
    addBar();
}

void BalootRaceGameScene::addBar()
{
    bar_ = add(Layout::loadNode("layout/baloot/Node_Baloot_Match_Tool.csb"));
    for (const char* name : {"btn_chat", "btn_face", "btn_sound", "btn_chat_exit", "btn_face_exit", "node_player_1",
                             "cards_cont1", "cards_cont1_0"}) {
        Node* raised = find(name); // searches the scene: TableButtons has moved some nodes out of the layout
        raised->setPosition(raised->position() + Vec2{0, bar_->size().height});
    }
    addClickEventListener(bar_->find("bg_2"), [this] {
        openRanking();
        if (room().match_ranking)
            return;
        ranking_->await();
        fetchRanking();
    });
    showMyPlace();
}

void BalootRaceGameScene::showMyPlace()
{
    const RankingRow* own = room().getOwnRanking();
    showMyScore(own ? own->matchScore.value_or(0) : 0);
    bar_->find("bg_2")->find<Label>("ttf")->setText(
        own && own->no ? std::to_string(own->no) + "/" + std::to_string(room().match_ranking->size()) : "-");
}

void BalootRaceGameScene::showMyScore(long long score) const
{
    bar_->find("bg_1")->find<Label>("ttf")->setText(std::to_string(score));
}

/// Tells the player that the server no longer lets them in. Leads to the hall after some seconds, even if the player
/// does nothing.
void BalootRaceGameScene::tellRefusal(int status)
{
    constexpr float kRead = 5;
    delayCallBack(this, kRead, [this] { leadOut(); });
    BalootGameScene::tellRefusal(status);
}

void BalootRaceGameScene::listenToRoom()
{
    BalootGameScene::listenToRoom();
    room().listen<TournamentRound>(*this, [this](const TournamentRound& next) {
        if (next.round < 1 || next.round > kRounds)
            return;
        if (std::exchange(shownRound_, next.round) != next.round)
            showRoundStart(next.round); // not again after a reconnection
        if (next.round > 1)
            fetchRanking();
    });
    room().listen<RoundResult>(*this, [this](const RoundResult& result) {
        if (result.match_score > 0)
            showMyScore(result.match_score);
    });
    room().listen<TournamentWaiting>(*this,
                                     [this](const TournamentWaiting& waiting) { showWaitingFor(waiting.count); });
    room().listen<Ranking>(*this, [this](const Ranking&) {
        clearForResult();
        showMyPlace();
        showEnd();
    });
    room().listen<TournamentLeft>(*this, [this](const TournamentLeft&) {
        app->userData->of<Account>().setMatchInfo(json::object());
        goOut();
    });
}

std::unique_ptr<Node> BalootRaceGameScene::makeSuitMenu(const SuitMenu& menu, std::function<void(int)> onChosen)
{
    return std::make_unique<TournamentSuitQuestion>(room(), menu.suits, menu.step != SuitMenu::kMustChoose,
                                                    std::move(onChosen));
}

void BalootRaceGameScene::showRoundStart(int round)
{
    constexpr float kBeforeRound = 1.5f;
    score_->showRound(round);
    if (round == 1 && room().room_state == Waiting)
        showBanner(std::make_unique<Sprite>("#baloot_race_start.png"));
    delayCallBack(this, kBeforeRound, [this, round] { showBanner(makeRoundBanner(round)); });
}

void BalootRaceGameScene::showBanner(std::unique_ptr<Node> banner)
{
    constexpr float kGrowth = 0.75f, kShown = 0.5f, kMargin = 40, kAboveFaces = 160;
    const Size screen = Stage::get().size();
    Node* shown = add(std::move(banner), kBannerZ);
    shown->setPosition(screen.width / 2, screen.height / 2 + kAboveFaces);
    shown->setScale(0);
    const float scale = std::min((screen.width - kMargin) / shown->size().width, 1.0f);
    shown->run(sequence(scaleTo(kGrowth, scale), wait(kShown), removeSelf()));
}

/// Shows that other players are awaited, until all four are seated or the round has a dealer.
void BalootRaceGameScene::showWaitingFor(int players)
{
    KW::remove(privateRoomTip_);
    privateRoomTip_ = add(std::make_unique<PrivateRoomTip>("layout/baloot/TournamentWait.csb"), kWaitingZ);
    PrivateRoomTip::Room shown;
    shown.caption = BalootConfigHelp::getTip("MATCH_GOLD_CONTEST");
    shown.message = fillMarkers(BalootConfigHelp::getTip("MATCH_WATTING"), {{"VALUE", std::to_string(players)}});
    privateRoomTip_->show(shown);
}

void BalootRaceGameScene::fetchRanking()
{
    Requests::getMatchRanking(room().match_id,
                              whileAlive(this, [this](const json& ranking, const json&) { takeRanking(ranking); }),
                              whileAlive(this, [this] { showRanking(); }));
}

void BalootRaceGameScene::takeRanking(const json& ranking)
{
    std::vector<RankingRow> rows;
    for (const json& row : toList(ranking))
        rows.push_back({toInteger(row, "playerId"), toText(row, "username"), toInteger(row, "matchScore")});
    if (!room().isMatchOver) // a late reply must not replace the final ranking
        room().setMatchRanking(std::move(rows));
    showMyPlace();
    showRanking();
}

void BalootRaceGameScene::showRanking() const
{
    if (ranking_)
        ranking_->showRows();
}

void BalootRaceGameScene::openRanking()
{
    KW::remove(ranking_);
    ranking_ = add(std::make_unique<Standings>(room()), kRankingZ);
}

/// Celebrates the end once, even if the server repeats the ranking.
void BalootRaceGameScene::showEnd()
{
    if (dynamic_cast<FinalStandings*>(ranking_.get()))
        return showRanking();
    KW::remove(ranking_);
    const auto toHall = [] { app->enterHall(); };
    const RankingRow* own = room().getOwnRanking();
    if (own && own->no == 1)
        ranking_ = add(std::make_unique<TournamentCup>(room(), toHall), kRankingZ);
    else
        ranking_ = add(std::make_unique<FinalStandings>(room(), toHall), kRankingZ);
}

REGISTER_VIEW("app.product.baloot.views.race.BalootRaceGameScene", BalootRaceGameScene);

} // namespace baloot
