#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <utility>
#include <vector>

/// A picture in memory: rows from the top, four bytes a pixel (red, green, blue, alpha), colours multiplied by alpha.
struct Image {
    /// The longest side that a picture may have, which every phone's graphics system can take.
    static constexpr int kLongestSide = 4096;

    int width = 0;
    int height = 0;
    std::vector<uint8_t> pixels;

    Image() = default;
    Image(int width, int height) : width(width), height(height), pixels(size_t(width) * height * 4) {}

    explicit operator bool() const { return width > 0 && height > 0; }
    bool isOpaque() const;
    const uint8_t* at(int x, int y) const { return &pixels[(size_t(y) * width + x) * 4]; }
    uint8_t* at(int x, int y) { return &pixels[(size_t(y) * width + x) * 4]; }

    Image shrunk(int longestSide) const;

    /// Reads a PNG or JPEG, whatever its name. An empty image, and a line in the log, when the file is missing, damaged
    /// or absurdly large.
    static Image load(const std::string& path);
    static Image decode(const std::string& bytes);
    /// Width and height of a PNG, from its first bytes.
    static std::optional<std::pair<int, int>> sizeOfPng(const std::string& path);
    /// Saves the image. PNG keeps transparency; JPEG has white in its place.
    bool savePng(const std::string& path) const;
    bool saveJpeg(const std::string& path, int quality = 90) const;
};
