#pragma once

#include "engine/scene/Node.h"

#include <functional>
#include <string>
#include <vector>

/// Shows a player's face in a place of a layout, cut round, in the place of the one before. Servers name the whole
/// address of an icon, or the file alone. `onSettled` hears that no other picture will come.
void showFace(Node& place, long long playerId, const std::string& icon, float size,
              std::function<void()> onSettled = nullptr);
/// The whole address.
std::string faceAddress(const std::string& icon);

/// A face in a list that waits for its turn.
struct WaitingFace {
    Ref<Node> place;
    long long playerId;
    std::string icon;
    float size;
};
/// Shows at once those that are known, and fetches the others one after the other, so that the first ones come soon,
/// until the list has gone. Until its turn each has the stand-in.
void showFaces(std::vector<WaitingFace> faces);
