#include "app/utils/views/chat/ChatView.h"

#include "app/Globals.h"
#include "app/Platform.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Layout.h"
#include "app/utils/views/chat/ChatPhrases.h"
#include "app/utils/views/chat/Speaker.h"
#include "app/utils/views/common/PlayerSlot.h"
#include "engine/nodes/ColorLayer.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/NineSlice.h"
#include "engine/nodes/Sheets.h"

#include <algorithm>

namespace {

constexpr float kViewTextSize = 24;
constexpr float kNameShare = 0.35f;
constexpr float kMargin = 5;
constexpr float kAfterName = 10;
constexpr float kHeadScale = 0.5f;
constexpr Size kVoice{100, 60};
constexpr float kPlaying = 5; // seconds for which a loudspeaker moves, however long its message is
constexpr float kNearlyFull = 0.9f;

} // namespace

ChatView::ChatView(float width, float height, Style style) : style_(style)
{
    Sheets::use(*this, "common/com_chat");
    setSize({width, height});
    setBar(false);
    setMargin(kMargin);
    onScroll = [this] { hideCutRows(); };
    resetView();
}

void ChatView::resetView()
{
    removeChildren();
    items_.clear();
    isRightAlignment_ = LANGUAGE == "ar";
    setGravity(isRightAlignment_ ? Gravity::End : Gravity::Start);
    add<Node>()->setSize({size().width, kMargin});
}

void ChatView::addChatItem(const ChatItem& item)
{
    auto* row = add<Node>();
    row->setCascadesOpacity(true);
    fillRow(*row, item);
    items_.push_back(item);
    if (item.type == ChatMessage::Voice)
        Platform::startPlayAudio(item.moId);
    if (innerSize().height > size().height * kNearlyFull)
        scrollToBottom(1);
    hideCutRows();
}

void ChatView::hideCutRows()
{
    constexpr float kFace = 5; // points by which a face rises above the first line of text
    const float top = size().height - offset().y;
    for (Node* row : children()) {
        const float height = row->size().height;
        const bool isWhole = height + kFace > size().height || row->position().y + height + kFace <= top;
        row->setOpacity(isWhole ? 255 : 0);
    }
}

void ChatView::setSize(Size size)
{
    const float before = this->size().width;
    const bool showsNewest = scrollable().y <= 0 || percent().y > 99;
    ListView::setSize(size);
    if (size.width != before) {
        const std::vector<Node*> rows = children();
        for (size_t i = 0; i < items_.size(); ++i)
            fillRow(*rows[i + 1], items_[i]);
        if (showsNewest)
            scrollToBottom();
    }
    hideCutRows();
}

void ChatView::fillRow(Node& row, const ChatItem& item)
{
    constexpr float kBesideRow = 20, kLine = 3, kBelowRow = 4;
    const float width = size().width - kBesideRow;
    row.removeChildren();
    const auto place = [&](Node& node, float fromEdge) {
        node.setAnchor({isRightAlignment_ ? 1.0f : 0.0f, 1});
        node.setPosition(isRightAlignment_ ? width - fromEdge : fromEdge, row.size().height);
    };
    Label* name = addSpeaker(row, item.playerName, kViewTextSize, width * kNameShare);
    name->setColor(item.npc ? style_.judgeName : style_.name);
    const float textAt = style_.nameAt + name->size().width + kAfterName;
    Node* body = addBody(row, item, width - textAt);

    const float air = style_.rowHeight - name->size().height;
    row.setSize({width, std::max(style_.rowHeight, body ? body->size().height + air : 0)});
    place(*name, style_.nameAt);
    if (body)
        place(*body, textAt);
    Node* head = row.add(getChatHeadIcon(item));
    head->setScale(kHeadScale);
    head->setAnchor({0.5f, 0.5f});
    head->setPosition(isRightAlignment_ ? width - style_.nameAt / 2 : style_.nameAt / 2,
                      row.size().height - name->size().height / 2);
    if (style_.line)
        row.add<ColorLayer>(*style_.line, 255, Size{width, kLine})->setPosition(0, -kBelowRow);
}

Node* ChatView::addBody(Node& row, const ChatItem& item, float room)
{
    if (item.type == ChatMessage::Voice)
        return addVoice(row, item);
    if (item.type == ChatMessage::Emotion)
        return row.add<Sprite>(chatFace(item.message));
    auto* text =
        row.add<Label>(item.type == ChatMessage::Phrase ? chatPhrase(item.message) : item.message, kViewTextSize);
    text->setColor(item.npc ? style_.judgeText : style_.text);
    if (text->size().width > room)
        text->setBox({room, 0});
    if (isRightAlignment_)
        text->setAlign(HAlign::Right);
    return text;
}

Node* ChatView::addVoice(Node& row, const ChatItem& item)
{
    auto* bubble = row.add<NineSlice>("#com_chat_voice_bg.png");
    bubble->setSize(kVoice);
    Sprite* icon = icons_.addTo(*bubble);
    icon->setScale(isRightAlignment_ ? -1 : 1, 1);
    icon->setPosition(isRightAlignment_ ? bubble->size().width - 28 : 28, bubble->size().height / 2);
    auto* seconds = bubble->add<Label>(std::to_string(int(item.voiceTime)) + "\"", 20);
    seconds->setPosition(isRightAlignment_ ? 30 : bubble->size().width - 30, bubble->size().height / 2);
    addClickEventListener(bubble, [this, icon, id = item.moId] { icons_.play(*icon, id, kPlaying); });
    return bubble;
}

std::unique_ptr<Node> ChatView::getChatHeadIcon(const ChatItem& item) const
{
    if (item.npc)
        return std::make_unique<Sprite>("#com_vexo_judge.png");
    std::unique_ptr<Node> head = Layout::loadNode("layout/guess/Node_Guess_Player.csb");
    showPlayerInSlot(*head, item.playerId, item.playerIcon);
    return head;
}
