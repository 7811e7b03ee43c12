/*
 * Seats an account at a table of a server in the same process, and connects a client's room to it.
 * The caller keeps calling act(), which now and then makes one move that the room permits; results
 * arrive by themselves and go to check(). There the client's room is held against the table's
 * rules, read directly from the server's objects. Differences gather as text in `problems` and
 * fail no test here.
 */
#pragma once

#include "app/product/spy/model/GameUser.h"
#include "engine/base/Random.h"
#include "server/DevServer.h"
#include "server/tables/SpyTable.h"

#include <memory>
#include <string>

/// Plays the spy game without a screen: writes, speaks, votes and guesses when the room allows it. At the end of each
/// game, compares what the room knows with what the server knows.
class SpyPlayer {
public:
    SpyPlayer(server::DevServer& server, Node& scene, const std::string& name, int hid)
        : account_(*server.lobby.logIn(name)),
          table(std::dynamic_pointer_cast<server::SpyTable>(server.lobby.sitDown(account_, {GAME_SPY_ID, hid, kAnte}))),
          room(std::make_shared<spy::GameUser>(account_.playerId, account_.aid, account_.sessionId))
    {
        room->room_id = table->roomId;
        // Logs in whenever the line connects, after ending what was playing. The raw pointer keeps
        // the room's own line from holding the room alive.
        room->line->onConnected([room = room.get()] {
            room->stopPlaying();
            room->line->send(TcpFrame::Login, {room->sessionId, room->room_id, room->playerId, room->aid, "en", 0});
        });
        room->listen<spy::Result>(scene, [this](const spy::Result& result) { check(result); });
        room->line->connect("127.0.0.1", server.lobby.gamePort);
    }
    ~SpyPlayer() { room->line->close(); }

    void act()
    {
        // On average one call in twenty goes on, which spreads the moves of several players over
        // time.
        if (!room->line->isConnected() || room->isReconnection || Random::whole(1, 20) != 1)
            return;
        if (room->mayWrite())
            room->say(room->phase.kind == spy::Phase::Guessing ? room->word : "something");
        else if (room->maySpeak())
            room->endSpeech();
        else if (room->mayVote())
            vote();
    }

private:
    static constexpr long long kAnte = 200;
    // Stays above `table` and `room`, which are made from it: members are initialized in the order
    // of their declaration.
    server::Account& account_;

public:
    const std::shared_ptr<server::SpyTable> table;
    const std::shared_ptr<spy::GameUser> room;
    int games = 0;
    int spiesWon = 0;
    std::string problems;

private:
    void vote()
    {
        const spy::Players& candidates = room->ballot.candidates;
        const long long candidate = Random::oneOf(candidates);
        // A draw of the player itself casts no vote; a later act() draws again.
        if (candidate != room->playerId)
            room->vote(candidate);
    }

    void expect(bool holds, const std::string& what)
    {
        if (!holds)
            problems += "game " + std::to_string(games) + " of " + account_.username + ": " + what + "\n";
    }
    void check(const spy::Result& result)
    {
        const server::SpyRules& rules = *table->rules();
        ++games;
        spiesWon += result.winner == spy::Spy;
        expect(result.civilians.players == rules.playersOf(spy::Civilian), "other civilians");
        expect(result.spies.players == rules.playersOf(spy::Spy), "other spies");
        for (const auto& [id, player] : room->roomPlayers) {
            expect(room->isIn(id) == rules.isIn(id), player->nickname + " is in for one of us only");
            const int role = room->getPlayerInfo(id)->role;
            // Whoever is still in must have an unknown role here, and whoever is out must have the
            // server's.
            expect(role == (rules.isIn(id) ? spy::Unknown : rules.roleOf(id)), player->nickname + " has another role");
        }
        if (!room->isSeated(room->playerId))
            return;
        const bool isSpy = rules.roleOf(room->playerId) == spy::Spy;
        expect(room->word == (isSpy ? result.spies.word : result.civilians.word), "another word");
        // Gold must be positive exactly when the player's own side won: a spy may gain none when
        // the civilians win.
        expect((result.gold > 0) == (result.winner == (isSpy ? spy::Spy : spy::Civilian)), "gold for the others");
    }
};
