#include "app/utils/views/chat/ChatPanel.h"

#include "app/Game.h"
#include "app/MyApp.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/LanguageHandles.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/common/TextTools.h"
#include "app/utils/config/ClientTexts.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/models/BaseUser.h"
#include "app/utils/models/UserData.h"
#include "app/utils/views/chat/ChatPhrases.h"
#include "app/utils/views/chat/ChatVeil.h"
#include "app/utils/views/chat/SendChat.h"
#include "app/utils/views/common/LastPicture.h"
#include "engine/layout/Puppet.h"
#include "engine/nodes/Label.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/TextField.h"
#include "packages/mvc/AppBase.h"
#include "packages/mvc/ViewBase.h"

namespace {

constexpr int kLongestText = 100;
constexpr float kSendWidth = 110, kEmojiWidth = 76;
constexpr Color kNothingToSend{147, 147, 147};

} // namespace

ChatPanel::ChatPanel(const Node& button, std::string layout, std::function<void()> onClosed)
    : button_(button), layout_(std::move(layout)), onClosed_(std::move(onClosed)), room_(app->gameUser.get())
{
}

void ChatPanel::onEnter()
{
    add<ChatVeil>(button_, layout_)->onBeside = [this] {
        if (const ViewBase* scene = AppBase::getRunningScene(); scene && scene->isAsked())
            remove();
        else if (field_)
            field_->endEditing(); // so that the panel closes when the player's turn comes
    };
    if (Node* foot = find("foot"))
        setUpSheet(*foot);
    addGossips();
    field_ = find<TextField>("edix_bg");
    if (field_)
        setUpField();
    setUpItems("Image_", ChatMessage::Emotion);
    if (auto* faces = find<ScrollView>("scroll_view"); faces && UserData::isArLanguage())
        faces->scrollToRight();
    for (const char* phrases : {"item_", "quick_"})
        setUpItems(phrases, ChatMessage::Phrase);
    setTexts();
    if (auto* list = find<ScrollView>("list"))
        showChat(*list);
    if (sheet_)
        sheet_->open();
    rise();
    GameEvent::addEventListener(GameEvent::EVENT_CHANGE_LANGUAGE, *this, [this](const Event&) { setTexts(); });
}

bool ChatPanel::isPastime() const
{
    return !field_ || !field_->editing();
}

void ChatPanel::onExit()
{
    sink();
    if (field_ && room_)
        room_->unsentLine = field_->text();
    if (onClosed_)
        onClosed_();
}

float ChatPanel::height() const
{
    constexpr float kGossips = 120;
    const Node* foot = find("foot");
    const Node& sheet = foot ? *foot : *find("bg");
    return sheet.toScreen({0, sheet.size().height + kGossips}).y;
}

void ChatPanel::rise()
{
    constexpr float kSeconds = 0.2f;
    run(ease(Ease::SineOut, tween(kSeconds, sunk_ = height(), 0, [this](Node&, float sunk) {
                 sunk_ = sunk;
                 changed();
             })));
}

void ChatPanel::sink() const
{
    constexpr float kSeconds = 0.15f;
    std::unique_ptr<Sprite> picture = lastPictureOf(*this);
    if (!picture)
        return;
    picture->setPosition(picture->position() - Vec2{0, sunk_});
    picture->setVisible(false); // until the next step, since the scene may go now, too
    parent()
        ->add(std::move(picture), z() - 1)
        ->run(sequence(show(), ease(Ease::SineIn, moveBy(kSeconds, {0, -height()})), removeSelf()));
}

void ChatPanel::drawTree(Renderer& renderer, const Affine& parentToScreen, float parentAlpha)
{
    Node::drawTree(renderer, parentToScreen * Affine{1, 0, 0, 1, 0, -sunk_}, parentAlpha);
}

void ChatPanel::addGossips()
{
    constexpr float kHidden = -120;
    auto* gossips = find("gossips")->add<Puppet>(Game::current().chat.gossips);
    gossips->setAnchor({0.5f, 0});
    gossips->setPosition(0, kHidden);
    gossips->run(ease(Ease::BackOut, ::moveTo(0.4f, {0, 0})));
    gossips->play("1", Puppet::Loop::Forever);
    if (sheet_)
        sheet_->setGossips(*gossips);
}

void ChatPanel::setUpField()
{
    field_->setMaxLength(kLongestText);
    if (room_)
        field_->setText(room_->unsentLine);
    field_->onChanged = [this] { onEdited(); };
    field_->onReturn = [this] { send(ChatMessage::Text, field_->text()); };
    onEdited();
    addClickEventListener(find("btn_send_bg"), [this] { send(ChatMessage::Text, field_->text()); });
}

void ChatPanel::setUpSheet(Node& foot)
{
    sheet_.emplace(foot);
    addClickEventListener(find("btn_emoji"), [this] { sheet_->showPhrases(true); });
    addClickEventListener(find("btn_write"), [this] { sheet_->showPhrases(false); });
    addClickEventListener(find("btn_close"), [this] { remove(); });
}

void ChatPanel::onLines(float height, bool hasNew)
{
    if (sheet_)
        sheet_->showLines(height, hasNew);
}

void ChatPanel::setUpItems(const std::string& name, ChatMessage::Type type)
{
    for (int number = 1; Node* item = find(name + std::to_string(number)); ++number) {
        addClickEventListener(
            item, [=] { send(type, std::to_string(number)); }, Game::current().chat.sent);
        item->needsPause = true; // quick taps on the button that opens the chat must not say anything
    }
}

void ChatPanel::setTexts()
{
    if (field_) {
        GlobalLoadLanguageHandle(field_, Game::current().text(Game::current().chat.hint), true);
        GlobalEditboxAlignHandle(field_);
        for (const char* button : {"btn_send_bg", "nothing"})
            if (Node* node = find(button))
                showText(*node, "ttf", clientTexts.get("SEND"), kSendWidth);
    }
    for (const std::string phrases : {"item_", "quick_"})
        for (int number = 1; Node* item = find(phrases + std::to_string(number)); ++number)
            showText(*item, "ttf", chatPhrase(number));
    if (sheet_) {
        showText(*find("btn_emoji"), "ttf", Game::current().text("EMOJI"), kEmojiWidth);
        showText(*this, "btn_write", Game::current().text("CHAT"));
        sheet_->placePhrases();
    }
}

void ChatPanel::onEdited()
{
    const std::string& text = field_->text();
    const bool isEmpty = isBlank(text);
    find("btn_send_bg")->setColor(isEmpty ? kNothingToSend : Color::white());
    if (Node* nothing = find("nothing"))
        nothing->setVisible(isEmpty);
    glow(!isEmpty);
    find<Label>("ttf_nums")->setText(tab_cutTextNumNormal(text, "/" + std::to_string(kLongestText)));
}

void ChatPanel::glow(bool glows)
{
    Node* light = find("glow");
    if (!light)
        return;
    if (!glows) {
        light->stopActions();
        light->setOpacity(0);
    } else if (light->opacity() == 0)
        light->run(forever(sequence(fadeTo(0.7f, 220), fadeTo(0.7f, 90))));
}

void ChatPanel::send(ChatMessage::Type type, const std::string& content)
{
    if (!isBlank(content))
        sendChat(type, content);
    if (type == ChatMessage::Text)
        field_->setText("");
    remove();
}
