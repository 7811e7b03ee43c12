#pragma once

#include "app/MyApp.h"
#include "app/utils/models/BaseUser.h"
#include "engine/scene/Stage.h"

// For the looks that show a real scene, which hears here what a server would say.

template <class Message> void hear(const Message& message)
{
    app->gameUser->dataDispatch(Message::command, Entries::write(message));
}

/// Time passes, frame by frame.
inline void play(float seconds)
{
    constexpr float kFrame = 1 / 30.0f;
    for (; seconds > 0; seconds -= kFrame)
        Stage::get().advance(kFrame);
}
