#include "app/utils/views/chat/ChatRow.h"

#include "app/Game.h"
#include "app/Globals.h"
#include "app/utils/common/Avatars.h"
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

constexpr const char* kFont = "fonts/bold.ttf";
constexpr float kNameSize = 23, kSaidSize = 28;

// Distances from the side on which a row begins
constexpr float kHeadAt = 42, kBubbleAt = 92, kPaperAt = 100, kTextAt = 118;
/// Space between the longest text and the end of the row, and between a text and the end of its bubble.
constexpr float kFarSide = 40, kAfterText = 24;
constexpr float kAboveText = 7, kBelowText = 14, kBesideName = 6;
constexpr float kBetweenRows = 14;

constexpr float kHead = 64, kAvatar = 46, kFace = 66, kLowFace = 58;
constexpr float kVoiceHeight = 48, kShortestVoice = 160;

struct SeatInk {
    Color bright, dark;
};

SeatInk seatInk(const BasePlayer& sender)
{
    enum { kBlue = 2, kRed };
    const int seat = !Game::current().chat.isDuel ? sender.seatId : sender.isMine() ? kBlue : kRed;
    constexpr SeatInk kSeats[]{{{255, 176, 31}, {184, 107, 0}},
                               {{31, 127, 232}, {19, 86, 166}},
                               {{232, 52, 78}, {163, 20, 44}},
                               {{31, 174, 91}, {15, 122, 59}}};
    return seat >= 1 && seat <= 4 ? kSeats[seat - 1] : SeatInk{{138, 111, 214}, kInk};
}

float voiceWidth(double seconds)
{
    if (seconds <= 5)
        return kShortestVoice;
    return kShortestVoice + (Stage::get().size().width - 240) / 14 * float(std::min(std::ceil(seconds / 10), 6.0));
}

void addWave(Node& bubble, float from, float to)
{
    constexpr float kHeights[]{12, 24, 16, 32, 20, 12, 28, 20, 12, 24};
    constexpr float kStep = 12;
    const float step = std::copysign(kStep, to - from);
    for (int i = 0; kStep * float(i) <= std::abs(to - from); ++i) {
        auto* line = bubble.add<NineSlice>("#com_chat_wave.png");
        line->setSize({5, kHeights[i % std::size(kHeights)]});
        line->setPosition(from + step * float(i), bubble.size().height / 2 + 2);
    }
}

} // namespace

ChatRow::ChatRow(const ChatMessage& message, const BasePlayer& sender, float width, VoiceIcons& icons)
    : width_(width), fromRight_(LANGUAGE == "ar")
{
    Label* name = addSpeaker(*this, sender.nickname, kNameSize, width_ - kTextAt - kFarSide, kFont);
    name->setColor(seatInk(sender).dark);
    Node* body = addBody(message, icons);
    const bool isBeside = message.type == ChatMessage::Emotion && Game::current().chat.isLow;
    const float besideName = isBeside ? name->size().width + kBesideName : 0;

    Size said = name->size();
    if (body)
        said = {std::max(said.width, besideName + body->size().width),
                isBeside ? body->size().height : said.height + body->size().height};
    const Size bubble{kTextAt - kBubbleAt + said.width + kAfterText, kAboveText + said.height + kBelowText};
    const float top = std::max(bubble.height, kHead) + kBetweenRows / 2;
    setSize({width_, top + kBetweenRows / 2});
    place(*name, kTextAt, top - kAboveText);
    if (body)
        place(*body, kTextAt + besideName, top - kAboveText - (isBeside ? 0 : name->size().height));
    addBubble(sender, bubble, top);
    addHead(sender, top);
}

void ChatRow::addHead(const BasePlayer& sender, float top)
{
    const Vec2 middle{across(kHeadAt), top - kHead / 2};
    auto* ring = add<Sprite>("#com_chat_ring.png");
    ring->setPosition(middle - Vec2{0, 2});
    ring->setColor(seatInk(sender).bright);
    auto* face = add<Sprite>("#com_chat_face.png");
    face->setPosition(middle);
    GlobalLoadHeadHandle(this, sender.playerId, sender.getIcon(), kAvatar, false, middle);
}

void ChatRow::addBubble(const BasePlayer& sender, Size size, float top)
{
    const auto lay = [&](const std::string& picture, float from, float to) {
        auto* part = add(std::make_unique<NineSlice>(picture), -1);
        part->setSize({to - from, size.height});
        part->setPosition(across((from + to) / 2), top - size.height / 2);
        part->setScale(fromRight_ ? -1 : 1, 1);
        return part;
    };
    constexpr float kSide = 60;
    auto* tail = add(std::make_unique<Sprite>("#com_chat_tail.png"), -1);
    tail->setPosition(across(kBubbleAt - 2), top - kHead / 2);
    tail->setScale(fromRight_ ? -1 : 1, 1);
    tail->setColor(seatInk(sender).bright);
    lay("#com_chat_side.png", kBubbleAt, kBubbleAt + kSide)->setColor(seatInk(sender).bright);
    lay(sender.isMine() ? "#com_chat_said_own.png" : "#com_chat_said.png", kPaperAt, kBubbleAt + size.width);
}

Node* ChatRow::addBody(const ChatMessage& message, VoiceIcons& icons)
{
    switch (message.type) {
    case ChatMessage::Text: return addText(message.message);
    case ChatMessage::Phrase: return addText(chatPhrase(message.message));
    case ChatMessage::Emotion: return addFace(message.message);
    case ChatMessage::Voice: return addVoice(message, icons);
    default: return nullptr;
    }
}

Node* ChatRow::addText(const std::string& text)
{
    auto* label = add<Label>(text, kSaidSize, kFont);
    label->setColor(kInk);
    if (const float room = width_ - kTextAt - kFarSide; label->size().width > room)
        label->setBox({room, 0});
    if (fromRight_)
        label->setAlign(HAlign::Right);
    return label;
}

Node* ChatRow::addFace(const std::string& number)
{
    auto* face = add<Sprite>(chatFace(number));
    const float height = Game::current().chat.isLow ? kLowFace : kFace;
    if (const Size size = face->size(); size.height > 0)
        face->setSize({height * size.width / size.height, height});
    return face;
}

Node* ChatRow::addVoice(const ChatMessage& message, VoiceIcons& icons)
{
    constexpr float kIcon = 1.2f, kIconAt = 32, kSecondsAt = 34, kWaveAt = 62;
    const Size size{voiceWidth(message.voiceTime), kVoiceHeight};
    auto* bubble = add<NineSlice>("#com_chat_voice.png");
    bubble->setSize(size);
    const auto at = [&](float distance) {
        return Vec2{fromRight_ ? size.width - distance : distance, size.height / 2 + 2};
    };
    Sprite* icon = icons.addTo(*bubble);
    icon->setPosition(at(kIconAt));
    icon->setScale(fromRight_ ? -kIcon : kIcon, kIcon);
    auto* seconds = bubble->add<Label>(std::to_string(int(message.voiceTime)) + "\"", 23, kFont);
    seconds->setPosition(at(size.width - kSecondsAt));
    addWave(*bubble, at(kWaveAt).x, at(size.width - kWaveAt - 10).x);

    const float playing = std::max(1.0f, float(message.voiceTime) - 1);
    addClickEventListener(
        bubble, [&icons, icon, playing, id = message.moId] { icons.play(*icon, id, playing); }, {}, 1);
    return bubble;
}

void ChatRow::place(Node& node, float from, float top) const
{
    node.setAnchor({fromRight_ ? 1.0f : 0.0f, 1});
    node.setPosition(across(from), top);
}
