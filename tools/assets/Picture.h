#pragma once

#include <cairo.h>

#include <cstdint>
#include <string>
#include <vector>

/// Pixels in memory, 0xAARRGGBB with premultiplied alpha.
struct Picture {
    Picture(int width, int height) : width(width), height(height), pixels(size_t(width) * height) {}

    uint32_t& at(int x, int y) { return pixels[size_t(y) * width + x]; }
    uint32_t at(int x, int y) const { return pixels[size_t(y) * width + x]; }

    int width, height;
    std::vector<uint32_t> pixels;
};

/// Draws onto a picture with Cairo for as long as it lives.
class Canvas {
public:
    explicit Canvas(Picture& picture)
        : surface_(cairo_image_surface_create_for_data(reinterpret_cast<unsigned char*>(picture.pixels.data()),
                                                       CAIRO_FORMAT_ARGB32, picture.width, picture.height,
                                                       picture.width * 4)),
          context_(cairo_create(surface_))
    {
    }
    ~Canvas()
    {
        cairo_destroy(context_);
        cairo_surface_destroy(surface_);
    }
    Canvas(const Canvas&) = delete;
    Canvas& operator=(const Canvas&) = delete;

    cairo_t* get() const { return context_; }
    /// Puts everything drawn into the picture's pixels.
    void finish() const { cairo_surface_flush(surface_); }

private:
    cairo_surface_t* surface_;
    cairo_t* context_;
};

std::string encodePng(const Picture& picture);
