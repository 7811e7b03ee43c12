#include "app/product/ludo/views/TolvaneGameBackScene.h"

#include "app/utils/common/Clicks.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/TcpFrame.h"
#include "engine/io/Preferences.h"
#include "engine/nodes/Label.h"
#include "engine/scene/Stage.h"

namespace ludo {

namespace {

constexpr int kReceived = 1;

/// How the room stood at first: it says who the player was.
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

class RecordedRoom : public GameUser {
public:
    using GameUser::GameUser;

    void resync() override {}
};

} // namespace

TolvaneGameBackScene::TolvaneGameBackScene(const GameEntryArgs& args)
    : TolvaneGameScene(openRoom(args, readLog()), "TolvaneGameBackScene"), log_(readLog())
{
}

std::vector<json> TolvaneGameBackScene::readLog()
{
    return toList(decodedJson(Preferences::text("b")));
}

GameEntryArgs TolvaneGameBackScene::openRoom(GameEntryArgs args, const std::vector<json>& log)
{
    const RoomInfo info = findRoom(log);
    const long long playerId = info.players.empty() ? 0 : info.players[0].playerId;
    const auto room = std::make_shared<RecordedRoom>(playerId, app->userData->aid, app->userData->sessionId);
    room->room_id = info.room_id;
    room->setRoomType(info.room_type);
    app->gameUser = room;
    args.hid = info.room_type;
    return args;
}

void TolvaneGameBackScene::loadComplete()
{
    listenToRoom();
    updateDiamond();
    progress_ = add<Label>("1/100", 30);
    progress_->setPosition(Stage::get().size().width / 2, 35);
    addClickEventListenerLudo(progress_, [this] { togglePause(); });
    tick_ = every(1, [this] { playNext(); });
}

void TolvaneGameBackScene::onInfoClickHandle()
{
    TolvaneGameScene::onInfoClickHandle();
    togglePause();
}

/// There is nothing to set.
void TolvaneGameBackScene::onMenuItemClick(const std::string& item)
{
    if (item == "exit")
        app->enterHall();
}

void TolvaneGameBackScene::togglePause()
{
    paused_ = !paused_;
    room().queue.setPaused(paused_);
}

void TolvaneGameBackScene::playNext()
{
    if (paused_)
        return;
    if (played_ == log_.size())
        return tick_.stop();
    progress_->setText(std::to_string(played_) + "/" + std::to_string(log_.size()));
    const json& entry = log_[played_++];
    if (toInteger(entry, 0) != kReceived)
        return;
    room().dataDispatch(int(toInteger(entry, 1)), fieldOf(entry, 2));
    if (toInteger(entry, 1) == Result::command)
        tick_.stop();
}

REGISTER_VIEW("app.product.ludo.views.TolvaneGameBackScene", TolvaneGameBackScene);

} // namespace ludo
