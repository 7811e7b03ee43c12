#include "app/utils/views/match/PartnerSearch.h"

#include "app/Game.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/views/common/Dusk.h"
#include "app/utils/views/common/Loading.h"
#include "engine/base/Errors.h"
#include "engine/layout/Puppet.h"
#include "engine/scene/Stage.h"
#include "packages/mvc/AppBase.h"

namespace {

constexpr int kSearchZ = 100;

} // namespace

void PartnerSearch::show(std::function<void()> giveUp)
{
    ViewBase* scene = AppBase::getRunningScene();
    if (!scene || dynamic_cast<PartnerSearch*>(scene->network_loading.get()))
        return;
    KW::remove(scene->network_loading);
    scene->network_loading = scene->add(std::make_unique<PartnerSearch>(std::move(giveUp)), kSearchZ);
}

void PartnerSearch::onEnter()
{
    constexpr float kMargin = 20;
    const Game& game = Game::current();
    if (game.search.layout.empty())
        addWaiting(*this);
    else
        addOwnLayout();
    showText(*this, "ttf_content", game.text(game.search.text), Stage::get().size().width - 2 * kMargin);
    find("btn_give_up")->setVisible(true);
    addClickEventListener(find("btn_give_up"), [this] { notify(giveUp_); });
    const int locked = game.search.locked;
    showButton(locked);
    if (locked > 0)
        setTimeOut(
            this, nullptr, [this](float left) { showButton(int(left)); }, float(locked));
}

void PartnerSearch::onBack()
{
    if (find("btn_give_up")->isClickable)
        notify(giveUp_);
}

void PartnerSearch::addOwnLayout()
{
    const Game::Search& style = Game::current().search;
    setColor(duskOfGame());
    setOpacity(255 * PopUpBaseMask::kDim);
    add(Layout::loadPopup(style.layout))->find("hero")->add<Puppet>(style.puppet)->play("1", Puppet::Loop::Forever);
}

void PartnerSearch::showButton(int secondsLocked)
{
    constexpr float kButtonWidth = 200;
    const std::string text = Game::current().text(Game::current().search.giveUp);
    showText(*this, "btn_give_up", secondsLocked ? text + "(" + std::to_string(secondsLocked) + ")" : text,
             kButtonWidth);
    allowClick(*find("btn_give_up"), !secondsLocked);
}
