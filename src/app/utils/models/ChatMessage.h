#pragma once

#include <string>

/// A message in a room's chat.
struct ChatMessage {
    enum Type { Text = 1, Voice = 2, Emotion = 3, Phrase = 4 };

    int type = Text;
    /// The sender; 0 when they are not in the room.
    long long playerId = 0;
    /// The text, or the number of the emotion or phrase.
    std::string message;
    std::string url;
    /// The id by which the host app plays a voice message.
    std::string moId;
    std::string extend;
    double voiceTime = 0; // seconds
    std::string to;
};
