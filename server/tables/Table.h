#pragma once

#include "app/utils/network/Entries.h"
#include "server/lobby/Account.h"
#include "server/lobby/Halls.h"
#include "server/tables/Manners.h"

#include <functional>
#include <list>
#include <memory>
#include <nlohmann/json.hpp>

namespace server {

class GameLine;
class Lobby;
struct Call;
/// Answers a request to the web server: see requests/Call.h.
using Handler = nlohmann::json (*)(const Call& call);

/// What a room is opened for.
struct Terms {
    int gameId = 0;
    int hid = 0;
    long long ante = 0;
    /// The mode, as the client's halls number them.
    int playModel = 0;
    bool team = false;
    /// In the campaign of the dice game.
    int realm = 0;
    /// In its challenges, the friend.
    long long opponent = 0;
    /// Its number: see Lobby::challenges.
    int challenge = 0;
    /// Of Baloot, by its number.
    long long tournament = 0;
    /// Others come in by the room's number alone.
    bool isPrivate = false;

    bool operator==(const Terms& other) const;
};

/// A room and the match in it. Each game derives its own, which says what its commands do, in a file of this folder. It
/// brings along the halls from which players come to it, and the requests that only its game makes:
///
///     class SpyTable : public Table { ... };
///     REGISTER_TABLE(GAME_SPY_ID, SpyTable, {{kSpyQuickHall, 200}}, {{spy::Requests::kPlayAnywhere, joinAnySpyRoom}});
///
/// EchoTable is the shortest example. Everything happens on one thread, and a table plays on while its players are
/// away: they may come back at any moment, and then need to be told how things stand.
class Table : public std::enable_shared_from_this<Table> {
public:
    struct Player {
        Account& account;
        /// From 1 on. Who looks on has 0.
        int seat;
        std::weak_ptr<GameLine> line;

        long long id() const { return account.playerId; }
        /// Nobody's but the table's to move.
        bool robot() const { return account.sessionId.empty(); }
    };

    Table(Lobby& lobby, long long roomId, const Terms& terms) : roomId(roomId), terms(terms), lobby_(lobby) {}
    virtual ~Table() = default;
    Table(const Table&) = delete;

    const long long roomId;
    const Terms terms;

    // ---- What a game fills in

    virtual int seats() const = 0;
    /// How many may look on when there is no seat, or the game has begun.
    virtual int onlookers() const { return 0; }
    /// The seat of who comes first, second and so on.
    virtual int seatAt(int place) const { return place; }
    /// The player's connection stands, at first or once more. He has been told that he is in, and nothing else.
    virtual void onArrive(Player& player) = 0;
    virtual void onCommand(Player& player, int command, const nlohmann::json& data) = 0;
    /// He is on his way out, and still at the table.
    virtual void onLeave(Player& player) {}
    /// The match begins when the player on the first seat says so, and never by itself.
    virtual bool waitsForOwner() const { return false; }
    /// He speaks, and the host app carries it.
    virtual void onVoice(const Player& player) {}
    /// He has something to do now, and only so much time for it.
    virtual bool awaits(long long playerId) const { return false; }
    /// He wants to sit down elsewhere, and has given up the game here, though he has not said so.
    virtual bool hasGivenUp(const Account& person) const { return false; }
    /// Made-up players who speak just now, by their accounts at the host.
    virtual std::vector<long long> voices() const { return {}; }
    /// What else a server may do with its messages: see Lobby::isStrange.
    virtual Manners manners() const { return {}; }

    // ---- What the server does

    /// Somebody who comes now would sit at the table, or look on.
    bool hasRoom() const { return freeSeat() || lookingOn() < onlookers(); }
    /// Null when there is no room.
    Player* sitDown(Account& account);
    Player* find(long long playerId);
    const std::list<Player>& players() const { return players_; }
    bool hasBegun() const { return begun_; }
    /// The stakes are in, and nobody has had a turn that the players could have seen. Who asks now to leave did so when
    /// it seemed to cost nothing: it is passed over, and he plays on.
    bool hasJustBegun() const { return begun_ && time_ < seenAt_; }
    /// How often players have asked for what the rules forbid. A client that knows them never does.
    int refusals() const { return refusals_; }
    /// Nobody needs it any more.
    bool isDone() const;
    /// `answer` is the command that lets him in.
    void arrive(Player& player, const std::shared_ptr<GameLine>& line, int answer);
    void advance(double seconds);
    /// The reference ends with it.
    void leave(Player& player);
    /// He has been invited: for half a minute, made-up players leave him a seat.
    virtual void expect(const Account& person);

    using Maker = std::function<std::shared_ptr<Table>(Lobby&, long long roomId, const Terms&)>;
    template <class Derived> static std::shared_ptr<Table> make(Lobby& lobby, long long roomId, const Terms& terms)
    {
        return std::make_shared<Derived>(lobby, roomId, terms);
    }
    /// By game.
    static std::map<int, Maker>& makers();
    static bool add(int gameId, Maker maker, std::vector<Hall> halls, const std::map<int, Handler>& requests = {});

protected:
    // Seconds
    static constexpr double kCurtain = 2;
    static constexpr double kLate = 3; // what the player sees and says takes a while

    // ---- What it has for that

    void send(const Player& player, int command, const nlohmann::json& data);
    void sendAll(int command, const nlohmann::json& data);
    /// For messages of which the game has a record (see Entries).
    template <class Message> void send(const Player& player, const Message& message)
    {
        send(player, Message::command, Entries::write(message));
    }
    template <class Message> void sendAll(const Message& message)
    {
        sendAll(Message::command, Entries::write(message));
    }
    /// To the others, since who gives it has seen it; to nobody when its receiver has left. The question says all that
    /// the gift does, but for the giver.
    template <class Question, class Gift> void passOnGift(const Player& giver, const nlohmann::json& data)
    {
        auto asked = Entries::read<Question>(data);
        Gift gift;
        gift.entries() = std::tuple_cat(std::tuple(giver.id()), asked.entries());
        for (const Player& player : players_)
            if (player.id() != giver.id() && find(gift.receiver))
                send(player, gift);
    }
    void countRefusal(const Player& player, int command, const nlohmann::json& data);
    /// Calls back, unless the table is gone by then. A player may have left: keep his id rather than a reference.
    void after(double seconds, std::function<void()> callback);
    /// Seconds that the table has stood.
    double time() const { return time_; }
    /// Seconds for which somebody who has been invited is awaited: half a minute, and the way here.
    static constexpr double kInvited = 35;
    /// They are there, and may be on their way: who has been invited just now and, to a private table, who has none and
    /// was not invited. He may be typing its number.
    int countExpected() const;
    /// Made-up players sit down, and stay, as long as no more people than that are at the table.
    virtual int mostWithGuests() const { return seats() - countExpected(); }
    /// Calls back when a made-up player may take the next seat at a table among friends, or when they can begin since
    /// all are there.
    void awaitFriend(std::function<void()> callback);
    /// A made-up player sits down, if there is a seat.
    Player* addRobot();
    /// The same among friends who play in teams: he leaves the partner's seat to one who may be on his way there.
    Player* addOpponent();
    /// `seatAt` where who comes second sits opposite, as the partner.
    static int seatInTeams(int place) { return place == 2 ? 3 : place == 3 ? 2 : place; }
    virtual bool isFree(const Account& robot) const { return true; }
    /// For who comes next. 0 when all are taken, or the match has begun.
    int freeSeat() const;
    bool isTaken(int seat) const;
    int lookingOn() const;
    /// False when it is taken. 0 is for looking on.
    bool takeSeat(long long playerId, int seat);
    /// Nobody sits down from now on.
    void begin();
    /// Another game will follow in this room.
    void reopen() { begun_ = false; }
    /// The match is over, and its players are free for others. Who comes back to this room is still let in.
    void end();

    Lobby& lobby() const { return lobby_; }

private:
    bool isExpected(const Account& person) const;
    void makeWay();
    struct Appointment {
        double time;
        std::function<void()> callback;
    };
    bool anybodyThere() const;
    void sendStrangely(const Player& player, int command, const nlohmann::json& data);
    void repeatStanding(double seconds);

    Lobby& lobby_;
    std::list<Player> players_;
    std::list<Appointment> appointments_;
    std::map<std::pair<long long, int>, double> saidUntil_; // by player, and by the kind of what is loose
    std::map<long long, double> invitedUntil_;              // by player
    double time_ = 0;
    double seenAt_ = 0; // the beginning
    double idle_ = 0;
    int refusals_ = 0;
    bool begun_ = false;
    bool over_ = false;
};

#define REGISTER_TABLE(gameId, Class, ...)                                                                             \
    [[maybe_unused]] static const bool registered##Class = Table::add(gameId, Table::make<Class>, __VA_ARGS__)

} // namespace server
