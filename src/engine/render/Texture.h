#pragma once

#include "engine/base/Geometry.h"

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

/// A picture in memory: rows from the top, four bytes a pixel (red, green, blue, alpha), colours multiplied by alpha.
struct Image {
    int width = 0;
    int height = 0;
    std::vector<uint8_t> pixels;

    explicit operator bool() const { return width > 0 && height > 0; }
    const uint8_t* at(int x, int y) const { return &pixels[size_t(y * width + x) * 4]; }

    /// PNG or JPEG, told apart by what the file holds. An empty image when it is missing, damaged or absurdly large.
    static Image load(const std::string& path);
    static Image decode(const std::string& bytes);
    /// PNG keeps transparency, JPEG does not. The file is whole or not there.
    bool savePng(const std::string& path) const;
    bool saveJpeg(const std::string& path, int quality = 90) const;
};

/// A picture that can be drawn. It reaches the graphics memory when it is first drawn, so textures work without a
/// window.
class Texture {
public:
    explicit Texture(Image image);
    ~Texture();
    Texture(const Texture&) = delete;
    Texture& operator=(const Texture&) = delete;

    int width() const { return width_; }
    int height() const { return height_; }
    /// Replaces a part, from the upper left corner (x, y).
    void update(int x, int y, const Image& part);

private:
    friend class Renderer;
    struct Gpu;

    int width_;
    int height_;
    Image waiting_;
    std::unique_ptr<Gpu> gpu_;
};

using TexturePtr = std::shared_ptr<Texture>;
