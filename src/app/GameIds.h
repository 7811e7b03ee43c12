#pragma once

constexpr int GAME_YAHTZEE_ID = 1;
constexpr int GAME_LUDO_ID = 2;
constexpr int GAME_BALOOT_ID = 3;
constexpr int GAME_GUESS_ID = 4;
constexpr int GAME_SPY_ID = 5;
/// Two sibling games whose modules are not part of this client.
constexpr int GAME_QUENZARI_ID = 6;
constexpr int GAME_WEREWOLF_ID = 7;
/// Ludo for several players on one device. During such a match, `Platform::gameId` is still that of Ludo.
constexpr int GAME_LUDO_ID_OFFLINE = 102;
