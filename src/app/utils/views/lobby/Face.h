#pragma once

#include "engine/scene/Node.h"

#include <functional>
#include <string>
#include <vector>

/// Shows a player's round face in this place of a layout, instead of an earlier face. `icon` is an address, or only the
/// name of a file on the server. `onSettled` is called once the picture no longer changes.
void showFace(Node& place, long long playerId, const std::string& icon, float size,
              std::function<void()> onSettled = nullptr);
/// Returns the whole address of an icon.
std::string faceAddress(const std::string& icon);

struct WaitingFace {
    Ref<Node> place;
    long long playerId;
    std::string icon;
    float size;
};
/// Shows the faces of a list. Faces that are on the device show at once. The others have a placeholder, and are
/// downloaded one after the other, so that the first ones come soon.
void showFaces(std::vector<WaitingFace> faces);
