#pragma once

/// Prints how the client itself starts and rests: it runs as a player would start it, watched from outside.
void measureClient();

/// Prints the memory of a process that has ten sheets loaded.
void measureSheets();

/// Prints what the frames of Ludo matches cost, and the memory that many of them leave behind.
void measureMatches();

/// Prints what a frame costs while somebody draws.
void measureDrawing();

/// Plays 1,000 matches of the dice game over lines that break, half of them against a strange server, and prints how
/// many have ended as they should.
void playDiceMatches();
