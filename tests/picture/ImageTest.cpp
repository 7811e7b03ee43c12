#include "engine/render/Image.h"
#include "tests/support/TemporaryFiles.h"

#include <array>
#include <cstdio>
#include <cstdlib>
#include <gtest/gtest.h>
#include <jpeglib.h>

namespace {

class ImageTest : public testing::Test {
protected:
    static Image sample()
    {
        Image image(40, 30);
        for (int y = 0; y < image.height; ++y)
            for (int x = 0; x < image.width; ++x) {
                const uint8_t left[] = {100, 50, 0, 128}, right[] = {200, uint8_t(y * 8), 0, 255};
                std::copy_n(x < 20 ? left : right, 4, image.at(x, y));
            }
        return image;
    }

    TemporaryFiles files;
};

TEST_F(ImageTest, FilesAreReadByWhatTheyHoldNotByTheirName)
{
    const Image image = sample();
    ASSERT_TRUE(image.savePng("picture.jpg"));
    EXPECT_EQ(Image::load("picture.jpg").pixels, image.pixels);

    ASSERT_TRUE(image.saveJpeg("picture.png"));
    const Image jpeg = Image::load("picture.png");
    ASSERT_EQ(jpeg.width, 40);
    ASSERT_EQ(jpeg.height, 30);
    EXPECT_NEAR(jpeg.at(5, 15)[0], 227, 4) << "transparency becomes white";
    EXPECT_NEAR(jpeg.at(30, 28)[1], 224, 12);
    EXPECT_EQ(jpeg.at(5, 15)[3], 255);
}

/// A JPEG of one pixel. Its colour is given as cyan, magenta, yellow and black, where 255 means no ink.
std::string forPrinters(const std::array<JSAMPLE, 4>& colour, J_COLOR_SPACE space)
{
    jpeg_compress_struct jpeg{};
    jpeg_error_mgr errors{};
    jpeg.err = jpeg_std_error(&errors);
    jpeg_create_compress(&jpeg);
    unsigned char* bytes = nullptr;
    unsigned long size = 0;
    jpeg_mem_dest(&jpeg, &bytes, &size);
    jpeg.image_width = jpeg.image_height = 1;
    jpeg.input_components = 4;
    jpeg.in_color_space = JCS_CMYK;
    jpeg_set_defaults(&jpeg);
    jpeg_set_colorspace(&jpeg, space);
    jpeg_set_quality(&jpeg, 100, TRUE);
    jpeg_start_compress(&jpeg, TRUE);
    std::array<JSAMPLE, 4> pixel = colour;
    JSAMPROW row = pixel.data();
    jpeg_write_scanlines(&jpeg, &row, 1);
    jpeg_finish_compress(&jpeg);
    std::string file(reinterpret_cast<char*>(bytes), size);
    jpeg_destroy_compress(&jpeg);
    free(bytes);
    return file;
}

TEST_F(ImageTest, APictureForPrintersHasItsColours)
{
    for (const J_COLOR_SPACE space : {JCS_CMYK, JCS_YCCK}) {
        const Image orange = Image::decode(forPrinters({250, 120, 10, 255}, space));
        ASSERT_TRUE(orange) << space;
        const int expected[] = {250, 120, 10, 255};
        for (int channel = 0; channel < 4; ++channel)
            EXPECT_NEAR(orange.at(0, 0)[channel], expected[channel], 4) << space << " " << channel;
    }
}

TEST_F(ImageTest, ShrinksToTheMeanOfItsPixels)
{
    const Image image = sample(), small = image.shrunk(8); // averages squares of 5 x 5 pixels
    ASSERT_EQ(small.width, 8);
    ASSERT_EQ(small.height, 6);
    EXPECT_EQ(small.at(3, 0)[3], 128);
    EXPECT_EQ(small.at(4, 5)[1], 27 * 8);
    EXPECT_EQ(image.shrunk(7).height, 5) << "the last squares lack a part";
    EXPECT_EQ(image.shrunk(40).pixels, image.pixels);
}

TEST_F(ImageTest, WhatIsDamagedOrAbsurdIsRefused)
{
    sample().savePng("a.png");
    sample().saveJpeg("a.jpg");
    for (const char* name : {"a.png", "a.jpg"}) {
        const std::string whole = *Files::read(name);
        for (size_t length : {size_t(0), size_t(3), size_t(20), whole.size() / 2, whole.size() - 20})
            EXPECT_FALSE(Image::decode(whole.substr(0, length))) << name << " cut to " << length;
        std::string scrambled = whole;
        for (size_t i = whole.size() / 2; i < whole.size(); i += 3)
            scrambled[i] = char(scrambled[i] ^ 0x55);
        Image::decode(scrambled);
    }
    EXPECT_FALSE(Image::load("nothing.png"));
    EXPECT_FALSE(Image::decode("<html>404</html>"));

    Image(Image::kLongestSide + 1, 1).savePng("long.png");
    Image(1, Image::kLongestSide + 1).saveJpeg("long.jpg");
    EXPECT_FALSE(Image::load("long.png"));
    EXPECT_FALSE(Image::load("long.jpg"));
}

} // namespace
