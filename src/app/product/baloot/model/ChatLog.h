#pragma once

#include "app/utils/models/BaseUser.h"

namespace baloot {

/// The last chat messages of the latest Baloot room. They stay on the device when the program ends.
/// Reserved: the client never uses it.
class ChatLog {
public:
    /// Returns the kept messages of this room, the oldest first. If another room's chat was kept, deletes it.
    static std::vector<ChatMessage> getChatLogHandle(long long roomId);
    static void addChatLog(const BaseUser& room, const ChatMessage& message);
};

} // namespace baloot
