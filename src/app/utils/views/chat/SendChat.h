#pragma once

#include "app/Platform.h"

#include <string>

/// Sends a message to everybody in the room that the player is in: a text, or the number of an emotion or phrase. It
/// comes back into the chat from the host.
void sendChat(Platform::MessageType type, const std::string& content);
