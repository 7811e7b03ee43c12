/*
 * Logs in, then builds a room model and feeds it messages without a server. enter() hands one room
 * to both `app` and the fixture, then gives it a full RoomInfo through hear(), which writes a
 * message as entries and dispatches it under that message's command. Since hear() goes through
 * `room`, enter() has to come first.
 */
#pragma once

#include "app/GameIds.h"
#include "app/product/ludo/model/GameUserOffline.h"
#include "tests/support/AppTest.h"

/// A player whom enter() puts into a Ludo room with three others.
class LudoRoom : public AppTest {
protected:
    LudoRoom()
    {
        Platform::gameId = GAME_LUDO_ID;
        logIn();
    }

    template <class Room = ludo::GameUser> Room& enter(ludo::RoomKind kind = ludo::FourPlayers, int ownSeat = 1)
    {
        auto made = std::make_shared<Room>(7001, 42, "session");
        app->gameUser = room = made;
        ludo::RoomInfo info;
        info.room_id = 99;
        info.room_type = kind;
        info.room_wanfa = ludo::Master;
        info.ante = 100;
        info.playerCount = 4;
        info.isTeam = kind == ludo::TeamUp;
        for (int i = 0; i < 4; ++i) {
            ludo::PlayerRow player;
            player.playerId = 7001 + i;
            player.aid = 42 + i;
            player.nickname = "Player " + std::to_string(i + 1);
            // Seats go round from the player's own: with `ownSeat` 3, the four players get seats
            // 3, 4, 1 and 2.
            player.seat = (ownSeat - 1 + i) % 4 + 1;
            info.players.push_back(player);
        }
        hear(info);
        return *made;
    }
    template <class Message> void hear(const Message& message)
    {
        room->dataDispatch(Message::command, Entries::write(message));
    }

    static std::string textOf(const Node& view, const std::string& name) { return view.find<Label>(name)->text(); }

    std::shared_ptr<ludo::GameUser> room;
};
