#include "app/utils/views/lobby/Shortage.h"

#include "app/Platform.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/views/lobby/Store.h"
#include "packages/mvc/AppBase.h"

namespace {

constexpr float kWatchWidth = 148, kStoreWidth = 220;

} // namespace

void Shortage::onEnter()
{
    const ShortageStyle::Words& words = what_ == Gold ? style_.gold : style_.diamonds;
    LobbyPopup::open(LobbyStyle::layout("Shortage"));
    say("title_ttf", words.title, kTitleWidth);
    say("content_ttf_content", words.text);
    showText(part("btn_recharge"), "ttf", LobbyStyle::text(style_.store), kStoreWidth);
    click("btn_recharge", [this] { openStore(); });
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

bool Shortage::offersVideo() const
{
    const ViewBase* scene = AppBase::getRunningScene();
    return style_.hasVideos && what_ == Gold && !(scene && scene->playScece);
}

void Shortage::openStore()
{
    const int page = what_ == Gold ? Store::Gold : Store::Diamonds;
    if (!style_.goesWhenAnswered) {
        Store::open(*this, page);
        return;
    }
    Store::open(*parent(), page);
    remove();
}
