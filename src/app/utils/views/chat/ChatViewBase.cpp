#include "app/utils/views/chat/ChatViewBase.h"

#include "app/MyApp.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/models/BaseUser.h"
#include "app/utils/views/chat/ChatRow.h"
#include "engine/nodes/Sheets.h"
#include "engine/ui/ScrollView.h"

namespace {

constexpr int kFirstRows = 9;
constexpr int kRowsInAFrame = 4;

const std::vector<ChatMessage>& chatList()
{
    static const std::vector<ChatMessage> none;
    return app->gameUser ? app->gameUser->chatList : none;
}

} // namespace

ChatViewBase::ChatViewBase()
{
    Sheets::use(*this, "common/com_chat");
}

void ChatViewBase::showChat(ScrollView& list)
{
    list_view = &list;
    refreshChat();
    GameEvent::addEventListener(GameEvent::EVENT_SET_RECIVE_MESSAGE, *this, [this](const Event&) { addNewest(); });
    GameEvent::addEventListener(GameEvent::EVENT_CHANGE_LANGUAGE, *this, [this](const Event&) { refreshChat(); });
    list.whenScreenChanges([this] { refreshChat(); });
}

void ChatViewBase::refreshChat()
{
    list_view->removeChildren();
    list_view->setInnerSize({});
    list_height_ = 0;
    older_ = chatList().size();
    addOlder(kFirstRows);
    list_view->scrollToBottom();
    filling_ = every(0, [this] { addOlder(kRowsInAFrame); });
}

void ChatViewBase::addOlder(int count)
{
    for (older_ = std::min(older_, chatList().size()); older_ > 0 && count > 0; --count)
        if (auto row = makeRow(chatList()[--older_]))
            place(std::move(row), list_height_);
    if (older_ == 0)
        filling_.stop();
    onLines(list_height_, false);
}

void ChatViewBase::addNewest()
{
    std::unique_ptr<Node> row = chatList().empty() ? nullptr : makeRow(chatList().back());
    if (!row)
        return;
    const float height = row->size().height;
    for (Node* shown : list_view->children())
        shown->setPosition(shown->position() + Vec2{0, height});
    place(std::move(row), 0);
    list_view->scrollToBottom();
    onLines(list_height_, true);
}

std::unique_ptr<Node> ChatViewBase::makeRow(const ChatMessage& message)
{
    const BasePlayer* sender = app->gameUser->getPlayerInfo(message.playerId);
    if (!sender || sender->nickname.empty())
        return nullptr;
    return std::make_unique<ChatRow>(message, *sender, list_view->size().width, icons_);
}

void ChatViewBase::place(std::unique_ptr<Node> row, float bottom)
{
    const Size size = row->size();
    list_view->growOnTop(size.height);
    list_view->add(std::move(row))->setPosition((list_view->size().width - size.width) / 2, bottom);
    list_height_ += size.height;
}
