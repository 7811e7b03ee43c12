#pragma once

#include "engine/render/Image.h"

#include <memory>

class Renderer;
class Stage;

/// Shows a stage on a machine without a display, for tests and for tools that make pictures.
class Headless {
public:
    /// Throws when this machine cannot draw.
    Headless();
    ~Headless();

    /// Returns a picture of what the stage shows now, as large as the stage's window.
    Image picture(Stage& stage);
    /// Draws a frame as a window would, without reading it back.
    void draw(Stage& stage);
    Renderer& renderer();

private:
    struct Impl;
    std::unique_ptr<Impl> impl_;
};
