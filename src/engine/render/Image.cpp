#include "engine/render/Image.h"

#include "engine/base/Log.h"
#include "engine/io/Files.h"

#include <algorithm>
#include <csetjmp>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <fstream>
#include <jerror.h>
#include <jpeglib.h>
#include <png.h>

namespace {

constexpr char kAbsurd[] = "it is absurdly large";

bool tooLarge(size_t width, size_t height)
{
    return width > Image::kLongestSide || height > Image::kLongestSide;
}

uint8_t timesAlpha(int value, int alpha)
{
    return uint8_t((value * alpha + 127) / 255);
}

void multiplyByAlpha(Image& image)
{
    for (size_t i = 0; i < image.pixels.size(); i += 4) {
        uint8_t* pixel = &image.pixels[i];
        if (pixel[3] < 255)
            for (int channel = 0; channel < 3; ++channel)
                pixel[channel] = timesAlpha(pixel[channel], pixel[3]);
    }
}

void divideByAlpha(Image& image)
{
    for (size_t i = 0; i < image.pixels.size(); i += 4) {
        uint8_t* pixel = &image.pixels[i];
        if (const int alpha = pixel[3]; alpha > 0 && alpha < 255)
            for (int channel = 0; channel < 3; ++channel)
                pixel[channel] = uint8_t(std::min((pixel[channel] * 255 + alpha / 2) / alpha, 255));
    }
}

void mix(const Image& image, int left, int top, int side, uint8_t* mean)
{
    const int right = std::min(left + side, image.width), bottom = std::min(top + side, image.height);
    const int count = (right - left) * (bottom - top);
    unsigned sums[4]{};
    for (int y = top; y < bottom; ++y)
        for (int x = left; x < right; ++x)
            for (int channel = 0; channel < 4; ++channel)
                sums[channel] += image.at(x, y)[channel];
    for (int channel = 0; channel < 4; ++channel)
        mean[channel] = uint8_t(sums[channel] / count);
}

Image decodePng(const std::string& bytes, std::string& problem)
{
    png_image png{};
    png.version = PNG_IMAGE_VERSION;
    if (!png_image_begin_read_from_memory(&png, bytes.data(), bytes.size())) {
        problem = png.message;
        return {};
    }
    if (tooLarge(png.width, png.height)) {
        png_image_free(&png);
        problem = kAbsurd;
        return {};
    }
    png.format = PNG_FORMAT_RGBA;
    Image image(int(png.width), int(png.height));
    if (!png_image_finish_read(&png, nullptr, image.pixels.data(), 0, nullptr)) {
        problem = png.message;
        return {};
    }
    multiplyByAlpha(image);
    return image;
}

/// Turns printers' colours (CMYK) into a screen's. `isLight` means that the file holds the light that is left, and not
/// the ink.
void takeFromPrinter(Image& image, bool isLight)
{
    for (size_t i = 0; i < image.pixels.size(); i += 4) {
        uint8_t* pixel = &image.pixels[i];
        const auto light = [&](int ink) { return isLight ? pixel[ink] : 255 - pixel[ink]; };
        const int black = light(3);
        for (int channel = 0; channel < 3; ++channel)
            pixel[channel] = timesAlpha(light(channel), black);
        pixel[3] = 255;
    }
}

/// Handles the errors of the JPEG library. They jump out of the function that uses the library, so what has to be freed
/// lives outside of that function.
struct JpegErrors {
    jpeg_error_mgr base;
    jmp_buf back;
    char message[JMSG_LENGTH_MAX] = "";

    JpegErrors()
    {
        jpeg_std_error(&base);
        base.error_exit = [](j_common_ptr jpeg) { fail(jpeg); };
        base.emit_message = [](j_common_ptr jpeg, int) {
            const int code = jpeg->err->msg_code;
            // These warnings mean that the file is cut off: the rest of the picture would be grey.
            if (code == JWRN_JPEG_EOF || code == JWRN_HIT_MARKER)
                fail(jpeg);
        };
    }

    static void fail(j_common_ptr jpeg)
    {
        auto* self = reinterpret_cast<JpegErrors*>(jpeg->err);
        jpeg->err->format_message(jpeg, self->message);
        longjmp(self->back, 1);
    }
};

struct JpegReader {
    jpeg_decompress_struct jpeg{};
    JpegErrors errors;
    Image image;

    JpegReader() { jpeg.err = &errors.base; }
    ~JpegReader() { jpeg_destroy_decompress(&jpeg); }

    bool read(const std::string& bytes)
    {
        if (setjmp(errors.back))
            return false;
        jpeg_create_decompress(&jpeg);
        jpeg_mem_src(&jpeg, reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size());
        jpeg_read_header(&jpeg, TRUE);
        if (tooLarge(jpeg.image_width, jpeg.image_height)) {
            strcpy(errors.message, kAbsurd);
            return false;
        }
        const bool isForPrinters = jpeg.num_components == 4;
        jpeg.out_color_space = isForPrinters ? JCS_CMYK : JCS_EXT_RGBA;
        image = Image(int(jpeg.image_width), int(jpeg.image_height));
        jpeg_start_decompress(&jpeg);
        while (jpeg.output_scanline < jpeg.output_height) {
            JSAMPROW row = image.at(0, int(jpeg.output_scanline));
            jpeg_read_scanlines(&jpeg, &row, 1);
        }
        jpeg_finish_decompress(&jpeg);
        if (isForPrinters)
            takeFromPrinter(image, jpeg.saw_Adobe_marker);
        return true;
    }
};

Image decodeJpeg(const std::string& bytes, std::string& problem)
{
    JpegReader reader;
    if (reader.read(bytes))
        return std::move(reader.image);
    problem = reader.errors.message;
    return {};
}

struct JpegWriter {
    jpeg_compress_struct jpeg{};
    JpegErrors errors;
    unsigned char* bytes = nullptr;
    unsigned long size = 0;

    JpegWriter() { jpeg.err = &errors.base; }
    ~JpegWriter()
    {
        jpeg_destroy_compress(&jpeg);
        free(bytes);
    }

    bool write(Image& image, int quality)
    {
        if (setjmp(errors.back))
            return false;
        jpeg_create_compress(&jpeg);
        jpeg_mem_dest(&jpeg, &bytes, &size);
        jpeg.image_width = JDIMENSION(image.width);
        jpeg.image_height = JDIMENSION(image.height);
        jpeg.input_components = 4;
        jpeg.in_color_space = JCS_EXT_RGBX;
        jpeg_set_defaults(&jpeg);
        jpeg_set_quality(&jpeg, quality, TRUE);
        jpeg_start_compress(&jpeg, TRUE);
        while (jpeg.next_scanline < jpeg.image_height) {
            JSAMPROW row = image.at(0, int(jpeg.next_scanline));
            jpeg_write_scanlines(&jpeg, &row, 1);
        }
        jpeg_finish_compress(&jpeg);
        return true;
    }
};

Image decode(const std::string& bytes, std::string& problem)
{
    if (bytes.compare(0, 4, "\x89PNG") == 0)
        return decodePng(bytes, problem);
    if (bytes.compare(0, 2, "\xff\xd8") == 0)
        return decodeJpeg(bytes, problem);
    problem = bytes.empty() ? "it is empty" : "it is neither PNG nor JPEG";
    return {};
}

} // namespace

Image Image::load(const std::string& path)
{
    std::string problem;
    Image image;
    if (auto bytes = Files::read(path))
        image = ::decode(*bytes, problem);
    else
        problem = "it is missing";
    if (!problem.empty())
        logLine("cannot show %s: %s", path.c_str(), problem.c_str());
    return image;
}

Image Image::decode(const std::string& bytes)
{
    std::string ignored;
    return ::decode(bytes, ignored);
}

std::optional<std::pair<int, int>> Image::sizeOfPng(const std::string& path)
{
    constexpr char kBegin[] = "\x89PNG\r\n\x1a\n\0\0\0\rIHDR";
    constexpr size_t kBeginLength = sizeof kBegin - 1;
    uint8_t head[kBeginLength + 8];
    std::ifstream file(Files::find(path), std::ios::binary);
    if (!file.read(reinterpret_cast<char*>(head), sizeof head) || memcmp(head, kBegin, kBeginLength) != 0)
        return std::nullopt;
    const auto number = [](const uint8_t* bytes) {
        return size_t(bytes[0]) << 24 | size_t(bytes[1]) << 16 | size_t(bytes[2]) << 8 | bytes[3];
    };
    const size_t width = number(head + kBeginLength), height = number(head + kBeginLength + 4);
    if (width == 0 || height == 0 || tooLarge(width, height))
        return std::nullopt;
    return std::pair(int(width), int(height));
}

bool Image::isOpaque() const
{
    for (size_t alpha = 3; alpha < pixels.size(); alpha += 4)
        if (pixels[alpha] < 255)
            return false;
    return true;
}

Image Image::shrunk(int longestSide) const
{
    const int step = (std::max(width, height) + longestSide - 1) / longestSide;
    if (step <= 1)
        return *this;
    Image small((width + step - 1) / step, (height + step - 1) / step);
    for (int y = 0; y < small.height; ++y)
        for (int x = 0; x < small.width; ++x)
            mix(*this, x * step, y * step, step, small.at(x, y));
    return small;
}

bool Image::savePng(const std::string& path) const
{
    if (!*this)
        return false;
    Image plain = *this;
    divideByAlpha(plain);

    png_image png{};
    png.version = PNG_IMAGE_VERSION;
    png.width = png_uint_32(width);
    png.height = png_uint_32(height);
    png.format = PNG_FORMAT_RGBA;
    png.flags = PNG_IMAGE_FLAG_FAST;
    png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(png);
    std::string bytes(size, '\0');
    if (!png_image_write_to_memory(&png, bytes.data(), &size, 0, plain.pixels.data(), 0, nullptr)) {
        logLine("cannot write %s: %s", path.c_str(), png.message);
        return false;
    }
    bytes.resize(size);
    return Files::write(path, bytes);
}

bool Image::saveJpeg(const std::string& path, int quality) const
{
    if (!*this)
        return false;
    Image onWhite = *this;
    for (size_t i = 0; i < onWhite.pixels.size(); ++i)
        onWhite.pixels[i] = uint8_t(onWhite.pixels[i] + 255 - onWhite.pixels[i | 3]);

    JpegWriter writer;
    if (!writer.write(onWhite, quality)) {
        logLine("cannot write %s: %s", path.c_str(), writer.errors.message);
        return false;
    }
    return Files::write(path, {reinterpret_cast<const char*>(writer.bytes), writer.size});
}
