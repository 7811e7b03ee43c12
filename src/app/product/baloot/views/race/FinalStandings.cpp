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

namespace baloot {

void FinalStandings::onEnter()
{
    stage_ = add(Layout::loadPopup(stageLayout())); // first, so that the list covers its foot
    Standings::onEnter();
    find("cup")->remove();
    if (!room_.match_ranking || room_.match_ranking->empty())
        return stage_->remove();
    panel().setVisible(false);
    const RankingRow* own = room_.getOwnRanking();
    showPlace(own ? own->no : 0);
    catchLateFinger(*this);
}

void FinalStandings::showPlace(int place)
{
    constexpr float kFace = 112, kPlaceWidth = 64, kWordsWidth = 400, kTitleWidth = 330;
    const std::string prize = prizeOf(place);
    const bool hasWon = !prize.empty();
    const std::string words = BalootConfigHelp::getTip(hasWon ? "CONGRATS" : "BALOOT_FX_GOOD_GAME");

    showRoundFace(*stage_->find("face"), room_.playerId, app->userData->getAccountIcon(), kFace);
    stage_->find("place")->setVisible(place > 0);
    showText(*stage_->find("place"), "ttf", std::to_string(place), kPlaceWidth);
    showText(*stage_->find("words"), "ttf", words, kWordsWidth);
    GlobalPopViewAction(stage_->find("words"));
    SoundType::BALOOT_EFFECT(hasWon ? BalootSound::GameWin : BalootSound::GameLoss);
    if (hasWon)
        showText(panel(), "title_ttf", words + " " + prize, kTitleWidth);
    celebrate(prize);
}

void FinalStandings::celebrate(const std::string& prize)
{
    constexpr float kGrow = 0.2f, kRead = 2.2f, kReadPrize = 3.4f;
    const bool hasWon = !prize.empty();
    Node& podium = *stage_->find("podium");
    Function_FadeOutIn(&podium, kGrow, nullptr, podium.scale());
    stage_->find("rays")->setVisible(hasWon);
    if (hasWon) {
        showGold(prize);
        drop(*stage_->find("gold"));
    }
    listComes_ = delayCallBack(this, hasWon ? kReadPrize : kRead, [this] { showList(); });
}

void FinalStandings::showGold(const std::string& prize) const
{
    constexpr float kBeside = 140, kGap = 12;
    Node& gold = *stage_->find("gold");
    showText(gold, "ttf", prize, gold.size().width - kBeside);
    placeSideBySide({gold.find("coin"), gold.find("ttf")}, kGap);
}

void FinalStandings::drop(Node& prize)
{
    constexpr float kWait = 0.6f, kFall = 0.3f, kHeight = 1100, kLarger = 1.4f;
    const Vec2 place = prize.position();
    const float scale = prize.scale();
    prize.setPosition(place + Vec2{0, kHeight});
    prize.setScale(scale * kLarger);
    const Action fall = ease(Ease::QuadIn, together(::moveTo(kFall, place), scaleTo(kFall, scale)));
    prize.run(sequence(wait(kWait), show(), fall, call([this] { land(); })));
}

void FinalStandings::land()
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
    if (panel().visible())
        return;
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

void FinalStandings::onBack()
{
    if (panel().visible())
        onCross();
    else
        showList();
}

} // namespace baloot
