#pragma once

namespace ways {

/// A place where a player waits for others. A new game needs a row in Places.cpp for each.
struct Place {
    const char* name;
    int gameId;
    /// The hall in which a friend has opened the table, or 0 where the player needs no friend to get there.
    int friendsHall;
    /// What the player taps to get there, and to leave: see Player::tapAll.
    const char* wayIn;
    const char* wayOut;
    const char* wayOutOfMatch;
    /// What the player taps to get from the game's hall to another table.
    const char* elsewhere;
    /// The command with which the table's owner starts the match, or 0 where it begins by itself.
    int start = 0;
};

extern const Place kLudoForTwo, kLudoForFour, kOwnLudoTable, kFriendsLudoTable, kOwnLudoTeam, kFriendsLudoTeam,
    kBalootSearch, kOwnBalootTable, kDiceSearch, kFriendsDiceTable, kSpyRoom, kDrawingRoom;

} // namespace ways
