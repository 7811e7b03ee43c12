#pragma once

#include "engine/base/Geometry.h"

#include <memory>
#include <string>

class Stage;

/// The window on the desktop, the whole screen on a phone. It feeds a stage with time and input and shows its picture.
class Window {
public:
    /// Throws when the machine has no display, or cannot draw on it.
    Window(const std::string& title, Size pixels);
    ~Window();

    void run(Stage& stage);

private:
    struct Impl;

    void waitForFrame(Stage& stage);
    void frame(Stage& stage);

    std::unique_ptr<Impl> impl_;
};
