#pragma once

#include <functional>
#include <string>

class Node;

/// Asks the player whether to leave the client, and returns the popup that asks. Returns null if it does not ask, for
/// example because the running scene handles this itself: see ViewBase::onEndToQelFunc().
Node* endToQelHandle();

/// Ends the client; on iOS only if the host app takes over.
void endToQelHallHandle();
/// Leaves the game that runs: on the desktop for the login, where all games are; elsewhere the client ends.
void exitGame();
/// Returns what to do once the player has closed a message. On the splash screen, that is to end the client, since
/// nothing lies behind the message. In a scene, the returned function is empty.
std::function<void()> wayOutOfSplash();

// ---- Log files in the writable folder, for the desktop build only

/// Adds to ErrorLog.xml, if there is one: a developer who wants to keep errors makes the file.
void addSystemErrorLog(const std::string& text);
/// Adds a list of the pictures in the graphics memory to the player's file in zlog/baloot, if there is such a folder.
void addSystemLogLudo();
