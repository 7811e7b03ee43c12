/*
 * Describes a match to ask for, and gets the player into it. enter() posts terms() under the
 * number from request(); the reply's room goes to the player object first, and then the match
 * opens at the game server's port on the local machine. name() puts the same three fields into
 * words.
 */
#pragma once

#include "app/GameIds.h"
#include "app/MyApp.h"
#include "app/product/ludo/model/GameUser.h"
#include "app/product/ludo/model/Requests.h"
#include "app/utils/common/JsonValues.h"
#include "app/utils/network/Http.h"
#include "app/utils/network/HttpRpcCode.h"

#include <map>
#include <string>

/// A kind of Ludo match.
struct LudoWay {
    int hid;
    ludo::Mode mode;
    bool team;

    std::string name() const
    {
        static const std::map<int, std::string> rooms{{ludo::TwoPlayers, "TwoPlayers"},
                                                      {ludo::FourPlayers, "FourPlayers"},
                                                      {ludo::TeamUp, "TeamUp"},
                                                      {ludo::PrivateRoom, "PrivateRoom"}};
        static const std::map<int, std::string> modes{
            {ludo::Classic, "Classic"}, {ludo::Master, "Master"}, {ludo::Quick, "Quick"}};
        // FourPlayers, Master and a team give "FourPlayersMasterTeams". A room or mode that the
        // maps lack makes at() throw.
        return rooms.at(hid) + modes.at(mode) + (team ? "Teams" : "");
    }

    int request() const { return hid == ludo::TeamUp ? ludo::Requests::kCreateTeam : ACT_GET_PLAYER_BASE_CODE; }
    nlohmann::json terms() const { return {{"hid", hid}, {"ante", 100}, {"play_model", mode}, {"team", int(team)}}; }

    void enter() const
    {
        // Copies `hid` and not `this`, so the reply may come after this LudoWay is gone.
        const auto open = [hid = hid](const nlohmann::json& reply) {
            const nlohmann::json& seat = fieldOf(reply, "responseData");
            createPlayerObj(GAME_LUDO_ID)->setRoomInfo(fieldOf(seat, "room"));
            GameEntryArgs args;
            args.hid = hid;
            args.url = "127.0.0.1";
            args.port = int(toInteger(fieldOf(seat, "gameServer"), "port"));
            app->enterMatch(GAME_LUDO_ID, args);
        };
        Http::post(request(), terms(), open, nullptr, false);
    }
};
