#include "app/product/ludo/views/match/ChatBubble.h"

#include "app/GlobalFun.h"
#include "app/Platform.h"
#include "app/product/ludo/config/LudoConfigHelp.h"
#include "app/utils/common/Effects.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/Sprite.h"
#include "engine/scene/Stage.h"

#include <algorithm>
#include <cmath>

namespace ludo {

namespace {

constexpr Size kEmotion{100, 87};
constexpr float kVoiceWidth = 100, kLineHeight = 53;
constexpr float kTextWidth = 180, kWrapWidth = 160, kOneLine = 40;
constexpr float kPop = 100;
constexpr float kShown = 4.5f;

/// Grows every ten seconds up to a minute.
float voiceWidth(double seconds)
{
    if (seconds <= 5)
        return kVoiceWidth;
    return kVoiceWidth + (Stage::get().size().width - 240) / 50 * float(std::min(std::ceil(seconds / 10), 6.0));
}

} // namespace

ChatBubble::ChatBubble(Node& node, int viewSeat)
    : node_(node),
      viewSeat_(viewSeat),
      place_(node.position()),
      back_(*node.find("send_bg")),
      image_(*node.find<Sprite>("chat_image")),
      text_(*node.find<Label>("chat_ttf")),
      voice_(*node.find<Sprite>("voice")),
      seconds_(*node.find<Label>("voice_time")),
      secondsSign_(*node.find<Label>("voice_time_simble"))
{
    GlobalFun::load("com_chat", GlobalFun::PATH_COMMON);
}

void ChatBubble::show(const ChatMessage& message, bool own)
{
    for (Node* part : back_.children())
        part->setVisible(false);
    voice_.stopActions();
    if (unheard_)
        unheard_->remove();
    switch (message.type) {
    case ChatMessage::Emotion: showEmotion(message.message); break;
    case ChatMessage::Voice: showVoice(message, own); break;
    case ChatMessage::Phrase: showText(LudoConfigHelp::getChatInfo(message.message)); break;
    default: showText(message.message);
    }
    pop();
}

void ChatBubble::showEmotion(const std::string& number)
{
    back_.setSize(kEmotion);
    image_.setPicture("#com_chat_emotion" + number + ".png");
    image_.setPosition(kEmotion.width / 2, kEmotion.height / 2 + 3);
    image_.setVisible(true);
}

void ChatBubble::showVoice(const ChatMessage& message, bool own)
{
    const float width = voiceWidth(message.voiceTime), middle = kLineHeight / 2 + 2;
    const bool mirrored = viewSeat_ >= 3;
    back_.setSize({width, kLineHeight});
    voice_.setScale(mirrored ? -1 : 1, 1);
    voice_.setPosition(mirrored ? width - 30 : 30, middle);
    voice_.setPicture("#com_chat_message_voice_3.png");
    seconds_.setText(std::to_string(int(message.voiceTime)));
    seconds_.setPosition(mirrored ? 28 : width - 36, middle);
    secondsSign_.setPosition(seconds_.position().x + seconds_.size().width / 2 + 6, middle);
    for (Node* part : {(Node*)&voice_, (Node*)&seconds_, (Node*)&secondsSign_})
        part->setVisible(true);
    if (own) {
        unheard_ = back_.add<Sprite>("#com_chat_volume_red_point.png");
        unheard_->setPosition(width + 15, middle);
        return;
    }
    voice_.run(forever(showFrames(
        {"#com_chat_message_voice_1.png", "#com_chat_message_voice_2.png", "#com_chat_message_voice_3.png"}, 0.25f)));
    // iOS has to let go of the recorder first.
    delayCallBack(&back_, GlobalFun::isIOS() ? 1.0f : 0.0f, [id = message.moId] { Platform::startPlayAudio(id); });
}

void ChatBubble::showText(const std::string& text)
{
    text_.setBox({});
    text_.setText(text);
    if (text_.size().width > kWrapWidth || text_.size().height > kOneLine)
        text_.setBox({kWrapWidth, 0});
    const float height = text_.size().height > kOneLine ? text_.size().height + 20 : kLineHeight;
    back_.setSize({kTextWidth, height});
    text_.setPosition(kTextWidth / 2, height / 2 + 2);
    text_.setVisible(true);
}

/// It jumps out of the head: those above the board from above, the others from below.
void ChatBubble::pop()
{
    const bool fromAbove = viewSeat_ == 2 || viewSeat_ == 3;
    node_.stopActions();
    node_.setPosition(place_ + Vec2{0, fromAbove ? kPop : -kPop});
    node_.setScale(0);
    node_.setVisible(true);
    node_.run(sequence(together(scaleTo(0.3f, 1), ::moveTo(0.3f, place_)), scaleTo(0.1f, 1.1f, 1.2f), scaleTo(0.1f, 1),
                       wait(kShown), hide()));
}

} // namespace ludo
