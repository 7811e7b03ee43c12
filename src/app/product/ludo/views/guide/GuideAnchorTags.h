#pragma once

namespace ludo {

/// The tutorial finds the controls that it points at by these tags. Its table names them by number.
struct GuideAnchorTags {
    enum Tag {
        Dice = 5002,
        DiceOpposite = 5003,
        SecondPiece = 5014,
        FirstPiece = 5015,
        FirstValue = 5016, // the first value that a piece may move by
        SecondValue,
        Lobby = 5018,
        FirstCard = 5020, // the first card of the hall
        Modes = 5021,
        Ante = 5022,
        Play = 5023,
        HeadOpposite = 5024,
        AddFriend = 5025,
        Undo = 5026,
        Voice = 5027,
        Faces = 5028,
        Info = 5029,
        Rules = 5030,
        Share = 5031,
        ResultPanel = 5032,
    };
};

} // namespace ludo
