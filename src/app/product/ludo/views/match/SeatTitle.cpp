#include "app/product/ludo/views/match/SeatTitle.h"

#include "app/product/ludo/config/LudoConfigHelp.h"
#include "app/product/ludo/views/common/GameAnimation.h"
#include "app/product/ludo/views/match/SeatHead.h"
#include "app/utils/common/Formats.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/common/SideBySide.h"

namespace ludo {

namespace {

constexpr float kBesideIcon = 6;

} // namespace

SeatTitle::SeatTitle(Node& place, std::function<void()> onOver) : place_(place), onOver_(std::move(onOver)) {}

void SeatTitle::showPlace(int place, long long prize)
{
    constexpr float kSmaller = 0.8f;
    Node& title = show("PLACE_" + std::to_string(place));
    title.setScale(place == 1 ? 1 : kSmaller);
    title.find("line")->setVisible(prize > 0);
    showText(title, "words", NumberFormatInternational(double(prize)));
    placeSideBySide({title.find("icon"), title.find("words")}, kBesideIcon);
}

void SeatTitle::showHome(const PlayerInfo& partner)
{
    constexpr float kFace = 0.4f, kWidth = 170;
    Node& title = show("TEAM_HOME");
    showText(title, "words", LudoConfigHelp::getTip("ROLLS_FOR"), kWidth);
    auto* face = title.find<Sprite>("icon");
    showFace(*face, partner);
    face->setScale(kFace);
    placeSideBySide({title.find("words"), face}, kBesideIcon);
}

void SeatTitle::remove()
{
    KW::remove(title_);
}

/// Begins a title with a text from the table. The caller fills the line below it.
Node& SeatTitle::show(const std::string& tip)
{
    constexpr float kWidth = 230;
    remove();
    auto* title = place_.add<Puppet>(GameAnimation::fileOf("Title"));
    title_ = title;
    showText(*title, "text", LudoConfigHelp::getTip(tip), kWidth);
    title->setHandler([this](Puppet&, Puppet::Moment moment, const std::string&) {
        if (moment != Puppet::Moment::Completed)
            return;
        remove();
        onOver_();
    });
    title->play(1);
    return *title;
}

} // namespace ludo
