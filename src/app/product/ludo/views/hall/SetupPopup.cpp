#include "app/product/ludo/views/hall/SetupPopup.h"

#include "app/MyApp.h"
#include "app/product/ludo/config/LudoConfigHelp.h"
#include "app/product/ludo/views/hall/Festival.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/models/UserData.h"
#include "app/utils/views/lobby/Rules.h"
#include "engine/nodes/Sprite.h"

namespace ludo {

namespace {

constexpr float kModeWidth = 170, kPlayWidth = 350;

} // namespace

void SetupPopup::open(std::function<void()> onOpened)
{
    const RoomCard& card = *findRoomCard(kind_);
    LobbyPopup::open(card.layout, "bg", "btn_exit", std::move(onOpened));
    part<Sprite>("title").setPicture(card.title);
    showModes();
    sayPlay("PLAY");
    click("btn_play", [this] { play(); });
    if (app->userData->getIsCorban())
        decorateSetup(panel());
}

void SetupPopup::sayPlay(const std::string& key) const
{
    showText(part("btn_play"), "ttf", LudoConfigHelp::getTip(key), kPlayWidth);
}

void SetupPopup::showModes()
{
    const std::pair<std::string, const char*> cards[] = {
        {cards_.classic, "CLASSIC"}, {cards_.master, "MASTER"}, {cards_.quick, "QUICK"}};
    for (int i = 0; i < 3; ++i) {
        const auto& [name, text] = cards[i];
        for (const Node* label : {&part(name), part(name).find(cards_.mark)})
            showText(*label, "ttf", LudoConfigHelp::getTip(text), kModeWidth);
        click(name, [this, i] { choose(Mode(Classic + i)); });
        click("btn_help" + std::to_string(i + 1), [this, i] { openRules(i + 1); });
    }
}

void SetupPopup::choose(Mode mode)
{
    mode_ = mode;
    const std::string* cards[] = {&cards_.classic, &cards_.master, &cards_.quick};
    for (int i = 0; i < 3; ++i)
        part(*cards[i]).find(cards_.mark)->setVisible(mode == Classic + i);
}

void SetupPopup::openRules(int page)
{
    Rules::open(*this, page);
}

} // namespace ludo
