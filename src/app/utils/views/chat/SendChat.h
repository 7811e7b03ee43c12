#pragma once

#include "app/utils/models/ChatMessage.h"

#include <string>

/// Sends a message to everybody in the player's room: a text, or the number of a face or phrase. It appears in the chat
/// when the host app sends it back.
void sendChat(ChatMessage::Type type, const std::string& content);
