#include "app/utils/views/chat/SendChat.h"

#include "app/MyApp.h"
#include "app/Platform.h"
#include "app/utils/models/BaseUser.h"
#include "engine/io/Json.h"
#include "engine/io/Url.h"

void sendChat(ChatMessage::Type type, const std::string& content)
{
    BaseUser& room = *app->gameUser;
    const std::string sent = type == ChatMessage::Text ? Url::encode(content) : content;
    Platform::sendMsg(type, room.getMembers(), room.room_id, sent);
    if (Platform::isDesktop()) // on the desktop, no host app sends the message back
        room.setReciveMessage({{"contentType", type}, {"from", room.aid}, {"content", sent}});
}
