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
struct Request;
/// Answers a request to the web server: see requests/Request.h.
using Handler = nlohmann::json (*)(const Request& request);

/// What kind of match a table is for. Players with the same terms can play together.
struct Terms {
    int gameId = 0;
    int hid = 0;
    long long ante = 0;
    /// The mode's number in the client's halls.
    int playModel = 0;
    bool team = false;
    /// The stage of the dice game's campaign.
    int stage = 0;
    /// The friend's id, in a challenge of the dice game.
    long long opponent = 0;
    /// The challenge's number: see Lobby::challenges.
    int challenge = 0;
    /// The number of Baloot's tournament.
    long long tournament = 0;
    /// Whether others can only join by the room's number.
    bool isPrivate = false;

    bool operator==(const Terms& other) const;
};

/// A table and the match at it. Each game derives its own class in a file of this folder. It is registered with the
/// halls from which players come, and with the requests that only this game makes:
///
///     class SpyTable : public Table { ... };
///     REGISTER_TABLE(GAME_SPY_ID, SpyTable, {{kSpyQuickHall, 200}}, {{spy::Requests::kPlayAnywhere, joinAnySpyRoom}});
///
/// EchoTable is the shortest example. Everything happens on one thread, and a table plays on while its players are
/// away: they may come back at any moment, and then need to be told the state of the match.
class Table : public std::enable_shared_from_this<Table> {
public:
    struct Player {
        Account& account;
        /// From 1 on; 0 for an onlooker.
        int seat;
        std::weak_ptr<GameLine> line;

        long long id() const { return account.playerId; }
        /// Whether this is a made-up player.
        bool robot() const { return account.sessionId.empty(); }
    };

    Table(Lobby& lobby, long long roomId, const Terms& terms) : roomId(roomId), terms(terms), lobby_(lobby) {}
    virtual ~Table() = default;
    Table(const Table&) = delete;

    const long long roomId;
    const Terms terms;

    // ---- For games to define

    virtual int seats() const = 0;
    virtual int onlookers() const { return 0; }
    /// The seat of the player who comes first (1), second (2) and so on.
    virtual int seatAt(int place) const { return place; }
    /// Called when the player has logged in to the table, also after a lost line, and has only been told that this has
    /// worked. If `Lobby::isStrange`, also called at other times.
    virtual void onArrive(Player& player) = 0;
    virtual void onCommand(Player& player, int command, const nlohmann::json& data) = 0;
    /// Called when a player leaves. The player is still among players().
    virtual void onLeave(Player& player) {}
    /// Whether the match only begins when the player on the first seat starts it.
    virtual bool waitsForOwner() const { return false; }
    /// Called when the player speaks. The host app carries the voice.
    virtual void onVoice(const Player& player) {}
    /// Whether the match waits for something that this player has to do.
    virtual bool awaits(long long playerId) const { return false; }
    /// Whether somebody who now logs in or looks for a table has given up the match here, though their client has sent
    /// no farewell.
    virtual bool hasGivenUp(const Account& person) const { return false; }
    /// The accounts in the host app of the made-up players who are speaking.
    virtual std::vector<long long> voices() const { return {}; }
    /// What other servers may do with the game's messages: see Lobby::isStrange.
    virtual Manners manners() const { return {}; }

    // ---- For the server to call

    bool hasRoom() const { return freeSeat() || lookingOn() < onlookers(); }
    /// Seats somebody, or lets them look on. Returns null when there is no room.
    Player* sitDown(Account& account);
    Player* find(long long playerId);
    const std::list<Player>& players() const { return players_; }
    bool hasBegun() const { return begun_; }
    /// Whether the match has begun, but the players may not have seen that yet. Most games then ignore a request to
    /// leave: the player has sent it when leaving seemed to cost nothing.
    bool hasJustBegun() const { return begun_ && time_ < seenAt_; }
    /// How often players have asked for what the rules forbid. A correct client never does.
    int refusals() const { return refusals_; }
    bool isDone() const;
    /// Lets a player in who has logged in over this line. `answer`: the command of the reply.
    void arrive(Player& player, const std::shared_ptr<GameLine>& line, int answer);
    void advance(double seconds);
    /// Removes the player. The reference is invalid from then on.
    void leave(Player& player);
    /// Keeps a seat free of made-up players for somebody who has been invited.
    virtual void expect(const Account& person);

    using Maker = std::function<std::shared_ptr<Table>(Lobby&, long long roomId, const Terms&)>;
    template <class Derived> static std::shared_ptr<Table> make(Lobby& lobby, long long roomId, const Terms& terms)
    {
        return std::make_shared<Derived>(lobby, roomId, terms);
    }
    /// The functions that make tables. Key: the game's id.
    static std::map<int, Maker>& makers();
    static bool add(int gameId, Maker maker, std::vector<Hall> halls, const std::map<int, Handler>& requests = {});

protected:
    // Seconds
    static constexpr double kCurtain = 2; // in which the players see the match begin
    static constexpr double kLate = 3;    // more time for the player, since messages take a while

    // ---- For games to call

    void send(const Player& player, int command, const nlohmann::json& data);
    void sendAll(int command, const nlohmann::json& data);
    template <class Message> void send(const Player& player, const Message& message)
    {
        send(player, Message::command, Entries::write(message));
    }
    template <class Message> void sendAll(const Message& message)
    {
        sendAll(Message::command, Entries::write(message));
    }
    /// Tells the other players what the giver gives to whom. `Question` is the giver's message; `Gift` has the same
    /// fields after the giver's id.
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
    /// Calls back after so many seconds, unless the table is gone by then. Players may have left meanwhile: keep their
    /// ids, not references.
    void after(double seconds, std::function<void()> callback);
    /// Seconds since the table was made.
    double time() const { return time_; }
    /// Seconds for which a seat is kept for somebody who has been invited: half a minute to accept, and the way here.
    static constexpr double kInvited = 35;
    /// How many people may be on their way to this table: those who have just been invited; and, if the table is
    /// private, everybody who is logged in without a table, since they may be typing this one's number.
    int countExpected() const;
    /// How many players may be at the table while some of them are made up. The other seats are for people on their
    /// way.
    virtual int mostWithGuests() const { return seats() - countExpected(); }
    /// Gives friends some time to sit down, and then calls back: a made-up player may take the next seat or, if all
    /// seats are taken, the match may begin.
    void awaitFriend(std::function<void()> callback);
    /// Seats a made-up player. Returns null when there is no seat, or nobody to take it.
    Player* addRobot();
    /// Seats a made-up player among friends who play in teams, if possible as an opponent: the partner's seat is for a
    /// friend who may be on the way.
    Player* addOpponent();
    /// `seatAt` for games in teams: the second player sits opposite the first, as the partner.
    static int seatInTeams(int place) { return place == 2 ? 3 : place == 3 ? 2 : place; }
    virtual bool isFree(const Account& robot) const { return true; }
    /// The seat for the next player; 0 when all are taken, or the match has begun.
    int freeSeat() const;
    bool isTaken(int seat) const;
    int lookingOn() const;
    /// Moves a player to this seat, or to the onlookers if it is 0.
    bool takeSeat(long long playerId, int seat);
    /// Begins the match. Nobody can sit down from now on.
    void begin();
    void reopen() { begun_ = false; }
    /// Ends the match. Its players can sit down elsewhere, and are still let in when they come back.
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
    /// When the last message to a player is sent. Key: the player's id, and the command of a loose message or else 0.
    std::map<std::pair<long long, int>, double> saidUntil_;
    std::map<long long, double> invitedUntil_; // key: the player's id
    double time_ = 0;
    double seenAt_ = 0; // when the players have seen the match begin
    double idle_ = 0;
    int refusals_ = 0;
    bool begun_ = false;
    bool over_ = false;
};

#define REGISTER_TABLE(gameId, Class, ...)                                                                             \
    [[maybe_unused]] static const bool registered##Class = Table::add(gameId, Table::make<Class>, __VA_ARGS__)

} // namespace server
