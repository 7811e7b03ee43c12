#pragma once

#include "engine/base/Geometry.h"

#include <memory>
#include <string>

class Node;
class NineSlice;

/// Reads the pictures of the next function ahead.
void readGuideAhead();
/// Puts in what the tutorial's mascot says, in a box that grows with it.
Node* addGuideText(Node& parent, const std::string& text);
/// Puts the box above or below what it is about, where there is more room, or below in any case.
void placeGuideText(Node& box, const Rect& about, bool isBelow = false);

/// A frame of the tutorial's sheet around a part of the screen, or a hole there.
std::unique_ptr<NineSlice> makeGuideBox(const char* picture, const Rect& area);
/// The opacity of the dusk around it.
constexpr float kGuideDim = 0.7f * 255;

/// Puts a small arrow at the lower edge of a box: it goes on with a tap anywhere.
void addTapSign(Node& box);

constexpr const char* kGuideFinger = "yahtzee_sd/animate/shouzhi/shouzhi.ExportJson";
/// How far the hand reaches that points at something: down from its finger, or up where there is no room.
constexpr float kGuideHand = 160;
