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

void PartnerSearch::show(std::function<void()> giveUp, std::string note, std::string text)
{
    ViewBase* scene = AppBase::getRunningScene();
    if (!scene || dynamic_cast<PartnerSearch*>(scene->network_loading.get()))
        return;
    KW::remove(scene->network_loading);
    scene->network_loading =
        scene->add(std::make_unique<PartnerSearch>(std::move(giveUp), std::move(note), std::move(text)), kSearchZ);
}

PartnerSearch::PartnerSearch(std::function<void()> giveUp, std::string note, std::string text)
    : giveUp_(std::move(giveUp)), note_(std::move(note)), text_(std::move(text))
{
}

void PartnerSearch::onEnter()
{
    constexpr float kMargin = 20;
    const Game& game = Game::current();
    if (game.search.layout.empty())
        addWaiting(*this);
    else
        addOwnLayout();
    const std::string text = game.text(text_.empty() ? game.search.text : text_);
    showText(*this, "ttf_content", text + (note_.empty() ? "" : "\n" + note_), Stage::get().size().width - 2 * kMargin);
    if (!note_.empty())
        find("ttf_content")->setAnchor({0.5f, 0.35f}); // the second line would touch the button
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
