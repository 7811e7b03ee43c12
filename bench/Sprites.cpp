/*
 * Draws many small sprites from three sheets, all or some of them moving, in our engine and in
 * SFML. Place, turn and part of the sheet follow from a sprite's index and the frame number alone,
 * so both sides show the same without sharing any state. Neighbors in the drawing order use
 * different sheets. The sheets are written to the temporary folder by each contestant's
 * constructor before it loads them.
 */
#include "bench/OurContestant.h"
#include "bench/SfmlContestant.h"
#include "engine/nodes/Sprite.h"

#include <cmath>
#include <filesystem>

namespace {

constexpr int kSheets = 3;
constexpr int kFramesAcross = 8;
constexpr int kFrameSize = 32;

struct Place {
    float x, y, degrees;
};

// Each sprite circles with a radius of 20 around a fixed point, once in about 314 frames (2 pi /
// 0.02), so it may reach up to 20 points past the edge. It also turns by 3 degrees a frame: sprite
// 40 in frame 10 has 400 + 30 = 430, which becomes 70.
Place placeOf(int sprite, int frame)
{
    const float angle = sprite * 0.7f + frame * 0.02f;
    const float x = std::fmod(sprite * 37.7f, float(kWidth)), y = std::fmod(sprite * 71.3f, float(kHeight));
    return {x + 20 * std::cos(angle), y + 20 * std::sin(angle), std::fmod(sprite * 10.0f + frame * 3.0f, 360.0f)};
}

std::string sheetName(int sheet)
{
    return std::filesystem::temp_directory_path() / ("bench" + std::to_string(sheet) + ".png");
}

void makeSheets()
{
    for (int sheet = 0; sheet < kSheets; ++sheet) {
        Image image(kFramesAcross * kFrameSize, kFramesAcross * kFrameSize);
        for (int y = 0; y < image.height; ++y)
            for (int x = 0; x < image.width; ++x) {
                // Each cell of 32 pixels holds a disc with a radius of 15, one less than half the
                // cell, so that neighboring discs do not touch.
                const float middle = kFrameSize / 2.0f;
                const bool inside =
                    std::hypot(x % kFrameSize + 0.5f - middle, y % kFrameSize + 0.5f - middle) < middle - 1;
                // The sheet is 256 pixels wide and high, so x and y just fit into a byte.
                const uint8_t color[] = {uint8_t(x), uint8_t(y), uint8_t(sheet * 100), 255};
                if (inside)
                    std::copy_n(color, 4, image.at(x, y));
            }
        image.savePng(sheetName(sheet));
    }
}

// Three sprites in a row take the same cell, each from its own sheet, and the pattern repeats
// after 3 * 64 = 192 sprites. Sprite 100 has frame 100 / 3 = 33, which is column 1 and row 4, so
// its area begins at 32, 128.
Rect areaOf(int sprite)
{
    const int frame = sprite / kSheets % (kFramesAcross * kFramesAcross);
    return {float(frame % kFramesAcross * kFrameSize), float(frame / kFramesAcross * kFrameSize), kFrameSize,
            kFrameSize};
}

class OurSprites : public OurContestant {
public:
    OurSprites(int count, int moving) : moving_(moving)
    {
        makeSheets();
        for (int i = 0; i < count; ++i) {
            // A copy, since each sprite narrows the frame to its own cell and must not change the
            // one that `Pictures` found.
            Frame frame = *Pictures::find(sheetName(i % kSheets));
            frame.area = areaOf(i);
            frame.size = {kFrameSize, kFrameSize};
            sprites_.push_back(scene().add<Sprite>(std::make_shared<Frame>(frame)));
            // Places the resting sprites too, which `change` does not touch.
            place(i, 0);
        }
    }

protected:
    void change(int number) override
    {
        // Moves the first `moving_` sprites, which must not be more than there are.
        for (int i = 0; i < moving_; ++i)
            place(i, number);
    }

private:
    void place(int sprite, int number)
    {
        const Place place = placeOf(sprite, number);
        sprites_[sprite]->setPosition(place.x, place.y);
        sprites_[sprite]->setRotation(place.degrees);
    }

    int moving_;
    std::vector<Sprite*> sprites_;
};

#ifdef WITH_SFML
class SfmlSprites : public SfmlContestant {
public:
    SfmlSprites(int count, int moving) : moving_(moving)
    {
        makeSheets();
        for (int i = 0; i < kSheets; ++i) {
            sheets_[i].loadFromFile(sheetName(i));
            sheets_[i].setSmooth(true);
        }
        for (int i = 0; i < count; ++i) {
            const Rect area = areaOf(i);
            sprites_.emplace_back(sheets_[i % kSheets],
                                  sf::IntRect(int(area.x), int(area.y), int(area.width), int(area.height)));
            // SFML turns a sprite about its origin, which is the upper left corner unless set.
            sprites_.back().setOrigin(kFrameSize / 2.0f, kFrameSize / 2.0f);
            place(i, 0);
        }
    }

protected:
    void draw(int number, sf::RenderTarget& target) override
    {
        for (int i = 0; i < moving_; ++i)
            place(i, number);
        // The resting sprites are drawn anew as well, since the picture is cleared before each
        // frame.
        for (const sf::Sprite& sprite : sprites_)
            target.draw(sprite);
    }

private:
    void place(int sprite, int number)
    {
        const Place place = placeOf(sprite, number);
        // SFML counts y from the top, our engine from the bottom.
        sprites_[sprite].setPosition(place.x, kHeight - place.y);
        sprites_[sprite].setRotation(place.degrees);
    }

    int moving_;
    // The sprites point to these textures, which therefore have to stay where they are.
    sf::Texture sheets_[kSheets];
    std::vector<sf::Sprite> sprites_;
};
#endif

Contest contest(const std::string& name, int count, int moving)
{
    // Captures by value, since the functions are called long after `count` and `moving` are gone.
    Contest result{name, [=] { return std::make_unique<OurSprites>(count, moving); }, nullptr};
#ifdef WITH_SFML
    result.sfml = [=] { return std::make_unique<SfmlSprites>(count, moving); };
#endif
    return result;
}

} // namespace

std::vector<Contest> spriteContests()
{
    // The second contest shows what the 1,450 nodes at rest cost beside the few that move.
    return {contest("5,000 sprites move and turn", 5000, 5000), contest("1,500 nodes of which 50 move", 1500, 50)};
}
