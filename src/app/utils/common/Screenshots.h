#pragma once

#include <functional>
#include <string>

// Pictures of the screen that the player shares. Only the last one is kept.

/// Takes a picture of the next frame and calls back with its file, or with "" when it cannot be written. Toasts and the
/// waiting view are not on it.
void sceneScreenshot(std::function<void(const std::string& path)> onSaved);
void sayNotSaved();
/// Removes the last picture from the device.
void removeSceneScreenShotHad();
