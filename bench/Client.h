#pragma once

// The parts of the benchmark, which throw when they cannot measure. `isShort`: only checks that they can.

/// Starts the client as a player would, and prints how long its first picture takes, and what it costs while idle.
void measureClient(bool isShort);

/// Prints the memory of a process that has ten sheets loaded.
void measureSheets(bool isShort);

/// Prints what the frames of a Ludo match cost, and how much memory is in use after many matches.
void measureMatches(bool isShort);

/// Prints what a frame costs while somebody draws.
void measureDrawing(bool isShort);

/// Prints the memory of a client that stays in the party games for half an hour each.
void measureParties(bool isShort);

/// Plays 1,000 matches of the dice game over lines that break, and prints how many have ended as they should. In half
/// of them, the server behaves as one that others have written might: see Lobby::isStrange.
void playDiceMatches(bool isShort);

/// Prints how long the picture stands still when something opens for the first time.
void measureOpening(bool isShort);
