#include "engine/nodes/TextFlow.h"
#include "engine/nodes/Label.h"
#include "tests/support/PictureTest.h"
#include "tests/support/TemporaryFiles.h"

namespace {

constexpr const char* kArabicWord = "\u0633\u0644\u0645\u0627\u0646 ";

class TextFlowTest : public PictureTest {
protected:
    TextFlowTest()
    {
        resize({300, 100});
        text = scene->add<TextFlow>();
        text->setPosition(150, 50);

        Image blue(16, 16);
        for (int y = 0; y < 16; ++y)
            for (int x = 0; x < 16; ++x)
                blue.at(x, y)[2] = blue.at(x, y)[3] = 255;
        blue.savePng(kPicture);
    }

    /// The middle of all pixels in this colour, from the lower left, or (-1, -1) without any.
    Vec2 find(Color color)
    {
        Image image = picture();
        Vec2 sum;
        int count = 0;
        for (int y = 0; y < image.height; ++y)
            for (int x = 0; x < image.width; ++x)
                if (at(image, x, y) == color) {
                    sum += {float(x), float(y)};
                    ++count;
                }
        return count ? sum * (1.0f / float(count)) : Vec2{-1, -1};
    }

    const std::string kPicture = "blue.png";
    TemporaryFiles files;
    TextFlow* text;
};

TEST_F(TextFlowTest, ItIsAsLargeAsTheSameTextInALabel)
{
    text->push("Two words", {kRed, 24});
    text->push(" and more", {kGreen, 24});
    Label* label = scene->add<Label>("Two words and more", 24);
    EXPECT_EQ(text->size(), label->size());
    text->setWidth(100);
    label->setBox({100, 0});
    EXPECT_EQ(text->size(), label->size());
    EXPECT_GT(text->size().height, 48);

    text->clear();
    EXPECT_EQ(text->size(), (Size{100, 0}));
    EXPECT_EQ(find(kRed), (Vec2{-1, -1}));
}

TEST_F(TextFlowTest, AWordThatIsTooLongGoesOnInTheNextLine)
{
    for (const char* word : {"hahahahahahahahahahahahahahaha", "https://example.org/a/long/way/to/it.html",
                             "\u0647\u0647\u0647\u0647\u0647\u0647\u0647\u0647\u0647\u0647\u0647\u0647\u0647\u0647"
                             "\u0647\u0647\u0647\u0647\u0647\u0647",
                             "\U0001F600\U0001F600\U0001F600\U0001F600\U0001F600\U0001F600\U0001F600"}) {
        Label label(word, 24);
        const float whole = label.size().width;
        label.setBox({100, 0});
        float sum = 0;
        for (const Rect& line : label.lines()) {
            EXPECT_LE(line.width, 101) << word;
            sum += line.width;
        }
        EXPECT_NEAR(sum, whole, whole / 20) << word << ": with a hyphen?";
        EXPECT_GT(label.lines().size(), 1u) << word;
    }
    Label words("hahahahahahaha", 24);
    words.setBox({100, 0});
    EXPECT_TRUE(words.breaksWord());
    words.setText("two words");
    words.setBox({100, 0});
    EXPECT_EQ(words.lines().size(), 2u);
    EXPECT_FALSE(words.breaksWord());
}

TEST_F(TextFlowTest, ElementsStandInReadingOrder)
{
    text->push("left ", {kRed, 24});
    text->pushPicture(kPicture);
    text->push(" right", {kGreen, 24});
    EXPECT_LT(find(kRed).x, find(kBlue).x);
    EXPECT_LT(find(kBlue).x, find(kGreen).x);
    EXPECT_NEAR(find(kBlue).y, 50, 1);

    text->clear();
    text->push(kArabicWord, {kRed, 24});
    text->pushPicture(kPicture);
    text->push(kArabicWord, {kGreen, 24});
    EXPECT_GT(find(kRed).x, find(kBlue).x);
    EXPECT_GT(find(kBlue).x, find(kGreen).x);
}

TEST_F(TextFlowTest, LinesAreAsHighAsTheirLargestElement)
{
    text->push("small\n", {kRed, 20});
    const float line = text->size().height / 2;
    text->push("large", {kRed, 40});
    EXPECT_NEAR(text->size().height, line * 3, 0.1f);
    text->clear();
    text->push("small ", {kRed, 20});
    text->pushPicture(kPicture, {60, 60});
    EXPECT_NEAR(text->size().height, 60, 0.1f);
    text->pushPicture("no such picture.png");
    EXPECT_NEAR(text->size().height, 60, 0.1f);
}

TEST_F(TextFlowTest, ItAlignsAtItsWidth)
{
    text->push("text ", {kRed, 20});
    text->pushPicture(kPicture);
    text->setWidth(300);
    std::vector<float> places;
    for (HAlign align : {HAlign::Left, HAlign::Centre, HAlign::Right}) {
        text->setAlign(align);
        places.push_back(find(kBlue).x);
    }
    EXPECT_LT(places[0], 100);
    EXPECT_NEAR(places[2], 292, 2);
    EXPECT_NEAR(places[1], (places[0] + places[2]) / 2, 1);
}

} // namespace
