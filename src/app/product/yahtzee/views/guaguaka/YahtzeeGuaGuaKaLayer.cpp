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

#include <algorithm>

namespace yahtzee {

struct TicketKind {
    int card;
    const char *name, *title, *caption;
    const char *count, *button, *help;
};

namespace {

constexpr float kCardsTitleWidth = 600, kCaptionWidth = 440, kButtonWidth = 270, kCardsCountWidth = 90;
constexpr float kCardsHeader = 205;
constexpr TicketKind kTickets[] = {
    {1001, "classic", "classic_ttf", "CLASSIC_SCARTCHER", "bg_huang", "btn_gold", "btn_help_h"},
    {1002, "mega", "mega_ttf", "MEGA_SCARATCHER", "bg_zi", "btn_diamond", "btn_help_z"}};

/// Whether the player has to buy this card first. Never in the tutorial: there, the player gets one for the first
/// match.
bool lacks(int card)
{
    return app->userData->of<Account>().countOf(card) <= 0 && !GuideController::isLearning();
}

} // namespace

void YahtzeeGuaGuaKaLayer::onEnter()
{
    open("layout/yahtzee/Layer_Yahtzee_Guaguaka.csb", "btn_back");
    stretch("cards");
    part("cards").fitToScreen([this] { arrange(); });
    turnUp();
    GlobalAutoSize(&part("bg_right"));
    fillPurse(part("bg_right"));
    say("ttf_title", "YA_TITLE_SCRATCHER", kCardsTitleWidth);
    for (const TicketKind& kind : kTickets)
        connect(kind);
    for (const char* card : {"gold", "diamond"})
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

void YahtzeeGuaGuaKaLayer::arrange() const
{
    const Size page = part("cards").size();
    const float room = (page.height - kCardsHeader) / float(std::size(kTickets));
    float middle = page.height - kCardsHeader + room / 2;
    for (const TicketKind& kind : kTickets) {
        Node& ticket = part(kind.name);
        ticket.setScale(std::min(room / ticket.size().height, 1.0f));
        ticket.setPosition(page.width / 2, middle -= room);
    }
}

void YahtzeeGuaGuaKaLayer::turnUp() const
{
    constexpr float kTurns = 0.36f;
    for (const TicketKind& kind : kTickets) {
        Node& ticket = part(kind.name);
        const float full = ticket.scale();
        ticket.setScale(0, full); // exactly 0, or the tutorial's hint would come before the card turns up
        ticket.run(scaleTo(kTurns, full));
    }
}

void YahtzeeGuaGuaKaLayer::connect(const TicketKind& kind)
{
    say(kind.title, kind.caption, kCaptionWidth);
    const int card = kind.card;
    const auto buy = [this, card] { add(std::make_unique<YahtzeeGuaguakaBuyNode>(card), LobbyPopup::kZ); };
    addClickEventListener(&part(kind.button),
                          [=] { lacks(card) ? buy() : YahtzeeGuaGuaKaPlayLayer::play(*this, card); });
    addClickEventListener(part(kind.count).find("btn_add"), buy);
    addClickEventListener(&part(kind.help),
                          [this, card] { add(std::make_unique<YahtzeeGuaguakaShowNode>(card), LobbyPopup::kZ); });
}

void YahtzeeGuaGuaKaLayer::showCounts() const
{
    for (const TicketKind& kind : kTickets) {
        const int count = app->userData->of<Account>().countOf(kind.card);
        showText(part(kind.count), "ttf", NumberFormatInternational(count), kCardsCountWidth);
        showText(part(kind.button), "ttf_gua",
                 YahtzeeConfigHelp::getTip(lacks(kind.card) ? "YA_BUY" : "YA_TITLE_SCRATCH"), kButtonWidth);
    }
}

} // namespace yahtzee
