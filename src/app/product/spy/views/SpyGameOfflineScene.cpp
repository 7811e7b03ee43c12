#include "app/product/spy/views/SpyGameOfflineScene.h"

namespace spy {

namespace {

constexpr long long kPlayer = 80706, kRoom = 689122;

/// Makes the room, which must be there before its scene.
const GameEntryArgs& openRoom(const GameEntryArgs& args)
{
    const auto room = std::make_shared<GameUser>(kPlayer, kPlayer, "");
    room->setRoomInfo({{"room_id", kRoom}, {"hid", args.hid ? args.hid : int(SixWriters)}});
    app->gameUser = room;
    return args;
}

RoomInfo makeRoom(int hid)
{
    RoomInfo info;
    info.entry_id = info.room_id = kRoom;
    info.hid = hid;
    for (int seat = 1; seat <= getSeats(hid); ++seat) {
        SeatRow& row = info.players.emplace_back();
        row.playerId = row.aid = seat == 1 ? kPlayer : seat * 111111;
        row.nickname = "Player " + std::to_string(seat);
        row.seat = seat;
        row.isReady = 1;
    }
    return info;
}

} // namespace

SpyGameOfflineScene::SpyGameOfflineScene(const GameEntryArgs& args)
    : SpyGameScene(openRoom(args), "SpyGameOfflineScene")
{
}

void SpyGameOfflineScene::onEnter()
{
    SpyGameScene::onEnter();
    feed(RoomInfo::command, Entries::write(makeRoom(room().hid)));
    feed(party::Begin::command, {party::Begin::Now, 0});
}

REGISTER_VIEW("app.product.spy.views.SpyGameOfflineScene", SpyGameOfflineScene);

} // namespace spy
