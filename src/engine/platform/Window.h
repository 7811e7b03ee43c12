#pragma once

#include "engine/base/Geometry.h"

#include <memory>
#include <string>

class Stage;

/// The window on the desktop, the whole screen on a phone. It feeds a stage with time and input and shows its picture.
class Window {
public:
    /// Throws when there is no display to open it on.
    Window(const std::string& title, Size pixels);
    ~Window();

    /// Runs until the stage ends or the player closes the window.
    void run(Stage& stage);

private:
    struct Impl;

    void waitForFrame(Stage& stage);
    void frame(Stage& stage);

    std::unique_ptr<Impl> impl_;
};
