#pragma once

#include "app/Platform.h"

#include <string>

/// Sends a message to everybody in the player's room: a text, or the number of a face or phrase. It appears in the chat
/// when the host app sends it back.
void sendChat(Platform::MessageType type, const std::string& content);
