#include "app/utils/views/chat/ChatRow.h"

#include "app/Globals.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Ink.h"
#include "app/utils/views/chat/ChatPhrases.h"
#include "app/utils/views/chat/Speaker.h"
#include "app/utils/views/chat/VoiceIcons.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/NineSlice.h"
#include "engine/scene/Stage.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr float kRowTextSize = 30;
constexpr Color kNameInk{138, 104, 60};

/// Of a row within its list, and of the text within the row.
constexpr float kListMargin = 20;
constexpr float kTextMargin = 20;
constexpr float kAir = 20;
constexpr float kBar = 20;

constexpr float kShortestBubble = 106;
constexpr float kBubbleHeight = 64;

Color seatColor(int seat)
{
    constexpr Color kSeats[]{{255, 176, 31}, {31, 127, 232}, {232, 52, 78}, {31, 174, 91}};
    return seat >= 1 && seat <= 4 ? kSeats[seat - 1] : Color::white();
}

/// Grows every ten seconds up to a minute.
float bubbleWidth(double seconds)
{
    if (seconds <= 5)
        return kShortestBubble;
    return kShortestBubble + (Stage::get().size().width - 240) / 35 * float(std::min(std::ceil(seconds / 10), 6.0));
}

NineSlice* addPicture(Node& parent, const std::string& picture, Size size, Vec2 position)
{
    auto* added = parent.add<NineSlice>(picture);
    added->setSize(size);
    added->setPosition(position);
    return added;
}

} // namespace

ChatRow::ChatRow(const ChatMessage& message, const BasePlayer& sender, float listWidth, VoiceIcons& icons)
    : width_(listWidth - kListMargin), fromRight_(LANGUAGE == "ar")
{
    Label* name = addSpeaker(*this, sender.nickname, kRowTextSize, width_ - 2 * kTextMargin);
    name->setColor(kNameInk);
    Node* body = addBody(message, sender.isMine(), icons);

    const float height = name->size().height + (body ? body->size().height : 0) + kAir;
    setSize({width_, height});
    place(*name, height - kAir / 2);
    if (body)
        place(*body, height - kAir / 2 - name->size().height);
    addPicture(*this, "#com_chat_line.png", {width_, 2}, {width_ / 2, 0});
    addPicture(*this, "#com_chat_bg01.png", {kBar, height - 10}, {fromRight_ ? width_ : 0, height / 2})
        ->setColor(seatColor(sender.seatId));
}

Node* ChatRow::addBody(const ChatMessage& message, bool own, VoiceIcons& icons)
{
    switch (message.type) {
    case ChatMessage::Text: return addText(message.message);
    case ChatMessage::Phrase: return addText(chatPhrase(message.message));
    case ChatMessage::Emotion: return add<Sprite>(chatFace(message.message));
    case ChatMessage::Voice: return addVoice(message, own, icons);
    default: return nullptr;
    }
}

Node* ChatRow::addText(const std::string& text)
{
    auto* label = add<Label>(text, kRowTextSize);
    label->setColor(kInk);
    if (const float room = width_ - 2 * kTextMargin; label->size().width > room)
        label->setBox({room, 0});
    if (fromRight_)
        label->setAlign(HAlign::Right);
    return label;
}

Node* ChatRow::addVoice(const ChatMessage& message, bool own, VoiceIcons& icons)
{
    const Size size{bubbleWidth(message.voiceTime), kBubbleHeight};
    auto* bubble = add<NineSlice>(own ? "#com_chat__dialog_mine.png" : "#com_chat_dialog_other.png");
    bubble->setSize(size);
    Sprite* icon = icons.addTo(*bubble);
    icon->setPosition(fromRight_ ? size.width - 26 : 26, size.height / 2);
    icon->setScale(fromRight_ ? -1 : 1, 1);
    auto* seconds = bubble->add<Label>(std::to_string(int(message.voiceTime)) + "\"", 22);
    seconds->setColor(kInk);
    seconds->setPosition(fromRight_ ? 30 : size.width - 30, size.height / 2);

    const float playing = std::max(1.0f, float(message.voiceTime) - 1);
    addClickEventListenerLudo(
        bubble, [&icons, icon, playing, id = message.moId] { icons.play(*icon, id, playing); }, "sound/ludo/click.mp3",
        1);
    return bubble;
}

void ChatRow::place(Node& node, float top) const
{
    node.setAnchor({fromRight_ ? 1.0f : 0.0f, 1});
    node.setPosition(fromRight_ ? width_ - kTextMargin : kTextMargin, top);
}
