#pragma once

#include "app/utils/models/PartyMessages.h"

/// The messages that only draw-and-guess has. The client and the development server both use these types.
namespace guess {

using party::Begin;
using party::ChatLine;
using party::Gift;
using party::JudgeLine;
using party::PersonLeft;
using party::PersonRow;
using party::Replay;
using party::Restart;
using party::StageTime;

enum class Phase { Waiting = 0, Choosing = 1, Drawing = 2, Showing = 3 };

/// The code of the JudgeLine that reveals the word.
constexpr int kAnswerLine = 6;
/// The codes of the JudgeLines about a player who has lost the connection or left, and about one who is back.
constexpr int kAwayLine = 2, kBackLine = 7;

// ---- What the server sends

struct PlayerRow : party::SeatRow {
    int sum_score = 0;
    int refresh_num = 0;

    auto entries() { return std::tuple_cat(SeatRow::entries(), std::tie(sum_score, refresh_num)); }
};

/// The state of the room. The server sends it after a login, and when people come, take seats or leave them.
struct RoomInfo : party::RoomHead {
    std::vector<long long> rightPlayerList; // who has guessed the word, the first one first
    std::vector<PlayerRow> players;
    std::vector<PersonRow> viewers;

    auto entries() { return std::tuple_cat(RoomHead::entries(), std::tie(rightPlayerList, players, viewers)); }
};

struct Readiness {
    static constexpr int command = 4;
    int result = 0; // 1: refused, since the player has said too often that they are not ready after all
    long long playerId = 0;
    int isReady = 0;
    int cancel_ready_num = 0;
    int left_game_ready = 0;
    int isStopped = 0; // 1: no countdown is running any more

    auto entries() { return std::tie(result, playerId, isReady, cancel_ready_num, left_game_ready, isStopped); }
};

/// What has been drawn since the last message, as records: see Picture.
struct Strokes {
    static constexpr int command = 6;
    json records = json::array();

    static Strokes read(const json& data) { return {data}; }
    json write() const { return records; }
};

struct Word {
    int id = 0;
    std::string text;

    bool operator==(const Word& other) const { return id == other.id; } // the text differs between languages

    auto entries() { return std::tie(id, text); }
};
struct WordOffer {
    static constexpr int command = 10;
    int result = 0; // 0 unless the player has too little gold for other words
    int refresh_num = 0;
    std::vector<Word> words;
    std::optional<long long> gold; // the player's balance

    auto entries() { return std::tie(result, refresh_num, words, gold); }
};

using Drawer = party::Number<11>;

struct StageChange {
    static constexpr int command = 12;
    int stage = 0; // a Phase
    int seconds = 0;

    /// Whether this answers the drawer's ChooseWord or OtherWords.
    bool isAnswerTo(long long) const { return stage != int(Phase::Choosing); }
    auto entries() { return std::tie(stage, seconds); }
};

struct SeatAnswer {
    static constexpr int command = 13;
    enum Result { Seated = 0, Taken = 1, TooPoor = 2 };
    int result = Seated;
    int left_game_ready = 0;

    auto entries() { return std::tie(result, left_game_ready); }
};

using Undone = PlainMessage<18>;
using Redone = PlainMessage<20>;
using MovedToAudience = PlainMessage<22>;

/// Judges a guess. Whoever only looks on gets no points, and only they hear that they have found the word.
struct Answer {
    static constexpr int command = 24;
    long long playerId = 0;
    int isRight = 0;
    std::string detail; // of a wrong guess, the text; of a right one, "1" if it was the first
    int cur_score = 0;
    int sum_score = 0;

    auto entries() { return std::tie(playerId, isRight, detail, cur_score, sum_score); }
};

struct RankRow {
    long long playerId = 0;
    long long gold = 0; // won; negative if lost
    std::string country;

    auto entries() { return std::tie(playerId, gold, country); }
};
/// The end of a game. The message is the list of rows, the winner's first.
struct Ranking {
    static constexpr int command = 26;
    std::vector<RankRow> rows;

    static Ranking read(const json& data) { return {Entries::read<std::vector<RankRow>>(data)}; }
    json write() const { return Entries::write(rows); }
};

struct Hints {
    static constexpr int command = 32;
    std::vector<std::string> hints;
    int isNew = 0; // 1: earlier hints are no longer valid

    auto entries() { return std::tie(hints, isNew); }
};

/// All that has been drawn: see Picture::read.
struct History {
    static constexpr int command = 33;
    json operations = json::array();

    static History read(const json& data) { return {data}; }
    json write() const { return operations; }
};

struct GoldLeft {
    static constexpr int command = 48;
    long long gold = 0;

    auto entries() { return std::tie(gold); }
};

// ---- What the players send

struct Draw {
    static constexpr int command = 5;
    json records = json::array();

    static Draw read(const json& data) { return {data}; }
    json write() const { return records; }
};

struct Guess {
    static constexpr int command = 7;
    static constexpr auto afterLoss = RoomLine::Keep; // without a connection, the guess waits for the next login
    std::string text;

    auto entries() { return std::tie(text); }
};

/// Asks for other words. The server answers with a WordOffer, or begins the next stage. WordOffer is not among
/// `answers`, since the server may also repeat an old offer, which answers nothing: GameUser tells them apart.
struct OtherWords : PlainMessage<9> {
    static constexpr int answers[] = {StageChange::command};
};
using StandUp = PlainMessage<11>;

struct SitDown {
    static constexpr int command = 13;
    int seat = 0;

    auto entries() { return std::tie(seat); }
};

struct ChooseWord {
    static constexpr int command = 15;
    static constexpr int answers[] = {StageChange::command};
    int id = 0;

    auto entries() { return std::tie(id); }
};

struct Undo : PlainMessage<17> {
    static constexpr int answers[] = {Undone::command};
};
struct Redo : PlainMessage<19> {
    static constexpr int answers[] = {Redone::command};
};

struct ChangeLanguage {
    static constexpr int command = 37;
    std::string language;

    auto entries() { return std::tie(language); }
};

} // namespace guess
