#pragma once

#include <any>
#include <memory>
#include <string>

struct RoomEntry;

/// What is passed to a scene when it opens. Every field is optional; `etype` tells a hall what to do on arrival.
struct GameEntryArgs {
    std::string etype;

    // ---- The game server, and the room or team there

    std::string url;
    int port = 0;
    int hid = 0;
    int gameId = 0;
    long long roomId = 0;
    long long teamId = 0;
    /// How the player is let into the match that opens. Null for a match on one device.
    std::shared_ptr<const RoomEntry> entry;
    /// The game whose scene the player leaves for the match, and where they stay if the server does not let them in.
    int cameFrom = 0;

    // ---- What the player has asked for

    long long ante = 0;
    int playModel = 0;
    bool team = false;

    // ---- How the player comes in

    bool isLogin = false;      // straight from the login, or led back to a match
    bool isInGame = false;     // back from a match or a waiting room
    bool isLeft = false;       // others, or the server, have removed the player from the room
    bool isUpdate = false;     // the account has to be read anew
    bool isGuide = false;      // the scripted tutorial match
    bool isTournament = false; // to the table of the player's tournament

    /// The arguments that only one game has: a record of that game's own type.
    std::any own;
    template <class Record> Record get() const
    {
        const Record* record = std::any_cast<Record>(&own);
        return record ? *record : Record();
    }
};
