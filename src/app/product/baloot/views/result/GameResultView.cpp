#include "app/product/baloot/views/result/GameResultView.h"

#include "app/MyApp.h"
#include "app/product/baloot/config/BalootConfigHelp.h"
#include "app/product/baloot/views/Animations.h"
#include "app/product/baloot/views/guide/Hints.h"
#include "app/product/baloot/views/result/ShareCard.h"
#include "app/product/baloot/views/table/RoundFace.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/common/SoundType.h"
#include "app/utils/models/UserData.h"
#include "app/utils/seats/Seats.h"
#include "app/utils/views/guide/GuideController.h"
#include "engine/layout/Puppet.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/Sprite.h"
#include "engine/scene/Stage.h"

#include <algorithm>
#include <cmath>

namespace baloot {

namespace {

const std::string kEffect = animationFile("anim_jiesuan");

} // namespace

void GameResultView::onEnter()
{
    constexpr float kRead = 6;
    const bool won = result_.win == GameResult::Won;
    layout_ = add(Layout::loadLayer(won ? "layout/baloot/Layer_Baloot_All_Result.csb"
                                        : "layout/baloot/Layer_Baloot_All_Result_Lost.csb"));
    if (result_.win <= GameResult::Won)
        SoundType::BALOOT_EFFECT(won ? BalootSound::GameWin : BalootSound::GameLoss);
    showTexts();
    grow();
    showTeam(won ? result_.us : result_.them, 1);
    showTeam(won ? result_.them : result_.us, 3);

    part("btn_share").setTag(tagOf(ShareHint));
    part("result").setTag(kResultTag);
    addClickEventListener(&part("btn_leave"), onLeave_);
    addClickEventListener(&part("btn_share"), [this] {
        hintComes_.stop();
        GuideController::endStage(ShareHint);
        share_.share(std::make_unique<ShareCard>(room_, result_), part("btn_share"));
    });
    if (!app->seats->isLeaving(room_)) // a player who has given up would hardly share the result
        hintComes_ = delayCallBack(this, kRead, [] { GuideController::offerStage(ShareHint); });
}

void GameResultView::onExit()
{
    Puppet::unload(kEffect);
}

void GameResultView::showTexts()
{
    const auto& tip = BalootConfigHelp::getTip;
    showText(*this, "ttf_name", tip("NAME"), 150);
    showText(*this, "ttf_score", tip("MY_SCORE"), 150);
    showText(*this, "ttf_gold", tip("GOLD"), 150);
    showText(part("btn_leave"), "ttf", tip("DETERMING"), 250);
    constexpr float kBesideSign = 0.5f;
    showText(part("btn_share"), "ttf", tip("SHARE"), kBesideSign * part("btn_share").size().width);
    showText(*this, "ttf_us", tip("EXP"));
    showText(*this, "ttf_exp", std::to_string(result_.us.score));
}

void GameResultView::grow()
{
    constexpr float kGrowth = 0.4f, kRound = 10, kRibbonEnds = 240;
    const auto enter = [](Node& node, float delay) {
        const float scale = node.scale();
        node.setScale(0);
        node.run(sequence(wait(delay), ease(Ease::BackOut, scaleTo(kGrowth, scale))));
    };
    for (int i = 0; i < 6; ++i)
        enter(part("star_" + std::to_string(i + 1)), 0.1f * float(i % 3));
    enter(part("crown"), 0.3f);
    Node& title = part("win_title");
    const auto fit = [&title] {
        title.stopActions();
        title.setScale(std::min((Stage::get().size().width - kRibbonEnds) / title.size().width, 1.0f));
    };
    title.fitToScreen(fit);
    enter(title, 0.4f);
    part("light").run(forever(rotateBy(kRound, 360)));
    const Size screen = Stage::get().size();
    auto* effect = add(std::make_unique<Puppet>(kEffect), 100);
    effect->setPosition(screen.width / 2, screen.height / 2 + 500);
    effect->play(result_.win == GameResult::Won ? 1 : 2);
}

void GameResultView::showTeam(const TeamTotal& team, int firstHead)
{
    for (int i = 0; i < 2; ++i) {
        Node& head = part("head_" + std::to_string(firstHead + i));
        const bool isKnown = i < int(team.players.size()) && result_.win <= GameResult::Won;
        head.setVisible(isKnown);
        if (isKnown)
            showPlayer(head, team.players[size_t(i)], team.score);
    }
}

void GameResultView::showPlayer(Node& head, const ResultPlayer& player, int score)
{
    constexpr float kMargin = 16, kLeftWidth = 72;
    constexpr Color kOnVeil{206, 226, 214};
    const bool isMine = player.playerId == room_.playerId;
    auto* name = head.find<Label>("ttf_name");
    showFitting(*name, player.nickname, head.find("own")->size().width + (isMine ? -kMargin : kMargin));
    head.find("own")->setVisible(isMine);
    const bool isGone = hasLeft(player.playerId);
    if (isGone) {
        name->setColor(kOnVeil);
        head.find<Label>("ttf_money")->setColor(kOnVeil);
    }
    if (isMine)
        name->setColor(Color(249, 184, 0));
    head.find<Label>("score")->setText(std::to_string(score));
    head.fitToScreen([&head, gold = player.gold] { showGold(head, gold); });
    Node* frame = head.find("head");
    showRoundFace(*frame, player.playerId, player.icon, frame->size().width)
        ->setPosition(frame->size().width / 2, frame->size().height / 2);
    head.find("left")->setVisible(isGone);
    head.find("score")->setVisible(!isGone);
    showText(*head.find("left"), "ttf", BalootConfigHelp::getTip("LEFT"), kLeftWidth);
}

/// Shows the gold that a player has won or lost. A very long amount also takes the place of the coin, which is then
/// hidden.
void GameResultView::showGold(const Node& head, long long gold)
{
    constexpr float kMargin = 8, kCoin = 46, kLeastShare = 0.7f, kBesideCoin = 26;
    auto* money = head.find<Label>("ttf_money");
    money->setText((gold > 0 ? "+" : "") + std::to_string(gold));
    const bool isFromRight = UserData::isArLanguage();
    Node& coin = *head.find("coin");
    coin.setVisible(true);
    const Vec2 place = coin.position() + Vec2{isFromRight ? -kBesideCoin : kBesideCoin, 0};
    money->setPosition(place);
    money->fit(head.size().width); // as large as possible, to find out whether the amount fits beside the coin
    float room = (isFromRight ? place.x : head.size().width - place.x) - kMargin;
    if (room < money->size().width * kLeastShare) {
        const auto* score = head.find<Label>("score");
        const float toScore = std::abs(place.x - score->position().x) - score->size().width / 2 - kMargin;
        const float gained = std::min(kCoin, toScore);
        coin.setVisible(false);
        money->setPosition(place + Vec2{isFromRight ? gained : -gained, 0});
        room += gained;
    }
    money->fit(room);
}

bool GameResultView::hasLeft(long long playerId) const
{
    return std::any_of(result_.points.begin(), result_.points.end(),
                       [=](const PlayerPoints& row) { return row.playerId == playerId && row.hasLeft; });
}

} // namespace baloot
