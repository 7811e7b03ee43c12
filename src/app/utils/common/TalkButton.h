#pragma once

#include "engine/ui/Button.h"

/// Handles the hold-to-talk button of the match chats: `button->onPhase = GlobalSoundClickHandle`. Holding it lets the
/// host app record a voice message for the room, while an overlay covers the running scene. A scene ends a recording
/// itself by calling this with Cancel.
void GlobalSoundClickHandle(TouchPhase phase);
/// Ends the recording under way. Call it when the program leaves the screen, since the finger's release may never reach
/// the button.
void letGoOfTalkButton();
