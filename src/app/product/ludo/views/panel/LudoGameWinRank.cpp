#include "app/product/ludo/views/panel/LudoGameWinRank.h"

#include "app/product/ludo/config/LudoConfigHelp.h"
#include "app/utils/common/Formats.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/models/UserData.h"

namespace ludo {

namespace {

constexpr float kHeightOfOne = 180;
constexpr float kPlaceWidth = 160, kPrizeWidth = 126;

} // namespace

LudoGameWinRank::LudoGameWinRank(const Node& button, std::vector<long long> prizes)
    : TopPanel(button), prizes_(std::move(prizes))
{
}

void LudoGameWinRank::onEnter()
{
    open("layout/ludo/Node_Ludo_Game_Win.csb", "pop_up_info");
    for (size_t place = 1; place <= 2; ++place) {
        const std::string number = std::to_string(place);
        show("rank_" + number, "RANK_" + number, kPlaceWidth);
        if (place > prizes_.size())
            continue;
        const std::string amount = NumberFormatInternational(double(prizes_[place - 1]));
        showText(*this, "ttf_gold_" + number,
                 (UserData::isArLanguage() ? "\u200f\u200e" : "") + amount + " " + LudoConfigHelp::getTip("COIN"),
                 kPrizeWidth);
    }
    if (prizes_.size() > 1)
        return;
    part("line").setVisible(false);
    part("second").setVisible(false);
    node_bg->setSize({node_bg->size().width, kHeightOfOne});
}

} // namespace ludo
