/*
 * Plays matches of the dice game between a client without a screen and a server in the same
 * process, breaks the line at random, and checks that both end up with the same result. Contest
 * owns both sides and moves them on together in frame(), so match time does not have to follow the
 * clock. Each play() asks for a room, connects to it and acts until a result is there; count()
 * then compares the player's copy with the server's table. The tallies grow over all matches and
 * decide at the end whether the run throws.
 */
#include "app/Call.h"
#include "app/MyApp.h"
#include "app/Platform.h"
#include "app/utils/models/UserData.h"
#include "app/utils/views/LoginReply.h"
#include "bench/Client.h"
#include "config/Config.h"
#include "engine/scene/Stage.h"
#include "server/DevServer.h"
#include "server/tables/YahtzeeTable.h"
#include "tests/support/Eventually.h"
#include "tests/support/TemporaryFiles.h"
#include "tests/support/YahtzeePlayer.h"
#include "tests/support/YahtzeeWay.h"

#include <cstdio>
#include <optional>
#include <stdexcept>

namespace {

using namespace yahtzee;

constexpr int kMatches = 1000;
constexpr RoomKind kKinds[] = {RoomKind::Stage, RoomKind::Friends, RoomKind::Challenge, RoomKind::Answer,
                               RoomKind::Ranked};

/// A player without a screen, and the server, whose lines break now and then.
class Contest {
public:
    Contest()
    {
        Platform::gameId = GAME_YAHTZEE_ID;
        config.SHOW_FPS = false;
        config.SERVER_URL = server_.url();
        app = std::make_unique<MyApp>();
        LoginReply(ask(ACT_LOGIN_CODE, {{"accName", "layla"}, {"password", "any"}, {"gameId", GAME_YAHTZEE_ID}}),
                   Call::prepareLogin())
            .takeAccount();
    }
    // Members are destroyed after this body, so the app goes while the stage and the server still
    // exist.
    ~Contest() { app.reset(); }

    void play(RoomKind kind, bool strange)
    {
        // Clears what the previous match left set, before the requests for the next room go out.
        server_.trouble = {};
        server_.lobby.isStrange = strange;
        YahtzeeWay::open(*server_.lobby.findSession(app->userData->sessionId));
        const json reply = ask(YahtzeeWay{kind}.request(), YahtzeeWay{kind}.terms());
        const auto room =
            std::make_shared<GameUser>(app->userData->playerId, app->userData->aid, app->userData->sessionId);
        app->gameUser = room;
        room->setRoomInfo(fieldOf(reply, "room"));
        // The handler is set before connect(), so that it is in place when the line opens. It
        // captures a plain pointer, since a shared one would let the room's own line keep the room
        // alive.
        room->line->onConnected([room = room.get()] {
            room->stopPlaying();
            room->line->send(1, {room->sessionId, room->room_id, room->playerId, room->aid});
        });
        room->line->connect("127.0.0.1", int(toInteger(fieldOf(reply, "gameServer"), "port")));
        // Shared ownership keeps the table readable in count(), even if the lobby drops it when
        // the match ends.
        const auto table = std::dynamic_pointer_cast<server::YahtzeeTable>(server_.lobby.findTable(room->room_id));

        constexpr double kLongest = 3 * 3600;
        YahtzeePlayer player(*room);
        // The limit is in stage time: three hours in steps of 0.1 s are 108,000 frames. A match
        // that reaches it has no result, and count() books it as endless.
        for (const double start = stage_.time(); !room->result && stage_.time() < start + kLongest;) {
            // On average one frame in 400, about one in 40 s of stage time, sets 0 in place of
            // kNever.
            server_.trouble.breakAfterSent = Random::whole(1, 400) == 1 ? 0 : server::Trouble::kNever;
            player.act();
            frame(0.1f);
        }
        count(*room, table.get());
    }
    bool isRight() const { return !endless_ && !wrong_ && !refusals_; }
    void print() const
    {
        printf("Matches of the dice game over lines that break: %d\n", played_);
        printf("    without a result %d, with another sheet or winner than the server's %d, refusals %d\n", endless_,
               wrong_, refusals_);
    }

private:
    void count(const GameUser& room, const server::YahtzeeTable* table)
    {
        ++played_;
        // Without a result or a table there is nothing to compare, so such a match adds to no
        // other tally.
        if (!room.result || !table)
            return void(++endless_);
        bool isRight = room.result->winnerId == table->referee()->getWinner();
        for (const Referee::Player& side : table->referee()->getPlayers()) {
            const PlayerInfo* player = room.getPlayerInfo(side.playerId);
            // In a challenge only the player's own sheet is compared. The other side still has to
            // be known to the room.
            const bool isSeen = room.getKind() != RoomKind::Challenge || side.playerId == room.playerId;
            isRight &= player && (!isSeen || (player->sheet.boxes == side.sheet.boxes &&
                                              player->sheet.extras == side.sheet.extras &&
                                              player->sheet.total == side.sheet.total));
        }
        wrong_ += !isRight;
        refusals_ += table->refusals();
    }
    json ask(int request, const json& fields)
    {
        // Shared with the callback, so that an answer arriving after the wait was given up still
        // has a place to go.
        const auto reply = std::make_shared<std::optional<json>>();
        Http::post(
            request, fields, [=](const json& record) { *reply = fieldOf(record, "responseData"); }, nullptr, false);
        if (!eventually([&] {
                // The server and the stage advance only in frame(), so the wait has to run frames
                // itself.
                frame(1 / 60.0f);
                return reply->has_value();
            }))
            throw std::runtime_error("The server does not answer.");
        return **reply;
    }
    void frame(float seconds)
    {
        server_.advance(seconds);
        stage_.advance(seconds);
    }

    TemporaryFiles files_;
    Stage stage_;
    server::DevServer server_;
    int played_ = 0, endless_ = 0, wrong_ = 0, refusals_ = 0;
};

} // namespace

void playDiceMatches(bool isShort)
{
    Contest contest;
    // Kinds repeat every 5 matches and strangeness every 2, so ten matches in a row cover each
    // pair once: match 0 is Stage without it, match 5 Stage with it. The short run therefore
    // covers all pairs too.
    for (int match = 0; match < (isShort ? 10 : kMatches); ++match)
        contest.play(kKinds[size_t(match) % std::size(kKinds)], match % 2);
    contest.print();
    if (!contest.isRight())
        throw std::runtime_error("Not all matches of the dice game have ended as they should.");
}
