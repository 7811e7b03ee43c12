#pragma once

#include "engine/render/Image.h"

#include <memory>
#include <vector>

class GraphicsBin;

/// A picture that can be drawn. The renderer puts it into the graphics memory, so textures also work without a window.
class Texture {
public:
    explicit Texture(Image image);
    /// A texture to draw into or to fill with `update`. Until then it holds random pixels.
    Texture(int width, int height);
    /// Makes a texture for a picture whose pixels are still being read.
    static std::shared_ptr<Texture> awaited(int width, int height);
    ~Texture();
    Texture(const Texture&) = delete;
    Texture& operator=(const Texture&) = delete;
    static size_t count() { return count_; }

    int width() const { return width_; }
    int height() const { return height_; }
    bool isThere() const { return isThere_; }
    /// Gives an awaited texture its pixels. An empty image leaves it transparent.
    void arrive(Image image, bool isOpaque);
    bool opaque() const { return opaque_; }
    /// Replaces the part whose upper left corner is (x, y). This may change what was drawn earlier in the frame.
    void update(int x, int y, const Image& part);

private:
    friend class Renderer;
    struct Part {
        int x, y;
        Image image;
    };
    struct Gpu;

    void renew();
    /// Brings the texture up to date in the graphics memory. Returns the graphics system's name for it.
    unsigned name(const std::shared_ptr<GraphicsBin>& bin) const;
    unsigned framebuffer(const std::shared_ptr<GraphicsBin>& bin) const;

    static size_t count_;
    static uint64_t versions_;

    /// The version of what the texture shows. No other texture ever has the same number.
    uint64_t version_ = ++versions_;
    int width_;
    int height_;
    bool opaque_ = false;
    bool isThere_ = true;
    mutable std::vector<Part> waiting_;
    mutable std::unique_ptr<Gpu> gpu_;
};

using TexturePtr = std::shared_ptr<Texture>;
