#pragma once

#include "engine/base/Geometry.h"

#include <memory>
#include <string>

class Node;
class NineSlice;

/// Reads ahead the files that addGuideText() needs.
void readGuideAhead();
/// Adds a box with words of the tutorial's mascot. The box grows with the text.
Node* addGuideText(Node& parent, const std::string& text);
/// Places the box above or below the area that it is `about`, where there is more room. With `isBelow` it is always
/// below.
void placeGuideText(Node& box, const Rect& about, bool isBelow = false);

/// Makes a picture from the tutorial's sheet as large as a part of the screen: a frame around that part, or a hole in
/// the dusk.
std::unique_ptr<NineSlice> makeGuideBox(const char* picture, const Rect& area);
/// The opacity of the dusk around what the tutorial points at.
constexpr float kGuideDim = 0.7f * 255;

/// Adds a small arrow at the lower edge of a box. It says that a tap anywhere leads on.
void addTapSign(Node& box);

constexpr const char* kGuideFinger = "yahtzee_sd/animate/shouzhi/shouzhi.ExportJson";
/// The length of the hand that points at something. Where there is room, the hand lies below its fingertip.
constexpr float kGuideHand = 160;
