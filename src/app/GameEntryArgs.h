#pragma once

#include <string>

/// What a scene is told when it is entered. Every field is optional; `etype` tells a hall what to do on arrival.
struct GameEntryArgs {
    std::string etype;

    // The game server and the room
    std::string url;
    int port = 0;
    int hid = 0;
    int gameId = 0;
    int roomId = 0;
    int teamId = 0;
    bool team = false;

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
