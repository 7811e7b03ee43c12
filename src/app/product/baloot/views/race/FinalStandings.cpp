#include "app/product/baloot/views/race/FinalStandings.h"

#include "app/MyApp.h"
#include "app/product/baloot/config/BalootConfigHelp.h"
#include "app/product/baloot/views/Animations.h"
#include "app/product/baloot/views/table/RoundFace.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/common/SideBySide.h"
#include "app/utils/common/SoundType.h"
#include "app/utils/models/UserData.h"
#include "app/utils/views/common/Pastimes.h"
#include "engine/layout/Puppet.h"
#include "engine/nodes/NineSlice.h"

namespace baloot {

void FinalStandings::onEnter()
{
    const RankingRow* own = ownRow();
    isChampion_ = own && own->no == 1;
    const char* layout = isChampion_ ? "layout/baloot/TournamentWon.csb" : "layout/baloot/TournamentEnd.csb";
    stage_ = add(Layout::loadPopup(layout)); // first, so that the list covers its foot
    Standings::onEnter();
    find("cup")->remove();
    if (!room_.match_ranking || room_.match_ranking->empty())
        return stage_->remove();
    panel().setVisible(false);
    showPlace();
    catchLateFinger(*this);
}

void FinalStandings::showPlace()
{
    constexpr float kFace = 112, kPlaceWidth = 64, kWordsWidth = 400, kTitleWidth = 330;
    constexpr float kGrow = 0.2f, kRead = 2.2f, kReadPrize = 3.4f, kReadCup = 8;
    const RankingRow* own = ownRow();
    const int place = own ? own->no : 0;
    const std::string prize = prizeOf(place);
    const bool hasWon = !prize.empty();
    const std::string words = BalootConfigHelp::getTip(hasWon ? "CONGRATS" : "BALOOT_FX_GOOD_GAME");

    showRoundFace(*stage_->find("face"), room_.playerId, app->userData->getAccountIcon(), kFace);
    stage_->find("place")->setVisible(place > 0);
    showText(*stage_->find("place"), "ttf", std::to_string(place), kPlaceWidth);
    stage_->find("rays")->setVisible(hasWon);
    showText(*stage_->find("words"), "ttf", words, kWordsWidth);
    GlobalPopViewAction(stage_->find("words"));
    SoundType::BALOOT_EFFECT(hasWon ? BalootSound::GameWin : BalootSound::GameLoss);
    if (hasWon) {
        showText(panel(), "title_ttf", words + " " + prize, kTitleWidth);
        showGold(prize);
    }
    if (isChampion_) {
        showCup();
    } else {
        Function_FadeOutIn(stage_->find("podium"), kGrow, nullptr, stage_->find("podium")->scale());
        if (hasWon)
            drop(*stage_->find("gold"));
    }
    listComes_ = delayCallBack(this, isChampion_ ? kReadCup : hasWon ? kReadPrize : kRead, [this] { showList(); });
}

void FinalStandings::showGold(const std::string& prize)
{
    constexpr float kBeside = 140, kGap = 12;
    Node& gold = *stage_->find("gold");
    showText(gold, "ttf", prize, gold.size().width - kBeside);
    placeSideBySide({gold.find("coin"), gold.find("ttf")}, kGap);
}

void FinalStandings::showCup()
{
    constexpr float kFade = 0.2f, kTurn = 24, kShareWidth = 190, kConfirmWidth = 250;
    stage_->run(fadeIn(kFade));
    stage_->find("rays")->run(forever(rotateBy(kTurn, 360)));
    drop(*stage_->find("podium"));
    Node &share = *stage_->find("btn_share"), &confirm = *stage_->find("btn_sure");
    showText(*stage_, "btn_share", BalootConfigHelp::getTip("SHARE"), kShareWidth);
    showText(*stage_, "btn_sure", BalootConfigHelp::getTip("DETERMING"), kConfirmWidth);
    addClickEventListener(&confirm, [this] { showList(); });
    addClickEventListener(&share, [this, &share] {
        listComes_.stop();
        share_.share(std::make_unique<Node>(), share);
    });
}

/// Lets the cup, or the gold of a lower place, fall to where it stands. It lands as the sound reaches its last chord.
void FinalStandings::drop(Node& prize)
{
    constexpr float kWait = 0.6f, kFall = 0.3f, kHeight = 1100, kLarger = 1.4f;
    const Vec2 place = prize.position();
    const float scale = prize.scale();
    prize.setPosition(place + Vec2{0, kHeight});
    prize.setScale(scale * kLarger);
    const Action fall = ease(Ease::QuadIn, together(::moveTo(kFall, place), scaleTo(kFall, scale)));
    drop_ = prize.run(sequence(wait(kWait), show(), fall, call([this] { land(); })));
}

void FinalStandings::land()
{
    constexpr float kGive = 0.07f, kRise = 0.25f, kLow = 0.93f;
    Node& podium = *stage_->find("podium");
    const float scale = podium.scale();
    podium.run(sequence(scaleTo(kGive, scale, scale * kLow), ease(Ease::BackOut, scaleTo(kRise, scale))));
    stage_->find("petals")->add<Puppet>(animationFile("anim_jiesuan"))->play(1);
    if (!isChampion_)
        return;
    stage_->find("coins")->add<Puppet>(animationFile("CupGold"))->play(1);
    stage_->find("gold")->setVisible(true);
    GlobalPopViewAction(stage_->find("gold"));
}

void FinalStandings::showList()
{
    constexpr float kMove = 0.25f;
    listComes_.stop();
    drop_.stop();
    for (const char* passing : {"news", "petals"})
        stage_->find(passing)->setVisible(false); // not removed, since the share button may wait for its picture
    Node &podium = *stage_->find("podium"), &above = *stage_->find("above_list");
    podium.stopActions();
    podium.run(ease(Ease::QuadOut, together(::moveTo(kMove, above.position()), scaleTo(kMove, above.scale()))));
    panel().setVisible(true);
    GlobalPopViewAction(&panel());
    catchLateFinger(*this);
}

void FinalStandings::onTouchBeganHandle(bool)
{
    if (!panel().visible() && !drop_.running()) // nobody should miss what they have won
        showList();
}

void FinalStandings::onBack()
{
    if (panel().visible())
        onCross();
    else
        showList();
}

} // namespace baloot
