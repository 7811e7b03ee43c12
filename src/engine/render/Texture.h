#pragma once

#include "engine/render/Image.h"

#include <memory>
#include <vector>

class GraphicsBin;

/// A picture that can be drawn. It reaches the graphics memory when it is first drawn, so textures work without a
/// window.
class Texture {
public:
    explicit Texture(Image image);
    /// For what is drawn into it or put in by `update`; what else it holds is left to chance.
    Texture(int width, int height);
    /// For a picture whose size is known, while its pixels are still being read. Until they arrive it does not show.
    static std::shared_ptr<Texture> awaited(int width, int height);
    ~Texture();
    Texture(const Texture&) = delete;
    Texture& operator=(const Texture&) = delete;
    /// All that exist. Tests look for forgotten ones.
    static size_t count() { return count_; }

    int width() const { return width_; }
    int height() const { return height_; }
    bool isThere() const { return isThere_; }
    /// What it was awaited for. An empty image, of a file that is damaged, leaves it transparent.
    void arrive(Image image, bool isOpaque);
    /// Nothing shows through it anywhere.
    bool opaque() const { return opaque_; }
    /// Replaces a part, from the upper left corner (x, y). What has been drawn of it in the same frame changes too.
    void update(int x, int y, const Image& part);

private:
    friend class Renderer;
    struct Part {
        int x, y;
        Image image;
    };
    struct Gpu;

    /// It shows something else from now on.
    void renew();
    /// Its name in the graphics memory, up to date.
    unsigned name(const std::shared_ptr<GraphicsBin>& bin) const;
    /// The name of what draws into it.
    unsigned framebuffer(const std::shared_ptr<GraphicsBin>& bin) const;

    static size_t count_;
    static uint64_t versions_;

    /// Of what it shows. No other texture ever has the same.
    uint64_t version_ = ++versions_;
    int width_;
    int height_;
    bool opaque_ = false;
    bool isThere_ = true;
    mutable std::vector<Part> waiting_;
    mutable std::unique_ptr<Gpu> gpu_;
};

using TexturePtr = std::shared_ptr<Texture>;
