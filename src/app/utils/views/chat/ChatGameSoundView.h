#pragma once

#include "engine/scene/Node.h"

/// Shows that a voice message is being recorded, and for how long. After a minute it ends the recording.
class ChatGameSoundView : public Node {
protected:
    void onEnter() override;
};
