#include "app/utils/views/party/JudgeChat.h"

#include "app/Game.h"
#include "app/MyApp.h"
#include "app/utils/common/TextTools.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/models/BaseUser.h"
#include "engine/scene/Stage.h"

#include <algorithm>

namespace {

constexpr int kLongestName = 10; // bytes

} // namespace

JudgeChat::JudgeChat(Size size, std::string judge, Style style)
    : ChatView(size.width, size.height, style), judge_(std::move(judge))
{
}

void JudgeChat::onEnter()
{
    ChatView::onEnter();
    GameEvent::addEventListener(GameEvent::EVENT_CHANGE_LANGUAGE, *this, [this](const Event&) { repeat(); });
}

void JudgeChat::repeat()
{
    resetView();
    for (const Line& line : said_)
        show(line.words);
}

void JudgeChat::judge(Words words)
{
    show(words);
    said_.push_back({std::move(words), Stage::get().time()});
}

void JudgeChat::show(const Words& words)
{
    ChatItem item;
    item.message = words();
    item.npc = true;
    item.playerName = Game::current().text(judge_);
    if (!item.message.empty())
        addChatItem(item);
}

void JudgeChat::say(const ChatMessage& message)
{
    ChatItem item{message};
    if (const BasePlayer* sender = app->gameUser->getRoomPlayerInfo(message.playerId)) {
        item.playerName = tab_cutText(sender->nickname, kLongestName);
        item.playerIcon = sender->getIcon();
    }
    addChatItem(item);
}

void JudgeChat::clear()
{
    constexpr double kRead = 2;
    const double now = Stage::get().time();
    said_.erase(std::remove_if(said_.begin(), said_.end(), [=](const Line& line) { return now - line.saidAt > kRead; }),
                said_.end());
    repeat();
}
