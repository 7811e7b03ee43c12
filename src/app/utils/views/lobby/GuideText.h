#pragma once

#include "engine/base/Geometry.h"

#include <string>

class Node;

/// Puts in what the tutorial's mascot says, in a box that grows with it.
Node* addGuideText(Node& parent, const std::string& text);
/// Puts the box above or below what it is about, where there is more room.
void placeGuideText(Node& box, const Rect& about);

/// Puts a small arrow at the lower edge of a box: it goes on with a tap anywhere.
void addTapSign(Node& box);

constexpr const char* kGuideFinger = "yahtzee_sd/animate/shouzhi/shouzhi.ExportJson";
/// How far the hand reaches that points at something: down from its finger, or up where there is no room.
constexpr float kGuideHand = 160;
