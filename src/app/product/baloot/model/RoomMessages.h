#pragma once

#include "app/product/baloot/model/BalootType.h"
#include "app/product/baloot/model/Projects.h"
#include "app/utils/models/GivenGift.h"
#include "app/utils/network/Entries.h"

/// The messages that the server sends to a Baloot room. Cards and bids are numbered as in Cards.h and BalootType.h.
namespace baloot {

struct PlayerRow {
    long long aid = 0;
    long long playerId = 0;
    std::string nickname;
    int sex = 0;
    int level = 0;
    long long gold = 0;
    int fail_num = 0;
    int win_num = 0;
    int seat = 0;
    int state = 0;
    std::string icon;
    std::string ip;
    int card_count = 0;
    Cards card_list; // shown only to their owner

    auto entries()
    {
        return std::tie(aid, playerId, nickname, sex, level, gold, fail_num, win_num, seat, state, icon, ip,
                        std::ignore, card_count, card_list);
    }
};

struct RoomInfo {
    static constexpr int command = 2;
    long long entry_id = 0;
    long long room_id = 0;
    int room_type = 0;
    int room_state = 0;
    long long min_gold = 0;
    long long room_gold = 0; // the stakes of all four
    std::optional<int> cur_count;
    std::vector<PlayerRow> players;

    /// Reads the message, from which some servers leave out `cur_count`.
    static RoomInfo read(const json& data);
    json write() const;
};

struct CardsDealt {
    static constexpr int command = 3;
    long long playerId = 0;
    int total = 0; // how many cards the player then holds
    int count = 0;
    Cards cards;

    auto entries() { return std::tie(playerId, total, count, cards); }
};

struct Dealer {
    static constexpr int command = 4;
    long long playerId = 0;

    auto entries() { return std::tie(playerId); }
};

struct BidMenu {
    static constexpr int command = 5;
    long long playerId = 0;
    std::vector<int> offers{0, 0, 0, 1}; // Sun, Ashkal, Hokom, pass

    auto entries() { return std::tie(playerId, offers); }
};

struct BidMade {
    static constexpr int command = 7;
    long long playerId = 0;
    int bid = 0;

    auto entries() { return std::tie(playerId, bid); }
};

struct SuitMenu {
    static constexpr int command = 8;
    static constexpr int kMustChoose = 2;
    long long playerId = 0;
    std::vector<int> suits;
    int step = 0;

    auto entries() { return std::tie(playerId, suits, step); }
};

struct ContractMade {
    static constexpr int command = 10;
    long long playerId = 0;
    int name = 0;
    Entries::Within<0, kNoSuit> suit;

    /// Whether the player has passed. Sun and Ashkal have no suit either, but are contracts.
    bool isPass() const { return suit == kNoSuit && name != SunName && name != AshkalName; }
    /// Whether nothing is missing: the server may announce a Hokom before its suit has been chosen.
    bool isComplete() const { return suit || (name != HokomName && name != SecondHokom && name != ConfirmHokom); }
    bool isAnswerTo(long long player) const { return playerId == player && isComplete(); }
    auto entries() { return std::tie(playerId, name, suit); }
};

struct Turn {
    static constexpr int command = 11;
    long long playerId = 0;
    int seconds = 10;

    auto entries() { return std::tie(playerId, seconds); }
};

struct Doubled {
    static constexpr int command = 13;
    long long playerId = 0;
    int level = 0;
    int mode = 0;

    auto entries() { return std::tie(playerId, level, mode); }
};

struct DoubleMenu {
    static constexpr int command = 14;
    long long playerId = 0;
    int level = 0;

    auto entries() { return std::tie(playerId, level); }
};

/// The projects that the player may declare. The message has them in several lists, which read() joins.
struct ProjectMenu {
    static constexpr int command = 15;
    Projects projects;

    static ProjectMenu read(const json& data);
    json write() const { return json::array({Entries::write(projects)}); }
};

struct ProjectsShown {
    static constexpr int command = 17;
    long long playerId = 0;
    Projects projects;

    auto entries() { return std::tie(playerId, projects); }
};

struct CardPlayed {
    static constexpr int command = 19;
    long long playerId = 0;
    int card = 0;

    auto entries() { return std::tie(playerId, card); }
};

struct ProjectScore {
    Cards cards;
    int points = 0;

    auto entries() { return std::tie(cards, points); }
};
struct ProjectScores {
    int points = 0;
    std::vector<ProjectScore> projects;

    auto entries() { return std::tie(points, projects); }
};
struct TeamRound {
    int cards = 0; // the points of the cards
    int score = 0; // the score in the game so far
    int floor = 0; // the points for the last trick
    ProjectScores projects;

    auto entries() { return std::tie(std::ignore, cards, score, floor, projects); }
};
struct RoundResult {
    static constexpr int command = 20;
    int win = 0;
    TeamRound us;
    TeamRound them;
    int match_score = 0; // the player's points in the tournament
    int status = 0;

    auto entries() { return std::tie(win, us, them, match_score, status); }
};

struct LeaveAnswer {
    static constexpr int command = 21;
    int state = 0; // 1: the player may go

    auto entries() { return std::tie(state); }
};

struct FaceUpCard {
    static constexpr int command = 22;
    int card = 0;

    auto entries() { return std::tie(card); }
};

struct RoomState {
    static constexpr int command = 23;
    int state = 0;
    int count = 0; // the deal of a tournament's round, from 1 on; some servers count from 0, or only send 0

    auto entries() { return std::tie(state, count); }
};

struct TeamScore {
    int all = 0;
    int current = 0; // card points of this deal

    auto entries() { return std::tie(all, current); }
};
struct Scores {
    static constexpr int command = 24;
    TeamScore us;
    TeamScore them;

    auto entries() { return std::tie(us, them); }
};

/// A player gets the card that lay face up.
struct CardTaken {
    static constexpr int command = 25;
    long long playerId = 0;
    int card = 0;

    auto entries() { return std::tie(playerId, card); }
};

using TableCleared = PlainMessage<26>;

struct PlayTurn {
    static constexpr int command = 27;
    long long playerId = 0;
    Playable playable;

    auto entries() { return std::tie(playerId, playable.suits, playable.toBeat); }
};

struct TrickWon {
    static constexpr int command = 28;
    long long playerId = 0;

    auto entries() { return std::tie(playerId); }
};

struct ProjectsDeclared {
    static constexpr int command = 29;
    long long playerId = 0;
    std::vector<int> kinds;

    auto entries() { return std::tie(playerId, kinds); }
};

/// How a game has ended for a player. The server sends id and gold, and the model adds the rest.
struct ResultPlayer {
    long long playerId = 0;
    long long gold = 0;
    std::string nickname;
    int level = 0;
    std::string icon;

    auto entries() { return std::tie(playerId, gold); }
};
struct TeamTotal {
    int score = 0;
    std::vector<ResultPlayer> players;

    static TeamTotal read(const json& data);
    json write() const;
};
struct PlayerPoints {
    long long playerId = 0;
    int points = 0;
    int projects = 0; // the part of `points` that projects have brought
    bool hasLeft = false;

    auto entries() { return std::tie(playerId, points, projects, hasLeft); }
};
struct GameResult {
    static constexpr int command = 30;
    enum Win { Lost, Won, Neither };
    int win = Lost;
    TeamTotal us;
    TeamTotal them;
    std::vector<PlayerPoints> points;
    int time = 0; // how long the game has taken, in seconds

    auto entries() { return std::tie(win, us, them, points, time); }
};

/// The cards that lie on the table, for a player who comes back.
struct TableCards {
    static constexpr int command = 31;
    std::vector<CardPlayed> cards;

    static TableCards read(const json& data);
    json write() const { return Entries::write(cards); }
};

struct TricksWon {
    static constexpr int command = 32;
    long long playerId = 0;
    int count = 0;

    auto entries() { return std::tie(playerId, count); }
};

struct Gift : GivenGift {
    static constexpr int command = 33;
};

struct Balance {
    static constexpr int command = 34;
    long long playerId = 0;
    long long gold = 0;
    std::optional<long long> diamonds;

    auto entries() { return std::tie(playerId, gold, diamonds); }
};

struct PlayerLeft {
    static constexpr int command = 35;
    long long playerId = 0;
    bool wasRemoved = false;

    /// Reads the message. The player was removed if anything but `false` or null follows their id, even a 0.
    static PlayerLeft read(const json& data);
    json write() const { return wasRemoved ? json{playerId, 1} : json{playerId}; }
};

/// Whether the server plays for a player.
struct OnlineState {
    static constexpr int command = 36;
    long long playerId = 0;
    int status = 0;

    auto entries() { return std::tie(playerId, status); }
};

struct WaitingNotice {
    static constexpr int command = 38;
    int seconds = 0;

    auto entries() { return std::tie(seconds); }
};

// ---- In tournaments

struct RankingRow {
    long long playerId = 0;
    std::string username;
    std::optional<long long> matchScore;
    int no = 0; // the rank, which the client works out; 0 if it cannot

    auto entries() { return std::tie(playerId, username, matchScore); }
};
/// The end of the tournament.
struct Ranking {
    static constexpr int command = 113;
    std::vector<RankingRow> rows;

    static Ranking read(const json& data) { return {Entries::read<std::vector<RankingRow>>(data)}; }
    json write() const { return Entries::write(rows); }
};

using TournamentLeft = PlainMessage<119>;

struct TournamentWaiting {
    static constexpr int command = 120;
    int count = 1;

    auto entries() { return std::tie(count); }
};

struct TournamentRound {
    static constexpr int command = 121;
    int round = 0;

    auto entries() { return std::tie(round); }
};

} // namespace baloot
