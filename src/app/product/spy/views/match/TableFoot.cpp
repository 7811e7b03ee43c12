#include "app/product/spy/views/match/TableFoot.h"

#include "app/product/spy/config/SpyConfigHelp.h"
#include "app/product/spy/views/match/VoiceChannel.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/config/ClientTexts.h"
#include "app/utils/views/common/AlertView.h"

namespace spy {

namespace {

/// Takes touches for a moment where a button has just disappeared: a player who still means the button must not open
/// the chat below it.
void guardPlaceOf(const Node& button)
{
    constexpr float kOnItsWay = 1.5f;
    Node* guard = button.parent()->add<Node>();
    guard->setAnchor(button.anchor());
    guard->setSize(button.size());
    guard->setPosition(button.position());
    TouchListener listener;
    listener.began = [guard, &button](const Touch& touch) {
        return !button.visible() && guard->covers(touch.position);
    };
    guard->listenTouch(std::move(listener));
    guard->run(sequence(wait(kOnItsWay), removeSelf()));
}

} // namespace

TableFoot::TableFoot(const GameUser& room, Node& layout, VoiceChannel& voice)
    : LayoutParts(layout), room_(room), voice_(voice)
{
    part<Button>("btn_voice").onPhase = [this](TouchPhase phase) { onTalk(phase); };
}

void TableFoot::refresh()
{
    constexpr float kWriteWidth = 200, kAroundChat = 170, kBesideVoice = 130, kBesideBoth = 256;
    const auto& tip = SpyConfigHelp::getTip;
    const bool isWaiting = room_.room_state == 0;
    Node &write = part("btn_descript"), &chat = part("btn_chat");
    Node &talk = part("btn_voice"), &over = part("btn_over");
    if (write.visible() && !room_.mayWrite())
        guardPlaceOf(write);
    if (over.visible() && !room_.maySpeak())
        for (const Node* button : {&over, &talk})
            guardPlaceOf(*button);

    write.setVisible(room_.mayWrite());
    showText(write, "ttf", tip(room_.phase.kind == Phase::Guessing ? "SPY_GUESS" : "SPY_DESCRIPT"), kWriteWidth);
    const bool mayTalk = room_.isVoiceRoom() && (isWaiting || room_.maySpeak());
    talk.setVisible(mayTalk);
    talk.find("next")->setVisible(!isWaiting);
    voice_.allow(mayTalk);
    over.setVisible(room_.maySpeak());
    Node& place = part("voice_place");
    place.setSize({layout_->size().width - (room_.maySpeak() ? kBesideBoth : kBesideVoice), place.size().height});

    const bool isCovered = write.visible() || mayTalk; // these cover the chat button
    showText(chat, "ttf", tip("SPY_WRITE_CHAT"), chat.size().width - kAroundChat);
    chat.setOpacity(isCovered ? 0 : 255);
    chat.find("cursor")->setVisible(!isCovered);
    chat.find("ttf")->setVisible(!isCovered);
    chat.find("next")->setVisible(room_.isVoiceRoom() && !isWaiting && !room_.isAsked());
}

void TableFoot::onTalk(TouchPhase phase)
{
    if (phase == TouchPhase::Move)
        return;
    if (phase == TouchPhase::Press)
        return voice_.press();
    if (phase == TouchPhase::Release && voice_.isOpening())
        AlertView::toast(clientTexts.get("HOLD_TO_TALK"));
    voice_.release();
}

void TableFoot::showSpeaking(bool speaks)
{
    KW::remove(talking_);
    if (!speaks)
        return;
    Node& button = part("btn_voice");
    talking_ = button.add(std::make_unique<Puppet>("spy/animate/anim_Voice/anim_Voice.ExportJson"), 10);
    talking_->setPosition(button.size().width / 2, button.size().height / 2);
    talking_->play(1, Puppet::Loop::Forever);
}

} // namespace spy
