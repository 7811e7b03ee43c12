#pragma once

namespace yahtzee {

/// The dice game's ways to play, as requests and messages number them.
enum Hall { CampaignHall = 10, FriendsHall = 11, RankedHall = 12 };

enum class RoomKind {
    None,      // a replay, without a server
    Stage,     // a stage of the campaign, against a pet
    Friends,   // a player's own room, which friends join by its number
    Challenge, // the player challenges a friend, who plays later
    Answer,    // the player accepts a friend's challenge
    Ranked,
};

constexpr RoomKind roomKindOf(int hall, int mode)
{
    switch (hall) {
    case CampaignHall: return RoomKind::Stage;
    case RankedHall: return RoomKind::Ranked;
    case FriendsHall: return mode == 1 ? RoomKind::Friends : mode == 2 ? RoomKind::Challenge : RoomKind::Answer;
    default: return RoomKind::None;
    }
}

/// Whether two people play at the same time: then they may chat, and a turn has a time limit.
constexpr bool isLive(RoomKind kind)
{
    return kind == RoomKind::Friends || kind == RoomKind::Ranked;
}
constexpr int kTurnSeconds = 30;

} // namespace yahtzee
