#pragma once

namespace ludo {

/// What the players ask of the server, by number. What happens in the room it tells in the messages of RoomMessages.h.
struct LudoRoomCommands {
    enum Command {
        Roll = 3,
        Move = 5, // whose pieces, which, and by what value
        Undo = 7,
        PlayMyself = 13,
        WantUndo = 15, // 1 or 0
        Start = 17,
        NoChoice = 30,
        GiveGift = 35, // to whom, which, how many
        Leave = 41,    // on one device: who

        // In the lobby of a team
        TeamLogin = 101,
        TeamLoginResult = 102,
        LeaveTeam = 103,
        TeamLeft = 104,
    };
};

} // namespace ludo
