#pragma once

#include <functional>
#include <string>

// Pictures of the screen that the player shares. Only the last one is kept.

/// Takes one at the next frame and calls back with its file, or with "" when it cannot be written. What comes and goes
/// by itself, such as a toast, is not on it.
void sceneScreenshot(std::function<void(const std::string& path)> onSaved);
/// Tells who wanted to share one that there is none.
void sayNotSaved();
/// Views do this when they leave, so that no picture stays behind.
void removeSceneScreenShotHad();
