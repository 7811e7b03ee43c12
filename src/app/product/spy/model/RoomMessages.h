#pragma once

#include "app/utils/models/PartyMessages.h"

/// What the server says in a room of the spy game, besides what PartyMessages.h has. The model takes in each, and hands
/// it on to the scene. Players are named by their ids; seconds are those that a stage has left when the message comes.
namespace spy {

using Players = std::vector<long long>;

enum Role { Unknown = 0, Civilian = 1, Spy = 2 };

struct SeatRow : party::SeatRow {
    json isOut = false; // only `true` counts, and no number
    int role = Unknown; // once it is known to all
    bool hasDescribed = false;

    auto entries() { return std::tuple_cat(party::SeatRow::entries(), std::tie(isOut, role, hasDescribed)); }
};
struct RoomInfo : party::RoomHead {
    std::vector<SeatRow> players;
    std::vector<party::PersonRow> viewers;

    auto entries() { return std::tuple_cat(RoomHead::entries(), std::tie(players, viewers)); }
};

/// The player's own.
struct Word {
    static constexpr int command = 10;
    std::string word;

    auto entries() { return std::tie(word); }
};
/// The same in the language that he has changed to.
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

/// All of them write at once.
struct Describing {
    static constexpr int command = 44;
    int seconds = 0;
    Players players;

    auto entries() { return std::tie(seconds, players); }
};
struct Description {
    long long playerId = 0;
    std::string text; // none when he was silent, or has spoken

    auto entries() { return std::tie(playerId, text); }
};
/// The message is the list of them.
struct Descriptions {
    static constexpr int command = 50;
    std::vector<Description> all;

    static Descriptions read(const json& data) { return {Entries::read<std::vector<Description>>(data)}; }
    json write() const { return Entries::write(all); }
};

/// In voice rooms, one speaks after the other.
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
/// As far as they have been cast. The message is the list of them.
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
/// Who is tied describes once more: in voice rooms each in his turn, and here nobody yet.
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

/// A spy who is out may name the word of the civilians.
struct Guessing {
    static constexpr int command = 54;
    int seconds = 0;
    long long playerId = 0;

    auto entries() { return std::tie(seconds, playerId); }
};
struct Guess {
    static constexpr int command = 56;
    std::string word; // none when he would not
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
    int winner = Unknown; // a role
    Side civilians;
    Side spies;
    long long gold = 0; // that the player has won, or lost
    int seconds = 0;    // that the game has taken

    auto entries() { return std::tie(winner, civilians, spies, gold, seconds); }
};

} // namespace spy
