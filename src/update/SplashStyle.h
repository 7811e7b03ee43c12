#pragma once

#include "engine/base/Geometry.h"

#include <string>

/// How the client looks while a game's files are fetched. Positions are shares of the screen's height.
struct SplashStyle {
    float title = 0.6f;
    float logo = 0.3f;
    Vec2 logoAnchor{0.5f, 0.5f};
    float status = 0.08f;
    float tip = 0.13f;

    // ---- The progress bar
    float bar = 0.12f;
    std::string frame = "res/update/game_update_pro_bg.png";
    std::string fill = "res/update/game_update_pro.png";
    Rect middle{28, 28, 1, 1}; // the part of the frame that stretches
    Size size{655, 77};        // the frame's size; {} means that of its picture
    float fillX = 15;          // how far right of the frame's upper left corner the fill begins
    float fillTop = -8;        // how far above that corner, or below it if negative
    float percent = 0.68f;     // how high the number lies in the frame, as a share of the frame's height
};
