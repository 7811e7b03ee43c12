#pragma once

#include "engine/nodes/Sprite.h"

#include <string>

/// Shows a player's avatar in a node, round and centred on `position`, `size` points wide, and replaces the one that
/// the node has shown. Until there is a picture, a placeholder shows.
Sprite* GlobalLoadHeadHandle(const Ref<Node>& node, long long playerId, const std::string& iconUrl, float size = 80,
                             bool forceDownload = false, Vec2 position = {}, int zOrder = 0);

/// The address of an avatar in a small size: "…/face.jpg" becomes "…/face_128x128.jpg".
std::string headIconX128(const std::string& address);
/// The file in which a player's avatar is kept.
std::string playerHeadIcon(long long playerId);
void removePlayerHeadIcon(long long playerId);
/// Removes the avatars of earlier runs, since each run downloads its own.
void removeOldHeadIcons();

/// Shows the flag of a country, by its code of two letters. Hides the sprite when the country is unknown.
void GlobalLoadCountryHandle(const Ref<Sprite>& sprite, const std::string& countryCode);
