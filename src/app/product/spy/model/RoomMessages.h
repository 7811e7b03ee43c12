#pragma once

#include "app/utils/models/PartyMessages.h"

/// The messages that the server sends in a room of the spy game. `seconds` is the time that a stage has left when the
/// message comes.
namespace spy {

using Players = std::vector<long long>;

enum Role { Unknown = 0, Civilian = 1, Spy = 2 };

struct SeatRow : party::SeatRow {
    json isOut = false; // `true` for a player who was voted out; a number means nothing
    int role = Unknown; // Unknown until all may know it
    bool hasDescribed = false;

    auto entries() { return std::tuple_cat(party::SeatRow::entries(), std::tie(isOut, role, hasDescribed)); }
};
struct RoomInfo : party::RoomHead {
    std::vector<SeatRow> players;
    std::vector<party::PersonRow> viewers;

    auto entries() { return std::tuple_cat(RoomHead::entries(), std::tie(players, viewers)); }
};

/// The player's own word.
struct Word {
    static constexpr int command = 10;
    std::string word;

    auto entries() { return std::tie(word); }
};
/// The player's word in the language that they have changed to.
struct Translation {
    static constexpr int command = 72;
    std::string word;

    auto entries() { return std::tie(word); }
};

struct Round {
    static constexpr int command = 12;
    int number = 0;

    auto entries() { return std::tie(number); }
};

struct Remaining {
    static constexpr int command = 62;
    int civilians = 0;
    int spies = 0;

    auto entries() { return std::tie(civilians, spies); }
};

/// Begins a stage in which these players describe their words in writing, all at once.
struct Describing {
    static constexpr int command = 44;
    int seconds = 0;
    Players players;

    auto entries() { return std::tie(seconds, players); }
};
struct Description {
    long long playerId = 0;
    std::string text; // empty if the player has written nothing, or has spoken instead

    auto entries() { return std::tie(playerId, text); }
};
/// What the players have written. The message is this list alone.
struct Descriptions {
    static constexpr int command = 50;
    std::vector<Description> all;

    static Descriptions read(const json& data) { return {Entries::read<std::vector<Description>>(data)}; }
    json write() const { return Entries::write(all); }
};

/// Begins a player's turn to speak. In voice rooms, one speaks after the other.
struct Speaking {
    static constexpr int command = 66;
    long long playerId = 0;
    int seconds = 0;

    auto entries() { return std::tie(playerId, seconds); }
};
struct SpeakingInTie : Speaking {
    static constexpr int command = 68;
};

struct Voting {
    static constexpr int command = 46;
    int seconds = 0;
    Players candidates;

    auto entries() { return std::tie(seconds, candidates); }
};
struct VoteRow {
    long long playerId = 0; // who is accused
    Players voters;

    auto entries() { return std::tie(playerId, voters); }
};
/// The votes that have been cast so far.
struct Votes {
    static constexpr int command = 48;
    std::vector<VoteRow> all;

    static Votes read(const json& data) { return {Entries::read<std::vector<VoteRow>>(data)}; }
    json write() const { return Entries::write(all); }
    bool isAnswerTo(long long player) const
    {
        return std::any_of(all.begin(), all.end(), [=](const VoteRow& row) {
            return std::count(row.voters.begin(), row.voters.end(), player) > 0;
        });
    }
};

using EqualVotes = PlainMessage<64>;
/// Begins a tie-break, in which players with equally many votes describe their words once more. In voice rooms, a
/// SpeakingInTie then begins the turn of each.
struct TieBreak {
    static constexpr int command = 60;
    int seconds = 0;
    Players players;

    auto entries() { return std::tie(seconds, players); }
};

struct VotedOut {
    static constexpr int command = 52;
    long long playerId = 0;
    int role = Unknown;

    auto entries() { return std::tie(playerId, role); }
};

/// Lets a spy who was voted out guess the word of the civilians.
struct Guessing {
    static constexpr int command = 54;
    int seconds = 0;
    long long playerId = 0;

    auto entries() { return std::tie(seconds, playerId); }
};
struct Guess {
    static constexpr int command = 56;
    std::string word; // empty if the spy has not guessed
    int isRight = 0;

    auto entries() { return std::tie(std::ignore, word, isRight); }
};

struct Side {
    std::string word;
    Players players;

    auto entries() { return std::tie(word, players); }
};
struct Result {
    static constexpr int command = 58;
    int winner = Unknown;
    Side civilians;
    Side spies;
    long long gold = 0; // what the player has won; negative for a loss
    int seconds = 0;    // how long the game has taken

    auto entries() { return std::tie(winner, civilians, spies, gold, seconds); }
};

} // namespace spy
