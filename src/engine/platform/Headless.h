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

    Image picture(Stage& stage);
    void draw(Stage& stage);
    Renderer& renderer();

private:
    struct Impl;
    std::unique_ptr<Impl> impl_;
};
