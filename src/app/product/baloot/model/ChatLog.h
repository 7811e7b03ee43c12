#pragma once

#include "app/utils/models/BaseUser.h"

namespace baloot {

/// The chat of the last Baloot room, as the device keeps it over the end of the program.
class ChatLog {
public:
    /// Returns what has been said in this room, the oldest first. Forgets another room's.
    static std::vector<ChatMessage> getChatLogHandle(long long roomId);
    /// Adds a message. In a new room, the room's whole chat takes the place of what was kept.
    static void addChatLog(const BaseUser& room, const ChatMessage& message);
};

} // namespace baloot
