#include "app/product/ludo/views/result/LudoShareTeamView.h"

#include "app/product/ludo/config/LudoConfigHelp.h"
#include "app/product/ludo/views/result/ResultHead.h"
#include "app/utils/common/ShowText.h"

namespace ludo {

namespace {

constexpr float kOwnTeamName = 240;

std::vector<ResultRow> teamOf(const Result& result, size_t place)
{
    return place < result.ranking.size() ? result.ranking[place] : std::vector<ResultRow>();
}

} // namespace

LudoShareTeamView::LudoShareTeamView(const GameUser& room, const Result& result)
    : ShareCard(room),
      won_(result.resultType == 1),
      own_(ownFirst(teamOf(result, won_ ? 0 : 1))),
      others_(teamOf(result, won_ ? 1 : 0))
{
}

void LudoShareTeamView::onEnter()
{
    load("layout/ludo/Layer_Ludo_Share_Team.csb");
    showOwnValues(own_[0]);
    showText(*this, "title_ttf", LudoConfigHelp::getTip(won_ ? "JIESUAN_WELL_PLAYER" : "JIESUAN_GOOD_GAME"), 400);
    showLabel("fail_ttf", won_ ? "LUDO_FAIL_TEAM" : "LUDO_WIN_TEAM", 170);
    for (size_t i = 0; i < 2; ++i) {
        Node& mine = part("head_" + std::to_string(i + 1));
        Node& other = part("head_icon0" + std::to_string(i + 1));
        mine.setVisible(i < own_.size());
        other.setVisible(i < others_.size());
        if (i < own_.size()) {
            showHero(mine, own_[i], won_ ? 1 : 2, won_);
            showResultName(*mine.find<Label>("name_ttf"), own_[i].playerName, kOwnTeamName);
        }
        if (i < others_.size())
            showOther(other, others_[i]);
    }
}

} // namespace ludo
