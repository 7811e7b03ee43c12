#include "app/product/ludo/views/TolvaneGameBackScene.h"

#include "app/utils/models/UserData.h"
#include "app/utils/network/TcpFrame.h"
#include "engine/scene/Stage.h"

namespace ludo {

namespace {

RoomInfo findRoom(const std::vector<json>& log)
{
    for (const json& entry : log) {
        std::vector<TcpFrame> messages{{int(toInteger(entry, 1)), fieldOf(entry, 2)}};
        if (messages[0].command == TcpFrame::Batch)
            messages = TcpFrame::unpackBatch(messages[0].data);
        for (const TcpFrame& message : messages)
            if (message.command == RoomInfo::command)
                return Entries::read<RoomInfo>(message.data);
    }
    return {};
}

GameEntryArgs openRoom(GameEntryArgs args, const std::vector<json>& log)
{
    const RoomInfo info = findRoom(log);
    // The first player in the message counts as the one who held the phone.
    const long long playerId = info.players.empty() ? 0 : info.players[0].playerId;
    const auto room = std::make_shared<RecordedRoom<GameUser>>(playerId, app->userData->aid, app->userData->sessionId);
    room->setKey({TcpFrame::Login, info.room_id});
    room->setRoomType(info.room_type);
    app->gameUser = room;
    args.hid = info.room_type;
    return args;
}

} // namespace

TolvaneGameBackScene::TolvaneGameBackScene(const GameEntryArgs& args, const MatchRecord& record)
    : TolvaneGameScene(openRoom(args, record.messages()), "TolvaneGameBackScene"), record_(record)
{
}

void TolvaneGameBackScene::begin()
{
    listenToRoom();
    updateDiamond();
    record_.play(*this, room(), {{Stage::get().size().width / 2, 35}, 1, Result::command});
}

void TolvaneGameBackScene::openInfo()
{
    TolvaneGameScene::openInfo();
    record_.togglePause();
}

void TolvaneGameBackScene::onMenuItemClick(const std::string& item)
{
    if (item == "exit")
        app->enterHall();
}

REGISTER_VIEW("app.product.ludo.views.TolvaneGameBackScene", TolvaneGameBackScene);

} // namespace ludo
