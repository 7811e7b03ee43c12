#pragma once

#include <any>
#include <memory>
#include <string>

struct RoomEntry;

/// What a scene is told when it is entered. Every field is optional; `etype` tells a hall what to do on arrival.
struct GameEntryArgs {
    std::string etype;

    // ---- The game server, and the room or team there

    std::string url;
    int port = 0;
    int hid = 0;
    int gameId = 0;
    long long roomId = 0;
    long long teamId = 0;
    /// By which a match has opened. None on one device.
    std::shared_ptr<const RoomEntry> entry;
    /// The game whose scene he leaves for it, and where he stays if he is not let in.
    int cameFrom = 0;

    // ---- What the player has asked for

    long long ante = 0;
    int playModel = 0;
    bool team = false;

    // ---- How he comes in

    bool isLogin = false;      // straight from the login or a reconnection
    bool isInGame = false;     // from a finished or abandoned match
    bool isLeft = false;       // left the match, or was removed from it
    bool isUpdate = false;     // the account has to be read anew
    bool isGuide = false;      // the scripted tutorial match
    bool isTournament = false; // to the table of his tournament

    /// What one game alone needs: a record of its own.
    std::any own;
    /// That record, or an empty one.
    template <class Record> Record get() const
    {
        const Record* record = std::any_cast<Record>(&own);
        return record ? *record : Record();
    }
};
