#pragma once

#include <functional>
#include <string>

class Node;

/// The back key where nothing is open, or only a hint: the running scene's own way out, or the question whether to
/// leave the game, which it returns.
Node* endToQelHandle();

/// Leaves the client: on iOS when the host lets it go, elsewhere at once.
void endToQelHallHandle();
/// Out of the game that runs: on the desktop to the login, where all of them are, elsewhere out of the client.
void exitGame();
/// What a message at the splash does once it has been read: nothing lies behind it, so the client ends. In a scene,
/// nothing.
std::function<void()> wayOutOfSplash();

// ---- Log files in the writable folder, for the desktop build only

/// Adds to ErrorLog.xml, if there is one: who wants to keep errors makes the file.
void addSystemErrorLog(const std::string& text);
/// Adds what is in the graphics memory to the player's file in zlog/baloot, if there is such a folder.
void addSystemLogLudo();
