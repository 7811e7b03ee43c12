#pragma once

namespace ways {

/// Where a player waits for others. A new game needs a row in Places.cpp for each such place.
struct Place {
    const char* name;
    int gameId;
    /// In which a friend has a table for him, as the server numbers it. 0 where he finds his way alone.
    int friendsHall;
    /// What he taps on his way there, and what he taps to leave: see Player::tapAll.
    const char* wayIn;
    const char* wayOut;
    /// The same once the match has begun.
    const char* wayOutOfMatch;
    /// The way to another place of this game, from its hall.
    const char* elsewhere;
    /// With this command, who has made a table begins its match. 0 where it begins by itself.
    int start = 0;
};

extern const Place kLudoForTwo, kLudoForFour, kOwnLudoTable, kFriendsLudoTable, kOwnLudoTeam, kFriendsLudoTeam,
    kBalootSearch, kOwnBalootTable, kDiceSearch, kFriendsDiceTable, kSpyRoom, kDrawingRoom;

} // namespace ways
