#pragma once

#include "engine/base/Geometry.h"

#include <memory>
#include <string>

class Node;
class NineSlice;

/// Reads ahead the files that addGuideText() needs.
void readGuideAhead();
/// Adds a box with words of the tutorial's mascot.
Node* addGuideText(Node& parent, const std::string& text);
/// Places the box above or below `about`, the area that its text explains: where there is more room, or always below
/// with `isBelow`.
void placeGuideText(Node& box, const Rect& about, bool isBelow = false);

std::unique_ptr<NineSlice> makeGuideBox(const char* picture, const Rect& area);
constexpr float kGuideDim = 0.7f * 255;

/// Adds a small arrow at the lower edge of a box. It says that a tap anywhere leads on.
void addTapSign(Node& box);

constexpr const char* kGuideFinger = "yahtzee_sd/animate/shouzhi/shouzhi.ExportJson";
/// The length of the hand that points at something.
constexpr float kGuideHand = 160;
