#include "app/product/guess/views/match/Lounge.h"

#include "app/MyApp.h"
#include "app/product/guess/config/GuessConfigHelp.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/LanguageHandles.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/models/UserData.h"
#include "engine/layout/Puppet.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/NineSlice.h"
#include "engine/nodes/Sprite.h"
#include "engine/scene/Stage.h"
#include "engine/ui/Button.h"

#include <algorithm>

namespace guess {

namespace {

constexpr const char* kFestive = "guess_sd/common/draw_logo_bg_hands_zsj.png";
/// On the way to the rules: the words, and the sign beside them.
constexpr float kRulesSize = 36, kRulesSign = 100;
/// What the fox says for one player, two and so on.
constexpr const char* kTips[] = {"GUESS_VEXO_TIP5", "GUESS_VEXO_TIP1", "GUESS_VEXO_TIP2", "GUESS_VEXO_TIP3",
                                 "GUESS_VEXO_TIP4", "GUESS_VEXO_TIP4", "GUESS_VEXO_TIP5"};

} // namespace

void Lounge::onEnter()
{
    auto* logo = layout_.find<Sprite>("logo_bg");
    if (app->userData->getIsCorban())
        logo->setPicture(kFestive);
    logo->setScale(std::min(1.0f, (Stage::get().size().width - 100) / logo->size().width));
    fox_ = logo->add<Puppet>("guess_sd/animate/mascot/mascot.skel");
    fox_->setPosition(logo->size().width * 0.22f, 0);
    fox_->setHandler([](Puppet& fox, Puppet::Moment moment, const std::string& movement) {
        if (moment == Puppet::Moment::Completed && movement == "guidance")
            fox.play("standby", Puppet::Loop::Forever);
    });
    fox_->play("standby", Puppet::Loop::Forever);
    addClickEventListener(layout_.find("btn_invite"), actions_.invite);
    addClickEventListener(layout_.find("btn_rule"), actions_.showRules);
    GameEvent::addEventListener(GameEvent::EVENT_CHANGE_LANGUAGE, *this, [this](const Event&) { showTexts(); });
    showTexts();
}

void Lounge::showTexts()
{
    GlobalLanguageHandle(layout_.find("btn_invite"), "GUESS_INVITE", false, true);
    auto* rules = layout_.find<Label>("text_rule");
    rules->setTextSize(kRulesSize);
    GlobalLanguageHandle(rules, "RULE", false, true);
    fitText(*rules, rules->parent()->size().width - kRulesSign);
    counted_ = 0;
    speak();
}

void Lounge::setShown(bool shown)
{
    for (const char* part : {"logo_bg", "bar_bg", "tool_bg"})
        layout_.find(part)->setVisible(shown);
    if (shown)
        speak();
}

void Lounge::speak()
{
    Node* logo = layout_.find("logo_bg");
    const size_t players = room_.roomPlayers.size();
    if (!logo->visible() || players == 0 || std::exchange(counted_, players) == players)
        return;
    KW::remove(bubble_);
    const Size size = logo->size();
    auto* bubble = logo->add<NineSlice>("#draw_hall_chat_bg.png");
    bubble_ = bubble;
    auto* text = bubble->add<Label>("", 26);
    GlobalLanguageHandle(text, kTips[std::min<size_t>(players, 6)], false, true);
    text->setColor(Color::black());
    text->setAlign(HAlign::Centre);
    text->setBox({size.width * 0.65f * 0.8f, 0});
    bubble->setSize({size.width * 0.65f, text->size().height + 60});
    bubble->setPosition(size.width * 0.65f, size.height * 0.33f);
    text->setPosition(bubble->size().width / 2, bubble->size().height / 2 + 5);
    GlobalPopViewAction(bubble);
    fox_->play("guidance", Puppet::Loop::Once);
}

} // namespace guess
