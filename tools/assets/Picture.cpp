/*
 * Turns premultiplied pixels, with alpha in the top byte, into the straight RGBA bytes that libpng
 * is told to expect, and encodes them in memory.
 */
#include "Picture.h"

#include <png.h>

#include <stdexcept>

namespace {

/// Red, green, blue, alpha in this order, not premultiplied.
std::vector<uint8_t> straightBytes(const Picture& picture)
{
    std::vector<uint8_t> bytes;
    bytes.reserve(picture.pixels.size() * 4);
    for (uint32_t pixel : picture.pixels) {
        const uint32_t alpha = pixel >> 24;
        // Half of alpha is added to round to nearest: a stored 64 at alpha 128 gives (16320 + 64)
        // / 128 = 128. Alpha 0 would divide by zero, so it gives 0.
        for (int shift : {16, 8, 0})
            bytes.push_back(alpha ? uint8_t(((pixel >> shift & 255) * 255 + alpha / 2) / alpha) : 0);
        bytes.push_back(uint8_t(alpha));
    }
    return bytes;
}

} // namespace

std::string encodePng(const Picture& picture)
{
    const std::vector<uint8_t> bytes = straightBytes(picture);
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = png_uint_32(picture.width);
    image.height = png_uint_32(picture.height);
    image.format = PNG_FORMAT_RGBA;
    image.flags = PNG_IMAGE_FLAG_FAST; // a third of the time for a fifth more bytes
    // An upper bound for the buffer; the write sets size to the bytes really used, and the file is
    // cut to that.
    png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(image);
    std::string file(size, 0);
    if (!png_image_write_to_memory(&image, file.data(), &size, 0, bytes.data(), 0, nullptr))
        throw std::runtime_error(std::string("cannot make a PNG: ") + image.message);
    file.resize(size);
    return file;
}
