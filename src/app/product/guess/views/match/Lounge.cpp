#include "app/product/guess/views/match/Lounge.h"

#include "app/MyApp.h"
#include "app/product/guess/config/GuessConfigHelp.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/Placeholders.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/models/UserData.h"
#include "engine/layout/Puppet.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/Sprite.h"
#include "engine/ui/Button.h"

#include <algorithm>
#include <cmath>

namespace guess {

namespace {

constexpr const char* kTitle = "guess_sd/common/draw_logo_bg.png";
constexpr const char* kArabicTitle = "guess_sd/common/draw_logo_bg_ar.png";
constexpr const char* kFestiveTitle = "guess_sd/common/draw_logo_bg_hands_zsj.png";
constexpr const char* kParts[] = {"lounge_sky", "logo_bg", "bar_bg", "welcome_bg", "tool_bg"};
constexpr float kFoxScale = 0.9f;
constexpr float kPulse = 0.9f;
/// The part of a button's width that its caption leaves free for the icon.
constexpr float kInviteSign = 170;
constexpr float kRulesSign = 122;
/// How much larger the picture of the speech bubble is than the bubble, since it also has a shadow and a tip.
constexpr Size kAroundBubble{60, 60};
/// The space above and below the text in the bubble, together.
constexpr float kSpeechAir = 68;
constexpr float kSpeechSize = 0.081f, kLargestSpeech = 28;
/// The seconds that the fox names before the clock runs, and those from which on he no longer speaks of a wait.
constexpr int kWaitAtFirst = 15, kSoon = 10;
/// The keys of what the fox says. Index: the number of players.
constexpr const char* kTips[] = {"GUESS_VEXO_TIP5", "GUESS_VEXO_TIP1", "GUESS_VEXO_TIP2", "GUESS_VEXO_TIP3",
                                 "GUESS_VEXO_TIP4", "GUESS_VEXO_TIP4", "GUESS_VEXO_TIP5"};

} // namespace

void Lounge::onEnter()
{
    fox_ = layout_.find("fox")->add<Puppet>("guess_sd/animate/mascot/mascot.skel");
    fox_->setScale(kFoxScale);
    fox_->setHandler([](Puppet& fox, Puppet::Moment moment, const std::string& movement) {
        if (moment == Puppet::Moment::Completed && movement == "guidance")
            fox.play("standby", Puppet::Loop::Forever);
    });
    fox_->play("standby", Puppet::Loop::Forever);
    layout_.find("tool_bg")->find("glow")->run(forever(sequence(fadeTo(kPulse, 110), fadeTo(kPulse, 255))));
    addClickEventListener(layout_.find("btn_invite"), actions_.invite);
    addClickEventListener(layout_.find("btn_rule"), actions_.showRules);
    layout_.find("welcome_bg")->whenScreenChanges([this] { fitSpeech(); });
    GameEvent::addEventListener(GameEvent::EVENT_CHANGE_LANGUAGE, *this, [this](const Event&) { showTexts(); });
    showTexts();
    every(0, [this] {
        if (counted_ && actions_.untilNext() > 0)
            showWords(getWords());
    });
}

void Lounge::showTexts()
{
    const char* title = UserData::isArLanguage() ? kArabicTitle : kTitle;
    layout_.find("logo_bg")->find<Sprite>("title")->setPicture(app->userData->getIsCorban() ? kFestiveTitle : title);
    auto* invite = layout_.find<Button>("btn_invite");
    showText(layout_, "btn_invite", GuessConfigHelp::getTip("GUESS_INVITE"), invite->size().width - kInviteSign);
    auto* rules = layout_.find<Label>("text_rule");
    showText(layout_, "text_rule", GuessConfigHelp::getTip("RULE"), rules->parent()->size().width - kRulesSign);
    speakAgain();
}

void Lounge::speakAgain()
{
    counted_ = 0;
    speak();
}

void Lounge::setShown(bool shown)
{
    for (const char* part : kParts)
        layout_.find(part)->setVisible(shown);
    if (shown)
        speak();
}

void Lounge::refresh()
{
    Node& stake = *layout_.find("stake");
    stake.setVisible(room_.room_ante > 0);
    showText(stake, "ttf", std::to_string(room_.room_ante));
    speak();
}

void Lounge::speak()
{
    Node& place = *layout_.find("welcome_bg");
    const size_t players = room_.roomPlayers.size();
    if (!place.visible() || players == 0 || std::exchange(counted_, players) == players)
        return;
    showWords(getWords());
    Node* speech = place.find("speech");
    speech->setVisible(true);
    GlobalPopViewAction(speech);
    fox_->play("guidance", Puppet::Loop::Once);
}

/// Returns what the fox says about the players that he has counted. He names the same seconds as the clock.
std::string Lounge::getWords() const
{
    const int left = int(std::ceil(actions_.untilNext()));
    const bool isSoon = counted_ > 3 && left > 0 && left <= kSoon;
    return fillMarkers(GuessConfigHelp::getTip(kTips[isSoon ? 6 : std::min<size_t>(counted_, 6)]),
                       {{"TIME", std::to_string(left > 0 ? left : kWaitAtFirst)}});
}

void Lounge::showWords(const std::string& words)
{
    if (std::exchange(words_, words) == words)
        return;
    showText(*layout_.find("welcome_bg")->find("speech"), "text_speech", words);
    fitSpeech();
}

/// Fits the fox's words, and the bubble around them, which grows upwards from the tip that points to the fox.
void Lounge::fitSpeech()
{
    const Node& place = *layout_.find("welcome_bg");
    const Node* speech = place.find("speech");
    auto* text = speech->find<Label>("text_speech");
    const float width = place.size().width * 0.65f;
    text->setTextSize(std::min(width * kSpeechSize, kLargestSpeech)); // narrow screens: smaller text, not more lines
    text->setAlign(HAlign::Centre);
    text->setBox({width * 0.8f, 0});
    const float height = text->size().height + kSpeechAir;
    speech->find("speech_bg")->setSize({width + kAroundBubble.width, height + kAroundBubble.height});
    text->setPosition(0, height / 2);
}

} // namespace guess
