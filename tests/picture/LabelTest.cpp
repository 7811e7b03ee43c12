#include "engine/nodes/Label.h"
#include "engine/render/Renderer.h"
#include "engine/text/Fonts.h"
#include "engine/text/GlyphAtlas.h"
#include "support/PictureTest.h"

namespace {

constexpr const char* kArabic = "\u0633\u0644\u0645\u0627\u0646";
constexpr const char* kChinese = "\u5c0f\u660e";
constexpr const char* kCrown = "\U0001F451";

class LabelTest : public PictureTest {
protected:
    LabelTest() { resize({300, 100}); }

    Label* label(const std::string& text, float size = 30)
    {
        Label* added = scene->add<Label>(text, size);
        added->setPosition(150, 50);
        return added;
    }

    /// The smallest rectangle around everything that is not black.
    Rect ink()
    {
        Image image = picture();
        int left = image.width, right = 0, bottom = image.height, top = 0;
        for (int y = 0; y < image.height; ++y)
            for (int x = 0; x < image.width; ++x)
                if (at(image, x, y) != Color::black()) {
                    left = std::min(left, x);
                    right = std::max(right, x + 1);
                    bottom = std::min(bottom, y);
                    top = std::max(top, y + 1);
                }
        return {float(left), float(bottom), float(right - left), float(top - bottom)};
    }

    int count(Color color)
    {
        Image image = picture();
        int found = 0;
        for (int y = 0; y < image.height; ++y)
            for (int x = 0; x < image.width; ++x)
                found += at(image, x, y) == color;
        return found;
    }
};

TEST_F(LabelTest, ItsSizeIsRightAfterEverySetter)
{
    Label* text = label("one two three");
    const Size line = text->size();
    text->setText("one two three four");
    EXPECT_GT(text->size().width, line.width);
    text->setTextSize(60);
    EXPECT_NEAR(text->size().height, line.height * 2, 0.01f);
    text->setTextSize(30);
    text->setText("one two three");
    EXPECT_EQ(text->size(), line);
    text->setFont("fonts/bold.ttf");
    EXPECT_GT(text->size().width, line.width);
    text->setFont("");

    text->setBox(line); // the box is as large as the measured text, which must fit
    EXPECT_EQ(text->size(), line);
    text->setBox({line.width - 1, 0});
    EXPECT_NEAR(text->size().height, line.height * 2, 0.01f);
    text->setLineSpacing(7);
    EXPECT_NEAR(text->size().height, line.height * 2 + 7, 0.01f);
    text->setText("one\ntwo\n\nthree");
    EXPECT_NEAR(text->size().height, line.height * 4 + 21, 0.01f);
}

TEST_F(LabelTest, ALineIsAsHighInEveryScript)
{
    const float height = label("")->size().height;
    EXPECT_GT(height, 30);
    for (const char* text : {"g", kArabic, kChinese, kCrown})
        EXPECT_EQ(label(text)->size().height, height) << text;
}

TEST_F(LabelTest, ChineseIsWrittenAsWhereTheReaderLives)
{
    const auto draw = [this] {
        Label* text = label("\u9aa8", 60);
        const Image drawn = picture();
        text->remove();
        return drawn.pixels;
    };
    const auto usual = draw();
    const auto language = std::exchange(Fonts::language, [] { return "zh-tw"; });
    EXPECT_NE(draw(), usual);
    Fonts::language = language;
    EXPECT_EQ(draw(), usual);
}

TEST_F(LabelTest, LinesThatDoNotFitAreCut)
{
    Label* text = label("a\nb\nc\nd", 20);
    text->setAlign(HAlign::Left, VAlign::Top);
    const float line = text->size().height / 4;
    const float all = ink().height;
    text->setBox({100, line * 2.9f});
    EXPECT_EQ(text->size(), (Size{100, line * 2.9f}));
    EXPECT_NEAR(ink().height, all - 2 * line, 1.5f);
    text->setBox({100, 5}); // too low for a line, but one must show
    EXPECT_GT(ink().height, 5);
}

TEST_F(LabelTest, AlignmentIsThatOfTheScreen)
{
    const float kLeft = 0.1f, kMiddle = 0.5f, kRight = 0.9f;
    struct {
        const char* text;
        HAlign align;
        float expected;
    } cases[] = {{"abc", HAlign::Start, kLeft},     {kArabic, HAlign::Start, kRight}, {"abc", HAlign::Left, kLeft},
                 {kArabic, HAlign::Left, kLeft},    {"abc", HAlign::Right, kRight},   {kArabic, HAlign::Right, kRight},
                 {kArabic, HAlign::Centre, kMiddle}};
    Label* text = label("", 16);
    text->setBox({300, 100});
    for (const auto& [letters, align, expected] : cases) {
        text->setText(letters);
        text->setAlign(align, VAlign::Bottom);
        Rect shown = ink();
        EXPECT_NEAR((shown.x + shown.width / 2) / 300, expected, 0.1f) << letters << " " << int(align);
        EXPECT_LT(shown.top(), 30);
    }
}

TEST_F(LabelTest, BytesThatMakeNoCharacterAreLeftOut)
{
    using namespace std::string_literals;
    const std::string cases[] = {"ab\xe5\xb0"s,
                                 "a\0b\0"s,
                                 "\xff\xfe"
                                 "ab"s,
                                 "a\xed\xa0\xbd"
                                 "b"s,
                                 "a\x80\x80"
                                 "b\xf0"s,
                                 "a\x01\x7f"
                                 "b"s};
    const Size plain = label("ab")->size();
    for (const std::string& text : cases) {
        Label* broken = label(text);
        EXPECT_EQ(broken->size(), plain) << testing::PrintToString(text);
        EXPECT_EQ(broken->text(), text);
        EXPECT_NEAR(broken->caret(text.size()).x, plain.width, 0.1f);
        EXPECT_GT(broken->offsetAt({1000, 0}), text.find('b')) << testing::PrintToString(text);
        EXPECT_LE(broken->offsetAt({1000, 0}), text.size());
    }
    picture();
}

TEST_F(LabelTest, TheCaretFindsBackToItsPlace)
{
    const std::string texts[] = {"caret", std::string("a") + kChinese + kCrown + " b", kArabic, "two\nlines",
                                 "wrapped at a width"};
    for (const std::string& text : texts) {
        Label* field = label(text, 20);
        field->setBox({100, 0});
        for (size_t offset = 0; offset <= text.size(); ++offset) {
            if (offset < text.size() && (text[offset] & 0xC0) == 0x80)
                continue;
            Rect caret = field->caret(offset);
            EXPECT_EQ(field->offsetAt({caret.x, caret.y + caret.height / 2}), offset) << text;
        }
    }
    EXPECT_GT(label(kArabic)->caret(0).x, label(kArabic)->caret(2).x);
}

TEST_F(LabelTest, OutlinesLieBelowAllLettersAndCanBeTakenOff)
{
    const Color red(255, 0, 0);
    Label* text = label("HHHH");
    const int face = count(Color::white());
    text->setOutline(red, 6);
    EXPECT_EQ(count(Color::white()), face);
    EXPECT_GT(count(red), face);
    text->clearOutline();
    EXPECT_EQ(count(red), 0);
}

TEST_F(LabelTest, AShadowLiesBesideTheText)
{
    Label* text = label("H");
    const Rect plain = ink();
    text->setShadow({0, 0, 255}, {20, -10});
    const Rect both = ink();
    EXPECT_EQ(both.width, plain.width + 20);
    EXPECT_EQ(both.y, plain.y - 10);
    text->setShadow({0, 0, 255}, {20, -10}, 3);
    EXPECT_GT(ink().width, both.width);
    text->clearShadow();
    EXPECT_EQ(ink().width, plain.width);
}

TEST_F(LabelTest, EmojiKeepTheirColoursAndFade)
{
    Label* heart = label("\u2764\ufe0f", 60);
    heart->setColor({0, 0, 255});
    const Color red = shown(150, 50);
    EXPECT_GT(red.r, 200);
    heart->setOpacity(127.5f);
    EXPECT_NEAR(shown(150, 50).r, red.r / 2, 2);
}

TEST_F(LabelTest, ManyLabelsGoOutInOneCall)
{
    for (const char* text : {"one", kArabic, kChinese, kCrown, "five"})
        for (float size : {12, 20, 30}) {
            Label* added = label(text, size);
            added->setOutline(Color::black(), 2);
            added->setPosition(size * 8, 50);
        }
    picture();
    EXPECT_EQ(screen().renderer().drawCalls(), 1);
}

TEST_F(LabelTest, TextStaysRightWhenTheWindowChangesAndTheAtlasRunsOver)
{
    label("Steady")->setOutline({255, 0, 0}, 3);
    const Image before = picture();
    Label* others = label("");
    for (int size = 300; size < 420; size += 10) { // more letters than the atlas can hold
        others->setTextSize(float(size));
        others->setText("ABCDEFGHIJKLMNOPQRSTUVWXYZ");
        picture();
    }
    EXPECT_LE(GlyphAtlas::get().pageCount(), 3u);
    others->remove();
    EXPECT_EQ(picture().pixels, before.pixels);

    stage.setWindow({600, 200});
    const Rect large = ink();
    stage.setWindow({300, 100});
    EXPECT_EQ(picture().pixels, before.pixels);
    EXPECT_NEAR(large.width, ink().width * 2, 3);
}

TEST_F(LabelTest, AScaledTextIsAsSharpAsALargeOneOnceItRests)
{
    Label* text = label("Sharp", 60);
    text->setPosition(0, 0);
    text->setAnchor({0, 0});
    const Image large = picture();
    text->setTextSize(30);
    picture();
    text->setScale(2);
    EXPECT_NE(picture().pixels, large.pixels);
    EXPECT_TRUE(stage.needsDrawing());
    EXPECT_EQ(picture().pixels, large.pixels);
    EXPECT_FALSE(stage.needsDrawing());
}

TEST_F(LabelTest, APictureFontHasItsOwnSizeAndColours)
{
    Label* score = scene->add<Label>("8", 10, "fonts/yahtzee_score_add.fnt");
    score->setPosition(150, 50);
    EXPECT_GT(score->size().height, 50);
    Label* plain = scene->add<Label>("8", 10, "no such font");
    EXPECT_EQ(plain->size(), scene->add<Label>("8", 10)->size());
    plain->remove();
    EXPECT_EQ(count(Color::white()), 0);
}

} // namespace
