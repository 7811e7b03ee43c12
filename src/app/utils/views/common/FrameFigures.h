#pragma once

#include "engine/nodes/Label.h"
#include "engine/scene/Timer.h"

/// Says in a corner of the screen, as long as it exists, how many frames a second are played.
class FrameFigures {
public:
    FrameFigures();
    ~FrameFigures();

private:
    void show();

    int frames_ = 0;
    Timer counting_;
    Timer showing_;
    Ref<Label> label_; // goes with its scene
};
