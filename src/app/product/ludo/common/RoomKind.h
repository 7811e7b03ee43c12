#pragma once

#include <vector>

namespace ludo {

enum RoomKind {
    TwoPlayers = 1,
    TeamUp = 2,
    FourPlayers = 3,
    PrivateRoom = 4, // for two to four players, who wait until the owner starts the match
    PassAndPlay = 5,
};

/// How the hall offers a kind of room. The pictures of the card itself have the kind's number: `lhi_item_1` and
/// `ludo_lan_hall_1`.
struct RoomCard {
    RoomKind kind;
    int seats; // 2 or 4
    /// The dialog that sets up a match, and the picture with its title.
    const char* layout;
    const char* title;
};
constexpr RoomCard kRoomCards[] = {
    {TwoPlayers, 2, "layout/ludo/Layer_Ludo_Create.csb", "#ludo_create_title_one.png"},
    {TeamUp, 4, "layout/ludo/Layer_Ludo_Create_Team.csb", "#ludo_create_title_team.png"},
    {FourPlayers, 4, "layout/ludo/Layer_Ludo_Create.csb", "#ludo_create_title_four.png"},
    {PrivateRoom, 4, "layout/ludo/Layer_Ludo_Create_Private.csb", "#ludo_create_title_private.png"},
    {PassAndPlay, 4, "layout/ludo/Layer_Ludo_Create_Offline.csb", "#ludo_create_title_offline.png"},
};
/// Returns null for a kind that this client does not know.
const RoomCard* findRoomCard(int kind);

/// The prizes in gold, from the first rank on. In a team match, both winners get the first prize.
std::vector<long long> getPrizes(RoomKind type, bool team, int players, long long ante);

} // namespace ludo
