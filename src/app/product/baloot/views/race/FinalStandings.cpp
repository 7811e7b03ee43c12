#include "app/product/baloot/views/race/FinalStandings.h"

#include "app/MyApp.h"
#include "app/product/baloot/config/BalootConfigHelp.h"
#include "app/product/baloot/views/Animations.h"
#include "app/product/baloot/views/table/RoundFace.h"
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
    stage_ = add(Layout::loadPopup("layout/baloot/TournamentEnd.csb")); // first, so that the list covers its foot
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
    constexpr float kGrow = 0.2f, kRead = 2.2f, kReadPrize = 3.4f;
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
    Function_FadeOutIn(stage_->find("podium"), kGrow, nullptr, stage_->find("podium")->scale());
    GlobalPopViewAction(stage_->find("words"));
    SoundType::BALOOT_EFFECT(hasWon ? BalootSound::GameWin : BalootSound::GameLoss);
    if (hasWon) {
        showText(panel(), "title_ttf", words + " " + prize, kTitleWidth);
        dropGold(prize);
    }
    listComes_ = delayCallBack(this, hasWon ? kReadPrize : kRead, [this] { showList(); });
}

/// Lets the gold fall onto the podium. It lands as the sound reaches its last chord.
void FinalStandings::dropGold(const std::string& prize)
{
    constexpr float kWait = 0.6f, kFall = 0.3f, kHeight = 900, kLarge = 1.4f, kWidth = 260, kGap = 12;
    Node& gold = *stage_->find("gold");
    showText(gold, "ttf", prize, kWidth);
    placeSideBySide({gold.find("coin"), gold.find("ttf")}, kGap);
    const Vec2 place = gold.position();
    gold.setPosition(place + Vec2{0, kHeight});
    gold.setScale(kLarge);
    gold.run(sequence(wait(kWait), show(), ease(Ease::QuadIn, together(::moveTo(kFall, place), scaleTo(kFall, 1))),
                      call([this] { landGold(); })));
}

void FinalStandings::landGold()
{
    constexpr float kGive = 0.07f, kRise = 0.25f, kLow = 0.93f;
    Node& podium = *stage_->find("podium");
    const float scale = podium.scale();
    podium.run(sequence(scaleTo(kGive, scale, scale * kLow), ease(Ease::BackOut, scaleTo(kRise, scale))));
    stage_->find("petals")->add<Puppet>(animationFile("anim_jiesuan"))->play(1);
}

void FinalStandings::showList()
{
    constexpr float kMove = 0.25f;
    listComes_.stop();
    for (const char* passing : {"news", "petals"})
        stage_->find(passing)->remove();
    Node &podium = *stage_->find("podium"), &above = *stage_->find("above_list");
    podium.stopActions();
    podium.run(ease(Ease::QuadOut, together(::moveTo(kMove, above.position()), scaleTo(kMove, above.scale()))));
    panel().setVisible(true);
    GlobalPopViewAction(&panel());
    catchLateFinger(*this);
}

void FinalStandings::onTouchBeganHandle(bool)
{
    if (!panel().visible())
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
