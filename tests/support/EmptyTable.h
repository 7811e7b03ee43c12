#pragma once

#include "app/product/yahtzee/model/RoomMessages.h"
#include "server/tables/YahtzeeTable.h"

/// A table of the dice game to which nobody else comes.
class EmptyTable : public server::YahtzeeTable {
public:
    using YahtzeeTable::YahtzeeTable;
    void onArrive(Player& player) override
    {
        yahtzee::RoomInfo info;
        info.room_id = roomId;
        info.hid = terms.hid;
        yahtzee::PlayerRow row;
        row.playerId = player.id();
        row.seat = 1;
        info.players = {row};
        send(player, yahtzee::RoomInfo::command, Entries::write(info));
    }
};
