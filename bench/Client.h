#pragma once

// The parts of the benchmark. With `isShort`, they only show that they can measure. They throw when they cannot.

/// Prints how the client itself starts and rests: it runs as a player would start it, watched from outside.
void measureClient(bool isShort);

/// Prints the memory of a process that has ten sheets loaded.
void measureSheets(bool isShort);

/// Prints what the frames of Ludo matches cost, and the memory that many of them leave behind.
void measureMatches(bool isShort);

/// Prints what a frame costs while somebody draws.
void measureDrawing(bool isShort);

/// Prints the memory of a client that stays in the party games for half an hour each.
void measureParties(bool isShort);

/// Plays 1,000 matches of the dice game over lines that break, half of them against a server as others might write it,
/// and prints how many have ended as they should.
void playDiceMatches(bool isShort);

/// Prints how long the picture stands still when something opens for the first time.
void measureOpening(bool isShort);
