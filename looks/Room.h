#pragma once

#include "app/Globals.h"
#include "app/MyApp.h"
#include "app/host/AndroidHost.h"
#include "app/utils/common/Avatars.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/models/BaseUser.h"
#include "app/utils/models/UserData.h"
#include "app/utils/views/common/NetworkNotice.h"
#include "engine/io/Files.h"
#include "engine/layout/Puppet.h"
#include "engine/scene/Places.h"
#include "engine/scene/Stage.h"

/// Gives the player with this id one of the pictures in art/icons, as if it had been downloaded.
inline void giveFace(long long playerId, const std::string& animal)
{
    PLAYER_ICON_UPDATE_LIST.insert(playerId);
    Files::write(playerHeadIcon(playerId), Files::read("icons/" + animal + ".png").value_or(""));
}

template <class Message> void hear(const Message& message)
{
    app->gameUser->dataDispatch(Message::command, Entries::write(message));
}

/// Adds a message as if it came from the host app's chat.
inline void sayInRoom(long long playerId, int type, const std::string& text, double voiceTime = 0)
{
    ChatMessage message;
    message.playerId = playerId;
    message.type = type;
    message.message = text;
    message.voiceTime = voiceTime;
    app->gameUser->chatList.push_back(message);
    GameEvent::dispatchEvent(GameEvent::EVENT_SET_RECIVE_MESSAGE, {{"data", message}});
}

/// Begins a festival. The client then behaves as on a phone, since it shows no festivals on a desktop.
inline void beginFestival()
{
    Host::set(std::make_unique<AndroidHost>([](auto&...) { return false; }));
    app->userData->setIsCorban(true);
}

inline void play(float seconds)
{
    constexpr float kFrame = 1 / 30.0f;
    for (; seconds > 0; seconds -= kFrame)
        Stage::get().advance(kFrame);
}

inline void tap(Vec2 place)
{
    constexpr float kHeld = 0.1f;
    Stage::get().touchBegan(0, place);
    play(kHeld);
    Stage::get().touchEnded(0, place);
}
inline void tap(const Node& node)
{
    tap(middleOf(node));
}

/// Reads what a gift shows when it arrives. Otherwise the first one takes longer than the next. `effect`:
/// GiftItem::name.
inline void readGift(const std::string& effect)
{
    for (const std::string& name : {effect, std::string("GiftJoy")})
        Puppet::load("common/animate/" + name + "/" + name + ".ExportJson");
}

/// Shows that the line has been lost for a while, and that the player may leave.
inline void cutLine()
{
    NetworkNotice::show();
    play(9);
}
