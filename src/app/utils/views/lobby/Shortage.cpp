#include "app/utils/views/lobby/Shortage.h"

#include "app/MyApp.h"
#include "app/Platform.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/models/UserData.h"
#include "app/utils/views/lobby/Store.h"
#include "app/utils/views/match/MatchScene.h"
#include "engine/nodes/Sprite.h"

namespace {

constexpr float kWatchWidth = 148, kStoreWidth = 220;

} // namespace

void Shortage::onEnter()
{
    const ShortageStyle::Words& words = what_ == Gold ? style_.gold : style_.diamonds;
    LobbyPopup::open(LobbyStyle::layout("Shortage"));
    say("title_ttf", words.title, kTitleWidth);
    const std::string other = what_ == Gold && style_.otherGold ? style_.otherGold() : "";
    say("content_ttf_content", other.empty() ? words.text : other);
    showText(part("btn_recharge"), "ttf", LobbyStyle::text("SHOUCHONG_CHONGZHI"), kStoreWidth);
    click("btn_recharge", [this] { openStore(); });
    if (what_ == Diamonds)
        part<Sprite>("missing").setPicture("#lobby_gem.png");
    goOnceRicher();
    if (!offersVideo()) {
        part("btn_recharge").setPosition(panel().size().width / 2, part("btn_recharge").position().y);
        for (const char* name : {"btn_watch", "ttf_free"})
            part(name).remove();
        return;
    }
    say("ttf_free", style_.reward);
    showText(part("btn_watch"), "ttf", LobbyStyle::text(style_.watch), kWatchWidth);
    click("btn_watch", [this] {
        Platform::openAdvertising();
        if (style_.goesWhenAnswered)
            remove();
    });
}

long long Shortage::balance() const
{
    return what_ == Gold ? app->userData->getGold() : app->userData->getDiamonds();
}

void Shortage::goOnceRicher()
{
    const char* event = what_ == Gold ? GameEvent::EVENT_UPDATE_GOLD : GameEvent::EVENT_UPDATE_DIAMONDS;
    GameEvent::addEventListener(event, *this, [this, before = balance()](const Event&) {
        if (balance() > before)
            remove();
    });
}

bool Shortage::offersVideo() const
{
    const bool isInMatch = dynamic_cast<const MatchScene*>(AppBase::getRunningScene());
    return style_.hasVideos && what_ == Gold && !isInMatch;
}

/// Opens the store beside this popup, not within it: the store would disappear with the popup.
void Shortage::openStore()
{
    Store::open(*parent(), what_ == Gold ? Store::Gold : Store::Diamonds, z());
    if (style_.goesWhenAnswered)
        remove();
}
