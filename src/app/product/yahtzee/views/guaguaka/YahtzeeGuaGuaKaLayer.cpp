#include "app/product/yahtzee/views/guaguaka/YahtzeeGuaGuaKaLayer.h"

#include "app/MyApp.h"
#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"
#include "app/product/yahtzee/model/Account.h"
#include "app/product/yahtzee/views/common/Purse.h"
#include "app/product/yahtzee/views/common/YahtzeeAnimation.h"
#include "app/product/yahtzee/views/guaguaka/YahtzeeGuaGuaKaPlayLayer.h"
#include "app/product/yahtzee/views/guaguaka/YahtzeeGuaguakaBuyNode.h"
#include "app/product/yahtzee/views/guaguaka/YahtzeeGuaguakaShowNode.h"
#include "app/product/yahtzee/views/guide/YahtzeeGuide.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Formats.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/models/UserData.h"

namespace yahtzee {

/// What the layout calls the parts of a card.
struct YahtzeeGuaGuaKaLayer::Kind {
    int card;
    const char *title, *caption;
    const char *count, *scratch, *help;
};

namespace {

constexpr float kCardsTitleWidth = 600, kCaptionWidth = 560, kButtonWidth = 270, kCardsCountWidth = 90;

} // namespace

void YahtzeeGuaGuaKaLayer::onEnter()
{
    open("layout/yahtzee/Layer_Yahtzee_Guaguaka.csb", "btn_back");
    stretch("cards");
    GlobalAutoSize(&part("bg_right"));
    fillPurse(part("bg_right"));
    say("ttf_title", "YA_TITLE_SCRATCHER", kCardsTitleWidth);
    connect({1001, "classic_ttf", "CLASSIC_SCARTCHER", "bg_huang", "btn_gold", "btn_help_h"});
    connect({1002, "mega_ttf", "MEGA_SCARATCHER", "bg_zi", "btn_diamond", "btn_help_z"});
    for (const char* card : {"classic", "mega"})
        part(card).add(YahtzeeAnimation::GuaguakashanAnimation());
    showCounts();
    GameEvent::addEventListener(Account::NEW_CARDS, *this, [this](const Event&) { showCounts(); });
    YahtzeeGuide::reach({YahtzeeGuide::MegaCard});
}

void YahtzeeGuaGuaKaLayer::onExit()
{
    ModeLayer::onExit();
    for (const char* effect : {"penxing", "anim_guaguakashan"})
        YahtzeeAnimation::removeStroxAnimation(effect);
}

void YahtzeeGuaGuaKaLayer::connect(const Kind& kind)
{
    say(kind.title, kind.caption, kCaptionWidth);
    showText(part(kind.scratch), "ttf_gua", YahtzeeConfigHelp::getTip("YA_TITLE_SCRATCH"), kButtonWidth);
    const int card = kind.card;
    addClickEventListener(&part(kind.scratch), [this, card] { YahtzeeGuaGuaKaPlayLayer::play(*this, card); });
    addClickEventListener(part(kind.count).find("btn_add"),
                          [this, card] { add(std::make_unique<YahtzeeGuaguakaBuyNode>(card), LobbyPopup::kZ); });
    addClickEventListener(&part(kind.help),
                          [this, card] { add(std::make_unique<YahtzeeGuaguakaShowNode>(card), LobbyPopup::kZ); });
}

void YahtzeeGuaGuaKaLayer::showCounts() const
{
    for (const auto& [panel, card] : {std::pair{"bg_huang", 1001}, {"bg_zi", 1002}})
        showText(part(panel), "ttf", NumberFormatInternational(app->userData->of<Account>().countOf(card)),
                 kCardsCountWidth);
}

} // namespace yahtzee
