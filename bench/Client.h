#pragma once

// The parts of the benchmark. They throw when they cannot measure. `isShort`: a quick try, whose figures mean nothing.

/// Starts the client, and prints how long its first picture takes, and what it costs while idle.
void measureClient(bool isShort);

/// Prints the memory of a process that has loaded ten sheets of pictures.
void measureSheets(bool isShort);

/// Prints what the frames of a Ludo match cost, and how much memory is in use after many matches.
void measureMatches(bool isShort);

/// Prints what a frame of draw-and-guess costs while the player draws.
void measureDrawing(bool isShort);

/// Plays the spy game and draw-and-guess in fast motion, half an hour of each, and prints how much memory is in use.
void measureParties(bool isShort);

/// Plays 1,000 matches of the dice game over lines that break. Prints how many have gone wrong, and throws when any
/// has.
void playDiceMatches(bool isShort);

/// Opens halls, popups, matches and results for the first time. Prints how long the picture freezes, how long the
/// player waits, and how much memory it takes.
void measureOpening(bool isShort);
