#include "app/utils/views/match/ChatBubble.h"

#include "app/Platform.h"
#include "app/utils/common/Effects.h"
#include "app/utils/views/chat/ChatPhrases.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/Sheets.h"
#include "engine/nodes/Sprite.h"
#include "engine/scene/Stage.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr float kVoiceWidth = 100;
constexpr float kIconAt = 30, kSecondsAt = 30;
constexpr float kShown = 4.5f;

float voiceWidth(double seconds)
{
    if (seconds <= 5)
        return kVoiceWidth;
    return kVoiceWidth + (Stage::get().size().width - 240) / 50 * float(std::min(std::ceil(seconds / 10), 6.0));
}

} // namespace

ChatBubble::ChatBubble(Node& node, Vec2 from, bool mirrored, const BubbleStyle& style)
    : node_(node),
      place_(node.position()),
      from_(from),
      mirrored_(mirrored),
      style_(style),
      back_(*node.find("send_bg")),
      image_(*node.find<Sprite>("chat_image")),
      text_(*node.find<Label>("chat_ttf")),
      voice_(*node.find<Sprite>("voice")),
      seconds_(*node.find<Label>("voice_time"))
{
    Sheets::use(node, "common/com_chat");
}

void ChatBubble::show(const ChatMessage& message, bool own)
{
    clear();
    switch (message.type) {
    case ChatMessage::Emotion: showFace(message.message); break;
    case ChatMessage::Voice: showVoice(message, own); break;
    case ChatMessage::Phrase: showText(chatPhrase(message.message)); break;
    default: showText(message.message);
    }
    jump();
}

void ChatBubble::say(const std::string& text, float seconds)
{
    clear();
    showText(text);
    node_.setScale(1);
    node_.run(sequence(wait(seconds), ::hide()));
}

void ChatBubble::hide()
{
    clear();
    node_.setVisible(false);
}

void ChatBubble::clear()
{
    if (jump_.running())
        node_.setPosition(place_);
    place_ = node_.position(); // the bubble's place may have changed with the size of the window
    node_.stopActions();
    node_.setVisible(true);
    for (Node* part : back_.children())
        part->setVisible(false);
    voice_.stopActions();
    if (unheard_)
        unheard_->remove();
}

void ChatBubble::showFace(const std::string& number)
{
    back_.setSize(style_.face);
    image_.setPicture(chatFace(number));
    image_.setPosition(style_.face.width / 2, style_.face.height / 2 + 3);
    image_.setVisible(true);
}

void ChatBubble::showVoice(const ChatMessage& message, bool own)
{
    const float width = voiceWidth(message.voiceTime), middle = style_.height / 2 + 2;
    back_.setSize({width, style_.height});
    voice_.setScale(mirrored_ ? -1 : 1, 1);
    voice_.setPosition(mirrored_ ? width - kIconAt : kIconAt, middle);
    voice_.setPicture("#com_chat_message_voice_3.png");
    seconds_.setText(std::to_string(int(message.voiceTime)) + "\"");
    seconds_.setPosition(mirrored_ ? kSecondsAt : width - kSecondsAt, middle);
    voice_.setVisible(true);
    seconds_.setVisible(true);
    if (own) {
        unheard_ = back_.add<Sprite>("#com_chat_volume_red_point.png");
        unheard_->setPosition(width + 15, middle);
        return;
    }
    voice_.run(forever(showFrames(
        {"#com_chat_message_voice_1.png", "#com_chat_message_voice_2.png", "#com_chat_message_voice_3.png"}, 0.25f)));
    // Plays the message: on iOS a second later, since the recorder has to be released first.
    delayCallBack(&back_, Platform::name() == "ios" ? 1.0f : 0.0f,
                  [id = message.moId] { Platform::startPlayAudio(id); });
}

void ChatBubble::showText(const std::string& text)
{
    text_.setBox({});
    text_.setText(text);
    if (text_.size().width > style_.textWidth)
        text_.setBox({style_.textWidth, 0});
    const Size size = text_.size();
    back_.setSize({std::max(style_.leastWidth, size.width + style_.air.width),
                   std::max(style_.height, size.height + style_.air.height)});
    text_.setPosition(back_.size().width / 2, back_.size().height / 2 + 2);
    text_.setVisible(true);
}

void ChatBubble::jump()
{
    node_.setPosition(place_ + from_);
    node_.setScale(0);
    jump_ = node_.run(::moveTo(0.3f, place_));
    node_.run(sequence(scaleTo(0.3f, 1), scaleTo(0.1f, 1.1f, 1.2f), scaleTo(0.1f, 1), wait(kShown), ::hide()));
}
