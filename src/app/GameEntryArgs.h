#pragma once

#include <functional>
#include <string>

/// What a scene is told when it is entered. Every field is optional; `etype` tells a hall what to do on arrival.
struct GameEntryArgs {
    std::string etype;

    // The game server and the room
    std::string url;
    int port = 0;
    int hid = 0;
    int gameId = 0;
    long long roomId = 0;
    long long teamId = 0;
    bool team = false;

    // Ludo team-up
    long long playerId = 0;
    bool isJoin = false;            // into a team that exists
    std::function<void()> callback; // the team's server has let the player in

    // Ludo on one device
    std::string offlineRoom; // who plays and how they stand: see ludo::GameUserOffline

    // How the player comes in
    bool isLogin = false;  // straight from the login or a reconnection
    bool isInGame = false; // from a finished or abandoned match
    bool isLeft = false;   // left the match, or was removed from it
    bool isUpdate = false; // the account has to be read anew
    bool isGuide = false;  // the scripted tutorial match
    bool isMusic = false;

    // Baloot
    double ante = 0;
    int hall_type = 0;
    bool is_match = false;
    bool is_connettion = false;
    bool gotoMatch = false;

    // Spy
    bool enoughgold = false;
};
