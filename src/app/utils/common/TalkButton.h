#pragma once

#include "engine/ui/Button.h"

/// The hold-to-talk button of the match chats: `button->onPhase = GlobalSoundClickHandle`. Holding it lets the host
/// record a voice message for the room, behind an overlay on the running scene. Who only taps it is told to hold it. A
/// scene ends a recording itself by calling this with Cancel.
void GlobalSoundClickHandle(TouchPhase phase);
/// Who leaves the client with his finger on the button has let go of it, whether or not anybody hears of the finger.
void letGoOfTalkButton();
